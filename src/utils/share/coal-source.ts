import type { CoalSourceEntity } from '@/api/records/coal-sources'
import { imageCdnBase, shareWebBase } from '@/settings'
import { isHttpUrl } from '../url'
import { cutText, splitList, valueOrUnknown } from '../text'

/** The home page of the coal-source search, or a kind of source. */
export type CoalSourceKind = 'index' | 'station' | 'park' | 'mine' | 'plant'

const defaultCoalPicture = `${imageCdnBase}img/defaul-coal.png`
const coalSearchShareImage = `${imageCdnBase}img-2/ios/searchCoal.png`
const coalSearchShareWebPath = `${shareWebBase}/#subPackages/mine-package/SearchCoal`
const coalSearchMiniBase = '/subPackages/package-two/SearchCoal'
/** The number of characters that WeChat shows. */
export const maxShareSummaryLength = 44

type Fact = [label: string, field: keyof CoalSourceEntity, unit?: string]

const kinds: Record<Exclude<CoalSourceKind, 'index'>, { text: string; page: string; names: (keyof CoalSourceEntity)[]; facts: Fact[] }> = {
  station: {
    text: '集运站',
    page: 'station-detail',
    names: ['station_name', 'name'],
    facts: [['隶属公司', 'affiliation_company'], ['装车方式', 'load_mode'], ['装车费', 'loading_price', '元/吨']],
  },
  park: {
    text: '园区',
    page: 'park-detail',
    names: ['name'],
    facts: [['面 积', 'park_area', '平方公里'], ['入驻户数', 'coal_plant_number', '家'], ['年吞吐量', 'throughput', '万吨']],
  },
  mine: {
    text: '煤矿',
    page: 'details',
    names: ['name', 'short_name'],
    facts: [['生产状态', 'produce_status'], ['开采方式', 'exploit_method'], ['热值范围', 'calorific_range']],
  },
  plant: {
    text: '煤厂',
    page: 'details',
    names: ['name', 'short_name'],
    facts: [['生产状态', 'produce_status'], ['热值范围', 'calorific_range']],
  },
}

export function normalizeCoalSourceKind(value: unknown): CoalSourceKind {
  const text = String(value ?? '').trim()
  const known = Object.entries(kinds).find(([kind, { text: name }]) => text === kind || text === name)
  return known ? known[0] as CoalSourceKind : 'index'
}

export function coalSourceShareTitle(kind: CoalSourceKind, source?: CoalSourceEntity | null): string {
  if (kind === 'index')
    return '【Kalvora】查煤矿'
  if (!source)
    return '煤炭信息查询'
  const { names, text } = kinds[kind]
  return String(names.map(name => source[name]).find(Boolean) ?? text)
}

function coalSourceShareSummary(kind: CoalSourceKind, source?: CoalSourceEntity | null): string {
  if (kind === 'index')
    return 'Kalvora收集了近千家的煤矿、煤厂、园区、集运站的信息，可实时查看位置等重要信息'
  if (!source)
    return 'Kalvora查煤矿，提供准确煤炭产地、集运站与园区信息'
  return kinds[kind].facts.map(([label, field, unit]) => `${label}:${valueOrUnknown(source[field], unit)}`).join('\n')
}

/** The URL of the first picture, usually scaled down for sharing, or of a default picture. */
export function pickShareImageUrl(pictures: unknown, base = ''): string {
  const picture = firstPicture(pictures)
  const address = picture && (isHttpUrl(picture) ? picture : base + picture)
  if (!isHttpUrl(address))
    return defaultCoalPicture
  return /[?&]x-oss-process=/.test(address) ? address : `${address}${address.includes('?') ? '&' : '?'}x-oss-process=image/resize,l_840`
}

function firstPicture(pictures: unknown): string | undefined {
  if (Array.isArray(pictures))
    return pictures.find(entry => typeof entry === 'string' && entry.trim())?.trim()
  if (typeof pictures !== 'string')
    return undefined
  // The parameters of the object store contain commas themselves.
  return pictures.includes('x-oss-process=') ? pictures.trim() : splitList(pictures)[0]
}

export interface CoalSourceLinkOptions { userId?: string | number; search?: string }

/** The page's path. `sharerKey` is the parameter for the user's id, which differs between the mini program and the web site. */
function pagePart(kind: CoalSourceKind, source: CoalSourceEntity | null | undefined, { userId, search = 'false' }: CoalSourceLinkOptions, sharerKey: string): string {
  const sharer = userId ? `${sharerKey}=${userId}` : ''
  if (kind === 'index')
    return `/index${sharer && `?${sharer}`}`
  const { text, page } = kinds[kind]
  return `/${page}?coaltype=${text}${page === 'details' ? `&search=${search}` : ''}&id=${source?.id ?? ''}${sharer && `&${sharer}`}`
}

export const buildCoalSourceMiniPath = (kind: CoalSourceKind, source?: CoalSourceEntity | null, options: CoalSourceLinkOptions = {}): string =>
  coalSearchMiniBase + pagePart(kind, source, options, 'share_id')

export interface CoalSourceSharePayload {
  title: string
  summary: string
  imageUrl: string
  href: string
  miniUrl: string
  /** Name of the share in the analytics. */
  type: string
  entityId?: string | number
  entityType: CoalSourceKind
}

/** `ossHost` is put in front of the paths of the source's own pictures. */
export function buildCoalSourceSharePayload(value: unknown, source?: CoalSourceEntity | null, options: CoalSourceLinkOptions & { ossHost?: string } = {}): CoalSourceSharePayload {
  const kind = normalizeCoalSourceKind(value)
  return {
    title: coalSourceShareTitle(kind, source),
    summary: cutText(coalSourceShareSummary(kind, source), maxShareSummaryLength),
    imageUrl: kind === 'index'
      ? coalSearchShareImage
      : pickShareImageUrl(source?.imagelist?.[0] || source?.picture_product_urls || source?.picture_urls, options.ossHost),
    href: coalSearchShareWebPath + pagePart(kind, source, options, 'sharer_id'),
    miniUrl: buildCoalSourceMiniPath(kind, source, options),
    type: `search_coal_${kind}`,
    entityId: source?.id,
    entityType: kind,
  }
}

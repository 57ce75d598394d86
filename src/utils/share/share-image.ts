import { currentApiBase } from '@/api/client'
import type { LocalFile, ShareRequest } from '@/platform'
import { download, releaseFile } from '@/platform'
import { imageCdnBase, ossBaseUrl } from '@/settings'
import { isHttpUrl } from '../url'

export const shareImageOverLimitText = '分享图超限'

/** Parameters with which the picture stores resize a picture, from large to small. */
const shareImageProcessSteps = [
  'image/resize,m_fill,w_800,h_640,limit_0/quality,q_80/format,jpg',
  'image/resize,m_fill,w_650,h_520,limit_0/quality,q_75/format,jpg',
  'image/resize,m_fill,w_500,h_400,limit_0/quality,q_65/format,jpg',
  'image/resize,m_fill,w_350,h_280,limit_0/quality,q_45/format,jpg',
]
const comfortableSize = 120 * 1024
/** WeChat refuses a card with a larger picture. */
const largestSize = 128 * 1024

export const isShareImageOverLimit = (error: unknown): boolean => error instanceof Error && error.message === shareImageOverLimitText

/** As WeChat accepts it: a URL with special characters encoded, or the unchanged path of a local file. */
export const toShareImageUrl = (address?: string): string => isHttpUrl(address) ? new URL(address).href : address ?? ''

/** The picture for a share. A card needs a small one, resized by the picture store or else by the back end. */
export async function resolveWechatShareImage(address: string | undefined, { provider, type }: Pick<ShareRequest, 'provider' | 'type' | 'scene'>): Promise<string> {
  if (!address || provider !== 'weixin' || type !== 5)
    return address ?? ''
  const picture = (isInStore(address) && await fitByStore(address)) || await fitByBackEnd(address)
  if (!picture)
    throw new Error(shareImageOverLimitText)
  return picture.path
}

const isInStore = (address: string) =>
  isHttpUrl(address) && [ossBaseUrl, imageCdnBase].some(base => new URL(base).host === new URL(address).host)

async function fetchPicture(address: string): Promise<LocalFile | undefined> {
  const picture = await download(address).catch(error => console.warn('A share picture did not load', error))
  return picture?.size ? picture : undefined
}

/** Drops a picture that is still too large. */
function accept(picture: LocalFile | undefined): LocalFile | undefined {
  if (picture && picture.size <= largestSize)
    return picture
  if (picture)
    releaseFile(picture.path)
}

async function fitByStore(address: string): Promise<LocalFile | undefined> {
  let last: LocalFile | undefined
  for (const step of shareImageProcessSteps) {
    const picture = await fetchPicture(processedBy(step, address))
    if (!picture)
      continue
    if (last)
      releaseFile(last.path)
    last = picture
    if (picture.size <= comfortableSize)
      break
  }
  return accept(last)
}

function processedBy(step: string, address: string): string {
  const url = new URL(address)
  url.hash = ''
  if (url.searchParams.has('x-oss-process'))
    url.searchParams.delete('x-oss-process')
  return `${url.href}${url.search ? '&' : '?'}x-oss-process=${step}`
}

const fitByBackEnd = async (address: string): Promise<LocalFile | undefined> =>
  accept(await fetchPicture(`${currentApiBase()}/seller_goods/get_share_image?url=${encodeURIComponent(address)}`))

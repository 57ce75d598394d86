import type { GoodsItem } from '@/api/records/goods'
import { isMissing } from './numbers'
import { splitList } from './text'

type Goods = Partial<GoodsItem>

// ---- Number of views

/** Exact up to 100, then rounded: "75", "500+", "5k+" or "2w+" (20,000). */
export function formatViewCount(count: number): string {
  if (count >= 10_000)
    return `${Math.round(count / 10_000)}w+`
  if (count >= 1000)
    return `${Math.round(count / 1000)}k+`
  return count > 100 ? `${Math.round(count / 100)}00+` : String(count)
}

export const viewsText = (count?: number | null): string => count ? `${formatViewCount(count)}人浏览` : ''

// ---- Prices

export const taxNote = ({ settlement_mode }: Goods): string => settlement_mode === '一票' ? '' : '(含税)'

/** The last price change, rounded to whole yuan, halves away from zero. Only shown for the platform's own goods. */
export function shownChange({ goods_type, gains }: Goods): number | undefined {
  const change = Number(gains ?? 0)
  return goods_type === '自营商家' ? Math.sign(change) * Math.round(Math.abs(change)) || undefined : undefined
}

// ---- Quality, by the values that matter for each kind of coal

const ofSlimeAndGangue = ({ lower_calorific_value: heat }: Goods) => heat ? `${heat}kCal/kg` : ''
const ofCokingCoal = ({ bond_value, volatilize_value }: Goods) =>
  [['粘结指数', bond_value], ['挥发分', volatilize_value]].flatMap(([name, value]) => isMissing(value) ? [] : `${name} ${value}%`).join(' ')
const ofLumpCoal = ({ calorific_value, sulfur_value, produce_type }: Goods) =>
  [calorific_value && `${calorific_value}kCal/kg`, sulfur_value && `${sulfur_value}%`, produce_type].filter(Boolean).join(' · ')

const mallQualityTextOf: Record<string, (goods: Goods) => string> = {
  块煤: ofLumpCoal,
  籽煤: ofLumpCoal,
  粉煤: ofLumpCoal,
  煤泥: ofSlimeAndGangue,
  矸石: ofSlimeAndGangue,
  焦煤: ofCokingCoal,
}

/** For a `MallGoodCard`; empty for kinds of goods that aren't listed above. */
export const mallQualityText = (goods: Goods): string => mallQualityTextOf[goods.product_type ?? '']?.(goods) ?? ''

/** For an `IndexGoodCard`. Slime, gangue and coking coal have the mall's text, other coal only its calorific value. */
export function homeQualityText(goods: Goods): string {
  if (['煤泥', '矸石', '焦煤'].includes(goods.product_type ?? ''))
    return mallQualityText(goods)
  return goods.product_type !== '地图' && goods.calorific_value ? `${goods.calorific_value}kCal/kg` : ''
}

// ---- Records

/** The first of several media paths. */
export const firstPath = (paths?: string | null): string => splitList(paths)[0] ?? ''

/** A whole record as JSON for an analytics event, without fields whose names contain "phone" or "mobile". */
export const recordText = (record: object): string =>
  JSON.stringify(record, (name, value) => /phone|mobile/i.test(name) ? undefined : value)

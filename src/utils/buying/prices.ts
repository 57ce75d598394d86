import type { GoodsItem, GoodsSku, PlatformActivityGoods } from '@/api/records/goods'
import { preciseDecimal } from '../money'
import { numberOrZero } from '../numbers'
import { parseDateValue } from '../time'
import { skusOf } from './specifications'

type Goods = Partial<GoodsItem>

/** A missing time counts as the beginning of all times, so an activity without an end is over. An unreadable one never holds. */
export const readMoment = (value: string | number | undefined) => value ? parseDateValue(value)?.getTime() ?? Number.NaN : 0

/** `now` is the back end's time in milliseconds. */
export const inActivityWindow = (activity: PlatformActivityGoods, now: number): boolean =>
  readMoment(activity.open_time) <= now && now <= readMoment(activity.end_time)

/** Trucks, as the back end wants them to be shown. */
export const soldTrucks = ({ purchase_amount, virtually_amount }: PlatformActivityGoods): number => numberOrZero(purchase_amount) + numberOrZero(virtually_amount)

export const remainingTrucks = (activity: PlatformActivityGoods): number => Math.max(0, numberOrZero(activity.activity_amount) - soldTrucks(activity))

export const isSoldOut = (activity: PlatformActivityGoods): boolean => remainingTrucks(activity) === 0

/** The group price holds for a time, and as long as there are trucks. */
export const hasGroupPrice = (activity: PlatformActivityGoods | undefined, now: number): boolean =>
  activity !== undefined && inActivityWindow(activity, now) && !isSoldOut(activity)

/** The goods' own price, less what a running activity takes off. */
export function displayPrice({ goods_price }: Goods, activity?: PlatformActivityGoods, now = Date.now()): number {
  const price = numberOrZero(goods_price)
  const discount = hasGroupPrice(activity, now) && Number(activity?.goods_discount_price) || 0
  return preciseDecimal(price).minus(discount).toNumber()
}

/** What the buyer pays for a ton or a sheet. Of several specifications each has its own price, which no activity lowers. */
export const orderGoodsPrice = (goods: Goods, sku?: Partial<GoodsSku>, activity?: PlatformActivityGoods, now?: number): number =>
  (skusOf(goods).length > 1 && numberOrZero(sku?.goods_price)) || displayPrice(goods, activity, now)

import type { GoodsItem, GoodsSku, PlatformActivityGoods } from '@/api/records/goods'
import { preciseDecimal } from '../money'
import { numberOrZero } from '../numbers'
import { parseDateValue } from '../time'
import { skusOf } from './specifications'

type Goods = Partial<GoodsItem>

/** In ms. A missing time is 0, so an activity without an end is over. An unreadable one is NaN, with which no activity is running. */
export const readMoment = (value: string | number | undefined) => value ? parseDateValue(value)?.getTime() ?? Number.NaN : 0

/** `now` is the back end's time in milliseconds. */
export const inActivityWindow = (activity: PlatformActivityGoods, now: number): boolean =>
  readMoment(activity.open_time) <= now && now <= readMoment(activity.end_time)

/** Number of trucks shown as sold: the real ones and those that the back end adds. */
export const soldTrucks = ({ purchase_amount, virtually_amount }: PlatformActivityGoods): number => numberOrZero(purchase_amount) + numberOrZero(virtually_amount)

export const remainingTrucks = (activity: PlatformActivityGoods): number => Math.max(0, numberOrZero(activity.activity_amount) - soldTrucks(activity))

export const isSoldOut = (activity: PlatformActivityGoods): boolean => remainingTrucks(activity) === 0

/** The group price applies for a limited time, and only while trucks are left. */
export const hasGroupPrice = (activity: PlatformActivityGoods | undefined, now: number): boolean =>
  activity !== undefined && inActivityWindow(activity, now) && !isSoldOut(activity)

/** The normal price of the goods, minus the discount of a running activity. */
export function displayPrice({ goods_price }: Goods, activity?: PlatformActivityGoods, now = Date.now()): number {
  const price = numberOrZero(goods_price)
  const discount = hasGroupPrice(activity, now) && Number(activity?.goods_discount_price) || 0
  return preciseDecimal(price).minus(discount).toNumber()
}

/** What the buyer pays per ton or sheet. One of several specifications may have its own price, which gets no discount. */
export const orderGoodsPrice = (goods: Goods, sku?: Partial<GoodsSku>, activity?: PlatformActivityGoods, now?: number): number =>
  (skusOf(goods).length > 1 && numberOrZero(sku?.goods_price)) || displayPrice(goods, activity, now)

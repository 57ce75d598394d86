import type { GoodsSku } from '@/api/records/goods'
import type { Coupon } from '@/api/records/payments'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import type { OrderSelection } from '@/utils/buying'
import { findWechatPhoneProblem, skuGoods, skusOf } from '@/utils/buying'
import { preciseDecimal } from '@/utils/money'

type Goods = OrderSelection['goods']

/** For map reports, the payment begins as soon as the order is placed. All other goods are paid later. */
export const isMap = ({ product_type }: Goods): boolean => product_type === '地图'

/** These goods have a delivery address, which the buyer can change until the order is submitted. */
export const isDelivered = (goods: Goods): boolean => Boolean(goods.physical_virtual) && !isMap(goods)

export interface Offer {
  sku?: GoodsSku
  price: number
  coupon?: Coupon
}

/** The total for all copies of a map report, less the coupon, in yuan. */
export const amountDue = ({ price, coupon }: Offer, count: number): number =>
  preciseDecimal(price).times(count).minus(coupon?.amount ?? 0).toNumber()

/** Why the order can't be placed yet. */
export function findOrderProblem({ goods, address, carNum, wxPhone }: OrderSelection, offer: Offer): Problem | undefined {
  const phoneProblem = goods.physical_virtual ? undefined : findWechatPhoneProblem(wxPhone)
  return phoneProblem ?? firstProblem([
    [isDelivered(goods) && !address?.id, '请选择收货地址'],
    [skuGoods(goods) && skusOf(goods).length && !offer.sku, '暂无可售规格'],
    [isMap(goods) && offer.coupon && amountDue(offer, carNum) < 1, '优惠券面额过大，实付需≥1元', '优惠券'],
  ])
}

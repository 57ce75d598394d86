import type { DeliveryPlan } from '@/api/records/bulk-trade'
import { preciseDecimal } from '@/utils/money'

type Amount = string | number | null | undefined

/** What is typed or missing may be no number yet; "600." is one already. */
const exact = (value: Amount) => preciseDecimal(Number(value) || 0)

/** Price times tonnage, unrounded, while both are typed. */
export const goodsTotal = (price: Amount, tons: Amount): string => exact(price).times(exact(tons)).toFixed()

type Priced = Pick<DeliveryPlan, 'goods_price' | 'plan_amount' | 'buyer_service_fee' | 'buyer_assay_fee'>

/** To the cent; the seller's holds no fees. Empty while the price or the tonnage isn't known. */
export function planTotal(plan: Priced, side: 'seller' | 'buyer'): string {
  if (!plan.goods_price || !plan.plan_amount)
    return ''
  const fees = side === 'buyer' ? exact(plan.buyer_service_fee).plus(exact(plan.buyer_assay_fee)) : 0
  return preciseDecimal(exact(plan.goods_price).plus(fees).times(exact(plan.plan_amount)).toFixed(2)).toFixed()
}

import type { DeliveryPlan } from '@/api/records/bulk-trade'
import { preciseDecimal } from '@/utils/money'

type Amount = string | number | null | undefined

/** Missing values and unfinished input count as 0, but "600." as 600. */
const exact = (value: Amount) => preciseDecimal(Number(value) || 0)

/** Price times tonnage, unrounded, for the form while both are being typed. */
export const goodsTotal = (price: Amount, tons: Amount): string => exact(price).times(exact(tons)).toFixed()

type Priced = Pick<DeliveryPlan, 'goods_price' | 'plan_amount' | 'buyer_service_fee' | 'buyer_assay_fee'>

/** The total of a plan, rounded to the cent. Only the buyer's includes fees. Empty if the price or the tonnage is missing. */
export function planTotal(plan: Priced, side: 'seller' | 'buyer'): string {
  if (!plan.goods_price || !plan.plan_amount)
    return ''
  const fees = side === 'buyer' ? exact(plan.buyer_service_fee).plus(exact(plan.buyer_assay_fee)) : 0
  return preciseDecimal(exact(plan.goods_price).plus(fees).times(exact(plan.plan_amount)).toFixed(2)).toFixed()
}

import type { VipOrder, VipPlanOption } from '@/api/records/membership'
import type { ChosenCoupon } from '@/composables/useCoupons'
import { preciseDecimal } from '@/utils/money'

/** A link may bring anything: what is no amount counts as none. */
function read(value: unknown) {
  try {
    return preciseDecimal(value as string)
  }
  catch {
    return preciseDecimal(0)
  }
}

/** Both in yuan. */
export interface Amounts { order: number; pay: number }

/** A pending order has its amounts already. */
export function readAmounts(option?: Partial<VipPlanOption>, pending?: Partial<VipOrder>, coupon?: ChosenCoupon): Amounts {
  const order = read(pending ? pending.order_price : option?.price)
  const left = order.minus(read(coupon?.amount))
  const fixed = pending?.actual_price
  const pay = fixed === undefined || fixed === null ? left : read(fixed)
  return { order: order.toNumber(), pay: Math.max(0, pay.toNumber()) }
}

/** WeChat takes no less than a yuan. */
export const mayUse = (coupon: ChosenCoupon, order: number): boolean => read(order).minus(read(coupon.amount)).gte(1)

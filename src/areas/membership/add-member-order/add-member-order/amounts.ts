import type { VipOrder, VipPlanOption } from '@/api/records/membership'
import type { ChosenCoupon } from '@/composables/useCoupons'
import { preciseDecimal } from '@/utils/money'

/** The values may come from a link and contain anything: what isn't a number counts as 0. */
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

/** The amounts of a pending order are already fixed. */
export function readAmounts(option?: Partial<VipPlanOption>, pending?: Partial<VipOrder>, coupon?: ChosenCoupon): Amounts {
  const order = read(pending ? pending.order_price : option?.price)
  const left = order.minus(read(coupon?.amount))
  const fixed = pending?.actual_price
  const pay = fixed === undefined || fixed === null ? left : read(fixed)
  return { order: order.toNumber(), pay: Math.max(0, pay.toNumber()) }
}

/** Whether a coupon leaves at least one yuan to pay. The back end refuses orders for less. */
export const canUseCoupon = (coupon: ChosenCoupon, order: number): boolean => read(order).minus(read(coupon.amount)).gte(1)

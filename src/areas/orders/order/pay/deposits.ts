import type { DetailBill, SaleOrder } from '@/api/records/orders'
import { preciseDecimal } from '@/utils/money'

/** A truck's bill whose deposit is due. */
export interface DepositBill extends DetailBill {
  selected: boolean
  /** Grows with each bill that is selected. Missing while this one isn't selected. */
  selectedSeq?: number
}

export type OrderCoupon = Pick<SaleOrder, 'coupon_id'> & { coupon_discount_amount: number }

/** The coupon of an order, unless one of its bills has already used it. */
export function couponOf({ coupon_id, coupon_discount_amount, saleOrderDetailedList }: SaleOrder): OrderCoupon | undefined {
  const isLeft = coupon_id && !saleOrderDetailedList?.some(bill => bill.coupon_id)
  return isLeft ? { coupon_id, coupon_discount_amount: Number(coupon_discount_amount) || 0 } : undefined
}

/** The deposits of the chosen trucks, in yuan. The coupon is deducted once, however many they are. */
export function totalOf(chosen: readonly DepositBill[], coupon?: OrderCoupon): string {
  if (!chosen.length)
    return '0'
  const total = chosen
    .reduce((sum, { platform_deposit }) => sum.plus(Number(platform_deposit) || 0), preciseDecimal(0))
    .minus(coupon?.coupon_discount_amount ?? 0)
  return (total.lt(0) ? preciseDecimal(0) : total).toFixed(2)
}

const firstSelected = (bills: readonly DepositBill[]): DepositBill | undefined =>
  [...bills].sort((one, other) => one.selectedSeq! - other.selectedSeq!)[0]

/** The bill that shows the coupon: the first selected one with a coupon of its own, otherwise the first selected one. */
export const couponHolder = (chosen: readonly DepositBill[]): DepositBill | undefined =>
  firstSelected(chosen.filter(({ coupon_id }) => coupon_id)) ?? firstSelected(chosen)

import type { DetailBill, SaleOrder } from '@/api/records/orders'
import { preciseDecimal } from '@/utils/money'

/** A lorry's bill whose deposit is due. */
export interface DepositBill extends DetailBill {
  selected: boolean
  /** Grows with every bill that is ticked; missing while this one isn't. */
  selectedSeq?: number
}

export type OrderCoupon = Pick<SaleOrder, 'coupon_id'> & { coupon_discount_amount: number }

/** A coupon that has gone to one of the bills is used. */
export function couponOf({ coupon_id, coupon_discount_amount, saleOrderDetailedList }: SaleOrder): OrderCoupon | undefined {
  const isLeft = coupon_id && !saleOrderDetailedList?.some(bill => bill.coupon_id)
  return isLeft ? { coupon_id, coupon_discount_amount: Number(coupon_discount_amount) || 0 } : undefined
}

/** The coupon counts once, however many lorries are paid. */
export function totalOf(chosen: readonly DepositBill[], coupon?: OrderCoupon): string {
  if (!chosen.length)
    return '0'
  const total = chosen
    .reduce((sum, { platform_deposit }) => sum.plus(Number(platform_deposit) || 0), preciseDecimal(0))
    .minus(coupon?.coupon_discount_amount ?? 0)
  return (total.lt(0) ? preciseDecimal(0) : total).toFixed(2)
}

const firstTicked = (bills: readonly DepositBill[]): DepositBill | undefined =>
  [...bills].sort((one, other) => one.selectedSeq! - other.selectedSeq!)[0]

/** The bill that shows the coupon: one that has brought it along, else the first that was ticked. */
export const couponHolder = (chosen: readonly DepositBill[]): DepositBill | undefined =>
  firstTicked(chosen.filter(({ coupon_id }) => coupon_id)) ?? firstTicked(chosen)

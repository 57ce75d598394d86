import type { DetailBill, SaleOrder } from '@/api/records/orders'
import type { Id } from '@/api/types'

/** What a card shows: an order, or one of its bills. */
export type OrderInfo = DetailBill & Partial<SaleOrder>

/**
 * A change that the user has to confirm: cancelling an order, or receiving a delivery ("put" with its weight, "send" without).
 */
export type OrderChange = { type: 'cancel'; id: Id } | {
  type: 'send' | 'put'
  /** The truck's inspection order. */
  id?: Id
  sale_order_detailed_id: Id
  data: OrderInfo
}

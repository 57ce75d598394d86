import type { UserCall } from '../../portal'
import { collection } from '../../records'
import { pastOrders } from './history'
import type { Order, Route } from './records'

export type { Order, Route }

export const orders = collection<Order>('sale orders', () => pastOrders())

/** An order belongs to its buyer, and to all who now act for the company that it was made for. */
export const isOwn = ({ user, company }: UserCall) => (order: Order) =>
  order.buyer_user_id === user.id || (company !== undefined && order.buyer_org_id === company.id)

export function findOwnOrder(call: UserCall, id: unknown) {
  const order = orders.get(id)
  return order && isOwn(call)(order) ? order : undefined
}

import type { SaleOrder } from '@/api/records/orders'
import type { Point } from '../../map/geography'
import type { UserCall } from '../../portal'
import { collection } from '../../records'
import { pastOrders } from './history'

export interface Route {
  from: Point
  to: Point
}

type Derived = 'buy_order_status' | 'shunt_number' | 'goods_completed_time' | 'saleOrderDetailedList'

/** A purchase on the mall: what was agreed, and what has happened since. Times are in milliseconds. */
export interface Order extends Omit<SaleOrder, Derived> {
  id: number
  commerce_type: '块煤' | '地图'
  goods_id: number
  order_price: number
  buyer_user_id: number
  buyer_org_id?: number
  buyer_org: string
  seller_org: string
  seller_org_id: number
  seller_phone: string
  /** Missing for what comes by phone. */
  route?: Route
  /** The platform itself sells. */
  self_business: boolean
  deposit: number
  create_time: number
  cancel_time?: number
  /** The buyer knows that it was cancelled. */
  cancel_seen?: boolean
  /** The seller agreed, and may still have to get the goods. */
  confirm_time?: number
  stocking?: boolean
  /** No further lorries come. */
  closed?: boolean
  /** Of a map. */
  paid_time?: number
}

export const orders = collection<Order>('sale orders', () => pastOrders())

/** An order belongs to its buyer and to all members of the company that it was made for. */
export const isOwn = ({ user, company }: UserCall) => (order: Order) =>
  order.buyer_user_id === user.id || (company !== undefined && order.buyer_org_id === company.id)

export function findOwnOrder(call: UserCall, id: unknown) {
  const order = orders.get(id)
  return order && isOwn(call)(order) ? order : undefined
}

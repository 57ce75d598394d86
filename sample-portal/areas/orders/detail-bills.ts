import type { AfterSales } from '@/api/records/orders'
import { driverName, mobileNumber, plateNumber } from '../../names'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { pastBills } from './history'
import { isOwn, orders } from './sale-orders'
import type { Order } from './sale-orders'
import { orderState } from './states'

/** What one lorry brings of an order, or the courier's parcel of a map order. Times are in milliseconds, weights in tonnes. */
export interface Bill {
  id: number
  sale_order_id: number
  create_time: number
  driver_name?: string
  driver_phone?: string
  vehicle_plate_num?: string
  /** The courier's number. */
  traffic_id?: string
  platform_deposit: number
  self_business: boolean
  deposit_time?: number
  /** The order's coupon, when it was used for this deposit. */
  coupon_id?: number
  purchase_time?: number
  goods_deliver_time?: number
  goods_deliver_amount?: number
  arrival_time?: number
  goods_receive_time?: number
  goods_receive_amount?: number
  goods_receive_pound_image_uri?: string
  evaluate_time?: number
  afterSales?: AfterSales[]
}

export const bills = collection<Bill>('detail bills', () => pastBills(orders.all()))

export const billsOf = (order: Order) => bills.where(bill => bill.sale_order_id === order.id)

export const orderOf = (bill: Bill) => orders.get(bill.sale_order_id)!

export const ownBills = (call: UserCall) => orders.where(isOwn(call)).flatMap(billsOf)

export const stateOf = (order: Order) => orderState(order, billsOf(order), now().getTime())

export function findOwnBill(call: UserCall, id: unknown) {
  const bill = bills.get(id)
  return bill && isOwn(call)(orderOf(bill)) ? bill : undefined
}

export const addBill = (order: Order, more: Partial<Bill>) =>
  bills.add({ sale_order_id: order.id, create_time: now().getTime(), platform_deposit: order.deposit, self_business: order.self_business, ...more })

/** A lorry that the platform or the seller found. */
export function sendLorry(order: Order) {
  const random = new Random(`lorry ${order.id} ${billsOf(order).length}`)
  addBill(order, { driver_name: driverName(random), driver_phone: mobileNumber(random), vehicle_plate_num: plateNumber(random) })
}

/** What goes by courier, or arrives by phone at once, needs no deposit. */
export function sendParcel(order: Order) {
  const time = now().getTime()
  const arrived = { goods_deliver_time: time, goods_deliver_amount: 1, goods_receive_time: time, goods_receive_amount: 1 }
  addBill(order, { platform_deposit: 0, deposit_time: time, ...!order.route && arrived })
}

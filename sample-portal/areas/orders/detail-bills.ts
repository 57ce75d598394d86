/*
 * Holds the detail bills and the lookups between them and their orders. A bill knows its order
 * only by sale_order_id, so ownership and the state of an order are worked out through that link.
 * New bills are made by addBill, which sendTruck and sendParcel call with their own details.
 */
import { driverName, mobileNumber, plateNumber } from '../../names'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { pastBills } from './history'
import { isOwn, orders } from './sale-orders'
import type { Order } from './sale-orders'
import type { Bill } from './records'
import { orderState } from './states'

export type { Bill }

/**
 * The first bills are derived from the orders, so the orders have to be available before this is
 * filled.
 */
export const bills = collection<Bill>('detail bills', () => pastBills(orders.all()))

export const billsOf = (order: Order) => bills.where(bill => bill.sale_order_id === order.id)

export const orderOf = (bill: Bill) => orders.get(bill.sale_order_id)!

export const ownBills = (call: UserCall) => orders.where(isOwn(call)).flatMap(billsOf)

export const stateOf = (order: Order) => orderState(order, billsOf(order), now().getTime())

export function findOwnBill(call: UserCall, id: unknown) {
  const bill = bills.get(id)
  return bill && isOwn(call)(orderOf(bill)) ? bill : undefined
}

/**
 * The extra fields come last and can replace the defaults, as sendParcel does with the deposit.
 */
export const addBill = (order: Order, more: Partial<Bill>) =>
  bills.add({ sale_order_id: order.id, create_time: now().getTime(), platform_deposit: order.deposit, self_business: order.self_business, ...more })

/** Adds a truck with an invented driver and plate. */
export function sendTruck(order: Order) {
  // The number of bills is part of the seed, so each further truck of an order gets its own driver
  // and plate.
  const random = new Random(`truck ${order.id} ${billsOf(order).length}`)
  addBill(order, { driver_name: driverName(random), driver_phone: mobileNumber(random), vehicle_plate_num: plateNumber(random) })
}

/** For goods that are sent by courier, or delivered to the phone at once. They need no deposit. */
export function sendParcel(order: Order) {
  // The deposit counts as paid at once. Without a route there is nothing to transport, so the bill
  // is also delivered and received at the same moment.
  const time = now().getTime()
  const arrived = { goods_deliver_time: time, goods_deliver_amount: 1, goods_receive_time: time, goods_receive_amount: 1 }
  addBill(order, { platform_deposit: 0, deposit_time: time, ...!order.route && arrived })
}

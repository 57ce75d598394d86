import type { DetailBillStatus, OrderStatus } from '@/api/records/orders'
import type { Bill, Order } from './records'

/** Orders and bills store what happened and when. Their state is calculated from that and never stored. */

const hour = 3_600_000

/** An order that its seller hasn't confirmed after a day is cancelled automatically. Maps need no confirmation. */
export function cancelledAt({ commerce_type, create_time, confirm_time, cancel_time }: Order, time: number): number | undefined {
  const end = create_time + 24 * hour
  return cancel_time ?? (commerce_type === '块煤' && !confirm_time && time >= end ? end : undefined)
}

export function orderState(order: Order, bills: Bill[], time: number): OrderStatus {
  if (cancelledAt(order, time))
    return '已取消'
  if (order.commerce_type === '地图' && !order.paid_time)
    return '待付款'
  if (order.commerce_type === '块煤') {
    if (!order.confirm_time)
      return '待确认'
    if (order.stocking)
      return '备货中'
    if (bills.length < order.buy_number_cars && !order.closed)
      return '待调车'
  }
  if (bills.every(bill => bill.goods_receive_time))
    return '已完成'
  return bills.every(bill => bill.goods_deliver_time) ? '待收货' : '进行中'
}

export function billState(bill: Bill): DetailBillStatus {
  if (!bill.deposit_time)
    return '待付款'
  if (bill.goods_receive_time)
    return bill.evaluate_time ? '已完成' : '待评价'
  if (bill.goods_deliver_time)
    return '待收货'
  // The platform has to buy its own goods at the mine first, and supervises their loading.
  return !bill.self_business ? '待发货' : bill.purchase_time ? '待盯装' : '待采购'
}

/** The lists ask for a group of states by the name of its first one. */
const groups: Record<string, readonly string[]> = {
  备货中: ['备货中', '待调车', '待确认'],
  待发货: ['待发货', '待采购', '待盯装'],
}

export const isInGroup = (state: string | undefined, group: string) => (groups[group] ?? [group]).includes(state!)

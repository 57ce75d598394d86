/*
 * Turns an order into the heading and rows of its page, with buy_order_status deciding which of
 * them appear. Nothing here reads the clock: the caller passes the current time in ms, so a
 * running countdown has to call headOf again with a later one. A status that isn't listed gives no
 * heading, no sales rows and no term rows, but orderRows still returns the basic rows.
 */
import type { DetailBill, SaleOrder } from '@/api/records/orders'
import { numberOrZero } from '@/utils/numbers'
import { formatDateByPattern, padNumber } from '@/utils/time'
import type { DetailRow, Value } from '@/blocks/records/detail-rows/detail-rows'
import { countRow, detailRow, priceRow } from '@/blocks/records/detail-rows/detail-rows'

/** What the page of an order shows for each status. */

const second = 1000
const minute = 60 * second
const hour = 60 * minute

/** Sellers have a day to confirm an order. Returns the time left, in ms. */
export function timeToConfirm({ create_time }: Pick<SaleOrder, 'create_time'>, now: number): number {
  // Takes a number or numeric text in ms. A missing time becomes NaN, which is falsy like 0, and
  // so leaves no time.
  const created = Number(create_time)
  return created ? Math.max(0, created + 24 * hour - now) : 0
}

/**
 * Shows seconds below a minute, minutes and seconds below an hour, and hours and minutes from
 * exactly one hour on. For 307,000 ms, 307,000 / 60,000 gives 5 minutes and the remaining 7,000 ms
 * give 7 seconds: 05:07.
 */
export function writeTimeLeft(time: number): string {
  // Rounding down keeps a part below 60: 59.9 seconds must not become 60.
  const two = (value: number) => padNumber(Math.floor(value))
  if (time < minute)
    return `${Math.floor(time / second)}秒`
  // % and / run from left to right, so time % minute / second is the rest of the minute, in
  // seconds.
  return time < hour
    ? `${two(time / minute)}:${two(time % minute / second)}`
    : `${two(time / hour)}时${two(time % hour / minute)}分`
}

// ---- Head

export interface OrderHead {
  title: string
  /** How long the seller can still confirm. */
  timeLeft?: string
  /**
   * Set for 待调车 and 已完成, the statuses that compare ordered with sent trucks.
   */
  trucks?: DetailRow[]
}

/** Undefined for statuses without a heading. */
export function headOf(order: SaleOrder, now: number): OrderHead | undefined {
  const { buy_order_status: status, buy_number_cars: ordered, shunt_number: sent } = order
  switch (status) {
    case '待确认':
      return { title: '已下单，待商家确认', timeLeft: writeTimeLeft(timeToConfirm(order, now)) }
    case '待调车':
      // A count of 0 is passed on as an empty text and appears as "-", unlike on a completed
      // order, where it stays 0.
      return { title: '订单已确认，待调车', trucks: [countRow('共需车辆', numberOrZero(ordered) || '', '辆'), countRow('已调车辆', numberOrZero(sent) || '', '辆')] }
    case '已完成':
      // Compared as numbers, since a count may come as text: 5 and '5' are complete, 3 and 2 only
      // partly.
      return { title: numberOrZero(ordered) === numberOrZero(sent) ? '已完成' : '部分已完成', trucks: [countRow('共需车辆', ordered, '辆'), countRow('已发车辆', sent, '辆')] }
    case '已取消':
      return { title: '已取消' }
    default:
      return undefined
  }
}

// ---- Rows

const timeRow = (label: string, time: Value, none = ''): DetailRow =>
  detailRow(label, formatDateByPattern(time), { none })

/**
 * The optional rows are spread into fixed places: prices come first, the time of completion or
 * cancellation last.
 */
export function orderRows(order: SaleOrder): DetailRow[] {
  const { buy_order_status: status } = order
  const isAgreed = status === '待调车' || status === '已完成'
  return [
    ...isAgreed ? [priceRow('优惠', order.goods_discount_price, '¥/吨'), { ...priceRow('成交单价', order.order_price, '¥/吨'), main: true }] : [],
    detailRow('订单编号', order.order_num, { none: '' }),
    countRow('下单数量', order.buy_number_cars, '车'),
    detailRow('业务类型', order.buy_trade_type),
    timeRow('创建时间', order.create_time),
    ...status === '已完成' ? [timeRow('完成时间', order.goods_completed_time)] : [],
    ...status === '已取消' ? [timeRow('取消时间', order.cancel_time, '-')] : [],
  ]
}

/** The people to contact while nothing is agreed. */
export const salesRows = (order: SaleOrder): DetailRow[] => order.buy_order_status === '待确认' || order.buy_order_status === '已取消'
  ? [detailRow('所属销售区域', order.region_name), detailRow('业务负责人', order.sales_persons_json)]
  : []

/** What buyer and seller have agreed. */
export const termRows = (order: SaleOrder): DetailRow[] => ['待调车', '进行中', '已完成'].includes(order.buy_order_status ?? '')
  ? [
      detailRow('业务负责人', order.sales_persons_json),
      detailRow('确认业务类型', order.trade_type),
      detailRow('付款方式', order.pay_type),
      detailRow('结算方式(煤炭)', order.goods_order_settlement_type),
      detailRow('运输方式', order.transport_type),
      detailRow('结算方式(物流)', order.transport_order_settlement_type),
      countRow('允许货损', order.loss_number, '吨'),
      priceRow('运价', order.transport_price, '¥-/吨'),
    ]
  : []

/**
 * These values belong to the bill of a single truck, so they don't depend on the status of the
 * order.
 */
export const loadingRows = (bill: DetailBill): DetailRow[] => [
  detailRow('装货重量', bill.goods_deliver_amount, { unit: '吨' }),
  timeRow('装货时间', bill.goods_deliver_time, '-'),
]

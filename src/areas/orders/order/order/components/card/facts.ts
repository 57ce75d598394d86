/*
 * Builds the rows that an order card shows, as label and text, from the order's type and step.
 * pricesOf gives the price rows and truckFacts those of a single truck. factsOf hands over to one
 * of three builders, for maps, for coal bills or for whole coal orders; the two for coal share the
 * row with the loaded weight. An empty array means that there is nothing to show at this step.
 */
import type { DetailBill } from '@/api/records/orders'
import type { DetailRow } from '@/blocks/records/detail-rows/detail-rows'
import { detailRow, priceRow, sumRow } from '@/blocks/records/detail-rows/detail-rows'
import { isMapOrder } from '../../../../rules/states'
import type { OrderInfo } from './order-info'

/** What a card shows of an order, below its goods. */

const isPhysical = ({ goods }: OrderInfo) => Boolean(goods?.physical_virtual)

/** The discount and the agreed price. Nothing is agreed until the seller has confirmed the order. */
export const pricesOf = (order: OrderInfo): DetailRow[] => isMapOrder(order) || order.buy_order_status === '待确认'
  ? []
  : [
      priceRow('优惠', Number(order.goods_discount_price) > 0 ? order.goods_discount_price : '', '暂无'),
      priceRow('成交单价', order.order_price),
    ]

export const truckFacts = (bill: DetailBill): DetailRow[] => [
  detailRow('车牌号', bill.vehicle_plate_num),
  sumRow('已付定金', bill.platform_deposit),
]

/**
 * The map check comes first, so isBill matters for coal alone. The builders are constants defined
 * further down, which works as long as factsOf isn't called while this module is still loading.
 */
export const factsOf = (order: OrderInfo, isBill: boolean): DetailRow[] =>
  isMapOrder(order) ? mapFacts(order) : isBill ? billFacts(order) : orderFacts(order)

/**
 * The ordered number goes into the unit: with 3 trucks ordered and none assigned, the row reads
 * 0/3.
 */
const orderFacts = (order: OrderInfo): DetailRow[] => [
  detailRow('业务类型', order.trade_type),
  detailRow('业务负责人', order.sales_persons_json),
  { label: '已调车数量', text: String(order.shunt_number ?? 0), unit: `/${order.buy_number_cars ?? '-'}`, main: true },
  ...weightFacts(order),
]

const billFacts = (bill: OrderInfo): DetailRow[] => [
  detailRow('付款方式', bill.pay_type),
  detailRow('业务负责人', bill.sales_persons_json),
  { ...detailRow('车牌号', bill.vehicle_plate_num), main: true },
  ...weightFacts(bill),
]

/**
 * A weight of 0 means not weighed yet: it becomes an empty string, which shows as a dash rather
 * than 0吨. At other steps the row is left out.
 */
const weightFacts = ({ buyer_order_status: status, goods_deliver_amount: tons }: OrderInfo): DetailRow[] =>
  status === '待收货' || status === '待评价' ? [{ ...detailRow('装货重量', tons || '', { unit: '吨' }), main: true }] : []

function mapFacts(order: OrderInfo): DetailRow[] {
  const { buyer_order_status: bill, buy_order_status: state, traffic_id, transport_id } = order
  const parcel = (number: string) => [{ ...detailRow('快递单号', number), copyable: true, long: true }]
  // This return comes before the parcel checks, so a map sent to a phone shows no tracking number,
  // even if transport_id is set.
  if (!isPhysical(order))
    return state === '已完成' ? [detailRow('微信手机号', order.receive_phone)] : []
  if (bill === '待发货')
    return [detailRow('收货人', order.receive_person), detailRow('手机号', order.receive_phone), { ...detailRow('收货地址', order.receive_address), long: true }]
  // Without a traffic_id the code goes on to the last line, which needs a completed order and a
  // transport_id.
  if (bill === '待收货' && traffic_id)
    return parcel(traffic_id)
  return state === '已完成' && transport_id ? parcel(transport_id) : []
}

/** Whether a divider separates the goods from the facts below. It is left out at steps where map orders usually have no facts. */
export const hasDivider = (order: OrderInfo): boolean => !isMapOrder(order)
  || !(order.buyer_order_status === '待评价' || (order.buyer_order_status === '待收货' && !isPhysical(order)))

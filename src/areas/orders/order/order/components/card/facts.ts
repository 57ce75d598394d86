import type { DetailBill } from '@/api/records/orders'
import type { Fact } from '@/blocks/records/fact-list/facts'
import { sumText } from '@/utils/format-money'
import { isMapOrder } from '../../../../rules/states'
import type { OrderInfo } from './order-info'

/** What a card tells about an order, below its goods. */

const fact = (label: string, value: unknown, more?: Partial<Fact>): Fact => ({ label, value: String(value || '-'), ...more })

const isPhysical = ({ goods }: OrderInfo) => Boolean(goods?.physical_virtual)

/** What the seller wants to have, and what was agreed. Before the seller has confirmed nothing is. */
export const pricesOf = (order: OrderInfo): Fact[] => isMapOrder(order) || order.buy_order_status === '待确认'
  ? []
  : [
      fact('优惠', Number(order.goods_discount_price) > 0 ? `¥${order.goods_discount_price}/吨` : '暂无'),
      fact('成交单价', order.order_price && `¥${order.order_price}/吨`),
    ]

export const lorryFacts = (bill: DetailBill): Fact[] => [
  fact('车牌号', bill.vehicle_plate_num),
  fact('已付定金', sumText(bill.platform_deposit)),
]

export const factsOf = (order: OrderInfo, isBill: boolean): Fact[] =>
  isMapOrder(order) ? mapFacts(order) : isBill ? billFacts(order) : orderFacts(order)

const orderFacts = (order: OrderInfo): Fact[] => [
  fact('业务类型', order.trade_type),
  fact('业务负责人', order.sales_persons_json),
  { label: '已调车数量', value: String(order.shunt_number ?? 0), rest: `/${order.buy_number_cars ?? '-'}`, main: true },
  ...weightFacts(order),
]

const billFacts = (bill: OrderInfo): Fact[] => [
  fact('付款方式', bill.pay_type),
  fact('业务负责人', bill.sales_persons_json),
  fact('车牌号', bill.vehicle_plate_num, { main: true }),
  ...weightFacts(bill),
]

const weightFacts = ({ buyer_order_status: status, goods_deliver_amount: tons }: OrderInfo): Fact[] =>
  status === '待收货' || status === '待评价' ? [fact('装货重量', tons, { rest: tons ? '吨' : '', main: true })] : []

function mapFacts(order: OrderInfo): Fact[] {
  const { buyer_order_status: bill, buy_order_status: state, traffic_id, transport_id } = order
  const parcel = (number: string) => [fact('快递单号', number, { copies: true, long: true })]
  if (!isPhysical(order))
    return state === '已完成' ? [fact('微信手机号', order.receive_phone)] : []
  if (bill === '待发货')
    return [fact('收货人', order.receive_person), fact('手机号', order.receive_phone), fact('收货地址', order.receive_address, { long: true })]
  if (bill === '待收货' && traffic_id)
    return parcel(traffic_id)
  return state === '已完成' && transport_id ? parcel(transport_id) : []
}

/** A line parts the goods from what follows, unless nothing does. */
export const hasDivider = (order: OrderInfo): boolean => !isMapOrder(order)
  || !(order.buyer_order_status === '待评价' || (order.buyer_order_status === '待收货' && !isPhysical(order)))

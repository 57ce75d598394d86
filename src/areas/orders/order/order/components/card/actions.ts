/*
 * Decides which buttons an order card offers, and prepares what a receipt or the list of trucks
 * needs. actionsFor picks the list for maps or for coal and keeps the entries whose condition
 * holds, so buttons appear in the order of that list. The conditions read two separate fields,
 * buy_order_status and buyer_order_status, and more than one entry can hold at a time. Everything
 * is computed from the order passed in, without shared state.
 */
import type { DetailBill } from '@/api/records/orders'
import { isMapOrder, needsReceivedWeight } from '../../../../rules/states'
import type { OrderChange, OrderInfo } from './order-info'

/** What a buyer can do with an order at each step. */

export type ActionName = 'cancel' | 'evaluate' | 'enterPlates' | 'payDeposit' | 'locate' | 'receive' | 'buyAgain' | 'callService' | 'pay'

export interface Action {
  name: ActionName
  text: string
  /** The button's style for actions that don't bring the order to its next step. All others get a main button. */
  variant?: 'soft' | 'quiet'
  when: (order: OrderInfo) => boolean
}

/**
 * Shared by both lists, like the next one, so a change here affects coal and maps alike.
 */
const evaluate: Action = { name: 'evaluate', text: '评价', when: order => order.buyer_order_status === '待评价' }
const receive: Action = { name: 'receive', text: '确认收货', when: order => order.buyer_order_status === '待收货' }

const coalActions: readonly Action[] = [
  { name: 'cancel', text: '取消订单', variant: 'quiet', when: order => order.buy_order_status === '待确认' },
  evaluate,
  { name: 'enterPlates', text: '录入车牌', when: order => order.buy_order_status === '待调车' && order.buy_trade_type !== '平台代找车' },
  { name: 'payDeposit', text: '支付定金', when: order => order.buyer_order_status === '待付款' },
  { name: 'locate', text: '查看位置', variant: 'soft', when: order => order.buyer_order_status === '待收货' },
  receive,
  { name: 'buyAgain', text: '再次购买', variant: 'soft', when: order => order.buy_order_status === '已完成' || order.buy_order_status === '已取消' },
]

/**
 * A map with buyer_order_status 待评价 and buy_order_status 已完成 meets the last two conditions and
 * gets both buttons. Unlike coal, a cancelled map gets none.
 */
const mapActions: readonly Action[] = [
  { name: 'callService', text: '联系客服', variant: 'soft', when: order => order.buyer_order_status === '待发货' },
  { name: 'pay', text: '支付', when: order => order.buy_order_status === '待付款' },
  receive,
  evaluate,
  { name: 'buyAgain', text: '再次购买', variant: 'soft', when: order => order.buy_order_status === '已完成' },
]

export const actionsFor = (order: OrderInfo): Action[] => (isMapOrder(order) ? mapActions : coalActions).filter(({ when }) => when(order))

/**
 * Two ids are passed on: the inspection order's, which may be missing, and the bill's own.
 */
export const receiptOf = (bill: OrderInfo): OrderChange => ({
  type: needsReceivedWeight(bill) ? 'put' : 'send',
  id: bill.inspection_order_id,
  sale_order_detailed_id: bill.id,
  data: bill,
})

/** The trucks assigned so far, and an empty entry for each one still missing. */
export const trucksOf = ({ saleOrderDetailedList, buy_number_cars = 0, shunt_number = 0 }: OrderInfo): Partial<DetailBill>[] =>
  [...saleOrderDetailedList ?? [], ...Array.from({ length: Math.max(0, buy_number_cars - shunt_number) }, () => ({}))]

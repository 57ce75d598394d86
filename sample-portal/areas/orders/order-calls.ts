import type { OrderStatus, SaleOrder, SaleOrderCounts } from '@/api/records/orders'
import { control } from '../../control'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { now } from '../../records'
import { whyHidden } from '../accounts/companies'
import { placeOrder } from './placing'
import { billState, cancelledAt, isInGroup } from './states'
import { showBill } from './bill-calls'
import { billsOf, ownBills, sendParcel, sendTruck, stateOf } from './detail-bills'
import { findOwnOrder, isOwn, orders } from './sale-orders'
import type { Order } from './sale-orders'
import { usableCoupon } from '../membership/rights'
import { closingObstacles } from '../accounts/users'

export function showOrder(order: Order): SaleOrder {
  const bills = billsOf(order)
  const state = stateOf(order)
  const coupon = usableCoupon(order.buyer_user_id, order.coupon_id)
  return {
    ...order,
    buy_order_status: state,
    cancel_time: cancelledAt(order, now().getTime()),
    shunt_number: bills.length,
    goods_completed_time: state === '已完成' ? Math.max(...bills.map(bill => bill.goods_receive_time ?? 0)) : undefined,
    coupon_id: coupon?.id,
    coupon_discount_amount: coupon?.amount,
    ...order.commerce_type === '地图' && { traffic_id: bills[0]?.traffic_id, transport_id: bills[0]?.traffic_id },
    saleOrderDetailedList: bills.map(showBill),
  }
}

/** The list of completed orders also contains cancelled ones and unpaid maps, which have no list of their own. */
const isInList = ({ buy_order_status: state, commerce_type }: SaleOrder, list: string) => list === '已完成'
  ? state === '已完成' || state === '已取消' || (state === '待付款' && commerce_type === '地图')
  : isInGroup(state, list)

post('/sale_order/get_sale_order_page', call => pageOf(orders.where(isOwn(call)).map(showOrder), call.body, { filters: { buy_order_status: isInList } }))

get('/sale_order/get_buy_sale_order_count', (call) => {
  const isAsked = ({ commerce_type }: Order) => !call.query.commerce_type || commerce_type === call.query.commerce_type
  const bills = ownBills(call).filter(bill => isAsked(orders.get(bill.sale_order_id)!))
  const count = (group: string) => bills.filter(bill => isInGroup(billState(bill), group)).length
  return answer({
    onStock: orders.where(isOwn(call)).filter(order => isAsked(order) && isInGroup(stateOf(order), '备货中')).length,
    toPaid: count('待付款'),
    waitSend: count('待发货'),
    waitCollect: count('待收货'),
    waitEvaluate: count('待评价'),
  } satisfies SaleOrderCounts)
})

function answerOrder(call: UserCall) {
  const order = findOwnOrder(call, call.query.id)
  return order ? answer(showOrder(order)) : refuse(whyHidden(call.user, orders.get(call.query.id)?.buyer_org_id, '订单'))
}

get('/sale_order/get_sale_order_by_id', answerOrder)
get('/sale_order/get_sale_order_by_id_and_status', answerOrder)

post('/sale_order/add_sale_order', call => placeOrder(call))
post('/sale_order/add_other_sale_order', call => placeOrder(call))

get('/sale_order/update_sale_order_status_cancel', (call) => {
  const order = findOwnOrder(call, call.query.id)
  if (!order)
    return refuse('订单不存在')
  if (stateOf(order) !== '待确认')
    return refuse(`订单${stateOf(order)}，不能取消`)
  orders.change(order.id, { cancel_time: now().getTime(), cancel_seen: true })
  return answer(null, '订单已取消')
})

/** Orders that were cancelled by the seller or automatically, and about which the app hasn't informed the buyer yet. */
const unseenCancellations = (call: UserCall) =>
  orders.where(isOwn(call)).filter(order => !order.cancel_seen && stateOf(order) === '已取消')

get('/buyer_company/get_buyer_company_pop', call => answer(unseenCancellations(call).length > 0))

get('/buyer_company/update_buyer_company_pop', (call) => {
  unseenCancellations(call).forEach(order => order.cancel_seen = true)
  return answer()
})

const isOpen = (order: Order) => !['已完成', '已取消', '待付款'].includes(stateOf(order))

closingObstacles.set('sale orders', (user, own) =>
  orders.find(order => isOpen(order) && (order.buyer_user_id === user.id || own.includes(order.buyer_org_id) || own.includes(order.seller_org_id))) && '您还有未完成的订单，暂时不能注销')

function confirm(order: Order) {
  order.confirm_time = now().getTime()
  // A service needs no truck.
  if (!order.route)
    Array.from({ length: order.buy_number_cars }, () => sendParcel(order))
}

const isNow = (...states: OrderStatus[]) => (order: Order) => states.includes(stateOf(order))

control('卖货订单', {
  rows: () => orders.all(),
  title: order => `${order.order_num} ${order.goods_name} ×${order.buy_number_cars}`,
  state: order => `${order.buyer_org}，${stateOf(order)}`,
  actions: {
    确认订单: { when: isNow('待确认'), run: confirm },
    确认并备货: { when: isNow('待确认'), run: order => orders.change(order.id, { confirm_time: now().getTime(), stocking: true }) },
    拒绝订单: { when: isNow('待确认'), run: order => orders.change(order.id, { cancel_time: now().getTime() }) },
    备货完成: { when: isNow('备货中'), run: order => orders.change(order.id, { stocking: false }) },
    派车: { when: isNow('待调车'), run: order => sendTruck(order) },
    不再派车: { when: order => isNow('待调车')(order) && billsOf(order).length > 0, run: order => orders.change(order.id, { closed: true }) },
  },
})

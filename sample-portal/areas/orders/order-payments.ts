import { payable, payableInMiniProgram, paymentData } from '../../payments'
import { sum } from '../../money'
import { answer, get, refuse } from '../../portal'
import { now } from '../../records'
import { billState } from './states'
import { bills, billsOf, orderOf, sendParcel, stateOf } from './detail-bills'
import type { Bill } from './detail-bills'
import { goods } from '../coal/goods'
import { usableCoupon } from '../membership/rights'
import { findOwnOrder, orders } from './sale-orders'
import type { Order } from './sale-orders'

/** The discount that the order's coupon gives now, in yuan; 0 once the coupon was used, for this order or another. */
const couponAmount = (order: Order) => Number(usableCoupon(order.buyer_user_id, order.coupon_id)?.amount ?? 0)

function useCoupon(order: Order): number | undefined {
  const coupon = usableCoupon(order.buyer_user_id, order.coupon_id)
  if (coupon)
    coupon.used = true
  return coupon?.id
}

const dueOf = (order: Order) => order.order_price * order.buy_number_cars - couponAmount(order)

const isInStock = (order: Order) => goods.get(order.goods_id)!.stock >= order.buy_number_cars

payable('地图订单', (id, yuan) => {
  const order = orders.get(id)!
  const one = goods.get(order.goods_id)!
  if (order.paid_time || !isInStock(order) || yuan < dueOf(order))
    return 0
  order.paid_time = now().getTime()
  useCoupon(order)
  sendParcel(order)
  one.stock -= order.buy_number_cars
  one.sales_count += order.buy_number_cars
  return yuan
})

/** Pays deposits of one order, and returns what they cost. The coupon is used for the first one. */
export function payDeposits(paid: Bill[]): number {
  const [first, ...others] = paid.filter(bill => !bill.deposit_time)
  if (!first)
    return 0
  const due = sum([first, ...others], bill => bill.platform_deposit) - couponAmount(orderOf(first))
  const deposit_time = now().getTime()
  Object.assign(first, { deposit_time, coupon_id: useCoupon(orderOf(first)) })
  others.forEach(bill => Object.assign(bill, { deposit_time }))
  return due
}

payable('煤炭定金', (ids, yuan) => Math.min(yuan, payDeposits(String(ids).split(',').map(id => bills.get(id)!))))

const unpaidOf = (id: unknown) => {
  const order = orders.get(id)
  return order ? billsOf(order).filter(bill => !bill.deposit_time) : []
}

payableInMiniProgram(
  '/subPackages/mine-package/order/pay',
  (query, chosen) => payDeposits(unpaidOf(query.get('id')).filter(({ id }) => chosen.includes(String(id)))),
  (query) => {
    const due = unpaidOf(query.get('id'))
    const less = due[0] ? couponAmount(orderOf(due[0])) : 0
    return due.map(({ id, vehicle_plate_num, platform_deposit }) =>
      ({ id, text: `${vehicle_plate_num} 定金¥${platform_deposit}${less ? `（本次共减¥${less}）` : ''}` }))
  },
)

/** The data for paying an order: its maps, or the unpaid deposits for its trucks. */
get('/sale_order/get_sale_order_payment_info', (call) => {
  const order = findOwnOrder(call, call.query.id)
  if (!order)
    return refuse('订单不存在')
  if (order.commerce_type === '地图') {
    if (stateOf(order) !== '待付款')
      return refuse('订单已支付')
    return isInStock(order) ? answer(paymentData('地图订单', order.id, dueOf(order))) : refuse('商品已售完')
  }
  const due = billsOf(order).filter(bill => billState(bill) === '待付款')
  const total = due.reduce((sum, bill) => sum + bill.platform_deposit, 0) - couponAmount(order)
  return due.length
    ? answer(paymentData('煤炭定金', due.map(({ id }) => id).join(','), Math.max(0, total)))
    : refuse('没有待支付的定金')
})

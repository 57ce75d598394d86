import type { RefundableVipOrders, VipOrder, VipPlan, VipPlanCode } from '@/api/records/membership'
import { day, dayOf, moment } from '../../clock'
import { control } from '../../control'
import { payable, paymentData } from '../../payments'
import { answer, get, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { collection } from '../../records'
import { daysBetween, extendMembership, lastDay } from './memberships'
import type { MembershipEnd } from './memberships'
import { coupons, usableCoupon } from './rights'
import { users } from '../accounts/users'
import type { User } from '../accounts/users'

/** From 20 October until the day after the great sale of 11 November. */
const isDoubleEleven = () => day().slice(5) >= '10-20' && day().slice(5) <= '11-12'

const plans = collection<VipPlan & { id: VipPlanCode }>('membership plans', () => [
  { id: 'YEAR', name: '一年会员', price: 398, entitlement_months: 18, traffic_months: 12 } as const,
  { id: 'CONTINUOUS_YEAR', name: '连续包年', price: 365, entitlement_months: 12, traffic_months: 12 } as const,
  { id: 'HALF_YEAR', name: '半年会员', price: '228.00', entitlement_months: 6, traffic_months: 6 } as const,
].map((plan, i) => ({ ...plan, plan_code: plan.id, sort: i + 1, payment_available: true, double_eleven_visible: plan.id === 'YEAR' && isDoubleEleven() })))

/** The price of the membership for live traffic alone, in yuan. */
const trafficPrice = 199

interface Order extends VipOrder {
  id: number
  user_id: number
  sells: 'quotations' | 'traffic'
  status: '待付款' | '已付款' | '已取消' | '已退款'
  create_time: string
  pay_time?: string
  /** The days that the payment added to each membership; a refund removes them again. */
  added?: Partial<Record<MembershipEnd, number>>
}

const orders = collection<Order>('membership orders')

// ---- Unpaid orders

function setCoupon({ coupon_id }: Order, used: boolean) {
  if (coupon_id)
    coupons.change(coupon_id, { used })
}

/** Ends an order and releases its coupon. */
function close(order: Order, status: '已取消' | '已退款') {
  order.status = status
  setCoupon(order, false)
}

/** The user's unpaid order. After a day without payment, it is cancelled. */
function pendingOrder(user: User, sells: Order['sells']): Order | undefined {
  const last = orders.where(order => order.user_id === user.id && order.sells === sells && order.status === '待付款').at(-1)
  if (last && last.create_time <= moment(-60 * 24)) {
    close(last, '已取消')
    return undefined
  }
  return last
}

get('/buyer_vip_order/v2/plans', () => answer({ plans: plans.all() }))
get('/buyer_vip_order/get_activity_list', ({ user }) => answer({ buyerVipOrder: pendingOrder(user, 'quotations') ?? null }))

/** Creates an order, or returns the same one if it is still unpaid. The price never comes from the request. */
function place({ user, body }: UserCall, sells: Order['sells'], order_price: number) {
  const { membership_plan_code, coupon_id } = body
  const pending = pendingOrder(user, sells)
  if (pending) {
    // Users try again when the first response got lost.
    const isSame = pending.membership_plan_code === membership_plan_code && String(pending.coupon_id ?? '') === String(coupon_id ?? '')
    return isSame ? answer(pending) : refuse('您有待支付的会员订单，请先支付或取消')
  }
  const coupon = usableCoupon(user.id, coupon_id)
  if (coupon_id && !coupon)
    return refuse('优惠券不可用，请重新选择')
  const coupon_amount = Number(coupon?.amount ?? 0)
  if (order_price - coupon_amount < 1)
    return refuse('实付金额需≥1元，该券不可使用')
  const order = orders.add({
    user_id: user.id,
    sells,
    status: '待付款',
    create_time: moment(),
    membership_plan_code,
    order_price,
    actual_price: order_price - coupon_amount,
    coupon_id: coupon?.id,
    coupon_amount,
  })
  setCoupon(order, true)
  return answer(order, '订单已创建')
}

post('/buyer_vip_order/add_buyer_vip_order_buy', (call) => {
  const plan = plans.get(call.body.membership_plan_code)
  return plan?.payment_available ? place(call, 'quotations', Number(plan.price)) : refuse('该套餐已停售，请返回重新选择')
})
post('/buyer_traffic_vip_order/add_traffic_vip_order', call => place(call, 'traffic', trafficPrice))

function findOwn({ user }: UserCall, id: unknown) {
  const order = orders.get(id)
  return order?.user_id === user.id ? order : undefined
}

post('/buyer_vip_order/cancel_buyer_vip_order', (call) => {
  const order = findOwn(call, call.body.id)
  if (order?.status !== '待付款')
    return refuse(order?.status === '已付款' ? '订单已支付，不能取消' : '订单已取消')
  close(order, '已取消')
  return answer(null, '订单已取消')
})

// ---- Paid orders

function monthsLater(day: string, months: number): string {
  const [year, month, date] = day.split('-').map(Number) as [number, number, number]
  const lastOfMonth = new Date(year, month + months, 0).getDate()
  return dayOf(new Date(year, month - 1 + months, Math.min(date, lastOfMonth)))
}

function lengthen(user: User, end: MembershipEnd, months: number): number {
  const last = lastDay(user, end)
  const days = daysBetween(last, monthsLater(last, months))
  extendMembership(user, days, end)
  return days
}

function receive(order: Order, yuan = 0): number {
  const user = users.get(order.user_id)!
  if (order.status !== '待付款' || !user.phone) // a closed account has no phone number
    return 0
  const plan = order.sells === 'quotations' ? plans.get(order.membership_plan_code) : undefined
  order.added = {
    ...plan && { vip_finish_time: lengthen(user, 'vip_finish_time', plan.entitlement_months) },
    traffic_vip_finish_time: lengthen(user, 'traffic_vip_finish_time', plan?.traffic_months ?? 12),
  }
  order.status = '已付款'
  order.pay_time = moment()
  return yuan
}
payable('会员订单', (id, yuan) => receive(orders.get(id)!, yuan))

function preparePayment(call: UserCall, sells: Order['sells']) {
  const order = findOwn(call, call.query.id)
  if (order?.sells !== sells || pendingOrder(call.user, sells) !== order)
    return refuse('订单不能支付，请返回刷新')
  return answer({
    ...paymentData('会员订单', order.id, Number(order.actual_price)),
    // This plan renews automatically, so the payment also signs a contract.
    ...order.membership_plan_code === 'CONTINUOUS_YEAR' && { membership_payment_method: 'WECHAT_ENTRUSTED_APP' },
  })
}
get('/buyer_vip_order/get_buyer_vip_order_payment_info', call => preparePayment(call, 'quotations'))
get('/buyer_traffic_vip_order/get_traffic_vip_order_payment_info', call => preparePayment(call, 'traffic'))

// ---- Refunds

const isRefundable = ({ status, pay_time }: Order) => status === '已付款' && pay_time! > moment(-60 * 24 * 7)

get('/buyer_vip_order/get_seven_days_paid_orders', ({ user }) => {
  const last = (sells: Order['sells']) => orders.where(order => order.user_id === user.id && order.sells === sells && isRefundable(order)).at(-1)
  const [quotations, traffic] = [last('quotations'), last('traffic')]
  return answer({
    quotation_card: quotations?.id,
    quotation_card_plan_code: quotations?.membership_plan_code,
    traffic_card: traffic?.id,
    traffic_card_plan_code: traffic?.membership_plan_code,
  } satisfies RefundableVipOrders)
})

get('/buyer_vip_order/get_buyer_vip_order_apply_refund', (call) => {
  const order = findOwn(call, call.query.id)
  if (!order || !isRefundable(order))
    return refuse('该订单不能退款')
  for (const [end, days] of Object.entries(order.added ?? {}))
    extendMembership(call.user, -days, end as MembershipEnd)
  close(order, '已退款')
  return answer(null, '退款申请成功，款项将原路退回')
})

// ---- Controls

control('会员套餐', {
  rows: () => plans.all(),
  title: plan => plan.name,
  state: plan => `${plan.price}元${plan.payment_available ? '' : '，已停售'}`,
  actions: {
    改价: { question: '新价格（元）', run: (plan, price) => plans.change(plan.id, { price }) },
    停售: { when: plan => plan.payment_available, run: plan => plans.change(plan.id, { payment_available: false }) },
    开售: { when: plan => !plan.payment_available, run: plan => plans.change(plan.id, { payment_available: true }) },
  },
})

control('会员订单', {
  rows: () => orders.all(),
  title: order => `${users.get(order.user_id)!.name} ${order.sells === 'traffic' ? '车流实况' : plans.get(order.membership_plan_code)?.name} ${order.actual_price}元`,
  state: order => order.status,
  actions: { 确认收款: { when: order => order.status === '待付款', run: order => void receive(order) } },
})

/*
 * Answers the requests of buyers and sellers about detail bills, each of which stands for one
 * truck or parcel of an order, and gives the control panel its actions on them. A bill has no
 * stored state here: the code records times such as those of loading and receipt, and billState
 * derives the state from the bill. Requests therefore check the state first and then write the
 * time that moves the bill on. Buyers enter plates, confirm receipt and claim losses; paying the
 * deposit, purchase, loading and arrival can be set from the panel. Whatever is sent to the app
 * goes through showBill.
 */
import type { DetailBill, DetailBillStatus, NewAfterSales, PlateEntry, Receipt, VehicleTrack } from '@/api/records/orders'
import { control } from '../../control'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { now } from '../../records'
import { hasArrived, trackOf } from './tracking'
import { billState, isInGroup } from './states'
import { companies, whyHidden } from '../accounts/companies'
import { goods } from '../coal/goods'
import { giveMembership } from '../membership/memberships'
import { payDeposits } from './order-payments'
import { recordPurchase } from '../membership/rights'
import { addBill, bills, billsOf, findOwnBill, orderOf, ownBills, stateOf } from './detail-bills'
import type { Bill } from './detail-bills'
import { findOwnOrder } from './sale-orders'
import type { Order } from './sale-orders'
import { settlementStateOf } from './settlements'
import { users } from '../accounts/users'

/**
 * Maps are sold by the piece and sent by courier, so they skip weighing, loading and arrival.
 */
const isMap = (bill: Bill) => orderOf(bill).commerce_type === '地图'

/** Loading and unloading are recorded in an inspection order, which has its own id. */
const inspectionOf = ({ id }: Bill) => id + 900_000

/**
 * A state that is missing here is shown as 待装车.
 */
const trafficStates: Partial<Record<DetailBillStatus, string>> = { 待收货: '运输中', 待评价: '已签收', 已完成: '已签收' }

/**
 * Joins a bill with its order in the form that the app shows. It changes neither of them.
 */
export function showBill(bill: Bill): DetailBill {
  const order = orderOf(bill)
  const state = billState(bill)
  // Tickets and videos of loading exist only for coal that has left.
  const loaded = bill.goods_deliver_time !== undefined && !isMap(bill)
  // Used twice, for the bill itself and for its inspection order, which lists three videos instead
  // of one.
  const weighing = {
    goods_deliver_time: bill.goods_deliver_time,
    goods_deliver_amount: bill.goods_deliver_amount,
    goods_deliver_pound_image_uri: loaded ? `ticket/loading/${bill.vehicle_plate_num}/${bill.goods_deliver_amount}.jpg` : '',
    goods_deliver_video_uri: loaded ? `video/yard/loading-${bill.id}-1.mp4` : '',
    goods_receive_time: bill.goods_receive_time,
    goods_receive_amount: bill.goods_receive_amount,
    goods_receive_pound_image_uri: bill.goods_receive_pound_image_uri,
  }
  // The order of the spreads matters: the bill's id and create_time replace those of the order,
  // which is why the order's time is given again as order_time. The coupon is set explicitly, so
  // that a bill without one doesn't show the order's.
  return {
    ...order,
    ...bill,
    ...weighing,
    coupon_id: bill.coupon_id,
    detailed_num: `MX${bill.id}`,
    sale_order_num: order.order_num,
    supplier_name: order.seller_org,
    buyer_order_status: state,
    order_status: state === '待收货' ? '运输中' : state,
    traffic_status: hasArrived(bill, order) && state === '待收货' ? '已到达' : trafficStates[state] ?? '待装车',
    purchase_way: order.self_business ? '采购发货' : '库存发货',
    inspection_order_id: inspectionOf(bill),
    inspectionOrder: {
      inspection_num: `DZ${bill.id}`,
      ...weighing,
      goods_deliver_video_uri: loaded ? [1, 2, 3].map(i => `video/yard/loading-${bill.id}-${i}.mp4`).join(',') : '',
    },
    transportTrafficOrder: { traffic_order_num: `YD${bill.id}` },
    transport: { vehicle_plate_num: bill.vehicle_plate_num },
    order_time: order.create_time,
    delivery_time: bill.goods_deliver_time,
    saleOrderDetailed: { create_time: order.create_time },
    after_sales: Boolean(bill.afterSales?.length),
    ...settlementStateOf(bill),
    // Only a map's bill is shown with its order's state.
    ...isMap(bill) && { buy_order_status: stateOf(order), transport_id: bill.goods_receive_time ? bill.traffic_id : undefined },
  }
}

// The bills are converted before paging, because the filter works on buyer_order_status, which
// showBill adds.
post('/sale_order_detailed/get_sale_order_detailed_page', call =>
  pageOf(ownBills(call).map(showBill), call.body, { filters: { buyer_order_status: ({ buyer_order_status }, group) => isInGroup(buyer_order_status, group) } }))

/** Sellers see what they sold. */
function findSoldBill({ user }: UserCall, id: unknown) {
  const bill = bills.get(id)
  return bill && orderOf(bill).seller_org_id === user.supplier_id ? bill : undefined
}

/** The requested bill first, then the order's other bills in the state 待收货. */
get('/sale_order_detailed/get_sale_order_detailed_by_id', (call) => {
  // Buyers and sellers use the same request. If neither owns the bill, whyHidden gets the buyer's
  // company to word the refusal, or undefined if there is no such bill.
  const bill = findOwnBill(call, call.query.id) ?? findSoldBill(call, call.query.id)
  if (!bill) {
    const hidden = bills.get(call.query.id)
    return refuse(whyHidden(call.user, hidden && orderOf(hidden).buyer_org_id, '明细单'))
  }
  // The requested bill is left out here, or it would appear twice when it is itself in the state
  // 待收货.
  const others = billsOf(orderOf(bill)).filter(other => other !== bill && billState(other) === '待收货')
  return answer([bill, ...others].map(showBill))
})

/**
 * Looks only among the caller's own orders. An order without matching bills gives an empty list,
 * not a refusal.
 */
function answerBills(call: UserCall, id: unknown, isAsked: (bill: Bill) => boolean = () => true) {
  const order = findOwnOrder(call, id)
  return order ? answer(billsOf(order).filter(isAsked).map(showBill)) : refuse('订单不存在')
}

get('/sale_order_detailed/get_sale_order_detailed_list', call => answerBills(call, call.query.id))

get('/sale_order_detailed/get_deposit_list_by_sale_order_id', call =>
  answerBills(call, call.query.sale_order_id, bill => billState(bill) === '待付款'))

/**
 * Seven or eight characters: a Chinese character, a capital letter, four or five letters or
 * digits, and a last one that may also be 挂. 陕K12345 passes, and lower case doesn't.
 */
const isPlate = (text: unknown) => /^[\u4E00-\u9FA5][A-Z][A-Z\d]{4,5}[A-Z\d挂]$/.test(String(text))

/**
 * Returns the message for the first problem found, or undefined if all trucks can be added. A
 * plate counts as taken while one of the order's bills with it hasn't been received, so a truck
 * may come again after its delivery. The remaining number counts all bills, received or not: with
 * 5 trucks ordered and 3 bills, 2 are left.
 */
function findTruckProblem(trucks: PlateEntry[], order: Order): string | undefined {
  const underWay = billsOf(order).filter(bill => !bill.goods_receive_time).map(bill => bill.vehicle_plate_num)
  const plates = trucks.map(({ vehicle_plate_num }) => vehicle_plate_num)
  const twice = plates.find((plate, i) => underWay.includes(plate) || plates.indexOf(plate) < i)
  const left = order.buy_number_cars - billsOf(order).length
  if (twice)
    return `车牌号${twice}已经录入`
  if (stateOf(order) !== '待调车')
    return `订单${stateOf(order)}，不能录入车牌`
  if (order.buy_trade_type === '平台代找车')
    return '平台正在为您找车，无需录入车牌'
  if (trucks.length > left)
    return `最多还可录入${left}辆车`
  if (!trucks.every(({ driver_phone }) => /^1[3-9]\d{9}$/.test(driver_phone)))
    return '请输入正确的手机号'
  return plates.every(isPlate) ? undefined : '请输入正确的车牌号'
}

// The body is a list of trucks, each with the id of the order. All of them must name the same
// order, since all are added to the first one's. Anything but a list counts as empty and is
// refused for lack of an order.
post('/sale_order_detailed/add_sale_order_detailed', (call) => {
  const trucks: (PlateEntry & { id: unknown })[] = Array.isArray(call.body) ? call.body : []
  const order = findOwnOrder(call, trucks[0]?.id)
  if (!order || trucks.some(({ id }) => String(id) !== String(order.id)))
    return refuse('订单不存在')
  // All trucks are checked before the first is added, so a refused request adds none of them.
  const problem = findTruckProblem(trucks, order)
  if (problem)
    return refuse(problem)
  // Only these three fields are taken from the request, so it can't set a deposit or a time on the
  // new bill.
  trucks.forEach(({ driver_name, driver_phone, vehicle_plate_num }) =>
    addBill(order, { driver_name: String(driver_name ?? ''), driver_phone, vehicle_plate_num }))
  return answer(null, '录入成功，请支付定金')
})

post('/sale_order_detailed/update_inspection_receive', (call) => {
  const { sale_order_detailed_id, goods_receive_amount, goods_receive_pound_image_uri } = call.body as Receipt
  const bill = findOwnBill(call, sale_order_detailed_id)
  if (!bill)
    return refuse('明细单不存在')
  // Receipt can be confirmed once, and only after the goods have left. The message tells the two
  // cases apart.
  if (billState(bill) !== '待收货')
    return refuse(bill.goods_receive_time ? '已经确认收货' : '货物还没有发出')
  // The buyer's weight counts only for coal that isn't settled by loaded weight (按实发). Otherwise
  // the loaded amount is taken over and the number in the request is ignored.
  const isWeighed = !isMap(bill) && orderOf(bill).goods_order_settlement_type !== '按实发'
  const tons = isWeighed ? Number(goods_receive_amount) : bill.goods_deliver_amount
  // Written as a negation so that NaN, from a missing or unreadable weight, is refused too.
  if (isWeighed && !(tons! > 0 && tons! <= 100))
    return refuse('请输入正确的收货重量')
  // Must come before rewardBuyer, which reads the state of the order and has to see this receipt.
  Object.assign(bill, { goods_receive_time: now().getTime(), goods_receive_amount: tons, goods_receive_pound_image_uri })
  if (!isMap(bill))
    rewardBuyer(orderOf(bill), tons!)
  return answer(null, '收货成功')
})

/** Counts the tonnes for the company's key-account points. A completed order can also bring the owner a free membership. */
function rewardBuyer(order: Order, tons: number) {
  const company = companies.get(order.buyer_org_id)!
  recordPurchase(company.id, tons)
  if (stateOf(order) === '已完成')
    giveMembership(users.get(company.owner_id)!, 365)
}

// Either side of the sale can enter a claim, but only after receipt. The sum must lie between 0
// and 10,000, both excluded; a missing one fails the comparison and is refused.
post('/sale_order_detailed/add_after_sales', (call) => {
  const { sale_order_detailed_id, loss_sum, after_sales_reason, handle_results } = call.body as NewAfterSales
  const bill = findOwnBill(call, sale_order_detailed_id) ?? findSoldBill(call, sale_order_detailed_id)
  if (!bill)
    return refuse('明细单不存在')
  if (!bill.goods_receive_time)
    return refuse('收货后才能申请售后')
  if (!(loss_sum > 0 && loss_sum < 10_000))
    return refuse('请输入正确的赔款金额')
  if (!after_sales_reason)
    return refuse('请输入售后原因')
  // A bill keeps a single claim. Saving again replaces these three fields and leaves any others of
  // the earlier claim as they were.
  bill.afterSales = [{ ...bill.afterSales?.[0], loss_sum, after_sales_reason, handle_results }]
  return answer(null, '保存成功')
})

get('/sale_order_detailed/get_traffic_locus', (call) => {
  // The request names the inspection order, so each bill's id is converted for the comparison:
  // bill 12 is found by 900012. A bill without a route is refused like one that hasn't left.
  const bill = ownBills(call).find(one => String(inspectionOf(one)) === call.query.inspection_order_id)
  const route = bill && orderOf(bill).route
  return bill?.goods_deliver_time && route
    ? answer({ driver_user_phone: bill.driver_phone, traffic_locus_list: trackOf(bill, route) } satisfies VehicleTrack)
    : refuse(bill ? '车辆还没有发车' : '车辆不存在')
})

/** The truck leaves with the goods. */
function load(bill: Bill, tons: number) {
  // Stock goes down at loading, not when the order is placed. Each truck counts as one sale,
  // whatever its weight.
  const one = goods.get(orderOf(bill).goods_id)!
  bill.goods_deliver_time = now().getTime()
  bill.goods_deliver_amount = tons
  one.stock -= tons
  one.sales_count++
  one.total_weight += tons
}

/**
 * Makes a condition for the actions below. The state is worked out at each call, so it follows the
 * bill's latest times.
 */
const isNow = (...states: DetailBillStatus[]) => (bill: Bill) => states.includes(billState(bill))

// Each action is offered only in the states where its step comes next, and what it records leads
// to the following one.
control('明细单', {
  rows: () => bills.all(),
  title: bill => `MX${bill.id} ${bill.vehicle_plate_num ?? ''} ${orderOf(bill).goods_name}`,
  state: bill => `${orderOf(bill).buyer_org}，${billState(bill)}`,
  actions: {
    支付定金: { when: isNow('待付款'), run: bill => payDeposits([bill]) },
    采购: { when: isNow('待采购'), run: bill => bills.change(bill.id, { purchase_time: now().getTime() }) },
    装车: {
      when: bill => isNow('待发货', '待盯装')(bill) && !isMap(bill),
      question: '装货重量（吨），留空为33.2',
      // An empty, unreadable or zero weight becomes 33.2.
      run: (bill, text) => load(bill, Number(text) || 33.2),
    },
    寄出: {
      when: bill => isNow('待发货')(bill) && isMap(bill),
      // The parcel number is seeded with the bill's id. Unlike loading, this leaves stock and
      // sales alone.
      run: bill => bills.change(bill.id, { goods_deliver_time: now().getTime(), traffic_id: `SD${new Random(`parcel ${bill.id}`).digits(12)}` }),
    },
    到达: {
      // Arrival is recorded once. The bill still waits for the buyer to confirm receipt.
      when: bill => isNow('待收货')(bill) && !isMap(bill) && !hasArrived(bill, orderOf(bill)),
      run: bill => bills.change(bill.id, { arrival_time: now().getTime() }),
    },
  },
})

/*
 * Checks what an order card offers and shows, using small orders that set just the fields a case
 * depends on. The first two tables cover the buttons and the facts at the various steps, for coal
 * and for maps. The other cases cover prices, the receipt built from a bill, and the entries for
 * missing trucks. Expected rows are flattened to text, so a changed label, unit or order of rows
 * fails, too.
 */
import { expect, it } from 'vitest'
import { actionsFor, receiptOf, trucksOf } from './actions'
import { factsOf, pricesOf } from './facts'
import type { OrderInfo } from './order-info'

/**
 * The spread comes last, so a case can replace any of the defaults, even order_type.
 */
const coal = (more: Partial<OrderInfo>): OrderInfo => ({ id: 1, goods_id: 2, goods_name: '三八块', order_type: 'B2B', ...more })
/**
 * physical_virtual decides between a parcel with a tracking number (true) and a map sent to a
 * phone (false).
 */
const map = (physical_virtual: boolean, more: Partial<OrderInfo>) => coal({ order_type: 'MAP', goods: { physical_virtual }, ...more })

// The third value joins the button texts with spaces in the order they are offered; an empty
// string means that there are no buttons.
it.each<[string, OrderInfo, string]>([
  ['an order that nobody has confirmed', coal({ buy_order_status: '待确认' }), '取消订单'],
  ['an order for the buyer\'s own trucks', coal({ buy_order_status: '待调车', buy_trade_type: '自提' }), '录入车牌'],
  ['an order for the platform\'s trucks', coal({ buy_order_status: '待调车', buy_trade_type: '平台代找车' }), ''],
  ['an order that the seller gets ready', coal({ buy_order_status: '备货中' }), ''],
  ['a truck without deposit', coal({ buyer_order_status: '待付款' }), '支付定金'],
  ['a truck that is being loaded', coal({ buyer_order_status: '待盯装' }), ''],
  ['a truck on its way', coal({ buyer_order_status: '待收货' }), '查看位置 确认收货'],
  ['a truck that has arrived', coal({ buyer_order_status: '待评价' }), '评价'],
  ['a cancelled order', coal({ buy_order_status: '已取消' }), '再次购买'],
  ['an unpaid map', map(true, { buy_order_status: '待付款' }), '支付'],
  ['a map to be sent', map(true, { buyer_order_status: '待发货' }), '联系客服'],
  ['a map on its way', map(true, { buyer_order_status: '待收货' }), '确认收货'],
  ['a map that has arrived', map(true, { buyer_order_status: '待评价', buy_order_status: '已完成' }), '评价 再次购买'],
  ['a cancelled map', map(true, { buy_order_status: '已取消' }), ''],
])('offers for %s: %3$s', (_, order, texts) => expect(actionsFor(order).map(({ text }) => text).join(' ')).toBe(texts))

/**
 * A row without a unit adds nothing after its text. The flags main, copyable and long are dropped,
 * so these cases don't check them.
 */
const factText = (order: OrderInfo, isBill: boolean) => factsOf(order, isBill).map(({ label, text, unit = '' }) => `${label} ${text}${unit}`).join(', ')

// factText runs while the table is built, before any case starts, so an exception in factsOf stops
// the whole file from loading instead of failing one case.
it.each<[string, string, string]>([
  ['an order without trucks', factText(coal({ buy_number_cars: 3, trade_type: '自提' }), false), '业务类型 自提, 业务负责人 -, 已调车数量 0/3'],
  ['a truck without plate', factText(coal({ buyer_order_status: '待付款', pay_type: '定金+尾款' }), true), '付款方式 定金+尾款, 业务负责人 -, 车牌号 -'],
  ['a loaded truck', factText(coal({ buyer_order_status: '待收货', vehicle_plate_num: '蒙K12345', goods_deliver_amount: 33.2 }), true), '付款方式 -, 业务负责人 -, 车牌号 蒙K12345, 装货重量 33.2吨'],
  ['a truck that was not weighed', factText(coal({ buyer_order_status: '待评价', goods_deliver_amount: 0 }), true), '付款方式 -, 业务负责人 -, 车牌号 -, 装货重量 -'],
  ['a map to be sent', factText(map(true, { buyer_order_status: '待发货', receive_person: '宋小兵' }), true), '收货人 宋小兵, 手机号 -, 收货地址 -'],
  ['a map on its way', factText(map(true, { buyer_order_status: '待收货', traffic_id: 'SD1' }), true), '快递单号 SD1'],
  ['a map that has arrived', factText(map(true, { buy_order_status: '已完成', transport_id: 'SD2' }), false), '快递单号 SD2'],
  ['a map sent to a phone', factText(map(false, { buy_order_status: '已完成', receive_phone: '13800000003', transport_id: 'SD3' }), false), '微信手机号 13800000003'],
  ['an unpaid map', factText(map(true, { buy_order_status: '待付款' }), false), ''],
])('shows the facts of %s', (_, shown, expected) => expect(shown).toBe(expected))

it('shows prices once they are agreed, and only for coal', () => {
  const prices = (order: OrderInfo) => pricesOf(order).map(({ text, unit = '' }) => `${text}${unit}`)
  expect(prices(coal({ goods_discount_price: 10, order_price: 640 }))).toEqual(['¥10/吨', '¥640/吨'])
  // A discount of 0 isn't above 0, so an empty value is passed on and 暂无 appears instead of ¥0/吨.
  expect(prices(coal({ goods_discount_price: 0, order_price: 650 }))).toEqual(['暂无', '¥650/吨'])
  // Unlike the discount, a price of 0 is shown as it is; just a missing one, as in the next case,
  // becomes a dash.
  expect(prices(coal({ order_price: 0 }))).toEqual(['暂无', '¥0/吨'])
  expect(prices(coal({}))).toEqual(['暂无', '-'])
  // While the order is 待确认, a price that is already known stays hidden.
  expect(prices(coal({ buy_order_status: '待确认', order_price: 650 }))).toEqual([])
  expect(prices(map(true, { order_price: 268 }))).toEqual([])
})

it('asks for a weight if the order is settled by the unloaded weight', () => {
  const bill = coal({ id: 8001, inspection_order_id: 9001, goods_order_settlement_type: '按实收' })
  expect(receiptOf(bill)).toEqual({ type: 'put', id: 9001, sale_order_detailed_id: 8001, data: bill })
  expect(receiptOf({ ...bill, goods_order_settlement_type: '按实发' }).type).toBe('send')
  // The settlement type is still 按实收 here, so the order type alone turns "put" into "send".
  expect(receiptOf({ ...bill, order_type: 'MAP' }).type).toBe('send')
})

it('adds an empty entry for each truck still missing', () => {
  const known = [{ id: 1, goods_id: 2, goods_name: '三八块', vehicle_plate_num: '蒙K12345' }]
  // 3 trucks ordered less 1 assigned leave 2 empty entries. The number comes from shunt_number,
  // not from the length of the list.
  expect(trucksOf(coal({ saleOrderDetailedList: known, buy_number_cars: 3, shunt_number: 1 }))).toEqual([known[0], {}, {}])
  // 1 - 2 is negative and is raised to 0, so nothing is added and no known truck is cut off.
  expect(trucksOf(coal({ saleOrderDetailedList: known, buy_number_cars: 1, shunt_number: 2 }))).toEqual(known)
  expect(trucksOf(coal({}))).toEqual([])
})

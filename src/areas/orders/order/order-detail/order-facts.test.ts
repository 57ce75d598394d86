/*
 * Checks what the page of an order derives from its record: the time left to confirm, the heading,
 * the rows for each status and the notes on the specification. The orders hold just the fields
 * that a case needs, so missing values are covered along the way. The current time is a constant
 * passed to the functions, which makes the countdown repeatable.
 */
import { describe, expect, it } from 'vitest'
import type { SaleOrder } from '@/api/records/orders'
import type { DetailRow } from '@/blocks/records/detail-rows/detail-rows'
import { headOf, orderRows, salesRows, termRows, timeToConfirm, writeTimeLeft } from './order-facts'
import { notesOn } from './order-specification'

const order = (fields: object) => fields as SaleOrder
/**
 * Writes a row as one text, such as "共需车辆 3辆", so that label, value and unit are compared
 * together.
 */
const write = (rows: DetailRow[] = []) => rows.map(({ label, text, unit = '' }) => `${label} ${text}${unit}`)

/**
 * Months count from 0, so this is noon on 5 March in local time, the creation time expected in the
 * row test below.
 */
const now = new Date(2026, 2, 5, 12).getTime()
const minutes = 60_000

// After 23 h 54 min 53 s, 5 min 7 s of the day are left, hence 05:07. After 25 hours the time
// stays at 0 instead of turning negative.
it.each([
  [30, '23时30分'],
  [23 * 60, '01时00分'],
  [23 * 60 + 30, '30:00'],
  [23 * 60 + 54 + 53 / 60, '05:07'],
  [23 * 60 + 59.25, '45秒'],
  [25 * 60, '0秒'],
])('leaves the seller %s minutes after the order "%s"', (age, text) => {
  expect(writeTimeLeft(timeToConfirm({ create_time: now - age * minutes }, now))).toBe(text)
  // The creation time may also come as text and must give the same result.
  expect(writeTimeLeft(timeToConfirm({ create_time: String(now - age * minutes) }, now))).toBe(text)
})

it('leaves no time if the order has no creation time', () => expect(timeToConfirm({}, now)).toBe(0))

describe('head', () => {
  // No trucks are written as "-" while they are being arranged, but as 0 once the order is
  // completed. The text '5' equals the number 5, so that order isn't called partly completed.
  it.each([
    [{ buy_order_status: '待调车', buy_number_cars: 3 }, '订单已确认，待调车', ['共需车辆 3辆', '已调车辆 -']],
    [{ buy_order_status: '待调车', buy_number_cars: 0, shunt_number: 0 }, '订单已确认，待调车', ['共需车辆 -', '已调车辆 -']],
    [{ buy_order_status: '已完成', buy_number_cars: 3, shunt_number: 2 }, '部分已完成', ['共需车辆 3辆', '已发车辆 2辆']],
    [{ buy_order_status: '已完成', buy_number_cars: 0, shunt_number: 0 }, '已完成', ['共需车辆 0', '已发车辆 0']],
    [{ buy_order_status: '已完成', buy_number_cars: 5, shunt_number: '5' }, '已完成', ['共需车辆 5辆', '已发车辆 5辆']],
    [{ buy_order_status: '已取消' }, '已取消', []],
    [{ buy_order_status: '备货中' }, undefined, []],
    [{}, undefined, []],
  ])('of %j is "%s"', (fields, title, trucks) => {
    const head = headOf(order(fields), now)
    expect(head?.title).toBe(title)
    expect(write(head?.trucks)).toEqual(trucks)
  })
})

describe('rows', () => {
  // The two numbers count the sales rows and the term rows. No status here has both, and 备货中 has
  // neither.
  it.each([
    ['待确认', ['订单编号', '下单数量', '业务类型', '创建时间'], 2, 0],
    ['待调车', ['优惠', '成交单价', '订单编号', '下单数量', '业务类型', '创建时间'], 0, 8],
    ['备货中', ['订单编号', '下单数量', '业务类型', '创建时间'], 0, 0],
    ['进行中', ['订单编号', '下单数量', '业务类型', '创建时间'], 0, 8],
    ['已完成', ['优惠', '成交单价', '订单编号', '下单数量', '业务类型', '创建时间', '完成时间'], 0, 8],
    ['已取消', ['订单编号', '下单数量', '业务类型', '创建时间', '取消时间'], 2, 0],
  ])('of an order in %s', (buy_order_status, labels, sales, terms) => {
    const one = order({ buy_order_status })
    expect(orderRows(one).map(({ label }) => label)).toEqual(labels)
    expect([salesRows(one).length, termRows(one).length]).toEqual([sales, terms])
  })

  it('copy the value without its unit, and nothing if it is missing', () => {
    // The gaps skip the order number and the business type.
    const [discount, price, , count, , time] = orderRows(order({ buy_order_status: '待调车', order_price: 720.5, buy_number_cars: 2, create_time: now }))
    expect(write([discount!, price!, count!, time!])).toEqual(['优惠 ¥/吨', '成交单价 ¥720.5/吨', '下单数量 2车', '创建时间 2026-03-05 12:00:00'])
    expect([discount, price, count, time].map(row => row!.copy)).toEqual([undefined, '720.5', '2', '2026-03-05 12:00:00'])
  })
})

// The records are searched in a fixed order, the order itself last, so 大张 in goods_sku wins over
// 小张. Within a record the order of the field names decides. The way of loading is only compared if
// there is no screening type, which is why 铲车 stays a note beside 水洗.
it.each([
  ['nothing', {}, []],
  ['a category without its label', { sku: { sku_category: ' ', sku_category_value: '华东' } }, ['区域：华东']],
  ['a label that another record has', { goodsSku: { skuCategoryValue: '华东' }, sku_info: { sku_category: '地区' } }, ['地区：华东']],
  ['the first record with a name', { sku: { sku_name: ' ', spec_name: 5 }, goods_sku: { sku_name: '大张' }, spec_display_name: '小张' }, ['规格：大张']],
  ['the better name within a record', { sku: { sku_name: '大张', custom_spec_display_name: '大张覆膜' } }, ['规格：大张覆膜']],
  ['a missing record', { sku: null, skuInfo: { specName: '大张' } }, ['规格：大张']],
  ['screening', { sku: { sku_name: '过筛' }, screening_type: '水洗' }, []],
  ['the way of screening', { sku: { sku_name: '水洗' }, screening_type: ' 水洗 ' }, []],
  ['the way of loading', { sku: { sku_name: '铲车' }, screening_type: '', load_type: '铲车' }, []],
  ['the way of loading beside that of screening', { sku: { sku_name: '铲车' }, screening_type: '水洗', load_type: '铲车' }, ['规格：铲车']],
  ['a part of the goods\' name', { sku: { sku_name: '六零块' }, goods_name: '塔拉六零块 5600大卡' }, []],
])('notes of %s', (_, fields, notes) => expect(notesOn(order(fields)).map(({ label, value }) => `${label}：${value}`)).toEqual(notes))

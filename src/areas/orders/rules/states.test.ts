import { expect, it } from 'vitest'
import type { DetailBillStatus } from '@/api/records/orders'
import { isPaid, isWeight, needsReceivedWeight, stepOf } from './states'

it.each([
  ['待确认', '备货中'],
  ['待调车', '备货中'],
  ['待采购', '待发货'],
  ['待盯装', '待发货'],
  ['待收货', '待收货'],
  ['已取消', '已取消'],
  [undefined, ''],
])('shows %s as "%s"', (status, step) => expect(stepOf(status)).toBe(step))

it('asks for a weight if the order is settled by the unloaded weight', () => {
  expect(needsReceivedWeight({ goods_order_settlement_type: '按实收' })).toBe(true)
  expect(needsReceivedWeight({})).toBe(true)
  expect(needsReceivedWeight({ goods_order_settlement_type: '按实发' })).toBe(false)
  expect(needsReceivedWeight({ order_type: 'MAP' })).toBe(false)
})

it.each([['33.2', true], ['.5', true], ['', false], ['.', false]])('takes "%s" for a weight: %s', (text, yes) => expect(isWeight(text)).toBe(yes))

it('treats an order as paid once the price of a map is paid, or the deposit of each truck', () => {
  const coal = (...bills: DetailBillStatus[]) => isPaid({ buy_order_status: '进行中', saleOrderDetailedList: bills.map((buyer_order_status, id) => ({ id, goods_id: 1, goods_name: '', buyer_order_status })) })
  expect([coal('待发货', '已取消'), coal('待发货', '待付款'), coal('已取消'), coal(), isPaid({})]).toEqual([true, false, false, false, false])
  expect((['待付款', '已取消', '进行中'] as const).map(buy_order_status => isPaid({ order_type: 'MAP', buy_order_status }))).toEqual([false, false, true])
})

import { expect, it } from 'vitest'
import { isWeight, needsReceivedWeight, stepOf } from './states'

it.each([
  ['待确认', '备货中'],
  ['待调车', '备货中'],
  ['待采购', '待发货'],
  ['待盯装', '待发货'],
  ['待收货', '待收货'],
  ['已取消', '已取消'],
  [undefined, ''],
])('shows %s as "%s"', (status, step) => expect(stepOf(status)).toBe(step))

it('asks for a weight where the unloading scales count', () => {
  expect(needsReceivedWeight({ goods_order_settlement_type: '按实收' })).toBe(true)
  expect(needsReceivedWeight({})).toBe(true)
  expect(needsReceivedWeight({ goods_order_settlement_type: '按实发' })).toBe(false)
  expect(needsReceivedWeight({ order_type: 'MAP' })).toBe(false)
})

it.each([['33.2', true], ['.5', true], ['', false], ['.', false]])('takes "%s" for a weight: %s', (text, yes) => expect(isWeight(text)).toBe(yes))

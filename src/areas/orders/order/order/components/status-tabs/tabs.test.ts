/*
 * Checks which tab a step from a link opens, and the counts on the tabs.
 */
import { expect, it } from 'vitest'
import { orderTabs, tabIndexOf, waiting } from './tabs'

// Steps beyond either end move to the nearest one, and NaN counts as 0. Maps have no tab for steps
// 0 and 1, so they open their first.
it.each([
  ['块煤', 5, '已完成'],
  ['块煤', 7, '已完成'],
  ['块煤', -2, '备货中'],
  ['块煤', Number.NaN, '备货中'],
  ['地图', 0, '待发货'],
  ['地图', 1, '待发货'],
  ['地图', 3, '待收货'],
  ['地图', 5, '已完成'],
] as const)('opens %s orders at step %s: %s', (commerceType, step, name) =>
  expect(orderTabs(commerceType)[tabIndexOf(commerceType, step)]!.name).toBe(name))

it('counts the orders at each step', () => {
  const counts = { onStock: 3, waitSend: 99, waitCollect: 100, waitEvaluate: 0 }
  expect(waiting(orderTabs('块煤', counts))).toEqual({ 备货中: 3, 待付款: 0, 待发货: 99, 待收货: 100, 待评价: 0, 已完成: 0 })
  expect(waiting(orderTabs('地图', counts))).toEqual({ 待发货: 99, 待收货: 100, 待评价: 0, 已完成: 0 })
})

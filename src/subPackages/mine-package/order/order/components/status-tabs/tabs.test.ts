import { expect, it } from 'vitest'
import { badgeText, orderTabs, placeOfTab } from './tabs'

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
  expect(orderTabs(commerceType)[placeOfTab(commerceType, step)]!.name).toBe(name))

it('counts what waits at each step', () => {
  const badges = (type: '块煤' | '地图') => orderTabs(type, { onStock: 3, waitSend: 99, waitCollect: 100, waitEvaluate: 0 }).map(badgeText)
  expect(badges('块煤')).toEqual(['3', undefined, '99', '99+', undefined, undefined])
  expect(badges('地图')).toEqual(['99', '99+', undefined, undefined])
})

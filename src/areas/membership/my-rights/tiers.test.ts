import { expect, it } from 'vitest'
import { readTierProgress } from './tiers'

it.each([
  [0, '', '精英卡', 1, false, ['0', '精英卡500'], 0],
  [750, '', '精英卡', 1, true, ['0', '精英卡500', '银尊卡1000'], 75],
  [1200, '', '银尊卡', 2, true, ['500', '银尊卡1000', '铂金卡1500'], 70],
  [3600, '', '至尊钻石卡', 7, true, ['3000', '至尊钻石卡3500'], 100],
  [100, '钻石卡', '钻石卡', 6, false, ['2500', '钻石卡3000'], 0],
  [600, '不存在的卡', '精英卡', 1, true, ['0', '精英卡500', '银尊卡1000'], 60],
])('%i points with the tier "%s" are %s', (points, code, name, rate, hasTier, labels, percentage) => {
  expect(readTierProgress(points, code)).toMatchObject({ tier: { name, rate }, hasTier, labels, percentage })
})

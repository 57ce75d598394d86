import { expect, it, vi } from 'vitest'
import { describeShare } from './sharing'

vi.mock('@/settings', () => ({ ossBaseUrl: 'oss/', shareWebBase: 'share' }))
vi.mock('@/utils/share', () => ({}))

it.each([
  ['块煤', '两票', '655元/吨（含税）某煤', '某煤\n热值：5150kCal'],
  ['煤泥', '一票', '655元/吨某煤', '某煤\n热值：3200kCal'],
  ['地图', '两票', '655元某煤', '某煤'],
])('shares %s with its price and heat', (product_type, settlement_mode, title, summary) => {
  const heat = product_type === '地图' ? {} : { calorific_value: 5150, lower_calorific_value: 3200 }
  expect(describeShare({ id: 7, goods_show_name: '某煤', goods_price: 655, product_type, settlement_mode, ...heat }, 'WXSceneTimeline'))
    .toMatchObject({ title, summary, href: 'share/#/subPackages/mine-package/goods-details/goods-details?id=7' })
})

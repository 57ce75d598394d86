import { expect, it } from 'vitest'
import type { PricedGoods } from '@/api/records/quotations'
import { findUnpriced, mallPriceOf, newPrices, priceForm, riseOf } from './price-form'

const now = new Date('2026-12-31 10:00:00').getTime()
const terms = { add_price: 15, social_bargaining: 5, reduce_price: 3 }
const goods = (execute_time: number) => [{
  goods_id: 7,
  execute_time,
  skuList: [
    { id: '71', goods_id: 7, screening_type: '不过筛', product_price: 800, vote_gains: 12, ...terms },
    { id: '72', goods_id: 7, screening_type: '过筛', product_price: 830, vote_gains: 12 },
  ],
} as unknown as PricedGoods]

it.each([
  ['to come', now + 60_000, 12],
  ['that holds', now, 0],
])('begins with the rise of a price %s', (_, from, rise) =>
  expect(priceForm(goods(from), now)['71']).toEqual({ product_price: 800, vote_gains: rise }))

it('reckons the rise and the mall\'s price exactly', () => {
  const [sku] = goods(now)[0]!.skuList!
  expect([riseOf(sku!, 820), riseOf(sku!, 780), riseOf({ id: 1, product_price: 0.3 }, 0.1)]).toEqual([20, -20, -0.2])
  expect([mallPriceOf(sku!, 800), mallPriceOf({ id: 1 }, 800)]).toEqual([807, 800])
})

it('sends every specification, and none without a price', () => {
  const form = priceForm(goods(now), now)
  expect(newPrices(goods(now), { ...form, 71: { product_price: 820, vote_gains: 20 } }, '2027-01-01 08:00')).toEqual({
    execute_time: '2027-01-01 08:00:00',
    goods_price_list: [
      { goods_id: 7, screening_type: '不过筛', product_price: 820, vote_gains: 20, goods_price: 827 },
      { goods_id: 7, screening_type: '过筛', product_price: 830, vote_gains: 0, goods_price: 830 },
    ],
  })
  expect([findUnpriced(form), findUnpriced({ ...form, 72: { product_price: 0, vote_gains: 0 } }), findUnpriced({})]).toEqual([undefined, '72', undefined])
})

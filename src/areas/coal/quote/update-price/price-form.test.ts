import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { PricedGoods } from '@/api/records/quotations'
import { areChangesSaved, findOverwritten, findUnpriced, mallPriceOf, newPrices, priceForm, riseOf, withChanges } from './price-form'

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
  ['that applies later', now + 60_000, 12],
  ['that already applies', now, 0],
])('fills in the rise of a price %s', (_, from, rise) =>
  expect(priceForm(goods(from), now)['71']).toEqual({ product_price: 800, vote_gains: rise }))

it('calculates the rise and the mall\'s price exactly', () => {
  const [sku] = goods(now)[0]!.skuList!
  expect([riseOf(sku!, 820), riseOf(sku!, 780), riseOf({ id: 1, product_price: 0.3 }, 0.1), riseOf({ id: 1 }, 650)]).toEqual([20, -20, -0.2, 0])
  expect([mallPriceOf(sku!, 800), mallPriceOf({ id: 1 }, 800)]).toEqual([807, 800])
})

it('sends every specification, and finds the first one without a price', () => {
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

describe('a sheet whose prices somebody else has changed meanwhile', () => {
  const tomorrow = new Date('2027-01-01 08:00').getTime()
  const sheet = (price: number, from = now, rise = 0): PricedGoods[] => goods(from).map(one => ({
    ...one,
    product_name: '六零块',
    calorific_value: 5300,
    skuList: one.skuList!.map((sku, i) => i ? sku : { ...sku, product_price: price, vote_gains: rise }),
  }))
  const told = (...[changes, fresh]: [Parameters<typeof findOverwritten>[0], PricedGoods[]]) => {
    const before = findOverwritten(changes, sheet(800), sheet(800))
    return findOverwritten(changes, sheet(800), fresh).filter(({ text }, i) => text !== before[i]!.text).map(({ text }) => text)
  }
  const own = { product_price: 820, vote_gains: 20 }
  beforeEach(() => void vi.useFakeTimers({ now }))
  afterEach(() => void vi.useRealTimers())

  it('keeps what this merchant has typed, and updates the rest', () => {
    const fresh = priceForm(sheet(810), now)
    expect(withChanges(fresh, {}, sheet(800), sheet(810))['71']!.product_price).toBe(810)
    expect(withChanges(fresh, { 71: own }, sheet(800), sheet(810))['71']).toEqual({ product_price: 820, vote_gains: 10 })
    expect(withChanges(fresh, { 71: { ...own, vote_gains: 5 } }, sheet(800), sheet(810))['71']!.vote_gains, 'typed itself').toBe(5)
  })

  it.each([
    ['the price of another coal', { prices: { 72: own } }, sheet(810), []],
    ['the price of the same coal', { prices: { 71: own } }, sheet(810), ['¥810']],
    ['the same new price', { prices: { 71: own } }, sheet(820), []],
    ['a coal that was removed', { prices: { 71: own } }, [], ['-']],
    ['a start time of tomorrow', { prices: {} }, sheet(800, tomorrow), ['2027-01-01 08:00']],
    ['a start time a minute ahead, by another clock', { prices: {} }, sheet(800, now + 60_000), []],
  ])('finds the new values that the changes would overwrite: %s', (_, changes, fresh, asked) => expect(told(changes, fresh)).toEqual(asked))

  it.each([
    ['old price', { prices: { 71: own } }, sheet(800), false],
    ['new price, with a start time that has passed', { prices: { 71: own }, time: '2026-12-20 08:00' }, sheet(820, now, 20), true],
    ['new price, with another start time', { prices: { 71: own }, time: '2027-01-01 08:00' }, sheet(820, now, 20), false],
    ['new price, with its start time', { prices: { 71: own }, time: '2027-01-01 08:00' }, sheet(820, tomorrow, 20), true],
  ])('recognises whether a change was saved: %s', (_, changes, fresh, isSaved) => expect(areChangesSaved(fresh, changes)).toBe(isSaved))
})

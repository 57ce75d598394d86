import { expect, it } from 'vitest'
import type { QuotePriceItem } from '@/api/records/quotations'
import { rowQuote, sideQuote } from './quotes'
import { parseDateTimeMask } from './time'

const execute_time = '2027-01-05 08:00:00'
const announced = { goods_price: 520, gains: 0, execute_time }
const both: Partial<QuotePriceItem> = { show_quotation: true, show_quotation_two: true, one_vote_price: 500, two_vote_price: 555, one_vote_gains: -10, two_vote_gains: -10 }

it.each([
  ['nothing is published', { ...both, show_quotation: false, show_quotation_two: false }, { price: undefined, isTaxed: false, change: 0, executeTime: undefined }],
  ['the price without tax comes first', both, { price: 500, isTaxed: false, change: -10, executeTime: undefined }],
  ['only the taxed price is published', { ...both, show_quotation: false }, { price: 555, isTaxed: true, change: -10, executeTime: undefined }],
  ['an announced price takes the place, and without a change of its own the last one stays', { ...both, nextPrice: { one: announced } }, { price: 520, isTaxed: false, change: -10, executeTime: execute_time }],
  ['only the taxed price will change', { ...both, nextPrice: { two: announced } }, { price: 520, isTaxed: true, change: -10, executeTime: execute_time }],
  ['what is announced for a price that isn\'t published', { ...both, show_quotation: false, nextPrice: { one: announced } }, { price: 555, isTaxed: true, change: -10, executeTime: undefined }],
])('a row: %s', (_, product, shown) => {
  expect(rowQuote(product)).toEqual(shown)
})

it('an announced price is marked as such until it takes effect; then the record\'s own price counts', () => {
  const next = { ...announced, gains: 20 }
  const before = parseDateTimeMask(execute_time) - 600_000
  const after = before + 1_200_000
  const early = { ...both, nextPrice: { one: next } }
  expect(sideQuote(early, 'one', before)).toEqual({ price: 500, change: -10, announced: next, executeTime: execute_time })
  expect(sideQuote(early, 'one', after)).toEqual({ price: 500, change: -10, executeTime: execute_time })
  const odd = { ...announced, execute_time: '择日' }
  expect(sideQuote({ ...both, nextPrice: { one: odd } }, 'one', before), 'nobody knows when').toEqual({ price: 500, change: -10, executeTime: '择日' })
  expect(sideQuote({ ...early, one_vote_price: 0 }, 'one', after)).toBeUndefined()
})

it('reads a moment by its mask', () => {
  const at = (...parts: [number, number, number?, number?, number?, number?]) => new Date(...parts).getTime()
  expect(parseDateTimeMask('2024-05-06 07:08:09')).toBe(at(2024, 4, 6, 7, 8, 9))
  expect(parseDateTimeMask('2024-05-06')).toBe(at(2024, 4, 6))
  expect(parseDateTimeMask('2024-05-31 10:00:00', 'yyyy-MM')).toBe(at(2024, 4, 1))
  expect(parseDateTimeMask('2024-12-00')).toBe(at(2024, 10, 30))
  expect(() => parseDateTimeMask('999999999-01-01')).toThrow('无法解析时间字符串 "999999999-01-01"，请检查格式是否为 "yyyy-MM-dd HH:mm:ss"')
})

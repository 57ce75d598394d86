/*
 * Checks the totals of settlement lines, mainly that decimals are exact and that strings, null and
 * missing values are accepted.
 */
import { expect, it } from 'vitest'
import type { SettlementLine } from '@/api/records/settlements'
import { describeUnpaid, describeUnsettled } from './settlements'

const line = (values: object): SettlementLine => ({ create_time: 0, order_num: 'KM1', ...values })

// In the last row the missing weight counts as 0, so 0 × 700 - 500 gives a negative total, which
// is kept.
it.each([
  [30, 400, 1000, '11000.00'],
  [33.15, 735.1, 300.3, '24068.27'], // 24068.265, which floating-point arithmetic would round down
  ['33.4', '700', null, '23380.00'],
  [undefined, 700, 500, '-500.00'],
])('%s tons at %s yuan less %s are %s to settle', (goods_settle_amount, order_price, service_price, yuan) =>
  expect(describeUnsettled(line({ goods_settle_amount, order_price, service_price })).total.yuan).toBe(yuan))

// These totals are rounded to two places but not padded: 20000.00 + 500 gives 20500.
it.each([
  [100.5, 0, '100.5'],
  [100, undefined, '100'],
  [0.1, 0.2, '0.3'],
  [null, 1.005, '1.01'],
  ['20000.00', '500', '20500'],
])('%s yuan paid and a deposit of %s are %s', (paid_price, platform_deposit, yuan) => {
  const { total, facts } = describeUnpaid(line({ paid_price, platform_deposit }), 0)
  expect(total.yuan).toBe(yuan)
  expect(facts.some(({ label }) => label === '已付定金：')).toBe(Boolean(platform_deposit))
})

/*
 * Checks how the cost of coal, the frozen money and the bill of a settlement are calculated, with
 * plain objects and no server. The cases centre on cents, where binary fractions or rounding load
 * by load would give other totals.
 */
import { expect, it } from 'vitest'
import { billOf, costOf, holdingOf, planCost } from './amounts'

const price = (goods_price: number, buyer_service_fee = 0, buyer_assay_fee = 0) => ({ goods_price, buyer_service_fee, buyer_assay_fee })
/**
 * Leaving out paid makes a load that is still to be settled.
 */
const load = (goods_deliver_amount: number, paid?: number, goods_price = 100) => ({ ...price(goods_price), goods_deliver_amount, paid })

// In the first case, 604.6 × 33.33 = 20151.318. A plain binary 1.005 lies just below the half and
// would round to 1.
it.each([
  [price(600.1, 3, 1.5), 33.33, 20_151.32],
  [price(10.333), 3, 31],
  [price(1.005), 1, 1.01],
  [price(0.1, 0.2), 3, 0.9],
])('calculates %o × %d t = ¥%d with the fees, halves rounded up', (price, tons, cost) => expect(costOf(price, tons)).toBe(cost))

// With one load under way, 1000 - 290.5 = 709.5 is held, 400 of it for that load, which leaves
// 309.5.
it.each([
  ['before the first truck', false, [], { settled: 0, locked: 0, held: 1000, rest: 1000 }],
  ['with one load under way and one paid for', false, [load(4), load(3, 290.5)], { settled: 290.5, locked: 400, held: 709.5, rest: 309.5 }],
  ['when the last truck weighs more than planned', false, [load(8, 800), load(2.5)], { settled: 800, locked: 250, held: 200, rest: 0 }],
  ['completed with a load to settle', true, [load(4), load(3, 300)], { settled: 300, locked: 400, held: 400, rest: 0 }],
  ['completed and settled', true, [load(4, 399), load(3, 300)], { settled: 699, locked: 0, held: 0, rest: 0 }],
] as const)('freezes for a plan of ¥1000 %s', (_, isCompleted, loads, holding) =>
  expect(holdingOf({ agreed_amount: 1000, isCompleted }, [...loads])).toEqual(holding))

it('applies a new price only to coal that has not left yet', () => {
  const plan = { ...price(120, 1), plan_amount: 10 }
  expect(planCost(plan)).toBe(1210)
  // The load on its way keeps its price of 100 and the settled one what was paid; only the 3 tons
  // left cost 121 each.
  expect(planCost(plan, [load(4), load(3, 290)])).toBe(400 + 290 + 3 * 121)
})

it.each([
  ['as it is', 0, 199.99, 205.99, [103, 102.99]],
  ['with the cents deducted', 0.99, 199, 205, [103, 102]],
  ['with nearly everything deducted', 199, 0.99, 6.99, [6.99, 0]],
  ['with more deducted than the loads cost', 300, -100.01, -94.01, undefined],
])('bills two loads %s', (_, reduction, forSeller, fromBuyer, shares) => {
  // Each load costs 102.995, so the first pays 103 and the last takes the remaining 102.99. The
  // assay fee is rounded once over both loads: 0.01, not twice 0.01.
  const settled = { ...price(99.995, 2, 1), seller_service_fee: 2, seller_assay_fee: 0.005, goods_settle_amount: 1 }
  const bill = billOf([settled, settled], reduction)
  // Without expected shares nothing is spread in, and only the totals are compared.
  expect(bill).toMatchObject({ tons: 2, forSeller, fromBuyer, serviceFee: 4, assayFee: 0.01, ...shares && { shares: shares.map(paid => ({ paid, earned: expect.any(Number) })) } })
  expect(bill.shares.reduce((sum, { earned }) => sum + earned, 0)).toBeCloseTo(forSeller)
})

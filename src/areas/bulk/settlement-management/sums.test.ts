/*
 * Checks the arithmetic of a settlement: the bill for the ticked loads, missing values, rounding
 * and the seller's fees.
 */
import { expect, it } from 'vitest'
import { amountOf, billOf, canBill, sellerFees, sumOf } from './sums'

/**
 * In binary floating point, 0.1 × 0.7 gives 0.06999999999999999, so load 2 shows whether the
 * decimals stay exact.
 */
const loads = [
  { id: 1, goods_price: 615.35, goods_settle_amount: 33.33 },
  { id: 2, goods_price: 0.1, goods_settle_amount: 0.7 },
  { id: 3, goods_price: 100, goods_settle_amount: 30 },
]

// For load 1, 615.35 × 33.33 = 20509.6155. Less 0.62 that is 20508.9955, which is rounded once, at
// the end, to 20509.00. A reduction above the amount isn't capped: 0.07 − 1 = −0.93.
it.each([
  ['nothing', [], '', { trucks: 0, tons: '0', amount: '0', payable: '0.00' }],
  ['two loads', [3, 2], '', { trucks: 2, tons: '30.7', amount: '3000.07', payable: '3000.07' }],
  ['one load with the cents taken off', [1], '0.62', { trucks: 1, tons: '33.33', amount: '20509.6155', payable: '20509.00' }],
  ['a reduction that is no number', [3], '-', { trucks: 1, tons: '30', amount: '3000', payable: '3000.00' }],
  ['a reduction above the amount', [2], '1', { trucks: 1, tons: '0.7', amount: '0.07', payable: '-0.93' }],
] as const)('bills %s', (_, chosen, reduction, bill) => expect(billOf(loads, chosen, reduction)).toEqual(bill))

it('gives no amount and no sum if a value is missing', () => {
  expect(amountOf({ goods_price: 615.35 } as typeof loads[number])).toBe('')
  // The three complete loads don't help: one load without a weight empties the whole sum.
  expect(sumOf([...loads, { goods_price: 1 } as typeof loads[number]], amountOf)).toBe('')
  expect(sumOf(['0.1', 0.2], yuan => yuan)).toBe('0.3')
})

it('bills no load without its price or its weight', () => {
  // The first two give an empty amount, which `Number` turns into 0, and the third gives "0". None
  // is above 0.
  const unweighed = [{ goods_price: 615.35 }, { goods_price: '', goods_settle_amount: 30 }, { goods_price: 615.35, goods_settle_amount: 0 }] as typeof loads
  expect([...unweighed, ...loads].map(canBill)).toEqual([false, false, false, true, true, true])
})

it('rounds halves away from zero', () => {
  const half = [{ id: 1, goods_price: 1.005, goods_settle_amount: 1 }]
  expect(billOf(half, [1], '').payable).toBe('1.01')
  // 1.005 − 2.01 = −1.005, which moves away from zero to −1.01.
  expect(billOf(half, [1], 2.01).payable).toBe('-1.01')
})

it('spreads the seller\'s fees over the weight', () => {
  const fees = { seller_service_fee: 2, seller_assay_fee: 1.5 }
  // 3.5 × 33.3 + 1.5 × 0.1 = 116.7, and 116.7 / 33.4 tons is about 3.494, so 3.49 per ton.
  expect(sellerFees([{ ...fees, goods_settle_amount: 33.3 }, { ...fees, seller_service_fee: 0, goods_settle_amount: 0.1 }])).toEqual({ total: '116.7', perTon: '3.49' })
  expect(sellerFees([{ ...fees, goods_settle_amount: 0 }])).toEqual({ total: '0', perTon: '--' })
})

/*
 * Checks the sum of the chosen deposits, which bill shows the coupon, and when an order still has
 * a coupon to give.
 */
import { expect, it } from 'vitest'
import type { DepositBill } from './deposits'
import { couponHolder, couponOf, totalOf } from './deposits'

const bill = (id: number, platform_deposit: DepositBill['platform_deposit'], selectedSeq?: number, coupon_id?: number): DepositBill =>
  ({ id, goods_id: 1, goods_name: '', platform_deposit, selected: true, selectedSeq, coupon_id })
const coupon = (coupon_discount_amount: number) => ({ coupon_id: 1, coupon_discount_amount })

// With nothing chosen the result is a plain 0 without decimals. 500 less a coupon of 1000 would be
// negative and is raised to 0.00.
it.each([
  [[], 100, '0'],
  [[500, 300], 0, '800.00'],
  [[500, '300'], 100, '700.00'],
  [[500, undefined], 1000, '0.00'],
  [[0.1, 0.2], 0, '0.30'],
  [[1.005, 0], 0.005, '1.00'],
])('deposits of %o less %d are %s', (deposits, discount, total) =>
  expect(totalOf(deposits.map((deposit, id) => bill(id, deposit)), coupon(discount))).toBe(total))

it('shows the coupon at the first selected bill, or at the first one with a coupon of its own', () => {
  // The numbers after 500 are the order of selection: 4 comes before 7, although that bill stands
  // second in the list.
  const [second, first, own] = [bill(1, 500, 7), bill(2, 500, 4), bill(3, 500, 9, 5)]
  expect(couponHolder([second, first])).toBe(first)
  expect(couponHolder([second])).toBe(second)
  // The bill with its own coupon wins, even though it was selected last, with 9.
  expect(couponHolder([second, first, own])).toBe(own)
  expect(couponHolder([])).toBeUndefined()
})

it('returns the coupon of an order only until a bill has used it', () => {
  const order = { id: 1, goods_id: 1, goods_name: '', buy_number_cars: 2, coupon_id: 3, coupon_discount_amount: '50.5' }
  expect(couponOf(order)).toEqual({ coupon_id: 3, coupon_discount_amount: 50.5 })
  // An amount that isn't a number counts as 0, but the coupon itself is kept.
  expect(couponOf({ ...order, coupon_discount_amount: '五十' })).toEqual({ coupon_id: 3, coupon_discount_amount: 0 })
  expect(couponOf({ ...order, saleOrderDetailedList: [bill(1, 500, 1, 3)] })).toBeUndefined()
  expect(couponOf({ ...order, coupon_id: '' })).toBeUndefined()
})

import { expect, it } from 'vitest'
import { canUseCoupon, readAmounts } from './amounts'

it.each([
  ['a plan', { price: 398 }, undefined, undefined, { order: 398, pay: 398 }],
  ['a coupon, to the cent', { price: 0.3 }, undefined, { id: 1, amount: '0.10' }, { order: 0.3, pay: 0.2 }],
  ['a coupon worth more than the plan', { price: 20 }, undefined, { id: 1, amount: 50 }, { order: 20, pay: 0 }],
  ['a pending order, whatever else is chosen', { price: 1 }, { order_price: '398.00', actual_price: 348 }, { id: 1, amount: 300 }, { order: 398, pay: 348 }],
  ['a pending order without its last amount', undefined, { order_price: 398, actual_price: null as never }, { id: 1, amount: 50 }, { order: 398, pay: 348 }],
  ['nothing', undefined, undefined, undefined, { order: 0, pay: 0 }],
  ['a hostile link', { price: { toString: 1 } as never }, undefined, undefined, { order: 0, pay: 0 }],
])('reads the amounts of %s', (_, option, pending, coupon, amounts) => {
  expect(readAmounts(option, pending, coupon)).toEqual(amounts)
})

it('takes a coupon as long as a yuan is left to pay', () => {
  expect(canUseCoupon({ id: 1, amount: 9 }, 10)).toBe(true)
  expect(canUseCoupon({ id: 1, amount: '9.5' }, 10)).toBe(false)
})

/*
 * Checks that booking is exact to the cent, that a refused booking leaves no trace, and that the
 * sample accounts start without debts. The tests share one named world, which is reset before each
 * of them, so they don't depend on their order.
 */
import { beforeEach, expect, it } from 'vitest'
import { inWorld, resetWorld } from '../../records'
import { accountOf, accounts, book, bookPast, describe, give, heldFor, hold, movements, release, take } from './accounts'

const buyer = 2003
/**
 * Has no account of its own, so `accountOf` falls back to the owner's company, which is 2004.
 */
const merchant = 5001
const plan = 'delivery plan 4'

const run = (test: () => void) => () => inWorld('accounts', test)
const balance = (holder: number) => {
  const { balance_amount, freeze_amount, residue_amount } = describe(accountOf(holder)!)
  return [balance_amount, freeze_amount, residue_amount]
}

beforeEach(() => inWorld('accounts', resetWorld))

it('pays from frozen money, to the cent, into the account of the merchant\'s company', run(() => {
  const [owned, frozen, available] = balance(buyer) as [number, number, number]
  const [sellerOwned] = balance(merchant) as [number]
  expect(owned).toBe(frozen + available)
  expect(book(hold(buyer, '1000.10', plan, '冻结'))).toBeUndefined()
  expect(book(release(buyer, 300.2, plan, '结算'), take(buyer, 300.1, '煤款'), give(merchant, 299.95, '煤款'))).toBeUndefined()
  // Frozen: 1000.10 - 300.20 = 699.90. Available: -1000.10 + 300.20 - 300.10 = -1000.
  expect([heldFor(buyer, plan), ...balance(buyer)]).toEqual([699.9, owned - 300.1, frozen + 699.9, available - 1000])
  expect(balance(2004)[0]).toBe(Math.round((sellerOwned + 299.95) * 100) / 100)
}))

// The first step of each case is valid by itself, so the test also proves that it is undone when
// the second one fails.
it.each([
  ['more than there is', () => [take(buyer, 10, '一'), take(buyer, 10_000_000, '二')], '资金账户可用余额不足'],
  ['money that is frozen for another purpose', () => [hold(buyer, 10, 'another', '一'), release(buyer, 10, plan, '二')], '解冻金额大于冻结金额'],
  ['an account that does not exist', () => [take(buyer, 10, '一'), give(2002, 10, '二')], '未开通资金账户'],
])('books nothing at all when a step needs %s', (_, steps, problem) => run(() => {
  const before = [balance(buyer), movements.all().length]
  expect(book(...steps())).toBe(problem)
  expect([balance(buyer), movements.all().length]).toEqual(before)
})())

it('begins with accounts that were never overdrawn', run(() => {
  // `bookPast` ignores older money, so this hold brings its own deposit of 3,000,000, dated an
  // hour earlier.
  bookPast('big plan', '2026-01-05 10:00:00', hold(buyer, 3_000_000, plan, '冻结'))
  expect(heldFor(buyer, plan)).toBe(3_000_000)
  for (const account of accounts.all()) {
    const { residue_amount } = describe(account)
    expect(residue_amount, account.sub_acct_name).toBeGreaterThanOrEqual(0)
  }
}))

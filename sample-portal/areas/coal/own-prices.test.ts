/*
 * Checks that priceInForce and latestPrice agree on the order in which prices were added, not on
 * their times.
 */
import { expect, it } from 'vitest'
import { latestPrice, ownPrices, priceInForce } from './own-prices'

it('uses the price that a merchant has set last, as soon as it is valid', () => {
  const hour = 3_600_000
  const set = (product_price: number, hours: number) =>
    ownPrices.add({ goods_id: 1, screening_type: '过筛', product_price, vote_gains: 0, execute_time: Date.now() + hours * hour })
  const prices = () => [priceInForce(1, '过筛'), latestPrice(1, '过筛')].map(price => price?.product_price)
  set(600, -1)
  set(6200, 5)
  // The second price is due in five hours, so 600 stays in force meanwhile.
  expect(prices()).toEqual([600, 6200])
  set(620, -2) // corrects a typing error, with an earlier time than both
  expect(prices()).toEqual([620, 620])
})

/*
 * Checks who can see the prices of a day, in the price list as well as in the marks of the
 * calendar. The only week has an empty cell, a day that isn't open and two days with prices.
 */
import { expect, it } from 'vitest'
import { marketDays, plainDay, pricesFor } from './cci'

const price = { current_price: 780, adjustment_range: -12, coal_type: 'CCI 5500' }
const calendar = { '2025-6': [[{}, { day: '2025-6-8', flag: false }, { day: '2025-6-9', flag: true, cciList: [price] }, { day: '2025-6-10', flag: true, cciList: [price] }]] }

it('shows the prices of free days to everybody, and all others only to members', () => {
  // plainDay turns this into 2025-6-10, the form in which the calendar writes its days.
  const free = [plainDay('2025-06-10 00:00:00')]
  expect(pricesFor(calendar, '2025-6-10', free, false)).toEqual([price])
  // Undefined means closed to this user, while the empty list below means that the day has no
  // prices.
  expect(pricesFor(calendar, '2025-6-9', free, false)).toBeUndefined()
  expect(pricesFor(calendar, '2025-6-9', free, true)).toEqual([price])
  expect(pricesFor(calendar, '2025-7-1', free, true), 'a day that the calendar doesn\'t have').toEqual([])
  expect(marketDays(calendar, free, false)['2025-6']![0]!.map(({ open, mark }) => [open, mark]))
    .toEqual([[undefined, undefined], [false, undefined], [true, 'closed'], [true, 'free']])
})

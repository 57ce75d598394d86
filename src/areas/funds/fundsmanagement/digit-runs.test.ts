/*
 * Tests `isSafePassword` with runs, wrong characters or lengths, and near misses such as 489013,
 * where 890 is no run.
 */
import { expect, it } from 'vitest'
import { isSafePassword } from './digit-runs'

it.each([
  ['123456', false],
  ['987654', false],
  ['777777', false],
  ['135888', false],
  ['269012', false],
  ['13579a', false],
  ['13579', false],
  ['112233', true],
  ['272727', true],
  ['489013', true],
  ['689035', true],
])('takes %s: %s', (entry, isTaken) => expect(isSafePassword(entry)).toBe(isTaken))

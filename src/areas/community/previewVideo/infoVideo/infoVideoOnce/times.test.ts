/*
 * Checks the padding to two digits, and the rounding on both sides of a minute.
 */
import { expect, it } from 'vitest'
import { formatDragTime, formatTime } from './times'

it('writes times', () => {
  expect([formatTime(0), formatTime(61), formatDragTime(59.6), formatDragTime(59.2), formatDragTime(75.9)]).toEqual(['00:00', '01:01', '01:00', '00:59', '01:15'])
})

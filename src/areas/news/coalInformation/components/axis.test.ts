/*
 * Checks the axis limits for equal, mixed, small and missing values.
 */
import { expect, it } from 'vitest'
import { autoAxisRange } from './axis'

// Two values of 100 have no span, so 100 is used as the span: the step is 10, and 88 and 112 are
// rounded outwards to 80 and 120.
it.each([
  [[100, 100], { min: 80, max: 120 }],
  [[512.4, null, '920.7', ''], { min: 460, max: 970 }],
  [[0.5, 0.62], { min: 0.4, max: 0.7 }],
  [[null, ''], {}],
])('gives the values %j the axis %j', (data, range) => {
  expect(autoAxisRange([{ data }])).toEqual(range)
})

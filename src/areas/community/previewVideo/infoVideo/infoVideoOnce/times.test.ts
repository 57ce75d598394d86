import { expect, it } from 'vitest'
import { clock, dragClock } from './times'

it('writes times', () => {
  expect([clock(0), clock(61), dragClock(59.6), dragClock(59.2), dragClock(75.9)]).toEqual(['00:00', '01:01', '01:00', '00:59', '01:15'])
})

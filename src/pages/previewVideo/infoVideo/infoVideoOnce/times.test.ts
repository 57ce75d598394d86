import { expect, it } from 'vitest'
import { clock, cut, dragClock } from './times'

it('writes times and cuts long names', () => {
  expect([clock(0), clock(61), dragClock(59.6), dragClock(59.2), dragClock(75.9)]).toEqual(['00:00', '01:01', '01:00', '00:59', '01:15'])
  expect([cut('12345678901234567890', 20, 17), cut('123456789012345678901', 20, 17)]).toEqual(['12345678901234567890', '12345678901234567...'])
})

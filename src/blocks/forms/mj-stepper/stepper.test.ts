import { expect, it } from 'vitest'
import { normalize, readTyped, stepFrom } from './stepper'

const trucks = { min: 1, max: 100, decimalLength: 4, integer: true }
const tons = { min: 0, max: 50, decimalLength: 2, integer: false }

it.each([
  ['150', 100, 50],
  ['', 1, 0],
  ['0', 1, 0],
  ['2.5', 2, 2.5],
  ['约3.456吨', 3, 3.45],
  ['３２．５', 32, 32.5],
  ['-', 1, 0],
  ['1.2.3', 1, 1.2],
])('"%s" typed is %s trucks or %s tons', (typed, wholes, decimals) => {
  expect([readTyped(typed, trucks), readTyped(typed, tons)]).toEqual([wholes, decimals])
})

it('steps exactly, within its bounds', () => {
  expect(stepFrom('0.2', 0.1, tons)).toBe(0.3)
  expect(stepFrom(100, 1, trucks)).toBe(100)
  expect(stepFrom(1, -1, trucks)).toBe(1)
  expect(normalize('3.456', tons)).toBe(3.46)
})

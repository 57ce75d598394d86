import { expect, it } from 'vitest'
import { exceedsAmount, preciseDecimal, sumMoney2 } from './money'

it.each([
  [['1.5', '2.25'], '3.75'],
  [['0.10', '0.20'], '0.30'],
  [['9007199254740993.01', '0.01'], '9007199254740993.02'],
  [[12.5, '0'], '12.50'],
  [[], '0.00'],
  [['1.00', '01.00'], null],
  [['1.234'], null],
  [['-1.00'], null],
  [['1e2'], null],
  [['1.00', ''], null],
  [['1.00', undefined], null],
  [['1.00\n'], null],
])('sums %j to %s', (values, sum) => expect(sumMoney2(values)).toBe(sum))

it.each([
  ['100.001', 100, true],
  ['100', 100, false],
  ['9', '10', false],
  ['100.', '100', false],
  [' 5 ', '4.99', true],
  ['0.3', '0.30', false],
  ['-1', '-2', false],
  ['1e3', 1, false],
  ['', 1, false],
  ['999', undefined, false],
  ['999', null, false],
])('%j above %j: %s', (text, limit, exceeds) => expect(exceedsAmount(text, limit)).toBe(exceeds))

it('subtracts without a trace of binary numbers', () => {
  expect(preciseDecimal('100.10').minus('100').minus('0.30').toFixed(2)).toBe('-0.20')
})

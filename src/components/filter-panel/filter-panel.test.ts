import { expect, it } from 'vitest'
import { rangeText, tapOption } from './choices'
import type { Sort, SortButton } from './sorting'
import { nextSort, sortButtons, sortCode } from './sorting'

const { newest, price, calorific, calorificOfSlime, sales } = sortButtons

it.each<[string, SortButton[], number[]]>([
  ['a button goes up, down and back to the newest', [price, price, price, price], [1, 2, 0, 1]],
  ['sales begin with the most', [sales, sales, sales], [12, 11, 0]],
  ['another button begins anew', [calorific, calorific, price, calorific], [3, 4, 1, 3]],
  ['slime has an order of its own for heat', [calorificOfSlime, calorificOfSlime], [13, 14]],
  ['the newest stay chosen', [newest, newest], [0, 0]],
])('%s', (_, taps, codes) => {
  let sort: Sort | undefined
  expect(sortCode(sort)).toBe(99)
  expect(taps.map(button => sortCode(sort = nextSort(button, sort)))).toEqual(codes)
})

it.each([
  ['500', '', false, '500-9999'],
  ['', '800', false, '0-800'],
  ['', '0', false, '0-0'],
  ['900', '100', false, '900-100'],
  ['', '', false, ''],
  ['1.50', '2', true, '1.5-2'],
  ['.5', '', true, '0.5-9999'],
  ['', '0', true, '0-9999'],
  ['.', '', true, '0-9999'],
])('from "%s" to "%s", decimal %s: %s', (min, max, isDecimal, text) => {
  expect(rangeText({ min, max }, isDecimal)).toBe(text)
})

it('a second tap takes a choice back, also where only one can be chosen', () => {
  const chosen = (isSingle: boolean, ...taps: number[]) => {
    const list = ['a', 'b', 'c'].map(text => ({ text, checked: false }))
    taps.forEach(place => tapOption(list, list[place]!, isSingle))
    return list.filter(({ checked }) => checked).map(({ text }) => text).join('')
  }
  expect([chosen(false, 0, 2), chosen(false, 0, 2, 0), chosen(true, 0, 2), chosen(true, 0, 2, 2)]).toEqual(['ac', 'c', 'c', ''])
})

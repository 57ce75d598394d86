import { expect, it } from 'vitest'
import type { PlacedCard } from './columns'
import { keepPlaced, shorterColumn } from './columns'

const placed: PlacedCard[] = [{ key: 'a', column: 0 }, { key: 'b', column: 1 }, { key: 'c', column: 1 }]

it.each([
  ['appended', 'abcde', 'abc'],
  ['the same again', 'abc', 'abc'],
  ['one removed', 'ac', 'a'],
  ['shortened', 'ab', 'ab'],
  ['a new first row', 'xabc', ''],
  ['emptied', '', ''],
])('keeps the cards before the first change: %s', (_, keys, kept) =>
  expect(keepPlaced(placed, [...keys])).toEqual(placed.slice(0, kept.length)))

it.each<[[number, number], number, 0 | 1]>([
  [[100, 100], 0, 0],
  [[100, 80], 1, 1],
  [[100, 180], 2, 0],
  [[0, 0], 1, 1],
  [[0, 0], 2, 0],
])('chooses for heights %j with %i placed cards column %i', (heights, count, column) =>
  expect(shorterColumn(heights, placed.slice(0, count))).toBe(column))

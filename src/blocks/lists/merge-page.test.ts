import { expect, it } from 'vitest'
import { idsOf, mergePage, pageAround } from './merge-page'

it.each([
  [0, 3, 10, 1, 10],
  [12, 17, 10, 2, 10],
  [258, 262, 10, 24, 11],
  [95, 124, 10, 3, 42],
])('rows %i to %i of a list with pages of %i are on page %i, if pages have %i rows', (first, last, own, page, size) => {
  expect(pageAround(first, last, own)).toEqual({ page, size })
  expect([(page - 1) * size <= first, page * size > last]).toEqual([true, true])
})

const rows = (...ids: number[]) => ids.map(id => ({ id }))
const list = rows(1, 2, 3, 4, 5, 6, 7, 8, 9)

it.each([
  ['nothing has changed', [4, 5, 6], 3, false, [1, 2, 3, 4, 5, 6, 7, 8, 9]],
  ['one has gone', [4, 6, 7], 3, false, [1, 2, 3, 4, 6, 7, 8, 9]],
  ['one has gone at the start', [2, 3, 4], 0, false, [2, 3, 4, 5, 6, 7, 8, 9]],
  ['one has come at the start', [10, 1, 2], 0, false, [10, 1, 2, 3, 4, 5, 6, 7, 8, 9]],
  ['one has come further up', [3, 4, 5], 3, false, [1, 2, 3, 4, 5, 6, 7, 8, 9]],
  ['one has gone further up', [5, 6, 7], 3, false, [1, 2, 3, 4, 5, 6, 7, 8, 9]],
  ['one has moved to the start', [9, 1], 0, false, [9, 1, 2, 3, 4, 5, 6, 7, 8]],
  ['one from below has moved to the start', [5, 1, 2], 0, false, [5, 1, 2, 3, 4, 6, 7, 8, 9]],
  ['one from below has moved into it', [8, 4, 5], 3, false, [1, 2, 3, 8, 4, 5, 6, 7, 9]],
  ['the list has become shorter', [7, 8], 6, true, [1, 2, 3, 4, 5, 6, 7, 8]],
  ['the next ones overlap', [9, 10, 11], 8, false, [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]],
  ['all are new', [20, 21], 4, false, [1, 2, 3, 4, 20, 21, 5, 6, 7, 8, 9]],
])('finds the place of a page when %s', (_, page, start, isEnd, expected) => {
  expect(mergePage(list, rows(...page), start, isEnd).map(({ id }) => id)).toEqual(expected)
})

it('keeps the object of an unchanged row', () => {
  const merged = mergePage([{ id: 1, price: 5 }, { id: 2, price: 5 }], [{ id: 1, price: 5 }, { id: 2, price: 6 }], 0, false)
  expect(merged).toEqual([{ id: 1, price: 5 }, { id: 2, price: 6 }])
  const [same] = mergePage(list, rows(1), 0, false)
  expect(same).toBe(list[0])
})

it('identifies rows by their ids only if every row has its own', () => {
  expect(idsOf(rows(1, 2))).toEqual(new Set([1, 2]))
  expect([idsOf(rows(1, 1)), idsOf([{ id: 1 }, {}]), idsOf(['a', 'b'])]).toEqual([undefined, undefined, undefined])
})

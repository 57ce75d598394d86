import { expect, it } from 'vitest'
import { chunkRows } from './chunks'

const first = chunkRows([1, 2, 3, 4, 5, 6, 7, 8], [], 3)

it.each([
  ['nothing has changed', [1, 2, 3, 4, 5, 6, 7, 8], ['0: 1 2 3', '1: 4 5 6', '2: 7 8']],
  ['the next page comes', [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11], ['0: 1 2 3', '1: 4 5 6', '2: 7 8 9', '3: 10 11']],
  ['one comes at the top', [9, 1, 2, 3, 4, 5, 6, 7, 8], ['0: 9 1 2 3', '1: 4 5 6', '2: 7 8']],
  ['some come at the top', [9, 10, 1, 2, 3, 4, 5, 6, 7, 8], ['3: 9 10', '0: 1 2 3', '1: 4 5 6', '2: 7 8']],
  ['one comes between two', [1, 2, 9, 3, 4, 5, 6, 7, 8], ['0: 1 2 9 3', '1: 4 5 6', '2: 7 8']],
  ['one goes', [2, 3, 4, 5, 6, 7, 8], ['0: 2 3', '1: 4 5 6', '2: 7 8']],
  ['one moves to the top', [5, 1, 2, 3, 4, 6, 7, 8], ['0: 5 1 2 3', '1: 4 6', '2: 7 8']],
  ['the last one is alone', [1, 2, 3, 4, 5, 6, 7], ['0: 1 2 3', '1: 4 5 6', '2: 7']],
  ['others take their place', [11, 12, 13, 14], ['3: 11 12 13', '4: 14']],
])('rows stay in their chunk when %s', (_, keys, expected) => {
  expect(chunkRows(keys, first, 3).map(({ id, keys }) => `${id}: ${keys.join(' ')}`)).toEqual(expected)
})

it('the first chunk may be shorter', () => {
  expect(chunkRows([1, 2, 3, 4, 5, 6], [], 4, 2).map(({ keys }) => keys)).toEqual([[1, 2], [3, 4, 5, 6]])
})

import { expect, it } from 'vitest'
import type { FilterEntry } from './query'
import { filterRows, paginate, sortRows } from './query'

const rows = [
  { id: 1, name: '神木中块', type: '块煤', price: 620, sold: true, company_id: 7, mine: { area: '神木' } },
  { id: 2, name: '府谷籽煤', type: '籽煤', price: 580, sold: false, company_id: 8, mine: { area: '府谷' } },
  { id: 3, name: '东胜原煤', type: '原粉煤', price: null, sold: false, company_id: 7, mine: { area: '东胜' } },
  { id: 4, name: '神木煤泥', type: '煤泥', price: 1040, sold: true, mine: { area: '神木' } },
]

it.each<[string, FilterEntry[], number[]]>([
  ['equality is the default operation', [{ field: 'type', value: '块煤' }], [1]],
  ['numbers and booleans compare loosely', [{ field: 'id', value: '2' }, { field: 'sold', value: 0 }], [2]],
  ['a part of a text', [{ field: 'name', operation: '%', value: '神木' }], [1, 4]],
  ['bounds are typed as texts and compare as numbers', [{ field: 'price', operation: '>=', value: '600' }, { field: 'price', operation: '<=', value: '1040' }], [1, 4]],
  ['all but one value', [{ field: 'type', operation: '!=', value: '块煤' }], [2, 3, 4]],
  ['one of a group is enough', [{ field: 'id', value: 2, or_group: 'a' }, { field: 'type', value: '煤泥', or_group: 'a' }, { field: 'sold', value: true }], [4]],
  ['values joined by "&", lists and JSON lists match any of their values', [{ field: 'type', value: '煤泥&籽煤' }, { field: 'id', value: [2, 3, 4] }, { field: 'id', value: '[4,2]' }], [2, 4]],
  ['a nested field', [{ field: 'mine.area', value: '东胜' }], [3]],
  ['an empty text filters nothing', [{ field: 'type', value: '' }], [1, 2, 3, 4]],
  ['an empty id finds nothing', [{ field: 'company_id', value: '' }], []],
  ['an undefined id finds nothing', [{ field: 'company_id', value: undefined }], []],
])('%s', (_, param, ids) => {
  expect(filterRows(rows, param).map(row => row.id)).toEqual(ids)
})

it('lets an area give a field its own meaning', () => {
  const own = { keyword: (row: typeof rows[number], word: string) => row.name.startsWith(word) || row.type === word }
  expect(filterRows(rows, [{ field: 'keyword', value: '煤泥' }], own).map(row => row.id)).toEqual([4])
})

it('sorts by several fields, with missing values at one end, and cuts pages', () => {
  const sorted = sortRows(rows, [{ field: 'sold', order: 'DESC' }, { field: 'price', order: 'ASC' }]).map(row => row.id)
  expect(sorted).toEqual([1, 4, 3, 2])
  expect(paginate(sorted, { page: 2, size: 3 })).toEqual([2])
  expect(paginate(sorted, {})).toHaveLength(4)
})

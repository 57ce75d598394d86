/*
 * Checks, as tables of cases, how the search history changes, which view a query opens, and which
 * filters are built for goods, groups and the home search. Histories are written as strings with
 * one letter per entry: adding 'c' to 'abc' moves it to the front and gives 'cab'. Filters are
 * compared as short texts in a list, so their order counts too.
 */
import { expect, it } from 'vitest'
import { addToHistory } from './search/history'
import type { ResultQuery } from './search-result/views'
import { firstView, goodsFilters, groupFilters, homeFilters, views } from './search-result/views'

it.each([
  ['new words come first', 'ab', 'c', 'cab'],
  ['known ones come first again', 'abc', 'c', 'cab'],
  ['nine stay nine', 'abcdefghi', 'x', 'xabcdefgh'],
  ['ten, as the assistant keeps them, stay ten', 'abcdefghij', 'x', 'xabcdefghi'],
])('history: %s', (_, history, words, result) => {
  expect(addToHistory([...history], words).join('')).toBe(result)
})

// The number is a position in `views`. A `name` leads to view 2 even with a `chooseIndex`, but to
// view 0 if `searchSource` is 'home'.
it.each<[ResultQuery, number]>([
  [{ name: '块煤' }, 2],
  [{ name: '块煤', searchSource: 'home' }, 0],
  [{ product_type: '焦煤' }, 0],
  [{ product_type: '煤泥' }, 0],
  [{ product_type: '块煤' }, 2],
  [{ product_type: '块煤', page_name: '好煤' }, 0],
  [{ product_type: '焦煤', chooseIndex: '1' }, 1],
  [{ product_type: '焦煤', chooseIndex: '7' }, 0],
  [{ name: '块煤', chooseIndex: '1' }, 2],
])('%o opens on view %i', (query, place) => {
  expect(firstView(query)).toBe(views[place])
})

/**
 * A filter without an `operation` gets a space in its place: 'product_type=块煤' has the operation
 * '=', 'name a' has none.
 */
const short = (filters: { field: string; operation?: string; value: unknown }[]) => filters.map(({ field, operation = ' ', value }) => `${field}${operation}${value}`)

it('builds the request filters of each list', () => {
  const onOffer = { field: 'goodsState', value: true }
  expect(short(goodsFilters('', '全部', [onOffer]))).toEqual(['sort 99', 'goodsState true'])
  // The sort that is passed in stands alone: no 'sort 99' is added. The space after the words
  // stays, whereas `homeFilters` below drops it.
  expect(short(goodsFilters('大块 ', '块煤', [onOffer, { field: 'sort', value: 1 }]))).toEqual(['productType 块煤', 'name 大块 ', 'goodsState true', 'sort 1'])
  expect(short(groupFilters('', '全部'))).toEqual(['name '])
  expect(short(groupFilters('a', '块煤'))).toEqual(['product_type=块煤', 'name a'])
  expect(short(groupFilters('a', '煤泥&矸石'))).toEqual(['product_type 煤泥&矸石', 'name a'])
  expect(short(homeFilters(' a ', views[2]))).toEqual(['name a', 'cid ', 'source 按煤厂分类', 'searchSource home'])
})

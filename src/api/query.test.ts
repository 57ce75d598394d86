/*
 * Checks the helpers that write page queries, by comparing the filter entries they build.
 */
import { expect, it } from 'vitest'
import { buildPageQuery, keywordFilter, oneOf, toCommentDetailQuery } from './query'

it('builds the bodies of lists', () => {
  expect(buildPageQuery(1, 10, 'create_time', 'DESC', 'type', '=', 'a')).toEqual({
    page: 1,
    size: 10,
    sort: [{ field: 'create_time', order: 'DESC' }],
    param: [{ field: 'type', operation: '=', value: 'a' }],
  })
  // The input's `param` is an object, but the query needs a list of filters, so `{ to_id: 7 }`
  // must become one "=" entry.
  expect(toCommentDetailQuery({ page: 1, size: 15, param: { to_id: 7 } }).param).toEqual([{ field: 'to_id', operation: '=', value: 7 }])
})

it('puts alternatives into one group', () => {
  // `oneOf` uses the field name as the group, so both ids carry "id" and either may match. Below,
  // empty keywords give no filter at all, while two fields share one group, hence a set of size 1.
  expect(oneOf('id', [1, 2]).map(({ value, or_group }) => [value, or_group])).toEqual([[1, 'id'], [2, 'id']])
  expect([keywordFilter('', ['title']), new Set(keywordFilter('煤', ['title', 'content']).map(({ or_group }) => or_group)).size]).toEqual([[], 1])
})

import type { FilterEntry, PageQuery, SortEntry } from './types'

/* Helpers to write a `PageQuery`. All filters must match, but of those with the same `or_group`, one is enough. */

export const newestFirst: SortEntry[] = [{ field: 'create_time', order: 'DESC' }]
export const lastChangedFirst: SortEntry[] = [{ field: 'update_time', order: 'DESC' }]
/** In the order that the platform has chosen. */
export const platformOrder: SortEntry[] = [{ field: 'sort', order: 'ASC' }]

export const anyOf = (group: string, entries: readonly FilterEntry[]): FilterEntry[] =>
  entries.map(entry => ({ ...entry, or_group: group }))

/** Records with one of the values. */
export const oneOf = (field: string, values: readonly unknown[], operation?: FilterEntry['operation']): FilterEntry[] =>
  anyOf(field, values.map(value => ({ field, operation, value })))

/** Records that contain the keywords in one of the fields; all records if there are no keywords. */
export const keywordFilter = (words: string, fields: readonly string[], group = 'keywords'): FilterEntry[] =>
  words === '' ? [] : anyOf(group, fields.map(field => ({ field, operation: '%', value: words })))

/** For simple lists, with one sort order and one filter. */
export function buildPageQuery(
  page: number,
  size: number,
  sortField: string,
  sortOrder: SortEntry['order'],
  filterField: string,
  filterOperation: FilterEntry['operation'],
  filterValue: unknown,
): PageQuery {
  return {
    page,
    size,
    sort: [{ field: sortField, order: sortOrder }],
    param: [{ field: filterField, operation: filterOperation, value: filterValue }],
  }
}

/** The query for the comments on the record `to_id`. */
export function toCommentDetailQuery({ param, ...query }: Omit<PageQuery, 'param'> & { param: { to_id: unknown } }): PageQuery {
  return {
    ...query,
    sort: query.sort?.map(entry => ({ ...entry })),
    param: [{ field: 'to_id', operation: '=', value: param.to_id }],
  }
}

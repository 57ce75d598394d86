import type { FilterEntry, PageQuery, SortEntry } from '@/api/types'

/** For the plain lists: one order and one filter. */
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

/** The query for the comments below one post or article. */
export function toCommentDetailQuery({ param, ...query }: Omit<PageQuery, 'param'> & { param: { to_id: unknown } }): PageQuery {
  return {
    ...query,
    sort: query.sort?.map(entry => ({ ...entry })),
    param: [{ field: 'to_id', operation: '=', value: param.to_id }],
  }
}

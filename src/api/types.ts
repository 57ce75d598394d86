/** Data that has no type yet, mostly because no page uses it. Write the type when the first page does. */
export type Json = unknown

/** Most ids are numbers; a few are texts. */
export type Id = number | string

/** The usual response of the back end. A refusal doesn't throw: callers check `ok` and show `msg`. */
export interface ApiResponse<Data = Json> {
  ok: boolean
  msg?: string
  data: Data
}

/** The result of a change, which always has a message for the user. */
export interface ResponseWithMessage<Data = Json> extends ApiResponse<Data> { msg: string }

export interface PageResult<Row = Json> {
  ok: boolean
  msg?: string
  /** The rows of this page. */
  results: Row[]
  /** The number of all rows that were found. */
  count: number
  /** The number of pages, where the back end says it. */
  total_page?: number
}

export interface PageQuery {
  /** From 1. */
  page: number
  size: number
  param?: FilterEntry[]
  sort?: SortEntry[]
}

/**
 * All entries must match, but of those with the same `or_group`, one is enough. Without `operation`, the values usually have to
 * be equal.
 */
export interface FilterEntry {
  field: string
  /** "%" finds a text inside the field. */
  operation?: '=' | '%' | '>=' | '<=' | '!='
  value: unknown
  or_group?: string
}

export interface SortEntry {
  field: string
  order: 'ASC' | 'DESC'
}

/** A body or answer whose record no page has needed yet. The first one that does gives the operation its types. */
export type Json = unknown

/** The back end numbers most records; a few carry texts. */
export type Id = number | string

/** Every answer of the back end. A refusal completes normally too: callers test `ok` and show `msg`. */
export interface ApiResponse<Data = Json> {
  ok: boolean
  msg?: string
  data: Data
}

/** What a change ends with: there is always a word for the user. */
export interface ResponseWithMessage<Data = Json> extends ApiResponse<Data> { msg: string }

export interface PageResult<Row = Json> {
  ok: boolean
  msg?: string
  /** The rows of this page. */
  results: Row[]
  /** The number of rows on all pages. */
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

/** All entries must hold; of those that share an `or_group`, one. Without `operation` the values must be equal. */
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

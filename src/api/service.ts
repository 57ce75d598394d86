import { RefusalError } from '@/platform/errors'
import type { HttpClient } from './http-client'
import type { ApiResponse, Json, PageQuery, PageResult } from './types'

/** One operation of a service object, still waiting for its client. */
export type Endpoint<Operation> = (client: HttpClient) => Operation

/** May be left out where nothing has to be sent. */
type Argument<Value> = undefined extends Value ? [value?: Value] : [value: Value]

/** Creates a service object: named operations, mostly for one area of the back end, that send their requests with `client`. */
export function defineService<Table extends Record<string, Endpoint<(...args: any[]) => unknown>>>(client: HttpClient, table: Table) {
  const operations = Object.entries(table).map(([name, endpoint]) => [name, endpoint(client)])
  return Object.fromEntries(operations) as { readonly [Name in keyof Table]: ReturnType<Table[Name]> }
}

/** Used instead of a loading text: the page isn't covered, and shows a loading bar. */
export const loadingBar = { loading: '加载中', nonBlocking: true }

type Loading = string | typeof loadingBar

/**
 * For the few operations that return the data itself instead of an `ApiResponse`. A refusal still comes as an `ApiResponse`, and
 * is thrown.
 */
export async function bare<Data>(answer: Promise<Data>): Promise<Data> {
  const data = await answer as Data & Partial<ApiResponse<never>> | null
  if (data?.ok === false)
    throw new RefusalError(data.msg)
  return data as Data
}

// The ways to send an argument. Most of them take the path and, if the user has to wait, the loading text.

/** GET with the fields of the argument as query; `get<void>` sends nothing. */
export function get<Query = Json, Data = Json>(path: string, loading?: Loading): Endpoint<(...query: Argument<Query>) => Promise<ApiResponse<Data>>> {
  return client => (...[query]) => client.get(path, query as object, loading)
}

/** GET with the bare argument as one query field, mostly `id`. */
export function getBy<Data = Json>(field: string, path: string, loading?: Loading): Endpoint<(value: string | number) => Promise<ApiResponse<Data>>> {
  return client => value => client.get(path, { [field]: value }, loading)
}

/** GET with a record as query; a bare value goes as `id`. */
export function getByIdOr<Query extends object, Data = Json>(path: string): Endpoint<(query: Query | string | number) => Promise<ApiResponse<Data>>> {
  return client => query => client.get(path, typeof query === 'object' ? query : { id: query })
}

/** POST with the argument as JSON body; `post<void>` sends none. */
export function post<Body = Json, Data = Json>(path: string, loading?: Loading): Endpoint<(...body: Argument<Body>) => Promise<ApiResponse<Data>>> {
  return client => (...[body]) => client.post(path, body, loading)
}

declare const isFresh: unique symbol
/** A whole record as it is now, with the user's changes applied. Only `applyToLatest` creates one. */
export type Fresh<Body> = Body & { readonly [isFresh]: true }

/** POST of a whole record that may also be changed elsewhere: the fields that this user hasn't touched must be up to date. */
export const postWhole = <Body, Data = Json>(path: string, loading?: Loading) => post<Fresh<Body>, Data>(path, loading)

/** POST with an empty JSON object, whatever the caller passes. */
export function postEmpty<Data = Json>(path: string): Endpoint<() => Promise<ApiResponse<Data>>> {
  return client => () => client.post(path, {})
}

/** POST for one page of a list. */
export function page<Row = Json, Query = PageQuery>(path: string, loading?: Loading): Endpoint<(query: Query) => Promise<PageResult<Row>>> {
  return client => query => client.post(path, query, loading)
}

interface RowsInData<Row> { results?: Row[]; records?: Row[]; count?: number; total?: number }

/** Like `page`, for operations that return rows and count inside `data`. If there is no list, the response counts as a refusal. */
export function pageInData<Row = Json, Query = PageQuery>(path: string, loading?: Loading): Endpoint<(query: Query) => Promise<PageResult<Row>>> {
  return client => async (query) => {
    const { ok, msg, data } = await client.post<ApiResponse<RowsInData<Row> | undefined>>(path, query, loading)
    const results = data?.results ?? data?.records
    return { ok: ok && Array.isArray(results), msg, results: results ?? [], count: Number(data?.count ?? data?.total ?? results?.length) }
  }
}

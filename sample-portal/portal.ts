/**
 * What an area is written with. An area is one file in the folder of its area in `areas`, where it is found by itself:
 *
 *   import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
 *   import { collection } from '../../records'
 *
 *   export const letters = collection<Letter>('letters', () => [{ id: 1, owner: 1, state: '未读', … }])
 *
 *   post('/letter/get_letter_page', ({ body, user }) =>
 *     pageOf(letters.where(letter => letter.owner === user.id), body))
 *
 *   post('/letter/read_letter', ({ body, user }) => {
 *     const letter = letters.get(body.id)
 *     if (letter?.owner !== user.id)
 *       return refuse('消息不存在')
 *     letter.state = '已读'
 *     return answer(letter)
 *   })
 *
 *   get('/letter/get_news', visitor(({ query }) => answer(…)))   // open to people who aren't signed in
 *
 * - Sample records have fixed numbers, and each draws its chances from its own: `new Random(`letter ${id}`)`. It names
 *   others by number too (`random.among`), never by their place in a list. So a new record changes no other.
 * - Imports never go in a circle, and between areas only downwards (eslint.config.js). Where a lower area has to ask
 *   a higher one, the higher one registers itself, as with `closingObstacles`.
 * - Owners, rights and prices come from the records, never from the request.
 * - `user` and `company` are the signed-in user and their current company; people and companies are in
 *   `areas/accounts`, invented names in `names.ts`, days and times in `clock.ts`.
 * - What the other side does (confirm, load, approve, pay out) is declared with `control` from `control.ts`,
 *   how chance decides (a reading, a weighing) with `outcomes` from `outcomes.ts`. SMS codes: `sms.ts`.
 * - An order that can be paid: `payable` and `paymentData` from `payments.ts`.
 * - An answer that is no envelope, or a stream, is returned as it is: a plain record or a `Response`.
 * - Edited areas keep their records; "重新开始" at /control makes new ones.
 */
import type { Company } from './areas/accounts/companies'
import type { User } from './areas/accounts/users'
import { filterRows, paginate, sortRows } from './query'
import type { OwnFilters } from './query'

interface Call {
  /** The JSON body; an empty record when there is none. */
  body: any
  query: Record<string, string>
  /** Values of `:name` in the path. */
  path: Record<string, string>
  request: Request
}

export interface UserCall extends Call {
  user: User
  /** The user's current company. */
  company?: Company
}

export type VisitorCall = Call & Partial<UserCall>

type Result = unknown | Promise<unknown>

interface Endpoint {
  verb: string
  path: string
  open: boolean
  run: (call: any) => Result
}

interface OpenHandler {
  open: (call: VisitorCall) => Result
}

const endpoints = new Map<string, Endpoint>()

const declare = (verb: string) => (path: string, handler: ((call: UserCall) => Result) | OpenHandler) => {
  const open = typeof handler === 'object'
  endpoints.set(`${verb} ${path}`, { verb, path, open, run: open ? handler.open : handler })
}

export const get = declare('GET')
export const post = declare('POST')
export const put = declare('PUT')

/** Marks an endpoint that answers people who aren't signed in; `user` may be missing there. */
export const visitor = (open: (call: VisitorCall) => Result): OpenHandler => ({ open })

export const answer = (data: unknown = null, msg = '操作成功') => ({ ok: true, msg, data })

export const refuse = (msg: string, data: unknown = null) => ({ ok: false, msg, data })

interface PageOptions<Row> {
  /** Fields that the rows don't hold, or whose filter is special. */
  filters?: OwnFilters<Row>
  /** What the list shows of a row. */
  show?: (row: Row) => unknown
  /** How many of them the caller may read, on all pages together. */
  most?: number
}

/** Filters, sorts and cuts the rows as the app's `PageQuery` asks. */
export function pageOf<Row>(rows: Row[], query: any, { filters, show = row => row, most }: PageOptions<Row> = {}) {
  const found = sortRows(filterRows(rows, query?.param, filters), query?.sort)
  return { ok: true, msg: '查询成功', results: paginate(found.slice(0, most), query ?? {}).map(row => show(row)), count: found.length }
}

/** The endpoint for an address, with the values of the path's `:names`. */
export function findEndpoint(verb: string, address: string) {
  const exact = endpoints.get(`${verb} ${address}`)
  if (exact)
    return { endpoint: exact, path: {} }
  const pieces = address.split('/')
  for (const endpoint of endpoints.values()) {
    const names = endpoint.path.split('/')
    if (endpoint.verb === verb && endpoint.path.includes('/:') && names.length === pieces.length
      && names.every((name, i) => name.startsWith(':') || name === pieces[i])) {
      const path = Object.fromEntries(names.flatMap((name, i) =>
        name.startsWith(':') ? [[name.slice(1), decodeURIComponent(pieces[i]!)]] : []))
      return { endpoint, path }
    }
  }
}

export const addresses = () => [...new Set([...endpoints.values()].map(({ path }) => path))].sort()

/** Verbs at which this address answers, for a call with the wrong one. */
export const verbsOf = (address: string) => ['GET', 'POST', 'PUT'].filter(verb => findEndpoint(verb, address))

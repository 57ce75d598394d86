/**
 * The functions for writing endpoints. Every file in `areas/<area>/` is loaded automatically:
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
 * - Give sample records fixed ids, and take their random values from the id: `new Random(`letter ${id}`)`. Refer to other
 *   records by id, too (`random.among`), not by their position in a list, which changes when records are added.
 * - An area imports only from lower ones (eslint.config.js). Where a lower area has to ask a higher one, the higher one
 *   registers a function, as with `closingObstacles`.
 * - Take owners, rights and prices from the records, not from the request.
 * - `user` and `company` are the signed-in user and their current company; people and companies are in
 *   `areas/accounts`, invented names in `names.ts`, days and times in `clock.ts`.
 * - What the other side does (confirm, load, approve, pay out) is declared with `control` from `control.ts`,
 *   what may turn out differently (reading a photo, a bank's check) with `outcomes` from `outcomes.ts`. SMS codes: `sms.ts`.
 * - An order that can be paid: `payable` and `paymentData` from `payments.ts`.
 * - An endpoint can also return a plain object or a `Response`, for responses without the usual envelope and for streams.
 * - After the code is edited, the old records are still there; "重新开始" at /control creates them again.
 */
import type { Company } from './areas/accounts/companies'
import type { User } from './areas/accounts/users'
import { filterRows, paginate, sortRows } from './query'
import type { OwnFilters } from './query'

interface Call {
  /** The JSON body; an empty object when there is none. */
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
  /** How many rows the caller may read, on all pages together. */
  most?: number
}

/** Filters and sorts the rows, and returns the page that the app's `PageQuery` asks for. */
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

/** The HTTP methods that this address accepts. */
export const verbsOf = (address: string) => ['GET', 'POST', 'PUT'].filter(verb => findEndpoint(verb, address))

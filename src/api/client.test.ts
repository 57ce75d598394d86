/*
 * Runs the shared client against a stubbed `fetch` and a stubbed phone, and checks what the user
 * sees, what is stored and what is sent. The stubs write toasts, masks and opened pages into one
 * list, so the tests can compare their order as well as their content. Several tests hold
 * responses back and change the stored session or the page state meanwhile, because the client has
 * to judge a late answer by both moments. The tests share one client, so its server and headers
 * are reset before each.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { client, refreshAuthorizationHeader, switchApiServer } from './client'
import { freightNetworkApi } from './freight-network'
import { createHttpClient } from './http-client'
import { TimeoutError } from './request-transport'

/** What the user sees, in order, and what the phone holds. */
const phone = vi.hoisted(() => ({ seen: [] as string[], stored: {} as Record<string, string>, route: 'pages/index/index', cameBack: { value: false }, whenSignedOut: () => {} }))

// `uat` is the one plain http address here; the test about secure addresses depends on that.
vi.mock('@/settings', () => ({
  isSample: false,
  firstApiBase: 'https://prod/buyer_portal',
  apiServerBases: { prod: 'https://prod/buyer_portal', test: 'https://test/buyer_portal', uat: 'http://uat/buyer_portal' },
}))
vi.mock('@/platform', () => ({
  readStored: (key: string) => phone.stored[key],
  writeStored: (key: string, value: string) => phone.stored[key] = value,
  removeStored: (key: string) => delete phone.stored[key],
  signedInUser: () => phone.stored.userInfo ?? '',
  extractUserData: () => ({}),
  // Never settles, so a request that waited for it would hang. The tests pass only if requests go
  // out without it.
  seal: () => new Promise(() => {}),
  // Keeps just the last handler and ignores the event's name. Importing the client registers
  // `refreshAuthorizationHeader` here, so `emit` empties the header once the token is gone.
  whenEvent: (_: string, run: () => void) => phone.whenSignedOut = run,
  emit: () => phone.whenSignedOut(),
  cameBack: phone.cameBack,
  toast: (text: string) => phone.seen.push(text),
  // The closing mark is written in `finally`, so it appears after a failure too and shows when the
  // mask went away relative to a toast.
  withMask: async (text: string, work: () => Promise<unknown>) => {
    phone.seen.push(`[${text}`)
    return work().finally(() => phone.seen.push(`${text}]`))
  },
  pageStack: () => [{ route: phone.route }],
  openPage: async (address: string) => phone.seen.push(address),
}))

const fetched = vi.fn<(url: string, request: RequestInit & { headers: Headers }) => Promise<Response>>()
// Runs after the imports, so it works because the client looks up the global `fetch` at the time
// of each request.
vi.stubGlobal('fetch', fetched)
/**
 * Builds a new `Response` for each call, because a body can be read only once and some tests send
 * several requests.
 */
const answer = (status: number, body: unknown = {}) => fetched.mockImplementation(async () => new Response(JSON.stringify(body), { status }))
const lastRequest = () => ({ url: fetched.mock.lastCall![0], ...fetched.mock.lastCall![1] })

// The store must be emptied before the header is refreshed, since the header is read from the
// store; otherwise a token from the previous test would still be sent. The behaviour of `fetched`
// isn't reset, so each test sets its own.
beforeEach(() => {
  phone.seen = []
  phone.stored = {}
  phone.route = 'pages/index/index'
  phone.cameBack.value = false
  switchApiServer('prod')
  refreshAuthorizationHeader()
})

const login = '/subPackages/mine-package/login/mobileLogin'
const network = '抱歉，网络暂时不给力'
const broken = '出了点小问题，我正在恢复中，请稍后再试~'

describe('an answer that is no success', () => {
  // Columns are the call, the status, the error's message and what the user sees; 0 means no
  // connection. A silent call shows nothing even for 401. A `put` differs from the others at 500:
  // it has its own message and shows no toast.
  it.each([
    ['get', 401, '登录状态已失效', [login]],
    ['get', 503, '请求失败：503', [broken]],
    ['get', 404, '请求失败：404', []],
    ['get', 0, network, [network]],
    ['silent get', 401, '请求失败：401', []],
    ['silent get', 503, '请求失败：503', []],
    ['silent get', 0, network, []],
    ['post', 401, '登录状态已失效', [login]],
    ['post', 500, '请求失败：500', [broken]],
    ['post', 400, '请求失败：400', []],
    ['put', 401, '登录状态已失效', [login]],
    ['put', 500, '请求失败（500）', []],
    ['put', 0, network, [network]],
  ])('%s with status %d fails with %s', async (verb, status, message, seen) => {
    // A `Response` can't be built with status 0, so that row makes `fetch` reject, as it does
    // without a connection.
    if (status)
      answer(status)
    else
      fetched.mockRejectedValue(new TypeError('no connection'))
    // The table holds functions, so only the chosen request is sent.
    const request = { 'get': () => client.get('/a'), 'silent get': () => client.get('/a', {}, { silentError: true }), 'post': () => client.post('/a', {}), 'put': () => client.put('/a', {}) }[verb]!
    await expect(request()).rejects.toThrow(message)
    expect(phone.seen).toEqual(seen)
  })
})

it('returns the body of a refusal like any other, and removes the mask before it shows an error', async () => {
  answer(200, { ok: false, msg: '余额不足' })
  // A refusal with status 200 resolves, so callers must look at `ok` themselves.
  expect(await client.post('/a', {}, '提交中')).toEqual({ ok: false, msg: '余额不足' })
  answer(500)
  await expect(client.get('/a', {}, '加载中')).rejects.toThrow()
  expect(phone.seen).toEqual(['[提交中', '提交中]', '[加载中', '加载中]', broken])
})

it('doesn\'t take the page of a public Wi-Fi for a response', async () => {
  // The first and last bodies aren't JSON at all; `"ok"` and `null` are valid JSON but no object.
  // All come with status 200, so the status alone can't tell them apart from an answer.
  for (const page of ['<html>请登录车站Wi-Fi</html>', '"ok"', 'null', '']) {
    fetched.mockImplementation(async () => new Response(page))
    await expect(client.post('/a', {}), page).rejects.toMatchObject({ message: network, handled: true })
  }
  expect(phone.seen).toEqual([network, network, network, network])
  // The stub still gives the last body of the loop. A silent `get` returns null for it instead of
  // failing.
  expect(await client.get('/poster', {}, { silentError: true })).toBeNull()
})

it('aborts a request after its timeout, and leaves the message to the caller', async () => {
  vi.useFakeTimers()
  // Settles only when the request's signal aborts, and then fails with the signal's own reason, as
  // the real `fetch` does.
  fetched.mockImplementation((_, { signal }) => new Promise((_, fail) => signal!.addEventListener('abort', () => fail(signal!.reason))))
  const failures = Promise.allSettled([freightNetworkApi.withdrawOwnerWallet(1, '20.5'), freightNetworkApi.prepareStatementReapply(3)])
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it comes.
  const other = expect(client.post('/a', {})).rejects.toMatchObject({ message: network, handled: true })
  await vi.advanceTimersByTimeAsync(20_000)
  const reasons = (await failures).map(one => one.status === 'rejected' && one.reason)
  expect(reasons).toEqual([new TimeoutError('请求超时，请查看明细核实'), new TimeoutError('请求超时，请查询原申请结果')])
  // `handled` is unset and nothing was shown, so the caller has to show these messages. The plain
  // `post` is still waiting at this point.
  expect([reasons.every(one => one instanceof TimeoutError && !one.handled), phone.seen]).toEqual([true, []])
  // Brings the total to 60 seconds, by which time the plain `post` has failed too, this time with
  // the message already shown.
  await vi.advanceTimersByTimeAsync(40_000)
  await other

  answer(200, { ok: true })
  expect(await freightNetworkApi.getOwnerWalletSummary()).toEqual({ ok: true })
  // A request that succeeds must also clear its timeout, or a timer would be left here.
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})

describe('null in an answer', () => {
  it('becomes undefined; it is removed from a list of records, but not from a list of values', async () => {
    // The gap in `line` is kept although its neighbours are objects, whereas the nulls in
    // `results` are dropped.
    const line = [{ value: 1 }, null, { value: 3 }]
    answer(200, { ok: true, msg: null, results: [null, { id: 1, name: null, points: [1, null, 2] }, null], data: { sum: null, line } })
    // Compared as text because `toEqual` overlooks undefined fields. `JSON.stringify` leaves those
    // out but would print a null, so `msg`, `name` and `sum` must really have changed.
    expect(JSON.stringify(await client.get('/a'))).toBe(JSON.stringify({ ok: true, results: [{ id: 1, points: [1, null, 2] }], data: { line } }))
    answer(200, { ok: true, data: null })
    // A default in destructuring applies to undefined but not to null, which is why the conversion
    // matters to callers.
    const { data = '无' } = await client.get<{ data?: string }>('/a')
    expect(data).toBe('无')
  })

  it('is null again in a record that is sent back, unless the field was filled in', async () => {
    const address = { id: 7, name: null, phone: null, place: { lat: null }, labels: [{ text: null }] }
    answer(200, { ok: true, data: address })
    const { data } = await client.get<{ data: typeof address }>('/a')
    const sent = async (body: object) => {
      await client.post('/a', body)
      return JSON.parse(lastRequest().body as string)
    }
    expect(await sent(data)).toEqual(address)
    // The copy is made through a Vue proxy and still sends its nulls. `phone` keeps the new value,
    // and `remark` is left out because it was never null in the answer.
    expect(await sent({ ...reactive(data), phone: '13800000003', remark: undefined })).toEqual({ ...address, phone: '13800000003' })
    // `name` was taken out on purpose, so it must not return as null, while `phone` and the nested
    // fields do, even inside another body.
    const { name, ...rest } = data
    expect(await sent({ addresses: [rest] })).toEqual({ addresses: [{ id: 7, phone: null, place: { lat: null }, labels: [{ text: null }] }] })
  })
})

it('ends a session that the back end refuses, but opens no login page for a user who has just gone back, however late the response comes', async () => {
  phone.stored = { userInfo: '1', token: 'secret', lastUser: '' }
  refreshAuthorizationHeader()
  phone.cameBack.value = true
  answer(401)
  await expect(client.get('/a')).rejects.toThrow('登录状态已失效')
  // The login page opens here although `cameBack` is true, because a session was ended. The user's
  // id moves from `userInfo` to `lastUser`, and the token is removed.
  expect([phone.seen, phone.stored]).toEqual([[login], { lastUser: '1' }])

  const answers: ((response: Response) => void)[] = []
  fetched.mockImplementation(() => new Promise(resolve => answers.push(resolve)))
  // `splice(0)` empties the queue while answering it, so no request is answered twice.
  const refuse = () => answers.splice(0).forEach(send => send(new Response('', { status: 401 })))
  const asked = Promise.allSettled([client.get('/a')])
  // Can be read without waiting because the client calls `fetch` before it first yields.
  expect(lastRequest().headers.get('authorization')).toBe('')
  // `cameBack` was true when the request was sent, and that still counts after it turns false.
  phone.cameBack.value = false // the user taps something
  refuse()
  await asked
  expect(phone.seen).toEqual([login])

  const tapped = Promise.allSettled([client.get('/b'), client.get('/c')])
  // Answers `/b` alone; `/c` stays open until the login page has been shown.
  answers.shift()!(new Response('', { status: 401 }))
  await expect.poll(() => phone.seen).toEqual([login, login])
  refuse() // the user has seen the login page and gone back
  await tapped
  expect(phone.seen).toEqual([login, login])

  const left = Promise.allSettled([client.get('/d')])
  // The opposite order: false when sent, true when answered. No page opens in this case either.
  phone.cameBack.value = true // the user goes back without waiting
  refuse()
  await left
  expect(phone.seen).toEqual([login, login])
})

it('gives a late response, good or bad, only to the user who sent the request', async () => {
  const answers: ((response: Response) => void)[] = []
  fetched.mockImplementation(() => new Promise(resolve => answers.push(resolve)))
  phone.stored = { userInfo: '1', token: 'first' }
  refreshAuthorizationHeader()
  const asked = Promise.allSettled([client.get('/a'), client.get('/b')])
  // The store changes without a header refresh, as the client must compare the request's user with
  // the stored one when the answer comes.
  phone.stored = { userInfo: '2', token: 'second' }
  answers[0]!(Response.json({ ok: true, data: '第一个人的' }))
  answers[1]!(new Response('', { status: 401 }))
  expect((await asked).map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  // The first user's 401 must neither sign out the second user nor show them anything.
  expect([phone.seen, phone.stored.token]).toEqual([[], 'second'])
})

// The empty case is a request sent before anybody signed in. In the other case the user is the
// same and only the token is new, so comparing users wouldn't be enough.
it.each(['first', ''])('a late refusal of the token "%s" opens no login page over somebody who has signed in since', async (token) => {
  let refuse = (_: Response) => {}
  fetched.mockImplementation(() => new Promise(resolve => refuse = resolve))
  phone.stored = token ? { userInfo: '1', token } : {}
  refreshAuthorizationHeader()
  const asked = expect(client.get('/a')).rejects.toThrow('登录状态已失效')
  phone.stored = { userInfo: '1', token: 'second' }
  refuse(new Response('', { status: 401 }))
  await asked
  expect([phone.seen, phone.stored.token]).toEqual([[], 'second'])
})

it('opens the login page once for many requests, and never over another login page', async () => {
  answer(401)
  const messages = (await Promise.allSettled([client.get('/a'), client.post('/b'), client.put('/c')])).map(one => one.status === 'rejected' && one.reason.message)
  expect(messages).toEqual(Array.from({ length: 3 }, () => '登录状态已失效'))
  expect(phone.seen).toEqual([login])
  // Another page of the login folder, so the check can't be for the one address in `login`.
  phone.route = 'subPackages/mine-package/login/verificationCode'
  await expect(client.get('/a')).rejects.toThrow('登录状态已失效')
  expect(phone.seen).toEqual([login])
})

it('sends the fields that have a value, and of several equal headers the last one', async () => {
  answer(200)
  phone.stored.token = 'secret'
  refreshAuthorizationHeader()
  await client.get('/a?x=1', { name: '大块 & 中块', empty: '', none: undefined, place: { lat: 1 } }, { 'end-side': 'H5' })
  const first = lastRequest()
  // The address already has a query, so the fields follow with `&`. An empty string is sent as
  // `empty=`, undefined is left out, and an object is sent as JSON.
  expect(first.url).toBe(`https://prod/buyer_portal/a?x=1&name=${encodeURIComponent('大块 & 中块')}&empty=&place=${encodeURIComponent('{"lat":1}')}`)
  expect(Object.fromEntries(first.headers)).toMatchObject({ 'authorization': 'secret', 'end-side': 'H5', 'content-type': 'application/json', 'login-device-id': '' })
  expect(first.headers.get('x-zorvex-trace-id')).toMatch(/^[0-9a-f]{32}$/)

  phone.stored = {}
  refreshAuthorizationHeader()
  await client.post('/a', { id: 1 }, { headers: { 'content-type': 'text/plain' } })
  const second = lastRequest()
  expect(second.body).toBe('{"id":1}')
  // `end-side` is `APP` again, so the header given to the previous call held for that call alone.
  expect(Object.fromEntries(second.headers)).toMatchObject({ 'authorization': '', 'end-side': 'APP', 'content-type': 'text/plain' })
  expect(second.headers.get('x-zorvex-trace-id')).not.toBe(first.headers.get('x-zorvex-trace-id'))
})

it('sends the token only to secure addresses', async () => {
  answer(200)
  phone.stored.token = 'secret'
  refreshAuthorizationHeader()
  switchApiServer('uat')
  // Every object inherits `toString`, so a plain lookup would find it. The server must stay on
  // `uat`.
  switchApiServer('toString')
  await client.get('/a')
  expect([lastRequest().url, lastRequest().headers.get('authorization')]).toEqual(['http://uat/buyer_portal/a', ''])
  // Gives the relative address in the list below a page to resolve against, here one served over
  // https.
  vi.stubGlobal('location', { href: 'https://app/under/', origin: 'https://app' })
  // Plain http is accepted for the local machine. The `.example` entry only begins like a local
  // address and must get no token.
  for (const [server, token] of [['/buyer_portal', 'secret'], ['http://127.0.0.1:8080', 'secret'], ['http://localhost', 'secret'], ['http://127.0.0.1.example', ''], ['https://prod', 'secret']] as const) {
    await createHttpClient({ server, customHeaders: { Authorization: 'secret' } }).get('/a')
    expect(lastRequest().headers.get('authorization'), server).toBe(token)
  }
})

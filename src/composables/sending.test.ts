import { beforeEach, describe, expect, it, vi } from 'vitest'
import { OfflineError, RequestError, TimeoutError } from '@/api/request-transport'
import type { ApiResponse } from '@/api/types'
import { useChanging } from './useChanging'
import { useCreating } from './useCreating'
import { useIdempotentSend } from './useIdempotentSend'
import { useSaving } from './useSaving'

/** What the phone shows and holds. `yes` is how the user answers questions. */
const phone = vi.hoisted(() => ({ seen: [] as string[], stored: {} as Record<string, unknown>, yes: true, isFull: false }))
vi.mock('@/platform', () => ({
  ask: async ({ text }: { text: string }) => {
    phone.seen.push(text.split('\n')[0]!)
    return phone.yes ? 'yes' : 'no'
  },
  pageStack: () => [],
  signedInUser: () => '1',
  readStored: (key: string) => phone.stored[key],
  persistStored(key: string, value: unknown) {
    if (!value)
      return delete phone.stored[key]
    if (!phone.isFull)
      phone.stored[key] = value
    return !phone.isFull
  },
  toast: (text: string) => void (text && phone.seen.push(text)),
  abortIfPageLeft: (work: unknown) => work,
  toastAndStop: (text: string) => {
    phone.seen.push(text)
    throw Object.assign(new Error(text), { handled: true })
  },
  HandledError: class extends Error { handled = true },
  withMask: (_: string, work: () => unknown) => work(),
}))

/**
 * The back end: what was sent to it, and whether the phone had recorded that before; what it has done; how it responds next, and
 * whether its records can be loaded.
 */
const back = { sent: [] as { text: string; secret: unknown; isNoted: boolean }[], done: [] as { id: number; text: string }[], next: 'answers', reads: 'well' }

interface Payload { text: string }

async function send({ text }: Payload, secret: string | void) {
  back.sent.push({ text, secret, isNoted: Object.keys(phone.stored).length > 0 })
  if (back.next === 'refuses')
    return { ok: false, msg: '不行', data: '' }
  if (back.next === 'refuses without a word')
    return { ok: false, data: '' }
  if (back.next === 'forbids')
    throw new RequestError('', 403)
  if (back.next === 'breaks')
    throw new RequestError('', 503)
  if (back.next === 'is out of reach')
    throw new OfflineError('', undefined, { handled: true })
  if (back.next === 'is a station\'s Wi-Fi')
    return { login: '/' } as never
  if (back.next === 'works on behind its gateway') {
    setTimeout(() => back.done.push({ id: 9, text }), 5000)
    throw new RequestError('', 504)
  }
  if (back.next === 'is late')
    throw new TimeoutError('')
  back.done.push({ id: back.done.length + 1, text })
  if (back.next === 'dies')
    back.reads = 'offline'
  if (back.next !== 'answers')
    throw new RequestError('')
  return { ok: true, msg: '好', data: text }
}

async function list() {
  if (back.reads !== 'well')
    throw back.reads === 'offline' ? new RequestError('') : new Error(back.reads)
  return back.done
}

/** Does no harm when it is done twice. */
const change = (words?: { failureText: string }) => useChanging({ send, verify: async ({ text }: Payload) => (await list()).some(one => one.text === text), ...words })
/** Creates another record each time. */
const make = () => useCreating({ send, newest: list, again: ({ text }) => `${text}已经下单`, keepAs: 'order' })

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(phone, { seen: [], stored: {}, yes: true, isFull: false })
  Object.assign(back, { sent: [], done: [], next: 'answers', reads: 'well' })
  return () => vi.useRealTimers()
})

const failureText = '没有提交成功，请重试'
const unclear = '没有收到结果，再次提交时会先核实'
const doubt = '上次提交没有收到结果，现在也查不到。'

describe.each([['a change', change], ['something new', make]])('%s', (_, use) => {
  it.each([
    ['answers', '好', []],
    ['refuses', '不行', []],
    ['loses', '操作成功', []],
    ['breaks', unclear, [unclear]],
    ['works on behind its gateway', unclear, [unclear]],
    ['is a station\'s Wi-Fi', unclear, [unclear]],
    ['dies', unclear, [unclear]],
    ['is late', unclear, [unclear]],
    ['forbids', failureText, [failureText]],
    ['is out of reach', failureText, [failureText]],
  ])('when the back end %s, the user reads "%s"', async (next, text, seen) => {
    back.next = next
    const answer = await use()({ text: '甲' }).catch((error: Error) => ({ msg: error.message }))
    expect([answer.msg, phone.seen]).toEqual([text, seen])
  })

  it('is looked for before it is sent again', async () => {
    const send = use()
    back.next = 'dies'
    await expect(send({ text: '甲' })).rejects.toMatchObject({ handled: true })
    Object.assign(back, { next: 'answers', reads: 'well' })
    expect(await send({ text: '甲' })).toMatchObject({ ok: true, msg: '操作成功' })
    expect(back.sent).toHaveLength(1)

    back.next = 'breaks'
    await expect(send({ text: '乙' })).rejects.toThrow(unclear)
    await vi.advanceTimersByTimeAsync(60_000)
    back.next = 'answers'
    phone.seen = []
    expect([(await send({ text: '乙' })).msg, phone.seen]).toEqual(['好', []])
    expect(back.done.map(({ text }) => text)).toEqual(['甲', '乙'])
  })
})

it('shows a page\'s own text after a refusal, but not without a response: it may still be done', async () => {
  const send = change({ failureText: '修改失败' })
  for (const [next, text] of [['refuses without a word', '修改失败'], ['breaks', unclear]] as const) {
    back.next = next
    expect(await send({ text: '甲' }).catch((error: Error) => ({ msg: error.message }))).toMatchObject({ msg: text })
  }
})

it('asks before it creates another record when the last one turns out to exist, also after the app was closed', async () => {
  back.next = 'dies'
  await expect(make()({ text: '甲' })).rejects.toThrow(unclear)

  Object.assign(phone, { seen: [], yes: false })
  await expect(make()({ text: '乙' })).rejects.toMatchObject({ handled: true })
  back.reads = 'well'
  const order = make()
  for (let taps = 2; taps > 0; taps--)
    await expect(order({ text: '甲' })).rejects.toMatchObject({ handled: true })
  expect([phone.seen, back.sent.length]).toEqual([[doubt, '甲已经下单', '甲已经下单'], 1])

  back.next = 'answers'
  expect((await make()({ text: '甲' })).msg).toBe('好')
  expect(back.done).toHaveLength(2)
})

/** Waits for the outcome, including all checks. */
async function wait<T>(work: Promise<T>): Promise<T | string> {
  const end = work.catch((error: Error) => error.message)
  await vi.advanceTimersByTimeAsync(4000)
  return end
}

it('creates one record when the gateway gives up before the back end is done', async () => {
  const order = make()
  back.next = 'works on behind its gateway'
  expect(await wait(order({ text: '甲' }))).toBe(unclear)
  back.next = 'answers'
  expect(await wait(order({ text: '甲' }))).toMatchObject({ ok: true, msg: '操作成功' })
  expect(back.done).toHaveLength(1)
})

it('asks as long as a request without a response may still take effect, also when later ones were refused', async () => {
  back.next = 'breaks'
  expect(await wait(make()({ text: '甲' }))).toBe(unclear)
  for (const [next, yes] of [['refuses', true], ['is out of reach', true], ['answers', false]] as const) {
    back.next = next
    Object.assign(phone, { seen: [], yes })
    await wait(make()({ text: '甲' }))
    expect(phone.seen[0]).toBe(doubt)
  }
  expect(back.done).toEqual([])
})

it('asks nothing when the last request never left the phone', async () => {
  back.next = 'is out of reach'
  await expect(make()({ text: '甲' })).rejects.toThrow(failureText)
  back.next = 'answers'
  phone.seen = []
  expect([(await make()({ text: '甲' })).msg, phone.seen]).toEqual(['好', []])
})

it('creates nothing that the phone can\'t record before', async () => {
  await make()({ text: '甲' })
  expect(back.sent[0]!.isNoted).toBe(true)
  phone.isFull = true
  await expect(make()({ text: '乙' })).rejects.toThrow('未提交，请检查手机存储空间后重试')
  expect(back.sent).toHaveLength(1)
  expect((await change()({ text: '乙' })).msg).toBe('好')
})

it('asks before it repeats a payment whose result is unknown', async () => {
  const pay = () => useChanging({ send, verify: async () => back.done.length > 0, keepAs: 'payment' })
  back.next = 'breaks'
  expect(await wait(pay()({ text: '甲' }))).toBe(unclear)
  phone.yes = false
  phone.seen = []
  await wait(pay()({ text: '甲' }))
  expect([phone.seen, back.sent.length]).toEqual([[doubt], 1])
})

it('takes neither an older record nor somebody else\'s for its own', async () => {
  back.done.push({ id: 7, text: '甲' })
  back.next = 'breaks'
  await expect(make()({ text: '甲' })).rejects.toThrow(unclear)

  // Somebody else creates a record meanwhile: it isn't clear whether it comes from the first request.
  back.done.push({ id: 8, text: '丙' })
  phone.yes = false
  phone.seen = []
  await expect(make()({ text: '甲' })).rejects.toMatchObject({ handled: true })
  expect([phone.seen, back.sent.length]).toEqual([[doubt], 1])
})

it('sends nothing without a connection, but orders when only the list fails', async () => {
  back.reads = 'offline'
  await expect(make()({ text: '甲' })).rejects.toThrow(failureText)
  expect([back.sent, phone.stored]).toEqual([[], {}])
  back.reads = 'badly'
  expect((await make()({ text: '甲' })).msg).toBe('好')
})

it('keeps a request id until the back end has decided', async () => {
  const ids: string[] = []
  const offer = () => useIdempotentSend({
    async send(payload: Payload, id) {
      ids.push(id)
      return send(payload)
    },
    keepAs: 'load',
  })
  for (const next of ['dies', 'forbids', 'is out of reach']) {
    back.next = next
    await expect(offer()({ text: '甲' })).rejects.toMatchObject({ handled: true })
  }
  back.next = 'refuses'
  expect((await offer()({ text: '乙' })).ok).toBe(false)
  back.next = 'answers'
  expect((await offer()({ text: '丙' })).ok).toBe(true)
  expect(ids.map(id => ids.indexOf(id))).toEqual([0, 0, 0, 0, 4])
})

it('stores neither a password nor the user\'s text on the phone', async () => {
  back.next = 'dies'
  await expect(make()({ text: '东风路1号' }, '123456')).rejects.toThrow(unclear)
  expect(back.sent[0]).toMatchObject({ secret: '123456' })
  expect(JSON.stringify(phone.stored)).not.toMatch(/东风|123456/)

  back.reads = 'well'
  expect(Object.keys(phone.stored)).toEqual(['unanswered:order:1'])
})

it('finds a record saved only when it holds everything that was sent', async () => {
  const held = { id: 3, price: 600, remark: '旧', isDefault: false }
  const save = useSaving({
    send: async (_: Partial<typeof held> | { price: string }): Promise<ApiResponse> => { throw new RequestError('') },
    read: async () => held,
  })
  expect((await save({ id: 3, price: '600.0', isDefault: false })).ok).toBe(true)
  for (const payload of [{ price: 601 }, { remark: '' }, { isDefault: true }])
    await expect(save({ id: 3, ...payload })).rejects.toThrow(unclear)
})

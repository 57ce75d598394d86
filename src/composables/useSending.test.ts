import { beforeEach, expect, it, vi } from 'vitest'
import { RequestError } from '@/api/request-transport'
import { useSending } from './useSending'

/** What the phone shows and holds. `yes` is how the user answers questions. */
const phone = vi.hoisted(() => ({ seen: [] as string[], stored: {} as Record<string, unknown>, yes: true }))
vi.mock('@/platform', () => ({
  ask: async ({ text }: { text: string }) => {
    phone.seen.push(text.split('\n')[0]!)
    return phone.yes ? 'yes' : 'no'
  },
  pageStack: () => [],
  signedInUser: () => '1',
  readStored: (key: string) => phone.stored[key],
  writeStored: (key: string, value: unknown) => phone.stored[key] = value,
  toast: () => {},
  toastAndStop: (text: string) => {
    phone.seen.push(text)
    throw Object.assign(new Error(text), { told: true })
  },
  ToldError: class extends Error { told = true },
  withMask: (_: string, work: () => unknown) => work(),
}))

/** The back end: what it was sent, what it did, and how it answers next. */
const back = { sent: [] as string[], done: [] as string[], next: 'answers', looks: 'well' }
const make = (options = {}) => useSending({
  async send(wish: string) {
    back.sent.push(wish)
    if (back.next === 'refuses')
      return { ok: false, msg: '不行', data: undefined }
    if (back.next === 'forbids')
      throw new RequestError('', 403)
    if (back.next !== 'breaks')
      back.done.push(wish)
    if (back.next !== 'answers')
      throw new RequestError('', back.next === 'breaks' ? 503 : undefined)
    return { ok: true, msg: '好', data: wish }
  },
  async look(wish: string) {
    if (back.looks !== 'well')
      throw new Error(back.looks)
    return back.done.find(one => one === wish)
  },
  ...options,
})

beforeEach(() => {
  Object.assign(phone, { seen: [], stored: {}, yes: true })
  Object.assign(back, { sent: [], done: [], next: 'answers', looks: 'well' })
})

const undone = '没有提交成功，请重试'
const unclear = '没有收到结果，再次提交时会先核实'

it.each([
  ['answers', 'well', '好', []],
  ['refuses', 'well', '不行', []],
  ['loses', 'well', '操作成功', []],
  ['breaks', 'well', undone, [undone]],
  ['loses', 'badly', unclear, [unclear]],
  ['forbids', 'badly', undone, [undone]],
])('when the back end %s and a look goes %s, the user reads "%s"', async (next, looks, text, seen) => {
  Object.assign(back, { next, looks })
  const answer = await make()('甲').catch((error: Error) => ({ msg: error.message }))
  expect([answer.msg, phone.seen]).toEqual([text, seen])
})

it('looks before it sends the same again, and sends only what was not done', async () => {
  const send = make()
  Object.assign(back, { next: 'loses', looks: 'badly' })
  await expect(send('甲')).rejects.toMatchObject({ told: true })
  Object.assign(back, { next: 'answers', looks: 'well' })
  expect(await send('甲')).toEqual({ ok: true, msg: '操作成功', data: '甲' })
  expect(back.sent).toEqual(['甲'])

  back.next = 'breaks'
  await expect(send('乙')).rejects.toThrow(undone)
  back.next = 'answers'
  expect((await send('乙')).msg).toBe('好')
  expect(back.done).toEqual(['甲', '乙'])
})

it('asks before something new is made beside what turns out done, also after the app was closed', async () => {
  const options = { again: (last: string) => `${last}已经下单`, keepAs: 'order' }
  Object.assign(back, { next: 'loses', looks: 'badly' })
  await expect(make(options)('甲')).rejects.toThrow(unclear)

  phone.seen = []
  phone.yes = false
  await expect(make(options)('乙')).rejects.toMatchObject({ told: true })
  back.looks = 'well'
  await expect(make(options)('乙')).rejects.toMatchObject({ told: true })
  expect([phone.seen, back.sent]).toEqual([['上次提交没有收到结果，现在也查不到。', '甲已经下单'], ['甲']])

  back.next = 'answers'
  expect((await make(options)('乙')).msg).toBe('好')
  expect(back.done).toEqual(['甲', '乙'])
})

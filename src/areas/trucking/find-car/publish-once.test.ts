/*
 * Checks that a truck request isn't published twice when its response is lost, late or unclear.
 * The platform is replaced by phone, which holds the stored values in memory and answers the
 * question to the user. The helper publish collects the requests in sent and takes the responses
 * from answers. A request still counts as pending while its key is in phone.stored, and a
 * repetition is recognised by its unchanged publish_request_id.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { NewTransportOrder } from '@/api/records/trucking'
import { RequestError } from '@/api/request-transport'
import { canonicalJson, publishFindCarOnce } from './publish-once'

/**
 * vi.mock is moved above the imports, so its factory can use only variables created with
 * vi.hoisted.
 */
const phone = vi.hoisted(() => ({ stored: {} as Record<string, any>, answer: 'yes', asked: 0, whileAsking: () => {} }))
vi.mock('@/platform', () => ({
  ask: async () => {
    phone.asked++
    phone.whileAsking()
    return phone.answer
  },
  // Values are copied when read and when stored, as in real storage. Otherwise a change to a
  // shared object would look as if it had been saved.
  readStored: (key: string) => structuredClone(phone.stored[key]),
  // An empty value deletes the entry, so the tests can use "key in phone.stored" to see whether
  // anything is pending.
  persistStored: (key: string, value: unknown) => value ? phone.stored[key] = structuredClone(value) : delete phone.stored[key],
  pageStack: () => [],
  signedInUser: () => String(phone.stored.userInfo?.id),
  toast: () => {},
  HandledError: Error,
  withMask: (_: string, work: () => unknown) => work(),
}))

/**
 * Made up of user 12 and company 345, who are signed in at the start of each test.
 */
const key = 'findCarPublish:12:345'
const order: NewTransportOrder = { order_type: '想找车', goods_name: '块煤', transport_price: '80', seller_name: '周启明', seller_org_phone: '13800000003' }
const edited = { ...order, transport_price: '90' }
const user = (id: number, company?: number) => ({ id, buyerCompany: company && { id: company } })

/** The requests that were sent, and the responses to the next ones. */
let sent: NewTransportOrder[]
let answers: (() => Promise<any>)[]
const accepted = async () => ({ ok: true, msg: '发布成功', data: { id: 1 } })
const refused = async () => ({ ok: false, msg: '运价过低', data: null })
const lost = () => Promise.reject(new RequestError('没有网络'))

const unclear = '发布结果暂未确认，请重试确认上次结果'

/**
 * A rejection is turned into its message, so that a test can compare any outcome directly. A
 * request without a prepared response is accepted.
 */
const publish = (form = order) => publishFindCarOnce(form, (body) => {
  sent.push(body)
  return (answers.shift() ?? accepted)()
}).then(({ ok, msg, recoveredPrevious }) => ({ ok, msg, recoveredPrevious }), (error: Error) => error.message)

beforeEach(() => {
  Object.assign(phone, { stored: { userInfo: user(12, 345) }, answer: 'yes', asked: 0, whileAsking: () => {} })
  sent = []
  answers = []
})
// Restores the real clock even if the test with the fake one fails halfway.
afterEach(() => void vi.useRealTimers())

it.each([
  { ends: 'accepted', answer: accepted, stays: false, result: { ok: true, msg: '发布成功', recoveredPrevious: false } },
  { ends: 'refused', answer: refused, stays: false, result: { ok: false, msg: '运价过低', recoveredPrevious: false } },
  { ends: 'lost', answer: lost, stays: true, result: unclear },
  { ends: 'answered in an unknown format', answer: async () => ({ ok: 1, msg: '' }), stays: true, result: unclear },
])('a request that is $ends stays pending: $stays', async ({ answer, stays, result }) => {
  answers = [answer]
  expect(await publish()).toEqual(result)
  expect(key in phone.stored).toBe(stays)
  // The contact's name and phone number mustn't be readable in what is kept on the phone.
  expect(JSON.stringify(phone.stored[key] ?? '')).not.toMatch(/周启明|13800000003/)
  // The second try shows the difference: a pending request is repeated with its old id, a settled
  // one is followed by a new id.
  await publish()
  expect(sent[0]!.publish_request_id).toMatch(/^fc[0-9a-z]{10,}$/)
  expect(sent[1]!.publish_request_id === sent[0]!.publish_request_id).toBe(stays)
  // The form is the same both times, so there is nothing to ask the user.
  expect(phone.asked).toBe(0)
})

it('times out after 20 seconds, and then sends the same request again', async () => {
  vi.useFakeTimers()
  // This response never arrives, so only the time limit can end the request.
  answers = [() => new Promise(() => {})]
  const first = publish()
  await vi.advanceTimersByTimeAsync(19_999)
  // One millisecond before the limit the first request is still running, so this call is turned
  // away and sends nothing.
  expect(await publish()).toMatchObject({ ok: false, msg: '正在发布，请稍候' })
  await vi.advanceTimersByTimeAsync(1)
  expect(await first).toBe(unclear)
  expect(await publish()).toMatchObject({ ok: true })
  expect(sent).toHaveLength(2)
  expect(sent[1]).toEqual(sent[0])
})

it('sends the earlier request first, and keeps the new one in the form', async () => {
  answers = [lost]
  await publish()
  // Closing the question counts as no: the earlier request stays pending, and neither form is
  // sent.
  for (const answer of ['no', 'closed']) {
    phone.answer = answer
    expect(await publish(edited)).toMatchObject({ ok: false, msg: '当前内容已保留，请先确认上次发布结果' })
  }
  expect(sent).toHaveLength(1)

  phone.answer = 'yes'
  expect(await publish(edited)).toEqual({ ok: true, msg: '上次货源已发布成功，当前填写内容已保留', recoveredPrevious: true })
  // Although the form now has the price 90, the earlier request with 80 goes out again, id
  // included.
  expect(sent[1]).toEqual(sent[0])
  // Nothing is pending any more, so the same form is now sent itself, under an id of its own.
  expect(await publish(edited)).toEqual({ ok: true, msg: '发布成功', recoveredPrevious: false })
  expect(sent[2]).toMatchObject(edited)
  expect(sent[2]!.publish_request_id).not.toBe(sent[0]!.publish_request_id)
})

it('keeps the requests of each user and company apart', async () => {
  answers = [lost]
  await publish()
  // Another company means another key, so the pending request of 345 neither blocks this one nor
  // is lost.
  phone.stored.userInfo = user(12, 346)
  expect(await publish(edited)).toMatchObject({ ok: true, recoveredPrevious: false })
  expect(key in phone.stored).toBe(true)

  phone.stored.userInfo = user(12, 345)
  // The user changes while the question is open. The account is compared again just before
  // sending, so the earlier request doesn't go out under user 13.
  phone.whileAsking = () => phone.stored.userInfo = user(13, 345)
  expect(await publish(edited)).toBe('登录账号或企业已变更，请重新发布')
  expect(key in phone.stored).toBe(true)

  for (const nobody of [undefined, user(12)]) {
    phone.stored.userInfo = nobody
    expect(await publish()).toBe('请登录并选择发布企业')
  }
  // The lost request and the one for company 346. The attempts after them ended before sending.
  expect(sent).toHaveLength(2)
})

it('recognises a form once the company for which it was opened is the current one again', async () => {
  // The form names company 345 while 346 is the current one. The pending request is stored under
  // the company in the form, so it is found again once 345 is current.
  const begun = { ...order, seller_org_id: 345 }
  phone.stored.userInfo = user(12, 346)
  answers = [lost]
  await publish(begun)
  phone.stored.userInfo = user(12, 345)
  expect(await publish(begun)).toMatchObject({ ok: true })
  expect(sent[1]).toEqual(sent[0])
})

it('sends other orders unchanged', async () => {
  const load: NewTransportOrder = { ...order, order_type: '网络货运' }
  await publish(load)
  // The very same object is passed on, without a publish_request_id, and nothing is stored for a
  // repetition.
  expect(sent[0]).toBe(load)
  expect(Object.keys(phone.stored)).toEqual(['userInfo'])
})

it('compares forms only by their content', () => {
  // JSON has no undefined or NaN, so both become null, in arrays as well as in fields.
  expect(canonicalJson({ b: [1, undefined, 'x'], a: undefined, 数: Number.NaN })).toBe('{"a":null,"b":[1,null,"x"],"数":null}')
  // The field order is ignored in nested objects too, and c counts as equal whether it is null or
  // undefined.
  expect(canonicalJson({ b: 1, a: { d: 2, c: null } })).toBe(canonicalJson({ a: { c: undefined, d: 2 }, b: 1 }))
})

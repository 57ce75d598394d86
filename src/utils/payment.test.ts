import { beforeEach, expect, it, vi } from 'vitest'
import type { Id } from '@/api/types'
import type { Payment } from './payment'
import { pay, payInMiniProgram } from './payment'

const phone = vi.hoisted(() => ({ seen: [] as string[], stored: {} as Record<string, unknown>, back: new Set<() => void>(), payments: 0, word: undefined as string | undefined, yes: false, hasMiniProgram: true, hasLeft: false, isFull: false }))
vi.mock('./phone', () => ({
  async openMiniProgramPage() {
    phone.payments += Number(phone.hasMiniProgram)
    return phone.hasMiniProgram
  },
}))
vi.mock('@/platform', () => ({
  phone: {
    wechat: {
      pay() {
        phone.payments++
        setTimeout(() => phone.back.forEach(run => run()), 100)
        return phone.word ? Promise.resolve(phone.word) : new Promise(() => {})
      },
    },
  },
  ask: async ({ text }: { text: string }) => {
    phone.seen.push(text.split('\n')[0]!)
    return phone.yes ? 'yes' : 'no'
  },
  signedInUser: () => '1',
  readStored: (key: string) => phone.stored[key],
  persistStored: (key: string, value: unknown) => !phone.isFull && Boolean(phone.stored[key] = value),
  HandledError: Error,
  toast: (text: string) => phone.seen.push(text),
  toastAndStop(text: string) {
    phone.seen.push(text)
    throw new Error(text)
  },
  whenAppShown(run: () => void) {
    phone.back.add(run)
    return () => phone.back.delete(run)
  },
  untilForeground: async () => {},
  abortIfPageLeft: (work: Promise<unknown>) => phone.hasLeft ? Promise.reject(new Error('left')) : work,
  withMask: (_: string, work: () => unknown) => work(),
}))

const unclear = '支付结果确认中，请稍后再看，不要重复付款'
const doubt = '微信没有告诉上次的支付结果。'

/** The back end's responses, one for each check. The last one is repeated. */
let answers: (boolean | 'offline' | 'silent')[] = []
const tryToPay = async (more: Partial<Payment> = {}) => {
  phone.seen = []
  const paid = pay({
    matter: 'order 1',
    prepare: async () => ({ ok: true, msg: '', data: {} as never }),
    async isPaid() {
      const answer = answers.length > 1 ? answers.shift()! : answers[0]!
      if (answer === 'offline')
        throw new Error(answer)
      if (answer === 'silent')
        return new Promise(() => {})
      return answer
    },
    ...more,
  }).then(isOwn => phone.seen.push(isOwn ? 'paid' : 'somebody has paid'), () => {})
  await vi.advanceTimersByTimeAsync(20_000)
  await paid
  return phone.seen
}

beforeEach(() => {
  Object.assign(phone, { payments: 0, stored: {}, yes: false, hasLeft: false, isFull: false })
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

it.each([
  ['done', [true], 'paid'],
  ['done', [false, false, true], 'paid'],
  ['done', [false], unclear],
  ['done', ['silent'], unclear],
  ['failed', [true], 'somebody has paid'],
  ['failed', [false], '支付失败'],
  ['failed', ['offline'], unclear],
  ['cancelled', [false], '支付失败'],
  [undefined, [false, true], 'somebody has paid'],
  [undefined, [false], unclear],
] as const)('weChat reports %s, the back end %j: %s', async (word, looks, text) => {
  phone.word = word
  answers = [...looks]
  expect(await tryToPay()).toEqual([text])
})

it('doesn\'t open WeChat if the user has left the page meanwhile', async () => {
  phone.hasLeft = true
  expect([await tryToPay(), phone.payments, phone.stored]).toEqual([[], 0, {}])
})

// Pending payments are stored on the phone, so they are still known after the app was closed.
it('prevents a second payment while the first may still arrive', async () => {
  phone.word = 'done'
  answers = [false]
  await tryToPay()
  expect([await tryToPay(), phone.payments]).toEqual([[unclear], 1])
  answers = ['offline']
  expect([await tryToPay(), phone.payments]).toEqual([[unclear], 1])
  answers = [true]
  expect([await tryToPay(), phone.payments]).toEqual([['paid'], 1])
})

it('asks the user when WeChat has reported nothing, or the app was closed', async () => {
  phone.word = undefined
  answers = [false]
  await tryToPay()
  expect([await tryToPay(), phone.payments]).toEqual([[doubt], 1])
  phone.yes = true
  phone.word = 'cancelled'
  expect([await tryToPay(), phone.payments]).toEqual([[doubt, '支付失败'], 2])
  phone.word = 'done'
  answers = [false, true]
  expect([await tryToPay(), phone.payments]).toEqual([['paid'], 3])
  expect(phone.stored).toEqual({ 'payments:1': {} })
})

it.each([
  ['eleven minutes later', 11],
  ['two days later', 2 * 24 * 60],
  ['once the phone\'s clock, which was a day ahead, has been put right', -24 * 60],
])('asks before a second payment if WeChat has reported the first as done: %s', async (_, minutes) => {
  phone.word = 'done'
  answers = [false]
  await tryToPay()
  vi.setSystemTime(Date.now() + minutes * 60_000)
  expect([await tryToPay(), phone.payments]).toEqual([['微信显示上次已经付款，但款项还没有到账。'], 1])
  phone.yes = true
  phone.word = 'cancelled'
  expect([(await tryToPay()).at(-1), phone.payments]).toEqual(['支付失败', 2])
})

it('starts no payment that the phone can\'t store first', async () => {
  phone.isFull = true
  expect([await tryToPay(), phone.payments]).toEqual([['支付未提交，请检查手机存储空间后重试'], 0])
})

it('tells a late partial payment from the earlier ones and from the next one', async () => {
  const booked = [1]
  const part = { readEarlier: async () => [...booked], isPaid: async (earlier: readonly Id[]) => booked.some(id => !earlier.includes(id)) }
  phone.word = 'done'
  expect(await tryToPay(part)).toEqual([unclear])
  booked.push(2)
  expect([await tryToPay(part), phone.payments]).toEqual([['paid'], 1])

  expect(await tryToPay(part)).toEqual([unclear])
  booked.push(3)
  await vi.advanceTimersByTimeAsync(60 * 60_000)
  expect([await tryToPay(part), phone.payments]).toEqual([['已有付款到账，请核对后再付'], 2])

  expect(await tryToPay({ ...part, part: '100' })).toEqual([unclear])
  booked.push(4)
  expect([await tryToPay({ ...part, part: '200' }), phone.payments], 'other than what was paid').toEqual([['已有付款到账，请核对后再付'], 3])
})

it('takes an equal partial payment for a colleague\'s if WeChat has reported the user\'s own as cancelled', async () => {
  const booked = [1]
  const part = { part: '100', readEarlier: async () => [...booked], isPaid: async (earlier: readonly Id[]) => booked.some(id => !earlier.includes(id)) }
  phone.word = 'cancelled'
  expect(await tryToPay(part)).toEqual(['支付失败'])
  booked.push(2)
  expect([await tryToPay(part), phone.payments]).toEqual([['somebody has paid'], 1])
  expect([await tryToPay(part), phone.payments]).toEqual([['支付失败'], 2])
})

it('says that the money is refunded if the order was cancelled meanwhile', async () => {
  const cancelled = '订单已取消，已付的款项会原路退回'
  answers = [false]
  for (const word of ['done', undefined]) {
    Object.assign(phone, { word, stored: {}, payments: 0 })
    expect([await tryToPay({ isCancelled: async () => true }), await tryToPay({ isCancelled: async () => true }), phone.payments]).toEqual([[cancelled], [cancelled], 1])
  }
})

it('opens the mini program again only if no payment made there may still arrive', async () => {
  const due = [1, 2]
  const visit = async () => {
    phone.seen = []
    const opened = payInMiniProgram({
      matter: 'deposits 1',
      page: '/pay',
      readEarlier: async () => [...due],
      isPaid: async earlier => earlier.some(id => !due.includes(Number(id))),
    }).catch(() => 'stopped')
    await vi.advanceTimersByTimeAsync(20_000)
    return [await opened, ...phone.seen, phone.payments]
  }
  phone.hasMiniProgram = false
  expect([await visit(), await visit()]).toEqual([[false, 0], [false, 0]])
  phone.hasMiniProgram = true
  expect([await visit(), await visit()]).toEqual([[true, 1], ['stopped', doubt, 1]])
  due.shift()
  expect([await visit(), await visit()]).toEqual([[true, '已有付款到账，请核对后再付', 1], [true, 2]])
})

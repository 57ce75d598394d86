import { beforeEach, expect, it, vi } from 'vitest'
import { pay } from './payment'

const phone = vi.hoisted(() => ({ seen: [] as string[], back: new Set<() => void>(), payments: 0, word: undefined as string | undefined }))
vi.mock('./phone', () => ({}))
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
  toastAndStop(text: string) {
    phone.seen.push(text)
    throw new Error(text)
  },
  whenAppShown(run: () => void) {
    phone.back.add(run)
    return () => phone.back.delete(run)
  },
  untilBack: async () => {},
  withMask: (_: string, work: () => unknown) => work(),
}))

const unclear = '支付结果确认中，请稍后再看，不要重复付款'

let matter = 0
/** How the back end answers, one look after the other; the last one stays. */
let answers: (boolean | 'offline')[] = []
const tryToPay = async () => {
  phone.seen = []
  const paid = pay({
    matter: `order ${matter}`,
    prepare: async () => ({ ok: true, msg: '', data: {} as never }),
    async isPaid() {
      const answer = answers.length > 1 ? answers.shift()! : answers[0]!
      if (answer === 'offline')
        throw new Error(answer)
      return answer
    },
  }).then(() => phone.seen.push('paid'), () => {})
  await vi.advanceTimersByTimeAsync(20_000)
  await paid
  return phone.seen
}

beforeEach(() => {
  matter++
  phone.payments = 0
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

it.each([
  ['done', [true], 'paid'],
  ['done', [false, false, true], 'paid'],
  ['done', [false], unclear],
  ['failed', [true], 'paid'],
  ['failed', [false], '支付失败'],
  ['failed', ['offline'], unclear],
  ['cancelled', [false], '支付失败'],
  [undefined, [false, true], 'paid'],
  [undefined, [false], '支付失败'],
] as const)('weChat says %s, the back end %j: %s', async (word, looks, text) => {
  phone.word = word
  answers = [...looks]
  expect(await tryToPay()).toEqual([text])
})

it('lets nobody pay twice as long as money may be on its way', async () => {
  phone.word = 'done'
  answers = [false]
  await tryToPay()
  expect([await tryToPay(), phone.payments]).toEqual([[unclear], 1])
  answers = ['offline']
  expect([await tryToPay(), phone.payments]).toEqual([[unclear], 1])
  answers = [true]
  expect([await tryToPay(), phone.payments]).toEqual([['paid'], 1])
})

it('takes the payment anew when WeChat was wrong after all', async () => {
  phone.word = 'done'
  answers = [false]
  await tryToPay()
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  phone.word = 'cancelled'
  expect([await tryToPay(), phone.payments]).toEqual([['支付失败'], 2])
})

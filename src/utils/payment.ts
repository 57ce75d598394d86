import type { WechatPayParams } from '@/api/records/payments'
import type { ApiResponse } from '@/api/types'
import type { Outcome } from '@/platform'
import { phone, toastAndStop, untilBack, whenAppShown, withMask } from '@/platform'
import { openMiniProgramPage } from './phone'

export interface Payment {
  /** What is paid, such as "order 7001". Several screens may offer it. */
  matter: string
  /** Asks for what WeChat needs to know. */
  prepare: () => Promise<ApiResponse<WechatPayParams>>
  /** Whether the back end has the money. Fails when that can't be told. */
  isPaid: () => Promise<boolean>
  /** What the user reads when no money has arrived; may depend on what `prepare` brought. */
  failure?: string
}

/** A user who has returned without a word from WeChat still gets it within this time, if at all. */
const wordWithin = 2000
const betweenLooks = 2000
/** WeChat tells the back end by itself, mostly within a second. */
const looks: Record<Outcome | 'silent', number> = { done: 5, silent: 3, failed: 2, cancelled: 1 }
/** As long as the back end has not heard of a payment that WeChat calls done, nobody is led to pay twice. */
const trustedFor = 10 * 60_000

/** Payments that have left for WeChat and are not settled, with the time until which WeChat's "done" is trusted. */
const underWay = new Map<string, number>()

const isTrusted = (matter: string) => (underWay.get(matter) ?? 0) > Date.now()

type State = 'paid' | 'unpaid' | 'unclear'

const look = ({ isPaid }: Payment, times = 1): Promise<State> => withMask('正在确认支付结果', async () => {
  for (let left = times; ; left--) {
    const state = await isPaid().then((paid): State => paid ? 'paid' : 'unpaid', (): State => 'unclear')
    if (state === 'paid' || left <= 1)
      return state
    await new Promise(resolve => setTimeout(resolve, betweenLooks))
  }
})

function payInWechat(order: WechatPayParams): Promise<Outcome | 'silent'> {
  return new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout>
    const stopListening = whenAppShown(() => timer = setTimeout(answer, wordWithin, 'silent'))
    function answer(outcome: Outcome | 'silent') {
      stopListening()
      clearTimeout(timer)
      resolve(outcome)
    }
    (phone.wechat?.pay(order) ?? Promise.resolve('failed' as const)).then(answer, () => answer('failed'))
  })
}

async function takeMoney(payment: Payment): Promise<State> {
  const { matter, prepare } = payment
  const order = await prepare()
  if (!order.ok) // as for what has been paid elsewhere
    return await look(payment) === 'paid' ? 'paid' : toastAndStop(order.msg)
  underWay.set(matter, 0)
  const outcome = await payInWechat(order.data)
  underWay.set(matter, outcome === 'done' ? Date.now() + trustedFor : 0)
  return look(payment, looks[outcome])
}

/**
 * Takes money in WeChat. Whatever WeChat says, the back end knows whether it has arrived: this completes once it has, and
 * fails, after telling the user, when it hasn't or when nobody can tell yet. Until then the same is not paid again.
 */
export async function pay(payment: Payment): Promise<void> {
  const { matter } = payment
  let state = underWay.has(matter) ? await look(payment) : 'unpaid'
  if (state === 'unpaid' && !isTrusted(matter))
    state = await takeMoney(payment)
  if (state === 'unclear' || (state === 'unpaid' && isTrusted(matter)))
    toastAndStop('支付结果确认中，请稍后再看，不要重复付款')
  underWay.delete(matter)
  if (state === 'unpaid')
    toastAndStop(payment.failure ?? '支付失败')
}

/**
 * Lets the user pay in the maker's mini program, which tells no outcome. Completes a moment after their return: by then
 * the back end has heard of the money, and knows what is still due.
 */
export async function payInMiniProgram(page: string): Promise<void> {
  await openMiniProgramPage(page)
  await untilBack()
  await withMask('正在确认支付结果', () => new Promise(resolve => setTimeout(resolve, betweenLooks)))
}

import { TimeoutError } from '@/api/request-transport'
import type { WechatPayParams } from '@/api/records/payments'
import type { ApiResponse, Id } from '@/api/types'
import type { Outcome } from '@/platform'
import { abortIfPageLeft, ask, HandledError, persistStored, phone, readStored, signedInUser, toast, toastAndStop, untilForeground, whenAppShown, withMask } from '@/platform'
import type { PageInstance } from '@/platform/page-context'
import { topPage } from '@/platform/stack'
import { withTimeout } from './with-timeout'
import { openMiniProgramPage } from './phone'

declare module '@/platform/storage' {
  interface StoredValues {
    /** This user's payments that the back end hasn't confirmed yet. Kept while another user is signed in, or they might be paid twice. */
    [key: `payments:${string}`]: Record<string, PendingPayment>
  }
}

export interface Payment {
  /** What is paid, such as "order 7001". Must be the same on all pages where it can be paid. */
  matter: string
  /** Requests the parameters for WeChat. */
  prepare: () => Promise<ApiResponse<WechatPayParams>>
  /** Whether the back end has received the money, or this partial payment. Throws if that is unknown. */
  isPaid: (earlier: readonly Id[], part?: string) => Promise<boolean>
  /** For partial payments: the ids of those already received. They are read before paying, and then passed to `isPaid`. */
  readEarlier?: () => Promise<Id[]>
  /** Whether the order was cancelled, so that money that still arrives is refunded. */
  isCancelled?: () => Promise<boolean>
  /** The amount of a partial payment, if the user can choose it. */
  part?: string
  /** Message after a failed or cancelled payment. It is read after `prepare`, and so may depend on its result. */
  failure?: string
}

/** A payment that was started in WeChat and isn't confirmed yet. */
interface PendingPayment {
  /** When WeChat was opened or, later, when the user came back from it. */
  at: number
  /** The result that WeChat reported. Missing if the user came back without one, or not at all. */
  word?: Outcome
  earlier: Id[]
  part?: string
}

type Begun = Pick<PendingPayment, 'earlier' | 'part'>

/** How long to wait for WeChat's result after the user has come back, in ms. */
const resultTimeout = 2000
const pollInterval = 2000
/** How often the back end is asked at most, by WeChat's result. WeChat informs the back end itself, which may take a moment. */
const pollAttempts: Record<Outcome | 'silent', number> = { done: 5, silent: 3, failed: 2, cancelled: 1 }
/**
 * How long a payment that WeChat has reported may take to reach the back end. Until then the user has to wait; afterwards they
 * are asked before paying again.
 */
const mayArriveFor = 10 * 60_000
const failureForgottenAfter = 24 * 60 * 60_000

const unclearText = '支付结果确认中，请稍后再看，不要重复付款'
const cancelledText = '订单已取消，已付的款项会原路退回'
/** The payment may also be a colleague's. */
const arrivedText = '已有付款到账，请核对后再付'
const unkeptText = '支付未提交，请检查手机存储空间后重试'

const isWithin = (longest: number, { at }: PendingPayment) => Math.abs(Date.now() - at) < longest

const hasFailed = ({ word }: PendingPayment) => word === 'cancelled' || word === 'failed'

/** The pending payments of the current user. Failed ones expire after a day; the others don't, since they may have been paid. */
function payments() {
  const key = `payments:${signedInUser()}` as const
  const read = () => Object.fromEntries(Object.entries(readStored(key) ?? {}).filter(([, left]) => !hasFailed(left) || isWithin(failureForgottenAfter, left)))
  return {
    find: (matter: string): PendingPayment | undefined => read()[matter],
    /** Called before WeChat opens, because the phone may then close the app. If the payment can't be stored, it isn't started. */
    leave(matter: string, begun: Begun) {
      if (!persistStored(key, { ...read(), [matter]: { at: Date.now(), ...begun } }))
        toastAndStop(unkeptText)
    },
    comeBack: (matter: string, begun: Begun, word?: Outcome) => void persistStored(key, { ...read(), [matter]: { at: Date.now(), ...begun, ...word && { word } } }),
    forget(matter: string) {
      const { [matter]: _, ...others } = read()
      persistStored(key, others)
    },
  }
}

type State = 'paid' | 'unpaid' | 'cancelled' | 'unclear'

/** Asks the back end for the state of a payment. The overlay covers only the page where it was started: the user may have left that. */
const checkPayment = (page: PageInstance | undefined, { isPaid, isCancelled }: Pick<Payment, 'isPaid' | 'isCancelled'>, { earlier, part }: Begun, times = 1) => withMask('正在确认支付结果', async () => {
  const find = async (): Promise<State> => await isPaid(earlier, part) ? 'paid' : await isCancelled?.() ? 'cancelled' : 'unpaid'
  for (let left = times; ; left--) {
    let isSilent = false
    const state = await withTimeout(find()).catch((error): State => {
      isSilent = error instanceof TimeoutError
      return 'unclear'
    })
    if (state === 'paid' || isSilent || left <= 1)
      return state
    await new Promise(resolve => setTimeout(resolve, pollInterval))
  }
}, { page })

function payInWechat(order: WechatPayParams): Promise<Outcome | 'silent'> {
  return new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout>
    const stopListening = whenAppShown(() => timer = setTimeout(answer, resultTimeout, 'silent'))
    function answer(outcome: Outcome | 'silent') {
      stopListening()
      clearTimeout(timer)
      resolve(outcome)
    }
    (phone.wechat?.pay(order) ?? Promise.resolve('failed' as const)).then(answer, () => answer('failed'))
  })
}

const mayArrive = (left: PendingPayment) => isWithin(mayArriveFor, left)

/** Keeps the user from paying twice: throws if an earlier payment may still arrive, or asks the user whether to pay again. */
async function requireSettled(last: PendingPayment, state: State): Promise<void> {
  if (hasFailed(last))
    return
  if (state === 'cancelled')
    toastAndStop(cancelledText)
  if (state === 'unclear' || (last.word && mayArrive(last)))
    toastAndStop(unclearText)
  const text = last.word
    ? '微信显示上次已经付款，但款项还没有到账。\n再次付款可能会重复扣款。'
    : '微信没有告诉上次的支付结果。\n如果已经付款，请稍后再看，不要重复付款。'
  if (await ask({ text, yes: last.word ? '仍要付款' : '没有付款', no: '稍后再看' }) !== 'yes')
    throw new HandledError(unclearText)
}

/** Blocks the page while a payment is prepared. If the user leaves the page meanwhile, WeChat doesn't open. */
const prepareToPay = <T>(work: () => Promise<T>) => abortIfPageLeft(withMask('加载中', work))

/**
 * Pays with WeChat. Whatever WeChat reports, only the back end knows whether the money has arrived: the promise resolves once it
 * has. If it hasn't, or if that isn't clear yet, the user gets a message and the promise is rejected. A second payment is then
 * refused or has to be confirmed, even after the app was closed, unless WeChat has reported that the first one failed or was
 * cancelled. True if WeChat has reported that this user paid; otherwise it may have been a colleague.
 */
export async function pay(payment: Payment): Promise<boolean> {
  const page = topPage.value
  const { matter, prepare, readEarlier, part } = payment
  const { find, leave, comeBack, forget } = payments()
  const last = find(matter)
  if (last) {
    const state = await abortIfPageLeft(checkPayment(page, payment, last))
    if (state === 'paid') {
      forget(matter)
      return readEarlier && (!mayArrive(last) || last.part !== part) ? toastAndStop(arrivedText) : last.word === 'done'
    }
    await requireSettled(last, state)
  }

  const { begun, order } = await prepareToPay(async () => ({ begun: { earlier: await readEarlier?.() ?? [], part }, order: await prepare() }))
  if (!order.ok) { // also refused if it has been paid elsewhere
    if (await checkPayment(page, payment, begun) !== 'paid')
      toastAndStop(order.msg || '获取支付信息失败，请重试')
    forget(matter)
    return false
  }
  leave(matter, begun)
  const outcome = await withMask('支付中', () => payInWechat(order.data))
  comeBack(matter, begun, outcome === 'silent' ? undefined : outcome)
  const state = await checkPayment(page, payment, begun, pollAttempts[outcome])
  if (state === 'paid') {
    forget(matter)
    return outcome === 'done'
  }
  if (state === 'cancelled')
    toastAndStop(cancelledText)
  return toastAndStop(state === 'unclear' || outcome === 'done' || outcome === 'silent' ? unclearText : payment.failure ?? '支付失败')
}

interface Visit extends Pick<Payment, 'matter' | 'isPaid'> {
  /** The page of the mini program where this can be paid. */
  page: string
  /** The ids before the payment, which `isPaid` needs for comparison. */
  readEarlier: () => Promise<Id[]>
}

/**
 * Lets the user pay in the company's own mini program, which reports no result. Once the user is back, the money has a few
 * seconds to arrive. While it may still arrive, another payment is refused or has to be confirmed. False if the mini program
 * can't be opened.
 */
export async function payInMiniProgram({ matter, page, readEarlier, isPaid }: Visit): Promise<boolean> {
  const from = topPage.value
  const { find, leave, comeBack, forget } = payments()
  const last = find(matter)
  if (last) {
    const state = await abortIfPageLeft(checkPayment(from, { isPaid }, last))
    if (state !== 'paid')
      await requireSettled(last, state)
    forget(matter)
    if (state === 'paid') {
      toast(arrivedText, { ms: 3000 })
      return true
    }
  }
  const begun = { earlier: await prepareToPay(readEarlier) }
  leave(matter, begun)
  if (!await openMiniProgramPage(page)) {
    forget(matter)
    return false
  }
  await untilForeground()
  comeBack(matter, begun)
  if (await checkPayment(from, { isPaid }, begun, 2) === 'paid')
    forget(matter)
  return true
}

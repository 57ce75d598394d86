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
    /** What this user has paid, or not, without the back end knowing yet. It outlives another user's visit, or it would be paid twice. */
    [key: `payments:${string}`]: Record<string, PendingPayment>
  }
}

export interface Payment {
  /** What is paid, such as "order 7001". Several screens may offer it. */
  matter: string
  /** Asks for what WeChat needs to know. */
  prepare: () => Promise<ApiResponse<WechatPayParams>>
  /** Whether the back end has the money, or the part that was paid then. Fails when that can't be told. */
  isPaid: (earlier: readonly Id[], part?: string) => Promise<boolean>
  /** For what is paid in parts: the payments that are there already. `isPaid` gets them as they were before. */
  readEarlier?: () => Promise<Id[]>
  /** Whether it was cancelled elsewhere, so that money that still comes goes back. */
  isCancelled?: () => Promise<boolean>
  /** How much of it the user pays now, where that is theirs to say. */
  part?: string
  /** What the user reads when no money has arrived; may depend on what `prepare` brought. */
  failure?: string
}

/** Has left for WeChat and is not known to be paid. */
interface PendingPayment {
  /** When it left, or WeChat's word came. */
  at: number
  /** Missing when the user returned without one, or not at all. */
  word?: Outcome
  earlier: Id[]
  part?: string
}

type Begun = Pick<PendingPayment, 'earlier' | 'part'>

/** A user who has returned without a word from WeChat still gets it within this time, if at all. */
const wordWithin = 2000
const pollInterval = 2000
/** WeChat tells the back end by itself, mostly within a second. */
const pollAttempts: Record<Outcome | 'silent', number> = { done: 5, silent: 3, failed: 2, cancelled: 1 }
/**
 * Money that the back end has not heard of is mostly still on its way. Afterwards too nobody pays again without being asked: the
 * phone's clock, which may be wrong, only decides between waiting and asking.
 */
const mayArriveFor = 10 * 60_000
const failureForgottenAfter = 24 * 60 * 60_000

const unclearText = '支付结果确认中，请稍后再看，不要重复付款'
const cancelledText = '订单已取消，已付的款项会原路退回'
/** It may be a colleague's as well. */
const arrivedText = '已有付款到账，请核对后再付'
const unkeptText = '支付未提交，请检查手机存储空间后重试'

const isWithin = (longest: number, { at }: PendingPayment) => Math.abs(Date.now() - at) < longest

const hasFailed = ({ word }: PendingPayment) => word === 'cancelled' || word === 'failed'

/** The payments of the user who is signed in now. The back end alone ends what may have been paid. */
function payments() {
  const key = `payments:${signedInUser()}` as const
  const read = () => Object.fromEntries(Object.entries(readStored(key) ?? {}).filter(([, left]) => !hasFailed(left) || isWithin(failureForgottenAfter, left)))
  return {
    find: (matter: string): PendingPayment | undefined => read()[matter],
    /** Before the user leaves for WeChat: the phone may close the app meanwhile. What it can't remember isn't paid. */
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

/** Covers the page of the tap alone: its user may have left WeChat for another one. */
const look = (page: PageInstance | undefined, { isPaid, isCancelled }: Pick<Payment, 'isPaid' | 'isCancelled'>, { earlier, part }: Begun, times = 1) => withMask('正在确认支付结果', async () => {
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
    const stopListening = whenAppShown(() => timer = setTimeout(answer, wordWithin, 'silent'))
    function answer(outcome: Outcome | 'silent') {
      stopListening()
      clearTimeout(timer)
      resolve(outcome)
    }
    (phone.wechat?.pay(order) ?? Promise.resolve('failed' as const)).then(answer, () => answer('failed'))
  })
}

const mayArrive = (left: PendingPayment) => isWithin(mayArriveFor, left)

/** Ends here as long as an earlier payment may still arrive, unless the user knows better. */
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

/** From the tap until WeChat opens nothing else can be tapped, and whoever leaves the page isn't led to pay. */
const prepareToPay = <T>(work: () => Promise<T>) => abortIfPageLeft(withMask('加载中', work))

/**
 * Takes money in WeChat. Whatever WeChat says, the back end knows whether it has arrived: this completes once it has, and
 * fails, after telling the user, when it hasn't or when nobody can tell yet. Until then the same is not paid again, also after
 * the app was closed. True when it was this user who paid, by WeChat's own word: else a colleague may have been quicker.
 */
export async function pay(payment: Payment): Promise<boolean> {
  const page = topPage.value
  const { matter, prepare, readEarlier, part } = payment
  const { find, leave, comeBack, forget } = payments()
  const last = find(matter)
  if (last) {
    const state = await abortIfPageLeft(look(page, payment, last))
    if (state === 'paid') {
      forget(matter)
      return readEarlier && (!mayArrive(last) || last.part !== part) ? toastAndStop(arrivedText) : last.word === 'done'
    }
    await requireSettled(last, state)
  }

  const { begun, order } = await prepareToPay(async () => ({ begun: { earlier: await readEarlier?.() ?? [], part }, order: await prepare() }))
  if (!order.ok) { // as for what has been paid elsewhere
    if (await look(page, payment, begun) !== 'paid')
      toastAndStop(order.msg || '获取支付信息失败，请重试')
    forget(matter)
    return false
  }
  leave(matter, begun)
  const outcome = await withMask('支付中', () => payInWechat(order.data))
  comeBack(matter, begun, outcome === 'silent' ? undefined : outcome)
  const state = await look(page, payment, begun, pollAttempts[outcome])
  if (state === 'paid') {
    forget(matter)
    return outcome === 'done'
  }
  if (state === 'cancelled')
    toastAndStop(cancelledText)
  return toastAndStop(state === 'unclear' || outcome === 'done' || outcome === 'silent' ? unclearText : payment.failure ?? '支付失败')
}

interface Visit extends Pick<Payment, 'matter' | 'isPaid'> {
  /** Of the mini program, for this matter. */
  page: string
  /** What `isPaid` needs to know of the time before. */
  readEarlier: () => Promise<Id[]>
}

/**
 * Lets the user pay in the maker's mini program, which tells no outcome. Completes once they are back and the money has come, or
 * had a moment to. As long as it may still come, nobody pays again without being asked. False when the mini program didn't open.
 */
export async function payInMiniProgram({ matter, page, readEarlier, isPaid }: Visit): Promise<boolean> {
  const from = topPage.value
  const { find, leave, comeBack, forget } = payments()
  const last = find(matter)
  if (last) {
    const state = await abortIfPageLeft(look(from, { isPaid }, last))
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
  if (await look(from, { isPaid }, begun, 2) === 'paid')
    forget(matter)
  return true
}

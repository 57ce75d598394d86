import type { WechatPayParams } from '@/api/records/payments'
import type { ApiResponse, Id } from '@/api/types'
import type { Outcome } from '@/platform'
import { ask, phone, readStored, signedInUser, toast, toastAndStop, ToldError, untilBack, whenAppShown, whileHere, withMask, writeStored } from '@/platform'
import { openMiniProgramPage } from './phone'

declare module '@/platform/storage' {
  interface StoredValues {
    /** What this user has paid, or not, without the back end knowing yet. It outlives another user's visit, or it would be paid twice. */
    [key: `payments:${string}`]: Record<string, Left>
  }
}

export interface Payment {
  /** What is paid, such as "order 7001". Several screens may offer it. */
  matter: string
  /** Asks for what WeChat needs to know. */
  prepare: () => Promise<ApiResponse<WechatPayParams>>
  /** Whether the back end has the money. Fails when that can't be told. */
  isPaid: (earlier: readonly Id[]) => Promise<boolean>
  /** For what is paid in parts: the payments that are there already. `isPaid` gets them as they were before. */
  readEarlier?: () => Promise<Id[]>
  /** What the user reads when no money has arrived; may depend on what `prepare` brought. */
  failure?: string
}

/** Has left for WeChat and is not known to be paid. */
interface Left {
  /** When it left, or WeChat's word came. */
  at: number
  /** Missing when the user returned without one, or not at all. */
  word?: Outcome
  earlier: Id[]
}

/** A user who has returned without a word from WeChat still gets it within this time, if at all. */
const wordWithin = 2000
const betweenLooks = 2000
/** WeChat tells the back end by itself, mostly within a second. */
const looks: Record<Outcome | 'silent', number> = { done: 5, silent: 3, failed: 2, cancelled: 1 }
/** As long as the back end has not heard of a payment that may have been made, nobody is led to pay twice. */
const mayArriveFor = 10 * 60_000
const forgottenAfter = 24 * 60 * 60_000

const unclearText = '支付结果确认中，请稍后再看，不要重复付款'

/** The payments of the user who is signed in now. */
function payments() {
  const key = `payments:${signedInUser()}` as const
  const read = () => Object.fromEntries(Object.entries(readStored(key) ?? {}).filter(([, { at }]) => at > Date.now() - forgottenAfter))
  return {
    find: (matter: string): Left | undefined => read()[matter],
    note: (matter: string, left: Left) => void writeStored(key, { ...read(), [matter]: left }),
    forget(matter: string) {
      const { [matter]: _, ...others } = read()
      writeStored(key, others)
    },
  }
}

type State = 'paid' | 'unpaid' | 'unclear'

const look = ({ isPaid }: Pick<Payment, 'isPaid'>, earlier: readonly Id[], times = 1): Promise<State> => withMask('正在确认支付结果', async () => {
  for (let left = times; ; left--) {
    const state = await isPaid(earlier).then((paid): State => paid ? 'paid' : 'unpaid', (): State => 'unclear')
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

const mayArrive = ({ at }: Left) => at > Date.now() - mayArriveFor

/** Ends here as long as an earlier payment may still arrive. */
async function requireSettled(last: Left, state: State): Promise<void> {
  const { word } = last
  if (word === 'cancelled' || word === 'failed')
    return
  if (state === 'unclear' || (word && mayArrive(last)))
    toastAndStop(unclearText)
  // Without WeChat's word only the user knows.
  const question = { text: '微信没有告诉上次的支付结果。\n如果已经付款，请稍后再看，不要重复付款。', yes: '没有付款', no: '稍后再看' }
  if (mayArrive(last) && await ask(question) !== 'yes')
    throw new ToldError(unclearText)
}

/**
 * Takes money in WeChat. Whatever WeChat says, the back end knows whether it has arrived: this completes once it has, and
 * fails, after telling the user, when it hasn't or when nobody can tell yet. Until then the same is not paid again, also after
 * the app was closed.
 */
export async function pay(payment: Payment): Promise<void> {
  const { matter, prepare, readEarlier } = payment
  const { find, note, forget } = payments()
  const last = find(matter)
  if (last) {
    const state = await look(payment, last.earlier)
    if (state === 'paid') {
      forget(matter)
      return readEarlier && !mayArrive(last) ? toastAndStop('上次的付款已经到账，请核对后再付') : undefined
    }
    await requireSettled(last, state)
  }

  const earlier = await whileHere(readEarlier?.() ?? Promise.resolve([]))
  const order = await whileHere(prepare())
  if (!order.ok) // as for what has been paid elsewhere
    return await look(payment, earlier) === 'paid' ? forget(matter) : toastAndStop(order.msg)
  note(matter, { at: Date.now(), earlier }) // before it leaves: the phone may close the app while WeChat is open
  const outcome = await payInWechat(order.data)
  note(matter, { at: Date.now(), earlier, ...outcome !== 'silent' && { word: outcome } })
  const state = await look(payment, earlier, looks[outcome])
  if (state === 'paid')
    return forget(matter)
  toastAndStop(state === 'unclear' || outcome === 'done' || outcome === 'silent' ? unclearText : payment.failure ?? '支付失败')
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
  const { find, note, forget } = payments()
  const last = find(matter)
  if (last) {
    const state = await whileHere(look({ isPaid }, last.earlier))
    if (state !== 'paid')
      await requireSettled(last, state)
    forget(matter)
    if (state === 'paid') {
      toast('上次的付款已经到账，请核对后再付', { ms: 3000 })
      return true
    }
  }
  const earlier = await whileHere(readEarlier())
  note(matter, { at: Date.now(), earlier }) // before it opens: the phone may close the app meanwhile
  if (!await openMiniProgramPage(page)) {
    forget(matter)
    return false
  }
  await untilBack()
  note(matter, { at: Date.now(), earlier })
  if (await look({ isPaid }, earlier, 2) === 'paid')
    forget(matter)
  return true
}

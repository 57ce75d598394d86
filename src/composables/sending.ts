import { isRefused, RequestError, UnsentError } from '@/api/request-transport'
import type { ApiResponse, ToldResponse } from '@/api/types'
import { ask, signedInUser, toast, toastAndStop, ToldError, whileHere, withMask } from '@/platform'
import { tellChange } from '@/platform/changes'
import type { OpenPage } from '@/platform/page-context'
import { randomHex32 } from '@/platform/random'
import { topPage } from '@/platform/stack'
import { inTime } from '@/utils/in-time'
import type { Marks } from '@/utils/sent-values'
import { isSame, marksOf } from '@/utils/sent-values'
import { beforeSending, tellUndone, undoneText } from './before-sending'
import type { Sent, Unanswered } from './unanswered'
import { mayStillCome, noteSilence, useUnanswered } from './unanswered'
import { requireUploads } from './uploads'

/*
 * The ground of `useSaving`, `useCreating`, `useChanging` and `useRepeating`, of which a page takes one.
 *
 * Only the back end's own word decides: an answer with `ok`, or a refusal of the request itself. After anything else, a
 * gateway's 504 too, it may have been done or may still be. What comes back to the page is the answer, or one like it; every
 * other end is a failure that the user was told of, so the page just stops.
 */

export interface Sending<Wish, Data, Secret> {
  /** Takes what is wished, and beside it what must be neither kept nor compared, as a password. */
  send: (wish: Wish, secret: Secret) => Promise<ApiResponse<Data>>
  /** Ends it unless the user agrees to what has changed since they read it: `useAgreement`. */
  agree?: (wish: Wish, secret: Secret) => Promise<unknown>
  /** What the user reads where the back end gives no words of its own: it is done, it was refused, nobody can tell yet. */
  done?: string
  undone?: string
  unclear?: string
  /** Covers the page meanwhile; an empty text doesn't, for buttons that show the wish at once. */
  loading?: string
  /** Where it began and what is covered, for what follows something whose user may have gone on: else the page on top. */
  page?: OpenPage
}

export type Send<Wish, Data, Secret> = (wish: Wish, secret: Secret) => Promise<ToldResponse<Data>>

/** It was sent, no answer came, and nothing proves that it was done. After any other failure the same user knows that it was not. */
export class UnansweredError extends ToldError {}

const unclearText = '没有收到结果，再次提交时会先核实'
const unkeptText = '未提交，请检查手机存储空间后重试'
const doubtText = '上次提交没有收到结果，现在也查不到。\n再次提交可能会重复。'

const betweenLooks = 2000

async function confirm(text: string, yes: string, no: string): Promise<void> {
  if (await ask({ text, yes, no }) !== 'yes')
    throw new ToldError(no)
}

/** Nobody is left without a word where the back end gives none. */
export const withWord = <Data>(answer: ApiResponse<Data>, done: string, undone = undoneText): ToldResponse<Data> =>
  ({ ...answer, msg: answer.msg || (answer.ok ? done : undone) })

/** Nothing was done. Where the user doesn't know it yet, this tells them. */
export const failRefused = (error: unknown, undone?: string): never => {
  throw error instanceof UnsentError || (error instanceof RequestError && !error.told) ? tellUndone(undone) : error
}

export function failUnanswered(error: unknown, text = unclearText): never {
  toast(text, { ms: 3000 })
  throw new UnansweredError(text, { cause: error })
}

/** Whatever comes of it, what was read before doesn't count any more; whoever has left meanwhile is looking at it. */
export const sends = <Args extends unknown[], T>(work: (...args: Args) => Promise<T>, form?: OpenPage) => async (...args: Args): Promise<T> => {
  const page = topPage.value
  try {
    requireUploads(form)
    return await work(...args)
  }
  finally {
    tellChange(topPage.value === page ? undefined : topPage.value, false)
  }
}

interface Delivery<Data> {
  sent: Sent
  unanswered: Unanswered
  loading?: string
  page?: OpenPage
  /** What has to be known before it leaves. */
  prepare?: () => Promise<void>
  send: () => Promise<ApiResponse<Data>>
}

/** Sends it once it is written down: the app may be closed while it is on its way. */
export function deliver<Data>({ sent, unanswered, loading = '提交中', page, prepare, send }: Delivery<Data>): Promise<ApiResponse<Data>> {
  const work = async () => {
    await prepare?.()
    if (!unanswered.note(sent))
      toastAndStop(unkeptText)
    const answer = await send()
    if (typeof answer?.ok !== 'boolean')
      throw new RequestError('The answer is not the back end\'s')
    return answer
  }
  return loading ? withMask(loading, work, { page }) : work()
}

/** What shows that it was done, nothing when it wasn't, and 'unclear' when that can't be told. Covers the page of the tap alone. */
const look = (page: OpenPage | undefined, find: () => Promise<unknown>, looks = 1) => withMask('正在核实结果', async () => {
  for (let left = looks; ; left--) {
    const found = await inTime(find()).catch(() => 'unclear' as const)
    if (found || left <= 1)
      return found
    await new Promise(resolve => setTimeout(resolve, betweenLooks))
  }
}, { page })

interface Proof<Wish, Found> {
  /** Reads what shows that it was done. Fails when that can't be told. */
  find: (wish: Wish, sent: Sent) => Promise<Found | boolean | null | undefined>
  /** Under this name it outlives the page and the app, and the user is asked before it is sent again in doubt. */
  keepAs?: string
  /** For what is made anew each time: what is there before, and the question whether one more is to be made. */
  makes?: { readBefore: () => Promise<Sent['before']>; again: (made: Found) => string }
}

/** Looks what became of a wish that nobody has answered, and looks again before the same is sent anew. */
export function useProof<Wish, Data, Secret, Found>(
  { send, agree, done = '操作成功', undone, unclear, loading, page: covered }: Sending<Wish, Data, Secret>,
  { find, keepAs, makes }: Proof<Wish, Found>,
): Send<Wish, Data, Secret> {
  const unansweredOf = useUnanswered(keepAs)
  /** Sent by this page, whose user has just read that a second try looks first. */
  const own = new Set<string>()
  const isOwn = ({ id, marks }: Sent, wished: Marks) => own.has(id) && isSame(marks, wished)
  /** Asked about and not agreed to: whoever sends the same once more is asked again. */
  let asked: { marks: Marks; question: string } | undefined
  const answerOf = (found: unknown): ToldResponse<Data> => ({ ok: true, msg: done, data: found as Data })

  return sends(async (wish, secret) => {
    const page = covered ?? topPage.value
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const marks = marksOf(wish)

    let last = unanswered.read().find(sent => makes || isSame(sent.marks, marks))
    if (last) {
      const earlier = last
      const mayCome = keepAs && mayStillCome(earlier)
      const found = await whileHere(look(page, () => find(wish, earlier), mayCome ? 3 : 1))
      if (found && found !== 'unclear') {
        unanswered.settle(earlier)
        if (!makes || isOwn(earlier, marks))
          return answerOf(found)
        asked = { marks, question: makes.again(found as Found) }
        last = undefined
      }
      else if (keepAs && (found || mayCome)) {
        await confirm(doubtText, '仍要提交', '稍后再试')
      }
    }

    if (asked && isSame(asked.marks, marks))
      await confirm(asked.question, '再次提交', '不用了')
    asked = undefined

    await agree?.(wish, secret)

    const sent: Sent = { id: randomHex32(), ...last, marks }
    own.add(sent.id)
    /** Nothing came of this try. What was sent before it may still be done. */
    const takeBack = () => void (last ? unanswered.note(last) : unanswered.settle(sent))
    const prepare = async () => {
      if (makes && !last)
        sent.before = await beforeSending(makes.readBefore(), page, undone) // who went back may begin anew, and would have made two
    }
    try {
      const answer = await deliver({ sent, unanswered, loading, page, prepare, send: () => send(wish, secret) })
      if (answer.ok)
        unanswered.settle(sent)
      else
        takeBack()
      return withWord(answer, done, undone)
    }
    catch (error) {
      if (isRefused(error))
        takeBack()
      else
        noteSilence(sent)
      if (signedInUser() !== user)
        throw error
      if (isRefused(error))
        return failRefused(error, undone)
      toast('') // that the network fails is not the last word
      const found = await look(page, () => find(wish, sent))
      if (!found || found === 'unclear')
        return failUnanswered(error, unclear) // it may still come
      unanswered.settle(sent)
      return answerOf(found)
    }
  }, covered)
}

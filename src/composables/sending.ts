import { isRefused, OfflineError, RequestError } from '@/api/request-transport'
import type { ApiResponse, ResponseWithMessage } from '@/api/types'
import { abortIfPageLeft, ask, HandledError, signedInUser, toast, toastAndStop, withMask } from '@/platform'
import { invalidateData } from '@/platform/changes'
import type { PageInstance } from '@/platform/page-context'
import { randomHex32 } from '@/platform/random'
import { topPage } from '@/platform/stack'
import { withTimeout } from '@/utils/with-timeout'
import type { Hashes } from '@/utils/sent-values'
import { hashFields, isSame } from '@/utils/sent-values'
import { beforeSending, defaultFailureText, failWithToast } from './before-sending'
import type { Sent, Unanswered } from './unanswered'
import { markUnanswered, mayStillCome, useUnanswered } from './unanswered'
import { requireUploads } from './uploads'

/*
 * The ground of `useSaving`, `useCreating`, `useChanging` and `useIdempotentSend`, of which a page takes one.
 *
 * Only the back end's own word decides: an answer with `ok`, or a refusal of the request itself. After anything else, a
 * gateway's 504 too, it may have been done or may still be. What comes back to the page is the answer, or one like it; every
 * other end is a failure that the user was told of, so the page just stops.
 */

export interface Sending<Payload, Data, Secret> {
  /** Takes what is wished, and beside it what must be neither kept nor compared, as a password. */
  send: (payload: Payload, secret: Secret) => Promise<ApiResponse<Data>>
  /** Ends it unless the user agrees to what has changed since they read it: `useChangeConfirmation`. */
  agree?: (payload: Payload, secret: Secret) => Promise<unknown>
  /** What the user reads where the back end gives no words of its own: it is done, it was refused, nobody can tell yet. */
  done?: string
  failureText?: string
  unclear?: string
  /** Covers the page meanwhile; an empty text doesn't, for buttons that show the payload at once. */
  loading?: string
  /** Where it began and what is covered, for what follows something whose user may have gone on: else the page on top. */
  page?: PageInstance
}

export type Send<Payload, Data, Secret> = (payload: Payload, secret: Secret) => Promise<ResponseWithMessage<Data>>

/** It was sent, no answer came, and nothing proves that it was done. After any other failure the same user knows that it was not. */
export class UnansweredError extends HandledError {}

const unclearText = '没有收到结果，再次提交时会先核实'
const unkeptText = '未提交，请检查手机存储空间后重试'
const doubtText = '上次提交没有收到结果，现在也查不到。\n再次提交可能会重复。'

const pollInterval = 2000

async function confirm(text: string, yes: string, no: string): Promise<void> {
  if (await ask({ text, yes, no }) !== 'yes')
    throw new HandledError(no)
}

/** Nobody is left without a word where the back end gives none. */
export const withMessage = <Data>(answer: ApiResponse<Data>, done: string, failureText = defaultFailureText): ResponseWithMessage<Data> =>
  ({ ...answer, msg: answer.msg || (answer.ok ? done : failureText) })

/** Nothing was done. Where the user doesn't know it yet, this tells them. */
export const failRefused = (error: unknown, failureText?: string): never => {
  throw error instanceof OfflineError || (error instanceof RequestError && !error.told) ? failWithToast(failureText) : error
}

export function failUnanswered(error: unknown, text = unclearText): never {
  toast(text, { ms: 3000 })
  throw new UnansweredError(text, { cause: error })
}

/** Whatever comes of it, what was read before doesn't count any more; whoever has left meanwhile is looking at it. */
export const sends = <Args extends unknown[], T>(work: (...args: Args) => Promise<T>, form?: PageInstance) => async (...args: Args): Promise<T> => {
  const page = topPage.value
  try {
    requireUploads(form)
    return await work(...args)
  }
  finally {
    invalidateData(topPage.value === page ? undefined : topPage.value, false)
  }
}

interface RecordedSend<Data> {
  sent: Sent
  unanswered: Unanswered
  loading?: string
  page?: PageInstance
  /** What has to be known before it leaves. */
  prepare?: () => Promise<void>
  send: () => Promise<ApiResponse<Data>>
}

/** Sends it once it is written down: the app may be closed while it is on its way. */
export function recordAndSend<Data>({ sent, unanswered, loading = '提交中', page, prepare, send }: RecordedSend<Data>): Promise<ApiResponse<Data>> {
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
const look = (page: PageInstance | undefined, find: () => Promise<unknown>, looks = 1) => withMask('正在核实结果', async () => {
  for (let left = looks; ; left--) {
    const found = await withTimeout(find()).catch(() => 'unclear' as const)
    if (found || left <= 1)
      return found
    await new Promise(resolve => setTimeout(resolve, pollInterval))
  }
}, { page })

interface Verification<Payload, Found> {
  /** Reads what shows that it was done. Fails when that can't be told. */
  find: (payload: Payload, sent: Sent) => Promise<Found | boolean | null | undefined>
  /** Under this name it outlives the page and the app, and the user is asked before it is sent again in doubt. */
  keepAs?: string
  /** For what is made anew each time: what is there before, and the question whether one more is to be made. */
  makes?: { readBefore: () => Promise<Sent['before']>; again: (made: Found) => string }
}

/** Looks what became of a payload that nobody has answered, and looks again before the same is sent anew. */
export function useVerifiedSend<Payload, Data, Secret, Found>(
  { send, agree, done = '操作成功', failureText, unclear, loading, page: covered }: Sending<Payload, Data, Secret>,
  { find, keepAs, makes }: Verification<Payload, Found>,
): Send<Payload, Data, Secret> {
  const unansweredOf = useUnanswered(keepAs)
  /** Sent by this page, whose user has just read that a second try looks first. */
  const own = new Set<string>()
  const isOwn = ({ id, hashes }: Sent, wished: Hashes) => own.has(id) && isSame(hashes, wished)
  /** Asked about and not agreed to: whoever sends the same once more is asked again. */
  let asked: { hashes: Hashes; question: string } | undefined
  const answerOf = (found: unknown): ResponseWithMessage<Data> => ({ ok: true, msg: done, data: found as Data })

  return sends(async (payload, secret) => {
    const page = covered ?? topPage.value
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const hashes = hashFields(payload)

    let last = unanswered.read().find(sent => makes || isSame(sent.hashes, hashes))
    if (last) {
      const earlier = last
      const mayCome = keepAs && mayStillCome(earlier)
      const found = await abortIfPageLeft(look(page, () => find(payload, earlier), mayCome ? 3 : 1))
      if (found && found !== 'unclear') {
        unanswered.settle(earlier)
        if (!makes || isOwn(earlier, hashes))
          return answerOf(found)
        asked = { hashes, question: makes.again(found as Found) }
        last = undefined
      }
      else if (keepAs && (found || mayCome)) {
        await confirm(doubtText, '仍要提交', '稍后再试')
      }
    }

    if (asked && isSame(asked.hashes, hashes))
      await confirm(asked.question, '再次提交', '不用了')
    asked = undefined

    await agree?.(payload, secret)

    const sent: Sent = { id: randomHex32(), ...last, hashes }
    own.add(sent.id)
    /** Nothing came of this try. What was sent before it may still be done. */
    const takeBack = () => void (last ? unanswered.note(last) : unanswered.settle(sent))
    const prepare = async () => {
      if (makes && !last)
        sent.before = await beforeSending(makes.readBefore(), page, failureText) // who went back may begin anew, and would have made two
    }
    try {
      const answer = await recordAndSend({ sent, unanswered, loading, page, prepare, send: () => send(payload, secret) })
      if (answer.ok)
        unanswered.settle(sent)
      else
        takeBack()
      return withMessage(answer, done, failureText)
    }
    catch (error) {
      if (isRefused(error))
        takeBack()
      else
        markUnanswered(sent)
      if (signedInUser() !== user)
        throw error
      if (isRefused(error))
        return failRefused(error, failureText)
      toast('') // that the network fails is not the last word
      const found = await look(page, () => find(payload, sent))
      if (!found || found === 'unclear')
        return failUnanswered(error, unclear) // it may still come
      unanswered.settle(sent)
      return answerOf(found)
    }
  }, covered)
}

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
 * Shared by `useSaving`, `useCreating`, `useChanging` and `useIdempotentSend`.
 *
 * Only the back end itself decides whether something was done: by a response with `ok`, or by refusing the request (a status
 * between 400 and 499). In any other case, also after a gateway's 504, the request may have taken effect or may still do so.
 *
 * The page gets the response, or one like it if a check shows later that the request took effect. Otherwise an error is thrown,
 * which the page needn't catch, since the user has usually been told already.
 */

export interface Sending<Payload, Data, Secret> {
  /** Sends the payload. `secret` is for what must be neither stored nor compared, such as a password. */
  send: (payload: Payload, secret: Secret) => Promise<ApiResponse<Data>>
  /** Throws if the user doesn't agree to what has changed since they first saw it: see `useChangeConfirmation`. */
  confirmChanges?: (payload: Payload, secret: Secret) => Promise<unknown>
  /** What the user reads if the back end gives no message: when it was done, when it was refused, when that isn't known yet. */
  done?: string
  failureText?: string
  unclear?: string
  /**
   * The text of the mask that covers the page while the payload is sent. With an empty text there is no mask, for instance for
   * buttons that show the new state at once.
   */
  loading?: string
  /**
   * The page where the user has started this, which is covered meanwhile. By default the page on top. Needed when something else
   * is done first, since the user may have left the page by then.
   */
  page?: PageInstance
}

export type Send<Payload, Data, Secret> = (payload: Payload, secret: Secret) => Promise<ResponseWithMessage<Data>>

/**
 * No response came, and nothing shows whether the request was done. Any other error means that this attempt had no effect, as
 * long as the same user is signed in.
 */
export class UnansweredError extends HandledError {}

const unclearText = '没有收到结果，再次提交时会先核实'
const unkeptText = '未提交，请检查手机存储空间后重试'
const doubtText = '上次提交没有收到结果，现在也查不到。\n再次提交可能会重复。'

const pollInterval = 2000

async function confirm(text: string, yes: string, no: string): Promise<void> {
  if (await ask({ text, yes, no }) !== 'yes')
    throw new HandledError(no)
}

/** Adds a message to a response that has none. */
export const withMessage = <Data>(answer: ApiResponse<Data>, done: string, failureText = defaultFailureText): ResponseWithMessage<Data> =>
  ({ ...answer, msg: answer.msg || (answer.ok ? done : failureText) })

/** For a request that had no effect: throws, and tells the user if they don't know it yet. */
export const failRefused = (error: unknown, failureText?: string): never => {
  throw error instanceof OfflineError || (error instanceof RequestError && !error.handled) ? failWithToast(failureText) : error
}

export function failUnanswered(error: unknown, text = unclearText): never {
  toast(text, { ms: 3000 })
  throw new UnansweredError(text, { cause: error })
}

/**
 * Wraps a function that sends something. It stops if files of the form are still missing. Whatever the result, all data loaded
 * before counts as outdated. If the user has moved on to another page, that page loads its data again.
 */
export const guardSend = <Args extends unknown[], T>(work: (...args: Args) => Promise<T>, form?: PageInstance) => async (...args: Args): Promise<T> => {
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
  /** Loads what is needed before the request can be sent. */
  prepare?: () => Promise<void>
  send: () => Promise<ApiResponse<Data>>
}

/** Records a request in `unanswered` before it is sent, since the app may be closed before the response arrives. */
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

/**
 * Checks whether something was done, up to `attempts` times. Returns what proves it, nothing if it wasn't done, and 'unclear' if
 * that can't be found out. The mask covers only the page where the user has started it.
 */
const checkResult = (page: PageInstance | undefined, find: () => Promise<unknown>, attempts = 1) => withMask('正在核实结果', async () => {
  for (let left = attempts; ; left--) {
    const found = await withTimeout(find()).catch(() => 'unclear' as const)
    if (found || left <= 1)
      return found
    await new Promise(resolve => setTimeout(resolve, pollInterval))
  }
}, { page })

interface Verification<Payload, Found> {
  /** Loads what proves that it was done. Throws when that can't be found out. */
  find: (payload: Payload, sent: Sent) => Promise<Found | boolean | null | undefined>
  /**
   * A name under which requests without a response are stored, so that they aren't forgotten when the page or the app is closed.
   * In doubt, the user is asked before the same is sent again.
   */
  keepAs?: string
  /**
   * For requests that create a new record each time: loads the records that exist before, and gives the question whether to
   * create another one.
   */
  creation?: { readBefore: () => Promise<Sent['before']>; again: (made: Found) => string }
}

/**
 * Sends a payload. If no response comes, it checks whether the request took effect, and it checks again before the same is sent
 * once more.
 */
export function useVerifiedSend<Payload, Data, Secret, Found>(
  { send, confirmChanges, done = '操作成功', failureText, unclear, loading, page: covered }: Sending<Payload, Data, Secret>,
  { find, keepAs, creation }: Verification<Payload, Found>,
): Send<Payload, Data, Secret> {
  const unansweredOf = useUnanswered(keepAs)
  /**
   * The ids of the requests sent by this page. If one of them took effect without a response, sending the same again returns its
   * result instead of creating another record.
   */
  const ownIds = new Set<string>()
  /** A question that the user hasn't agreed to. It is asked again if they send the same once more. */
  let openQuestion: { hashes: Hashes; text: string } | undefined

  return guardSend(async (payload, secret) => {
    const page = covered ?? topPage.value
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const hashes = hashFields(payload)
    const check = (sent: Sent, attempts?: number) => checkResult(page, () => find(payload, sent), attempts)
    const answerOf = (found: unknown): ResponseWithMessage<Data> => ({ ok: true, msg: done, data: found as Data })

    // Check whether an earlier attempt without a response was done.
    let last = unanswered.read().find(sent => creation || isSame(sent.hashes, hashes))
    const mayCome = last && keepAs && mayStillCome(last)
    const earlierResult = last && await abortIfPageLeft(check(last, mayCome ? 3 : 1))
    if (last && earlierResult && earlierResult !== 'unclear') {
      unanswered.settle(last)
      if (!creation || (ownIds.has(last.id) && isSame(last.hashes, hashes)))
        return answerOf(earlierResult)
      openQuestion = { hashes, text: creation.again(earlierResult as Found) }
      last = undefined
    }

    // Ask the user if it may be done twice, or if something has changed.
    if (last && keepAs && (earlierResult === 'unclear' || mayCome))
      await confirm(doubtText, '仍要提交', '稍后再试')
    if (openQuestion && isSame(openQuestion.hashes, hashes))
      await confirm(openQuestion.text, '再次提交', '不用了')
    openQuestion = undefined
    await confirmChanges?.(payload, secret)

    // Send it, and record it until the outcome is known.
    const sent: Sent = { id: randomHex32(), ...last, hashes }
    ownIds.add(sent.id)
    const prepare = async () => {
      if (creation && !last)
        sent.before = await beforeSending(creation.readBefore(), page, failureText) // a user who has gone back may start again, and would create two records
    }
    try {
      const answer = await recordAndSend({ sent, unanswered, loading, page, prepare, send: () => send(payload, secret) })
      unanswered.settle(sent, answer.ok ? undefined : last)
      return withMessage(answer, done, failureText)
    }
    catch (error) {
      if (isRefused(error))
        unanswered.settle(sent, last)
      else
        markUnanswered(sent)
      if (signedInUser() !== user)
        throw error
      if (isRefused(error))
        return failRefused(error, failureText)

      // No response came, so check whether it was done.
      toast('') // removes the message about the network: the result isn't known yet
      const result = await check(sent)
      if (!result || result === 'unclear')
        return failUnanswered(error, unclear) // it may still be done
      unanswered.settle(sent)
      return answerOf(result)
    }
  }, covered)
}

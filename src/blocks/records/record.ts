import { shallowReactive } from 'vue'
import type { ApiResponse } from '@/api/types'
import { belongsToOtherAccount, currentAccount } from '@/platform/storage'
import { HandledError, RefusalError } from '@/platform/errors'

/**
 * The back end's answer, for a record that may be gone: nothing in `data` says that it is, a refusal why it can't be seen. What is always
 * there, as a list or a card's figures, comes alone, by `unwrapOkData`, `unwrapOkList` or `pageRows`: their failure may be tried again.
 * Once `signal` is aborted nobody waits for it any more.
 */
export type AskForRecord<T> = (signal: AbortSignal) => Promise<ApiResponse<T | null | undefined> | T>

export interface LoadedRecord<T> {
  readonly value: T | undefined
  readonly state: 'loading' | 'there' | 'failed' | 'gone'
  /** Why there is nothing to see, where the back end gave a reason. */
  readonly reason: string
  /** What the latest reading failed with, whatever is shown. A page that says so itself throws a `HandledError` with its words. */
  readonly error?: Error
  /** An answer is on its way, whatever is shown meanwhile. */
  readonly isFetching: boolean
  /** From the beginning: what was shown goes. */
  load(): Promise<void>
  /** What is shown stays until the new one has come, also when it is refused or doesn't come. */
  refresh(): Promise<void>
  /** What was shown goes, and comes anew when the page is read again. */
  forget(): void
}

export function createRecord<T>(ask: AskForRecord<T>) {
  let current = new AbortController()
  let isOver = false
  let asked = 0
  let shown = 0
  /** What is shown is not what was chosen last. */
  let isPrevious = false
  let account = ''

  /** What stands there may stay without a new answer, unless it was told another company, or about something else. */
  const mayStay = () => record.state === 'there' && !isPrevious && !belongsToOtherAccount(account)

  const show = (state: LoadedRecord<T>['state'], value?: T, reason = '') => void Object.assign(record, { state, value, reason, error: undefined })

  /** An answer counts unless one to a later question is shown already. */
  async function read() {
    const { signal } = current
    if (isOver)
      return
    const own = ++asked
    record.isFetching = true
    try {
      const answer = await ask(signal)
      if (signal.aborted || own < shown)
        return
      const { ok, msg, data } = isResponse(answer) ? answer : { ok: true, msg: '', data: answer }
      if (!ok && mayStay())
        throw new RefusalError(msg)
      if (!ok && !msg)
        throw new HandledError('数据加载失败') // it may well be there: the page offers another try
      shown = own
      isPrevious = false
      account = currentAccount()
      if (ok && !isNothing(data))
        show('there', data)
      else
        show('gone', undefined, ok ? '' : msg)
    }
    catch (error) {
      if (signal.aborted)
        return
      if (own === asked && record.state !== 'gone' && !mayStay())
        show('failed', isPrevious ? record.value : undefined, error instanceof RefusalError ? error.message : '')
      if (own === asked)
        record.error = error as Error
      throw error
    }
    finally {
      if (own === asked)
        record.isFetching = false
    }
  }

  function forget(stays = false) {
    current.abort()
    current = new AbortController()
    isPrevious = stays && record.value !== undefined
    show(isPrevious ? 'there' : 'loading', isPrevious ? record.value : undefined)
  }

  function begin(stays: boolean) {
    forget(stays)
    return read()
  }

  const record = shallowReactive({
    value: undefined as T | undefined,
    state: 'loading' as LoadedRecord<T>['state'],
    reason: '',
    error: undefined as Error | undefined,
    isFetching: false,
    load: () => begin(false),
    refresh: read,
    forget: () => forget(),
    /** Something else was chosen: what was asked before doesn't count any more. */
    choose: begin,
    stop() {
      isOver = true
      current.abort()
    },
  })
  return record
}

const isNothing = (data: unknown): data is null | undefined | '' => data === undefined || data === null || data === ''

const isResponse = <T>(answer: ApiResponse<T | null | undefined> | T): answer is ApiResponse<T | null | undefined> =>
  typeof answer === 'object' && answer !== null && 'ok' in answer

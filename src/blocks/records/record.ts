import { shallowReactive } from 'vue'
import type { ApiResponse } from '@/api/types'
import { belongsToOtherAccount, currentAccount } from '@/platform/storage'
import { HandledError, RefusalError } from '@/platform/errors'

/**
 * Loads a record. If it may have been deleted, return the whole response of the back end: without `data` the record is gone, and a
 * refusal tells the user why it can't be shown. If it always exists, as a list or the numbers on a card do, return only the data, by
 * `unwrapOkData`, `unwrapOkList` or `pageRows`: then the user can retry after a refusal. Once `signal` is aborted the result is ignored.
 */
export type LoadRecord<T> = (signal: AbortSignal) => Promise<ApiResponse<T | null | undefined> | T>

export interface LoadedRecord<T> {
  readonly value: T | undefined
  readonly state: 'loading' | 'ready' | 'failed' | 'gone'
  /** Why the record can't be shown. May be empty. */
  readonly reason: string
  /**
   * The error of the latest request that has ended. If a page shows its message itself, the loader has to throw a `HandledError`:
   * otherwise the app may show a message, too.
   */
  readonly error?: Error
  /** A request is pending, whatever is shown meanwhile. */
  readonly isFetching: boolean
  /** Removes the current value and loads a new one. */
  load(): Promise<void>
  /** Loads a new value. The current one stays until then, and usually also if the request fails or is refused. */
  refresh(): Promise<void>
  /** Removes the current value. The next `refresh` or `load` loads a new one. */
  forget(): void
}

export function createRecord<T>(ask: LoadRecord<T>) {
  let current = new AbortController()
  let isOver = false
  let latestRequest = 0
  let shownRequest = 0
  /** The current value belongs to an earlier choice of the user. */
  let isPrevious = false
  let account = ''

  /** Whether the record stays as it is after a failure. Not if it was loaded for another user, company or choice. */
  const mayStay = () => record.state === 'ready' && !isPrevious && !belongsToOtherAccount(account)

  const show = (state: LoadedRecord<T>['state'], value?: T, reason = '') => void Object.assign(record, { state, value, reason, error: undefined })

  /** Ignores a response if that of a later request is already shown. */
  async function read() {
    const { signal } = current
    if (isOver)
      return
    const request = ++latestRequest
    record.isFetching = true
    try {
      const answer = await ask(signal)
      if (signal.aborted || request < shownRequest)
        return
      const { ok, msg, data } = isResponse(answer) ? answer : { ok: true, msg: '', data: answer }
      if (!ok && mayStay())
        throw new RefusalError(msg)
      if (!ok && !msg)
        throw new HandledError('数据加载失败') // the record may still exist: the page lets the user retry
      shownRequest = request
      isPrevious = false
      account = currentAccount()
      if (ok && !isNothing(data))
        show('ready', data)
      else
        show('gone', undefined, ok ? '' : msg)
    }
    catch (error) {
      if (signal.aborted)
        return
      if (request === latestRequest && record.state !== 'gone' && !mayStay())
        show('failed', isPrevious ? record.value : undefined, error instanceof RefusalError ? error.message : '')
      if (request === latestRequest)
        record.error = error as Error
      throw error
    }
    finally {
      if (request === latestRequest)
        record.isFetching = false
    }
  }

  function forget(keepPrevious = false) {
    current.abort()
    current = new AbortController()
    isPrevious = keepPrevious && record.value !== undefined
    show(isPrevious ? 'ready' : 'loading', isPrevious ? record.value : undefined)
  }

  function begin(keepPrevious: boolean) {
    forget(keepPrevious)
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
    /** Loads the record for another choice of the user. Earlier requests are ignored. */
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

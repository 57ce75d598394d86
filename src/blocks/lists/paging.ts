import { nextTick, reactive, toRaw } from 'vue'
import type { ApiResponse, PageResult } from '@/api/types'
import { isUpToDate } from '@/platform/changes'
import { belongsToOtherAccount, currentAccount } from '@/platform/storage'
import { wasHandled } from '@/platform/errors'
import { formatDateByPattern } from '@/utils/time'
import { failureText, notLoaded } from '../pages/failure-text'
import { idsOf, mergePage, pageAround } from './merge-page'

/**
 * What a loader may return: a response of the back end with a page or a whole list; the rows of a page, where fewer than requested
 * end the list; or rows with the total number, or with whether there are more.
 */
export type PageAnswer<T> = PageResult<T> | ApiResponse<readonly T[] | null | undefined> | readonly T[] | { rows: readonly T[]; total?: number; more?: boolean }

/** Loads a page. The first one is 1. Once `signal` is aborted the result is ignored, so don't update anything else with it either. */
export type LoadPage<T> = (page: number, size: number, signal: AbortSignal) => Promise<PageAnswer<T>>

export interface PagingList<T> {
  /** Deeply reactive. */
  readonly rows: T[]
  /** Number of rows on all pages, if the response contains it. */
  readonly total?: number
  readonly state: 'idle' | 'loading' | 'more' | 'ended' | 'failed'
  /** What the list is loading, or failed to load. */
  readonly step: 'reload' | 'refresh' | 'next'
  /** Why the last load failed, as a message for the user. */
  readonly failure: string
  /** When the first page was last loaded, as "2026-05-06 08:05:00". */
  readonly updatedAt: string
  /** The rows on the screen don't match the latest request, which is for another filter, user or company. */
  readonly isOutdated: boolean
  /** Incremented whenever the list has to scroll to its top. */
  readonly scrollToTopCount: number
  /**
   * Loads page 1, after the next update of the view. The rows stay until the response arrives, unless `clear` is set.
   * If the user has chosen another filter (`changed`), the old rows ignore taps meanwhile, and are removed if the request fails.
   */
  reload(options?: { clear?: boolean; changed?: boolean; toTop?: boolean }): Promise<void>
  /**
   * Reloads the rows in place: of a long list only the visible ones, and the others when they come into view. Joins a reload
   * that has just begun, unless data were changed since.
   */
  refresh(): Promise<void>
  /** Has to be called when other rows have come into view. */
  refreshVisible(): void
  /** Set by the component that shows the rows: the indexes of the first and the last row on the screen. */
  visibleRange?: () => [first: number, last: number] | undefined
  clear(): void
  loadNext(): void
  retry(): void
}

/** In ms. A reload that began earlier isn't joined, because other users may have changed something since. */
const dedupeInterval = 2000

/** `first` is the first page, if it is already loaded; `failed` is the message for a failure without a reason from the back end. */
export function createPagingList<T>(load: LoadPage<T>, size: number, first?: readonly T[], failed?: string): PagingList<T> {
  /** Number of loaded pages, including a last one that isn't full. */
  let loadedPages = first ? 1 : 0
  let nextPage = loadedPages + 1
  let current = new AbortController()
  let waiting: (() => void)[] = []
  /** The ids of those rows of a long list that still have to be reloaded. */
  let staleIds = new Set<unknown>()
  let hasMore = first?.length === size
  /** When the current request was sent, if it reloads all visible rows. */
  let reloadBegan = -Infinity
  /** The account whose rows are shown, and the one for which the current request was sent. */
  let account = ''
  let requestAccount = ''

  const list = reactive({
    rows: [...first ?? []],
    total: undefined,
    state: first ? (first.length < size ? 'ended' : 'more') : 'idle',
    step: 'reload',
    failure: '',
    updatedAt: '',
    isOutdated: false,
    scrollToTopCount: 0,
    reload({ clear = false, changed = false, toTop = false } = {}) {
      if (clear)
        list.clear()
      list.isOutdated ||= changed
      if (toTop)
        list.scrollToTopCount++
      reloadBegan = performance.now()
      return begin('reload')
    },
    refresh() {
      list.isOutdated ||= belongsToOtherAccount(account)
      const now = performance.now()
      if (requestAccount === currentAccount() && now - reloadBegan < dedupeInterval && isUpToDate(reloadBegan))
        return untilFinished()
      reloadBegan = now
      staleIds = idsOf(toRaw(list.rows)) ?? new Set()
      return begin(list.isOutdated ? 'reload' : 'refresh')
    },
    refreshVisible() {
      if (staleIds.size && ['more', 'ended'].includes(list.state) && visibleRows().some(({ id }) => staleIds.has(id)))
        void begin('refresh')
    },
    clear() {
      current.abort()
      loadedPages = 0
      nextPage = 1
      staleIds.clear()
      list.rows = []
      list.total = undefined
      finish('idle')
    },
    loadNext() {
      if (list.state === 'more')
        void begin('next')
    },
    retry() {
      if (list.state === 'failed')
        void begin(list.step)
    },
  }) as { -readonly [K in keyof PagingList<T>]: PagingList<T>[K] }

  /** A new load replaces a pending one. Callers that wait for the old one then wait for the new one. */
  function begin(step: PagingList<T>['step']): Promise<void> {
    current.abort()
    current = new AbortController()
    requestAccount = currentAccount()
    list.state = 'loading'
    list.step = step
    void loadPages(step, current.signal)
    return untilFinished()
  }

  const untilFinished = () => new Promise<void>(resolve => waiting.push(resolve))

  function finish(state: PagingList<T>['state'], failure = '') {
    reloadBegan = -Infinity
    list.state = state
    list.failure = failure
    const waited = waiting
    waiting = []
    waited.forEach(resolve => resolve())
  }

  function visibleRows(): readonly { id?: unknown }[] {
    const [first, last] = list.visibleRange?.() ?? [0, -1]
    return toRaw(list.rows).slice(first, last + 1) as { id?: unknown }[]
  }

  /** The page that contains the visible rows. Undefined if the whole list is reloaded: it has two pages at most, or its rows can't be located. */
  function visiblePage() {
    const { length } = list.rows
    const isFull = length > (loadedPages - 1) * size && length <= (loadedPages + 1) * size
    const sight = loadedPages > 2 && isFull && idsOf(toRaw(list.rows)) ? list.visibleRange?.() : undefined
    return sight && pageAround(...sight, size)
  }

  /** Drops rows that are already in the list. New rows at the top move others to the next page. */
  function withoutKnown(rows: readonly T[]): readonly T[] {
    const last = idsOf(toRaw(list.rows).slice(-2 * size))
    return last ? rows.filter(row => !last.has((row as { id?: unknown } | null)?.id)) : rows
  }

  async function loadPages(step: PagingList<T>['step'], signal: AbortSignal) {
    await nextTick()
    if (signal.aborted)
      return
    const part = step === 'refresh' ? visiblePage() : undefined
    const first = part?.page ?? (step === 'next' ? nextPage : 1)
    const count = step === 'refresh' && !part ? Math.max(1, loadedPages) : 1
    const length = part?.size ?? size
    try {
      const pages = await Promise.all(Array.from({ length: count }, async (_, index) => {
        const page = first + index
        return readAnswer(await load(page, length, signal), page, length, failed)
      }))
      if (signal.aborted)
        return
      const last = pages.findIndex(page => !page.more)
      const kept = last < 0 ? pages : pages.slice(0, last + 1)
      const rows = kept.flatMap(page => page.rows)
      if (part) {
        const start = (first - 1) * length
        hasMore = last < 0 && (hasMore || start + rows.length >= list.rows.length)
        const before = toRaw(list.rows) as T[]
        const merged = mergePage(before, rows, start, last >= 0)
        if (merged.length !== before.length || merged.some((row, index) => row !== before[index]))
          list.rows = merged
        rows.forEach(row => staleIds.delete((row as { id?: unknown }).id))
        loadedPages = Math.ceil(list.rows.length / size)
        nextPage = Math.floor(list.rows.length / size) + 1
      }
      else {
        if (step === 'next')
          list.rows.push(...withoutKnown(rows))
        else
          list.rows = rows
        if (step !== 'next')
          staleIds.clear()
        hasMore = last < 0
        loadedPages = first + kept.length - 1
        nextPage = loadedPages + 1
      }
      if (first === 1)
        list.updatedAt = formatDateByPattern(new Date())
      list.total = pages[0]!.total
      account = requestAccount
      list.isOutdated = false
      finish(hasMore ? 'more' : 'ended')
    }
    catch (error) {
      if (signal.aborted)
        return
      if (list.isOutdated)
        list.rows = []
      finish('failed', failed && wasHandled(error) ? failed : failureText(error, failed)) // a toast has already shown the reason
    }
  }

  return list
}

function readAnswer<T>(answer: PageAnswer<T> | null | undefined, page: number, size: number, failed = notLoaded): { rows: readonly T[]; total?: number; more: boolean } {
  // The back end sometimes leaves out an empty list.
  if (!answer)
    return { rows: [], more: false }
  if ('rows' in answer) {
    const { rows, total, more } = answer
    return { rows, total, more: more ?? (total === undefined ? rows.length >= size : rows.length > 0 && page * size < total) }
  }
  if (!('ok' in answer))
    return { rows: answer, more: answer.length >= size }
  if (!answer.ok)
    throw new Error(answer.msg || failed)
  const { results, count, total_page } = answer as PageResult<T>
  if (!results && 'data' in answer && Array.isArray(answer.data))
    return { rows: answer.data, more: false }
  const rows = results ?? []
  return { rows, total: count, more: total_page ? page < total_page : rows.length >= size }
}

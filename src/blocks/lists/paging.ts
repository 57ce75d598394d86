import { nextTick, reactive, toRaw } from 'vue'
import { isUpToDate } from '@/platform/changes'
import { belongsToOtherAccount, currentAccount } from '@/platform/storage'
import { wasHandled } from '@/platform/errors'
import { formatDateByPattern } from '@/utils/time'
import { failureText } from '../pages/failure-text'
import { idOf, idsOf, mergePage, pageAround, withoutKnown } from './merge-page'
import type { LoadPage } from './read-pages'
import { readPages } from './read-pages'

export interface PagingList<T> {
  /** Deeply reactive. */
  readonly rows: T[]
  /** Number of rows on all pages, if the response contains it. */
  readonly total?: number
  readonly state: 'idle' | 'loading' | 'more' | 'ended' | 'failed'
  /** What the list is loading, or tried to load last. */
  readonly step: 'reload' | 'refresh' | 'next'
  /** The message for the user if the last load failed. */
  readonly failure: string
  /** When the first page was last loaded, as "2026-05-06 08:05:00". */
  readonly updatedAt: string
  /** The rows on the screen may belong to another filter, user or company than the latest request. */
  readonly isOutdated: boolean
  /** Incremented whenever the list has to scroll to its top. */
  readonly scrollToTopCount: number
  /**
   * Loads page 1, after the next update of the view. The rows stay until the response arrives, unless `clear` is set.
   * If the user has chosen another filter (`changed`), the old rows ignore taps meanwhile, and are removed if the request fails.
   */
  reload(options?: { clear?: boolean; changed?: boolean; toTop?: boolean }): Promise<void>
  /**
   * Reloads the rows in place: of a long list only those near the screen, and the others when they come into view. If the list
   * `isOutdated`, page 1 is loaded instead. Joins a reload that has just begun, unless something has changed since.
   */
  refresh(): Promise<void>
  /** Has to be called when other rows have come into view. */
  refreshVisible(): void
  /** Set by the component that shows the rows: the indexes of the first and the last row on or near the screen. */
  visibleRange?: () => [first: number, last: number] | undefined
  clear(): void
  loadNext(): void
  retry(): void
}

/** In ms. A reload that began longer ago isn't joined, because other users may have changed something since. */
const dedupeInterval = 2000

/** `first` is the first page, if it is already loaded; `failed` is the default message for a failure. */
export function createPagingList<T>(load: LoadPage<T>, size: number, first?: readonly T[], failed?: string): PagingList<T> {
  /** Number of loaded pages. After a refresh in place it may be 4.9, if a row was deleted: the next load then completes the fifth page. */
  let loadedPages = first ? 1 : 0
  let hasMore = first !== undefined && first.length >= size
  /** The account whose rows are shown. */
  let account = ''
  /** The ids of the rows that still have to be reloaded. */
  let staleIds = new Set<unknown>()
  /** The latest request. `reloadBegan` is when it began, if a refresh may join it. */
  let request = { controller: new AbortController(), account: '', reloadBegan: -Infinity }
  const waiting: (() => void)[] = []

  const list = reactive({
    rows: [...first ?? []],
    total: undefined,
    state: hasMore ? 'more' : first ? 'ended' : 'idle',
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
      return begin('reload', performance.now())
    },
    refresh() {
      list.isOutdated ||= belongsToOtherAccount(account)
      const isReloading = list.state === 'loading' && request.account === currentAccount() && isUpToDate(request.reloadBegan)
      if (isReloading && performance.now() - request.reloadBegan < dedupeInterval)
        return untilFinished()
      staleIds = idsOf(toRaw(list.rows)) ?? new Set()
      return begin(list.isOutdated ? 'reload' : 'refresh', performance.now())
    },
    refreshVisible() {
      if (!staleIds.size || !['more', 'ended'].includes(list.state))
        return
      const [first, last] = list.visibleRange?.() ?? [0, -1]
      if (toRaw(list.rows).slice(first, last + 1).some(row => staleIds.has(idOf(row))))
        void begin('refresh')
    },
    clear() {
      request.controller.abort()
      loadedPages = 0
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

  /** A new request replaces a pending one. Callers that wait for the old one then wait for the new one. */
  function begin(step: PagingList<T>['step'], reloadBegan = -Infinity): Promise<void> {
    request.controller.abort()
    request = { controller: new AbortController(), account: currentAccount(), reloadBegan }
    list.state = 'loading'
    list.step = step
    void loadPages(step, request.controller.signal)
    return untilFinished()
  }

  const untilFinished = () => new Promise<void>(resolve => waiting.push(resolve))

  function finish(state: PagingList<T>['state'], failure = '') {
    list.state = state
    list.failure = failure
    waiting.splice(0).forEach(resolve => resolve())
  }

  async function loadPages(step: PagingList<T>['step'], signal: AbortSignal) {
    await nextTick()
    if (signal.aborted)
      return
    const part = step === 'refresh' ? visiblePage() : undefined
    const range = part ?? {
      page: step === 'next' ? Math.floor(loadedPages) + 1 : 1,
      count: step === 'refresh' ? Math.max(1, Math.ceil(loadedPages)) : 1,
      size,
    }
    try {
      const { rows, total, more, lastPage } = await readPages(load, range, signal, failed)
      if (signal.aborted)
        return
      if (part) {
        updatePart(rows, (part.page - 1) * part.size, !more)
      }
      else {
        if (step === 'next') {
          list.rows.push(...withoutKnown(rows, toRaw(list.rows).slice(-2 * size)))
        }
        else {
          list.rows = rows
          staleIds.clear()
        }
        loadedPages = lastPage
        hasMore = more
      }
      if (range.page === 1)
        list.updatedAt = formatDateByPattern(new Date())
      list.total = total
      account = request.account
      list.isOutdated = false
      finish(hasMore ? 'more' : 'ended')
    }
    catch (error) {
      if (signal.aborted)
        return
      if (list.isOutdated)
        list.rows = []
      // If the user has already been told the reason, the message `failed` is enough.
      finish('failed', failed && wasHandled(error) ? failed : failureText(error, failed))
    }
  }

  /** The page that contains the visible rows. Undefined if the whole list is reloaded: it has two pages at most, or its rows can't be located. */
  function visiblePage() {
    const { length } = list.rows
    const isFull = length > (loadedPages - 1) * size && length <= (loadedPages + 1) * size
    const sight = loadedPages > 2 && isFull && idsOf(toRaw(list.rows)) ? list.visibleRange?.() : undefined
    return sight && pageAround(...sight, size)
  }

  /** Merges the reloaded rows into the list. `start` is the index of the first one in the back end's list. */
  function updatePart(rows: readonly T[], start: number, isEnd: boolean) {
    hasMore = !isEnd && (hasMore || start + rows.length >= list.rows.length)
    list.rows = mergePage(toRaw(list.rows), rows, start, isEnd)
    loadedPages = list.rows.length / size
    rows.forEach(row => staleIds.delete(idOf(row)))
  }

  return list
}

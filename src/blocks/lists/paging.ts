import { nextTick, reactive, toRaw } from 'vue'
import type { ApiResponse, PageResult } from '@/api/types'
import { isAfterChanges } from '@/platform/changes'
import { belongsToOtherAccount, currentAccount } from '@/platform/storage'
import { wasHandled } from '@/platform/errors'
import { formatDateByPattern } from '@/utils/time'
import { failureText, notLoaded } from '../pages/failure-text'
import { idsOf, mergePage, pageAround } from './reread'

/** The back end's page or its whole list as it came, the rows of a page (fewer than asked end the list), or rows with what is known about more. */
export type PageAnswer<T> = PageResult<T> | ApiResponse<readonly T[] | null | undefined> | readonly T[] | { rows: readonly T[]; total?: number; more?: boolean }

/** Pages count from 1. Once `signal` is aborted nobody waits for the answer, so leave the page's own counts alone. */
export type LoadPage<T> = (page: number, size: number, signal: AbortSignal) => Promise<PageAnswer<T>>

export interface PagingList<T> {
  /** Reactive, also in each row's fields. */
  readonly rows: T[]
  /** On all pages, where the answer says it. */
  readonly total?: number
  readonly state: 'idle' | 'loading' | 'more' | 'ended' | 'failed'
  /** What the list is loading, or failed to load. */
  readonly step: 'reload' | 'refresh' | 'next'
  /** Why the last load failed, in the user's words. */
  readonly failure: string
  /** When it was last read from its start, as "2026-05-06 08:05:00". */
  readonly updatedAt: string
  /** The rows on the screen are not what was asked for last. */
  readonly isOutdated: boolean
  /** Counts how often the list was sent back to its top. */
  readonly scrollToTopCount: number
  /**
   * From page 1, after the view update. The rows stay until the answer comes, unless `clear` is set.
   * When the user has asked for something else (`changed`), they take no taps meanwhile, and go if it fails to come.
   */
  reload(options?: { clear?: boolean; changed?: boolean; toTop?: boolean }): Promise<void>
  /**
   * Fetches what is loaded again, in place: of a long list only what is in sight, the rest when it comes there. A reading that
   * has just begun will do, unless something was changed since.
   */
  refresh(): Promise<void>
  /** To be called when other rows have come into sight. */
  refreshVisible(): void
  /** Whoever shows the rows tells here which of them are on the screen, from the first to the last. */
  visibleRange?: () => [first: number, last: number] | undefined
  clear(): void
  loadNext(): void
  retry(): void
}

/** The other side may have changed something since an older reading began; in ms. */
const dedupeInterval = 2000

/** `first` is the first page, where it is there already, `failed` what a failure says for which the back end gave no reason. */
export function createPagingList<T>(load: LoadPage<T>, size: number, first?: readonly T[], failed?: string): PagingList<T> {
  /** As many as the rows fill, also where the last one isn't full. */
  let loadedPages = first ? 1 : 0
  let nextPage = loadedPages + 1
  let current = new AbortController()
  let waiting: (() => void)[] = []
  /** The rows of a long list that haven't been read again yet, by their ids. */
  let unread = new Set<unknown>()
  let hasMore = first?.length === size
  /** When the reading that is under way began, if it reads again whatever is in sight. */
  let begun = -Infinity
  /** Whose rows they are, and for whom the reading that is under way is. */
  let account = ''
  let asker = ''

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
      begun = performance.now()
      return begin('reload')
    },
    refresh() {
      list.isOutdated ||= belongsToOtherAccount(account)
      const now = performance.now()
      if (asker === currentAccount() && now - begun < dedupeInterval && isAfterChanges(begun))
        return untilRest()
      begun = now
      unread = idsOf(toRaw(list.rows)) ?? new Set()
      return begin(list.isOutdated ? 'reload' : 'refresh')
    },
    refreshVisible() {
      if (unread.size && ['more', 'ended'].includes(list.state) && visibleRows().some(({ id }) => unread.has(id)))
        void begin('refresh')
    },
    clear() {
      current.abort()
      loadedPages = 0
      nextPage = 1
      unread.clear()
      list.rows = []
      list.total = undefined
      rest('idle')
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

  /** The newest load wins; whoever asked for an older one waits for it too. */
  function begin(step: PagingList<T>['step']): Promise<void> {
    current.abort()
    current = new AbortController()
    asker = currentAccount()
    list.state = 'loading'
    list.step = step
    void loadPages(step, current.signal)
    return untilRest()
  }

  const untilRest = () => new Promise<void>(resolve => waiting.push(resolve))

  function rest(state: PagingList<T>['state'], failure = '') {
    begun = -Infinity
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

  /** The page that holds what is on the screen. Nothing for two pages, and for a list whose places can't be told: all of it is read then. */
  function visiblePage() {
    const { length } = list.rows
    const isFull = length > (loadedPages - 1) * size && length <= (loadedPages + 1) * size
    const sight = loadedPages > 2 && isFull && idsOf(toRaw(list.rows)) ? list.visibleRange?.() : undefined
    return sight && pageAround(...sight, size)
  }

  /** What came in meanwhile has moved the rows: some of the next page may stand here already. */
  function unseen(rows: readonly T[]): readonly T[] {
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
      const pages = await Promise.all(Array.from({ length: count }, async (_, place) => {
        const page = first + place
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
        if (merged.length !== before.length || merged.some((row, place) => row !== before[place]))
          list.rows = merged
        rows.forEach(row => unread.delete((row as { id?: unknown }).id))
        loadedPages = Math.ceil(list.rows.length / size)
        nextPage = Math.floor(list.rows.length / size) + 1
      }
      else {
        if (step === 'next')
          list.rows.push(...unseen(rows))
        else
          list.rows = rows
        if (step !== 'next')
          unread.clear()
        hasMore = last < 0
        loadedPages = first + kept.length - 1
        nextPage = loadedPages + 1
      }
      if (first === 1)
        list.updatedAt = formatDateByPattern(new Date())
      list.total = pages[0]!.total
      account = asker
      list.isOutdated = false
      rest(hasMore ? 'more' : 'ended')
    }
    catch (error) {
      if (signal.aborted)
        return
      if (list.isOutdated)
        list.rows = []
      rest('failed', failed && wasHandled(error) ? failed : failureText(error, failed)) // a toast has said why
    }
  }

  return list
}

function readAnswer<T>(answer: PageAnswer<T> | null | undefined, page: number, size: number, failed = notLoaded): { rows: readonly T[]; total?: number; more: boolean } {
  // The back end leaves an empty list out now and then.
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

import { nextTick, reactive } from 'vue'
import type { PageResult } from '@/api/types'
import { formatDateByPattern } from '@/utils/time'
import { failureText } from './failure-text'

/** The rows alone (fewer than asked end the list), the back end's page as it came, or rows with what is known about more. */
export type PageAnswer<T> = PageResult<T> | readonly T[] | { rows: readonly T[]; total?: number; more?: boolean }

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
  /** Counts how often the list was sent back to its top. */
  readonly timesToTop: number
  /**
   * From page 1, after the view update. The rows stay until the answer comes, unless `clear` is set.
   * When the user has asked for something else (`changed`), they also go if it fails to come.
   */
  reload(options?: { clear?: boolean; changed?: boolean; toTop?: boolean }): Promise<void>
  /** Fetches the loaded pages again, in place. */
  refresh(): Promise<void>
  clear(): void
  loadNext(): void
  retry(): void
}

/** `first` is the first page, where it is there already. */
export function createPagingList<T>(load: LoadPage<T>, size: number, first?: readonly T[]): PagingList<T> {
  let loadedPages = first ? 1 : 0
  let current = new AbortController()
  let waiting: (() => void)[] = []
  /** The rows on the screen are not what was asked for last. */
  let isOutdated = false

  const list = reactive({
    rows: [...first ?? []],
    total: undefined,
    state: first ? (first.length < size ? 'ended' : 'more') : 'idle',
    step: 'reload',
    failure: '',
    updatedAt: '',
    timesToTop: 0,
    reload({ clear = false, changed = false, toTop = false } = {}) {
      if (clear)
        list.clear()
      isOutdated ||= changed
      if (toTop)
        list.timesToTop++
      return begin('reload')
    },
    refresh: () => begin('refresh'),
    clear() {
      current.abort()
      loadedPages = 0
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
    list.state = 'loading'
    list.step = step
    void loadPages(step, current.signal)
    return new Promise(resolve => waiting.push(resolve))
  }

  function rest(state: PagingList<T>['state'], failure = '') {
    list.state = state
    list.failure = failure
    const waited = waiting
    waiting = []
    waited.forEach(resolve => resolve())
  }

  async function loadPages(step: PagingList<T>['step'], signal: AbortSignal) {
    await nextTick()
    if (signal.aborted)
      return
    const first = step === 'next' ? loadedPages + 1 : 1
    const count = step === 'refresh' ? Math.max(1, loadedPages) : 1
    try {
      const pages = await Promise.all(Array.from({ length: count }, async (_, place) => {
        const page = first + place
        return readAnswer(await load(page, size, signal), page, size)
      }))
      if (signal.aborted)
        return
      const last = pages.findIndex(page => !page.more)
      const kept = last < 0 ? pages : pages.slice(0, last + 1)
      const rows = kept.flatMap(page => page.rows)
      if (step === 'next')
        list.rows.push(...rows)
      else
        list.rows = rows
      if (step !== 'next')
        list.updatedAt = formatDateByPattern(new Date())
      list.total = pages[0]!.total
      loadedPages = first + kept.length - 1
      isOutdated = false
      rest(last < 0 ? 'more' : 'ended')
    }
    catch (error) {
      if (signal.aborted)
        return
      if (isOutdated)
        list.rows = []
      rest('failed', failureText(error))
    }
  }

  return list
}

function readAnswer<T>(answer: PageAnswer<T> | null | undefined, page: number, size: number): { rows: readonly T[]; total?: number; more: boolean } {
  // The back end leaves an empty list out now and then.
  if (!answer)
    return { rows: [], more: false }
  if ('rows' in answer) {
    const { rows, total, more } = answer
    return { rows, total, more: more ?? (total === undefined ? rows.length >= size : rows.length > 0 && page * size < total) }
  }
  if ('ok' in answer && !answer.ok)
    throw new Error(answer.msg)
  if (!('ok' in answer))
    return { rows: answer, more: answer.length >= size }
  const rows = answer.results ?? []
  return { rows, total: answer.count, more: answer.total_page ? page < answer.total_page : rows.length >= size }
}

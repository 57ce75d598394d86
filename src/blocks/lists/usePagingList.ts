import { onUnmounted } from 'vue'
import { whenOutdated, whenShown } from '@/platform'
import type { PagingList } from './paging'
import { createPagingList } from './paging'
import type { LoadPage } from './read-pages'

export type { PagingList } from './paging'
export type { PageAnswer } from './read-pages'

interface PagingOptions<T> {
  size?: number
  /** "shown" loads the list when the page is shown, "manual" when the page calls `reload`. */
  start?: 'shown' | 'manual'
  /**
   * Whether a loaded list is refreshed when it may be out of date. Use false for lists that rarely change, and "hourly" for
   * goods, whose prices may change overnight: these lists are refreshed only if an hour has passed. After a login or a change of
   * company, every loaded list is refreshed. For "manual" lists, true means the same as false.
   */
  refresh?: boolean | 'hourly'
  /** The first page, if it is already loaded. */
  first?: readonly T[]
  /** Default message for a failure, such as "优惠券获取失败". */
  failed?: string
}

/**
 * A list that is loaded page by page, to be shown by `<PagingList :list>`. By default it loads as soon as its page is shown, and
 * refreshes its rows when they may be out of date.
 */
export function usePagingList<T>(load: LoadPage<T>, { size = 10, start = 'shown', refresh = true, first, failed }: PagingOptions<T> = {}): PagingList<T> {
  let isOver = false
  const list = createPagingList<T>(async (...page) => isOver ? [] : load(...page), size, first, failed)
  onUnmounted(() => {
    isOver = true // a request that is still pending may reload the list afterwards
    list.clear()
  })
  const startsItself = start === 'shown'
  let readAt = Date.now()
  whenOutdated(({ accountChanged }) => {
    const isOld = refresh === 'hourly' ? Date.now() - readAt > 3_600_000 : refresh && startsItself
    const isDue = accountChanged || isOld || (startsItself && list.state === 'failed')
    if (!isDue || (!startsItself && list.state === 'idle'))
      return
    readAt = Date.now()
    void list.refresh()
  })
  if (startsItself) {
    const stop = whenShown(() => {
      stop()
      if (list.state === 'idle')
        void list.reload()
    })
  }
  return list
}

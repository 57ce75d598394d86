import { onUnmounted } from 'vue'
import { whenOutdated, whenShown } from '@/platform'
import type { LoadPage, PagingList } from './paging'
import { createPagingList } from './paging'

export type { LoadPage, PageAnswer, PagingList } from './paging'

interface PagingOptions<T> {
  size?: number
  /** "manual" begins by the page's own word, and is read again by it, or hourly, or for another reader. */
  start?: 'shown' | 'manual'
  /**
   * False for what everybody sees and grows long: it is read once, and again when the user pulls it, or after a login or a change of company.
   * "hourly" for goods among it: their prices change in the morning, and a page may stay open overnight.
   */
  again?: boolean | 'hourly'
  /** The first page, where it is there already. */
  first?: readonly T[]
  /** What a failure says for which the back end gave no reason, as "优惠券获取失败". */
  failed?: string
}

/**
 * Rows that come page by page; `<PagingList :list>` shows them. Loads page 1 as soon as its page is shown, and reads the
 * loaded pages again in place when they may be out of date.
 */
export function usePagingList<T>(load: LoadPage<T>, { size = 10, start = 'shown', again = true, first, failed }: PagingOptions<T> = {}): PagingList<T> {
  let isOver = false
  const list = createPagingList<T>(async (...page) => isOver ? [] : load(...page), size, first, failed)
  onUnmounted(() => {
    isOver = true // what was sent before may still want to read it again
    list.clear()
  })
  const startsItself = start === 'shown'
  let readAt = Date.now()
  whenOutdated((isOther) => {
    const isOld = again === 'hourly' ? Date.now() - readAt > 3_600_000 : again && startsItself
    const isDue = isOther || isOld || (startsItself && list.state === 'failed')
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

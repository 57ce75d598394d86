import { onUnmounted } from 'vue'
import { whenShown } from '@/platform'
import type { LoadPage, PagingList } from './paging'
import { createPagingList } from './paging'

export type { LoadPage, PageAnswer, PagingList } from './paging'

/** Rows that come page by page; `<PagingList :list>` shows them. Loads page 1 as soon as its page is shown, unless `start` is "manual". */
export function usePagingList<T>(load: LoadPage<T>, options: { size?: number; start?: 'shown' | 'manual' } = {}): PagingList<T> {
  const list = createPagingList(load, options.size ?? 10)
  onUnmounted(list.clear)
  if (options.start !== 'manual') {
    const stop = whenShown(() => {
      stop()
      if (list.state === 'idle')
        void list.reload()
    })
  }
  return list
}

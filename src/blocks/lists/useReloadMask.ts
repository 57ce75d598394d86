import { watch } from 'vue'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import type { PagingList } from './paging'

/** Shows the loading bar, with `text` for screen readers, if reloading a list takes a while. The page can be used meanwhile. */
export function useReloadMask<T>(list: PagingList<T>, text: string): void {
  const { showLoading, hideLoading } = useDelayedLoading(text)
  watch(() => list.state === 'loading' && list.step === 'reload', isLoading => isLoading ? showLoading() : hideLoading())
}

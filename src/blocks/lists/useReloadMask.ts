import { watch } from 'vue'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import type { PagingList } from './paging'

/** Shows the loading bar, with `text` for screen readers, while a list reloads. The old rows stay visible, and the page can be used meanwhile. */
export function useReloadMask<T>(list: PagingList<T>, text: string): void {
  const { showLoading, hideLoading } = useDelayedLoading(text)
  watch(() => list.state === 'loading' && list.step === 'reload', isLoading => isLoading ? showLoading() : hideLoading())
}

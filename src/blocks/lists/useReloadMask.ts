import { watch } from 'vue'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import type { PagingList } from './paging'

/** Says over the old rows that new ones are on their way, without keeping the user from anything. */
export function useReloadMask<T>(list: PagingList<T>, text: string): void {
  const { showLoading, hideLoading } = useDelayedLoading(text)
  watch(() => list.state === 'loading' && list.step === 'reload', isLoading => isLoading ? showLoading() : hideLoading())
}

import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import { markFirstContent } from '@/app/startup/first-content'
import type { PagingList } from '@/blocks/lists/usePagingList'
import { nextPaint, useTimers } from '@/platform'

const timeout = 4000

/**
 * True once the first goods are on the screen or can't be loaded, after 4 seconds at the latest. Less important parts of the page
 * wait for this, so that they don't take processor time and bandwidth from the goods.
 */
export function useFeedReady(list: PagingList<unknown>): Readonly<Ref<boolean>> {
  const isReady = ref(false)
  const show = () => {
    isReady.value = true
    markFirstContent()
  }
  useTimers().after(timeout, show)
  watch(() => list.state, (state) => {
    if (state !== 'idle' && state !== 'loading')
      void nextPaint().then(show)
  }, { flush: 'post', immediate: true })
  return isReady
}

import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import { markFirstContent } from '@/app/startup/first-content'
import type { PagingList } from '@/blocks/lists/usePagingList'
import { nextPaint, useTimers } from '@/platform'

const timeout = 4000

/**
 * True once the first goods have been painted, or are not to be had. What nobody looks for before them waits until
 * then: it would take the phone's time, and the line, from them.
 */
export function useFeedReady(list: PagingList<unknown>): Readonly<Ref<boolean>> {
  const areShown = ref(false)
  const show = () => {
    areShown.value = true
    markFirstContent()
  }
  useTimers().after(timeout, show)
  watch(() => list.state, (state) => {
    if (state !== 'idle' && state !== 'loading')
      void nextPaint().then(show)
  }, { flush: 'post', immediate: true })
  return areShown
}

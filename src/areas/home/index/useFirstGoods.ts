import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import { endRush } from '@/app/startup/rush'
import type { PagingList } from '@/blocks/lists/usePagingList'
import { nextPicture, useTimers } from '@/platform'

const longestWait = 4000

/**
 * True once the first goods have been painted, or are not to be had. What nobody looks for before them waits until
 * then: it would take the phone's time, and the line, from them.
 */
export function useFirstGoods(list: PagingList<unknown>): Readonly<Ref<boolean>> {
  const areShown = ref(false)
  const show = () => {
    areShown.value = true
    endRush()
  }
  useTimers().after(longestWait, show)
  watch(() => list.state, (state) => {
    if (state !== 'idle' && state !== 'loading')
      void nextPicture().then(show)
  }, { flush: 'post', immediate: true })
  return areShown
}

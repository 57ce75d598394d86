import { ref, watch } from 'vue'
import { HandledError, usePage, whenBackPressed, withLoadingBar } from '@/platform'
import { goBackOrHome } from '@/utils/navigation'

/** The steps of a page that blends coal: back leads from one to the one before, and from the first out of the page. */
export function useSteps(isReadOnly: () => boolean = () => false) {
  const page = usePage()
  const step = ref(1)
  watch(step, () => page.scrollTo(0), { flush: 'post' })

  let giveUp: (() => void) | undefined
  const isBlending = ref(false)

  function goBack(): boolean {
    if (isReadOnly() || (step.value === 1 && !giveUp))
      return false
    if (giveUp)
      giveUp()
    else
      step.value--
    return true
  }
  whenBackPressed(goBack)

  return {
    step,
    /** What is blended now stays as it is. */
    isBlending,
    /** For the arrow of the title bar. */
    back: () => void (goBack() || goBackOrHome()),
    /** The way back gives the work up, and what still comes of it counts for nothing. */
    async blend<T>(work: () => Promise<T>): Promise<T> {
      const givenUp = new Promise<never>((_, reject) => giveUp = () => reject(new HandledError('Given up')))
      isBlending.value = true
      try {
        return await withLoadingBar(Promise.race([work(), givenUp]))
      }
      finally {
        giveUp = undefined
        isBlending.value = false
      }
    },
  }
}

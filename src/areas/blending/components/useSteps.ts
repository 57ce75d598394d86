import { ref, watch } from 'vue'
import { HandledError, usePage, whenBackPressed, withLoadingBar } from '@/platform'
import { goBackOrHome } from '@/utils/navigation'

/**
 * The steps of a blending page. Going back usually leads to the previous step. On the first step and on read-only pages, it
 * closes the page.
 */
export function useSteps(isReadOnly: () => boolean = () => false) {
  const page = usePage()
  const step = ref(1)
  watch(step, () => page.scrollTo(0), { flush: 'post' })

  let cancel: (() => void) | undefined
  const isBlending = ref(false)

  function goBack(): boolean {
    if (isReadOnly() || (step.value === 1 && !cancel))
      return false
    if (cancel)
      cancel()
    else
      step.value--
    return true
  }
  whenBackPressed(goBack)

  return {
    step,
    /** True while a blend is being calculated. Its values can't be changed then. */
    isBlending,
    /** For the arrow of the title bar. */
    back: () => void (goBack() || goBackOrHome()),
    /** Runs a calculation. If the user goes back before it has finished, it is cancelled and its result is ignored. */
    async blend<T>(work: () => Promise<T>): Promise<T> {
      const cancelled = new Promise<never>((_, reject) => cancel = () => reject(new HandledError('Cancelled')))
      isBlending.value = true
      try {
        return await withLoadingBar(Promise.race([work(), cancelled]))
      }
      finally {
        cancel = undefined
        isBlending.value = false
      }
    },
  }
}

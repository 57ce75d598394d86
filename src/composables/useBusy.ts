import type { Ref } from 'vue'
import { getCurrentInstance, inject, readonly, ref } from 'vue'
import { invalidateData } from '@/platform/changes'
import { pageKey } from '@/platform/page-context'
import { blockDoubleTap, recentTap } from '@/platform/taps'

export interface Busy {
  readonly busy: Readonly<Ref<boolean>>
  /** Runs `work` unless an earlier run is still under way; then it does nothing and answers nothing. */
  run<T>(work: () => T | Promise<T>): Promise<T | undefined>
}

/**
 * One run at a time, so that a second tap sends nothing twice. Whatever came of it, the page then reads again what it
 * shows (`whenOutdated`): a refusal may mean that somebody else was quicker. The tapped spot rests until a double tap is over.
 * `reads`: nothing is changed, so what the page shows stays true.
 */
export function useBusy({ reads = false } = {}): Busy {
  const busy = ref(false)
  const page = getCurrentInstance() ? inject(pageKey, undefined) : undefined
  return {
    busy: readonly(busy),
    async run(work) {
      if (busy.value)
        return undefined
      busy.value = true
      const tap = recentTap()
      try {
        return await work()
      }
      finally {
        busy.value = false
        blockDoubleTap(tap)
        if (!reads)
          invalidateData(page)
      }
    },
  }
}

import type { Ref } from 'vue'
import { getCurrentInstance, inject, readonly, ref } from 'vue'
import { invalidateData } from '@/platform/changes'
import { pageKey } from '@/platform/page-context'
import { blockDoubleTap, recentTap } from '@/platform/taps'

export interface Busy {
  readonly busy: Readonly<Ref<boolean>>
  /** Runs `work`, unless an earlier run is still under way: then it does nothing and returns undefined. */
  run<T>(work: () => T | Promise<T>): Promise<T | undefined>
}

/**
 * Allows one run at a time, so that a second tap doesn't send anything twice. Afterwards the page loads its data again
 * (`whenOutdated`), also after a refusal, which may mean that somebody else was faster. The tapped spot takes no taps until a
 * double tap would be over.
 * `readOnly`: for work that changes nothing, after which the page needn't load its data again.
 */
export function useBusy({ readOnly = false } = {}): Busy {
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
        if (!readOnly)
          invalidateData(page)
      }
    },
  }
}

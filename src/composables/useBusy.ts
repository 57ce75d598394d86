import type { Ref } from 'vue'
import { readonly, ref } from 'vue'

export interface Busy {
  readonly busy: Readonly<Ref<boolean>>
  /** Runs `work` unless an earlier run is still under way; then it does nothing and answers nothing. */
  run<T>(work: () => T | Promise<T>): Promise<T | undefined>
}

/** One run at a time, so that a second tap sends nothing twice. */
export function useBusy(): Busy {
  const busy = ref(false)
  return {
    busy: readonly(busy),
    async run(work) {
      if (busy.value)
        return undefined
      busy.value = true
      try {
        return await work()
      }
      finally {
        busy.value = false
      }
    },
  }
}

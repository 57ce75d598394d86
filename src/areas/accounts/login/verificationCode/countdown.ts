import type { Ref } from 'vue'
import { ref } from 'vue'
import { useTimers } from '@/platform'

/** The seconds until another code may be asked for. Ticks are skipped in a pocket, and the phone's clock may be set anew meanwhile. */
export function useRetryTime(retryAfter: string | undefined): Readonly<Ref<number>> {
  const seconds = Number(retryAfter) > 0 ? Math.ceil(Number(retryAfter)) : 60
  const end = performance.now() + seconds * 1000
  const time = ref(seconds)
  const stop = useTimers().every(1000, () => {
    time.value = Math.max(0, Math.round((end - performance.now()) / 1000))
    if (!time.value)
      stop()
  })
  return time
}

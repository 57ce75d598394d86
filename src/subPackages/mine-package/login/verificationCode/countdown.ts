import type { Ref } from 'vue'
import { ref } from 'vue'
import { useTimers } from '@/platform'

/** The seconds until another code may be asked for. By the clock, since a phone in the pocket skips ticks. */
export function useRetryTime(retryAfter: string | undefined): Readonly<Ref<number>> {
  const seconds = Number(retryAfter) > 0 ? Math.ceil(Number(retryAfter)) : 60
  const end = Date.now() + seconds * 1000
  const time = ref(seconds)
  const stop = useTimers().every(1000, () => {
    time.value = Math.max(0, Math.round((end - Date.now()) / 1000))
    if (!time.value)
      stop()
  })
  return time
}

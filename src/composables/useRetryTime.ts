import { readonly, ref } from 'vue'
import { useTimers } from '@/platform'

/** The seconds until another code may be asked for. Ticks are skipped in a pocket, and the phone's clock may be set anew meanwhile. */
export function useRetryTime() {
  const { every } = useTimers()
  const time = ref(0)
  let stop = () => {}

  function start(seconds = 60) {
    stop()
    time.value = seconds
    const end = performance.now() + seconds * 1000
    stop = every(1000, () => {
      time.value = Math.max(0, Math.round((end - performance.now()) / 1000))
      if (!time.value)
        stop()
    })
  }
  return { time: readonly(time), start }
}

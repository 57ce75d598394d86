import { readonly, ref } from 'vue'
import { useTimers } from '@/platform'

/** The seconds until another code may be asked for. They pass in a pocket too, where nothing ticks, and when the phone's clock is set back. */
export function useRetryTime() {
  const { every } = useTimers()
  const time = ref(0)
  let stop = () => {}

  function start(seconds = 60) {
    stop()
    time.value = seconds
    const end = Date.now() + seconds * 1000
    stop = every(1000, () => {
      time.value = Math.max(0, Math.min(time.value - 1, Math.round((end - Date.now()) / 1000)))
      if (!time.value)
        stop()
    })
  }
  return { time: readonly(time), start }
}

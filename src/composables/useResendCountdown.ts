import { readonly, ref } from 'vue'
import { useTimers } from '@/platform'

/**
 * The seconds until another code can be requested. They are also right when timers have stopped because the phone was asleep, and
 * when its clock was set back.
 */
export function useResendCountdown() {
  const { every } = useTimers()
  const time = ref(0)
  let stop = () => {}

  function start(seconds = 60) {
    stop()
    time.value = seconds
    const begun = [Date.now(), performance.now()] as const
    stop = every(1000, () => {
      const passed = Math.max(Date.now() - begun[0], performance.now() - begun[1])
      time.value = Math.max(0, Math.round(seconds - passed / 1000))
      if (!time.value)
        stop()
    })
  }
  return { time: readonly(time), start }
}

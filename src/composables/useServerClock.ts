import { ref } from 'vue'
import type { Stop } from '@/platform'
import { useTimers, whenHidden, whenShown } from '@/platform'
import { parseDateValue } from '@/utils/time'

/** From the first `set` on, `now` is the back end's time in milliseconds, updated every second while the page is shown. */
export function useServerClock() {
  const now = ref(Date.now())
  /**
   * How far the back end's clock is ahead of the phone's, in ms. The time is calculated from the phone's clock, since timers stop
   * while the phone is asleep.
   */
  let ahead: number | undefined

  const { every } = useTimers()
  let stop: Stop | undefined

  function run() {
    stop?.()
    if (ahead === undefined)
      return
    const tick = () => now.value = Date.now() + ahead!
    tick()
    stop = every(1000, tick)
  }
  whenShown(run)
  whenHidden(() => stop?.())

  return {
    now,
    /** Sets the clock to the time in a response. */
    set(text: unknown) {
      ahead = (parseDateValue(text)?.getTime() ?? now.value) - Date.now()
      run()
    },
  }
}

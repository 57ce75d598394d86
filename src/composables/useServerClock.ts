import { ref } from 'vue'
import type { Stop } from '@/platform'
import { useTimers, whenHidden, whenShown } from '@/platform'
import { parseDateValue } from '@/utils/time'

/** The back end's time in milliseconds, which goes on second by second while the page is shown. */
export function useServerClock() {
  const now = ref(Date.now())
  /** Before the phone's clock, by which it counts, since a phone in the pocket skips ticks. */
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
    /** Sets it by what an answer says. */
    set(text: unknown) {
      ahead = (parseDateValue(text)?.getTime() ?? now.value) - Date.now()
      run()
    },
  }
}

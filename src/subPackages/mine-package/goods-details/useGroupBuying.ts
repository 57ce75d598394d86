import { ref, shallowRef } from 'vue'
import { goodsApi } from '@/api/goods'
import type { PlatformActivityGoods } from '@/api/records/goods'
import type { Stop } from '@/platform'
import { useTimers, whenHidden } from '@/platform'
import { parseDateValue } from '@/utils/time'

/** The activity that led to the goods. Its price comes and goes with the back end's clock, while the page is open. */
export function useGroupBuying(activityId?: string) {
  const groupActivity = shallowRef<PlatformActivityGoods>()
  const serverNow = ref(Date.now())

  const { every } = useTimers()
  let stopClock: Stop | undefined
  whenHidden(() => stopClock?.())

  /** Counts by the phone's clock, since a phone in the pocket skips ticks. */
  function startClock(now: number) {
    const ahead = now - Date.now()
    stopClock?.()
    serverNow.value = now
    stopClock = every(1000, () => serverNow.value = Date.now() + ahead)
  }

  async function load() {
    if (!activityId)
      return
    const { ok, data, msg } = await goodsApi.getPlatformActivityGoods()
    const found = ok && data?.find(({ id }) => String(id) === activityId)
    if (!found)
      return
    groupActivity.value = found
    startClock(parseDateValue(msg)?.getTime() ?? serverNow.value)
  }

  return { activityId, groupActivity, serverNow, load }
}

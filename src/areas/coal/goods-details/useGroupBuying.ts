import { ref, shallowRef } from 'vue'
import { goodsApi } from '@/api/goods'
import type { PlatformActivityGoods } from '@/api/records/goods'
import { useServerClock } from '@/composables/useServerClock'

/** The activity that led to the goods. Its price comes and goes with the back end's clock, while the page is open. */
export function useGroupBuying(activityId?: string) {
  const groupActivity = shallowRef<PlatformActivityGoods>()
  /** Nobody knows yet what the goods cost. */
  const isPriceComing = ref(Boolean(activityId))
  const clock = useServerClock()

  async function load() {
    if (!activityId)
      return
    try {
      const { ok, data, msg } = await goodsApi.getPlatformActivityGoods()
      const found = ok && data?.find(({ id }) => String(id) === activityId)
      if (!found)
        return
      groupActivity.value = found
      clock.set(msg)
    }
    finally {
      isPriceComing.value = false
    }
  }

  return { activityId, groupActivity, isPriceComing, serverNow: clock.now, load }
}

import { ref, shallowRef } from 'vue'
import type { PlatformActivityGoods } from '@/api/records/goods'
import { useServerClock } from '@/composables/useServerClock'
import { findGroupOffer } from '@/utils/buying/group-offer'

/** The activity that led to the goods. Its price comes and goes with the back end's clock, while the page is open. */
export function useGroupBuying(activityId?: string) {
  const groupActivity = shallowRef<PlatformActivityGoods>()
  /** Nobody knows yet what the goods cost. */
  const isPriceLoading = ref(Boolean(activityId))
  const clock = useServerClock()

  async function load() {
    if (!activityId)
      return
    try {
      const { offer, time } = await findGroupOffer(activityId)
      if (!offer)
        return
      groupActivity.value = offer
      clock.set(time)
    }
    finally {
      isPriceLoading.value = false
    }
  }

  return { activityId, groupActivity, isPriceLoading, serverNow: clock.now, load }
}

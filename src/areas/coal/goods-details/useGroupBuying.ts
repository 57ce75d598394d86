import { ref, shallowRef } from 'vue'
import type { PlatformActivityGoods } from '@/api/records/goods'
import { useServerClock } from '@/composables/useServerClock'
import { findGroupOffer } from '@/utils/buying/group-offer'

/**
 * The group-buying activity from which the goods were opened. Its price starts and ends by the back end's clock, even while the
 * page is open.
 */
export function useGroupBuying(activityId?: string) {
  const groupActivity = shallowRef<PlatformActivityGoods>()
  /** True while the activity is loading for the first time. */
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

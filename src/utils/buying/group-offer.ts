import { goodsApi } from '@/api/goods'
import { TimeoutError } from '@/api/request-transport'
import type { PlatformActivityGoods } from '@/api/records/goods'

/**
 * A group-buying offer, if it still exists, and the back end's time. Without the offer the user would see the normal price, so the
 * request is repeated after a failure. It isn't repeated after a timeout: then the user has already waited for a minute.
 */
export async function findGroupOffer(activityId: string, triesLeft = 2): Promise<{ offer?: PlatformActivityGoods; time?: string }> {
  try {
    const { ok, data, msg } = await goodsApi.getPlatformActivityGoods()
    if (!ok)
      throw new Error(msg)
    return { offer: data?.find(({ id }) => String(id) === activityId), time: msg }
  }
  catch (error) {
    if (!triesLeft || error instanceof TimeoutError)
      throw error
    return findGroupOffer(activityId, triesLeft - 1)
  }
}

import { goodsApi } from '@/api/goods'
import type { PlatformActivityGoods } from '@/api/records/goods'

/**
 * What a group buys together, if it still does, and the back end's time. Who came for it would else see what everybody pays, so
 * it's asked for again when no answer comes.
 */
export async function findGroupOffer(activityId: string, triesLeft = 2): Promise<{ offer?: PlatformActivityGoods; time?: string }> {
  try {
    const { ok, data, msg } = await goodsApi.getPlatformActivityGoods()
    if (!ok)
      throw new Error(msg)
    return { offer: data?.find(({ id }) => String(id) === activityId), time: msg }
  }
  catch (error) {
    if (!triesLeft)
      throw error
    return findGroupOffer(activityId, triesLeft - 1)
  }
}

import { goodsApi } from '@/api/goods'
import { TimeoutError } from '@/api/request-transport'
import type { PlatformActivityGoods } from '@/api/records/goods'

/**
 * What a group buys together, if it still does, and the back end's time. Who came for it would else see what everybody pays, so
 * it's asked for again after a failure; who has waited a minute for an answer doesn't wait for another one.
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

import type { Id } from '@/api/types'
import { sensorsTrack } from '@/analytics/useSensors'

/** Records in the analytics what the user does on the detail page. */
export const trackGoods = (event: string, storage: { id?: Id; sku_id?: Id; sku_name?: string }, category = 'click'): void =>
  void sensorsTrack(event, { storage: JSON.stringify(storage) }, { category })

import type { GoodsItem } from '@/api/records/goods'
import type { Id } from '@/api/types'
import { openPage } from '@/platform'
import { addQuery } from '@/utils/url'
import { appendSearchContext, trackResultClick } from '@/analytics/useSearchSensors'

/** The search that found a result, and the result's position. */
export interface ResultPlace { search_session_id?: string; result_type?: string; position?: number }

/** Opens a page. If `place` names a search, the page gets the id of that search, and the tap is recorded. */
export function openResult(address: string, result: { id: Id; title: string }, place?: ResultPlace | null): Promise<boolean> {
  if (!place?.search_session_id)
    return openPage(address)
  const target_url = appendSearchContext(address, { search_session_id: place.search_session_id, source_result_id: result.id })
  void trackResultClick({ ...place, result_id: result.id, result_title: result.title, target_url })
  return openPage(target_url)
}

/** The product that `openGoods` was last called with, until the detail page takes it. */
let tapped: Partial<GoodsItem> | undefined

/** Opens the detail page of a product, if the product has an id. */
export async function openGoods(goods: Partial<GoodsItem>, place?: ResultPlace | null): Promise<void> {
  const { id, goods_show_name, show_name } = tapped = goods
  if (id)
    await openResult(addQuery('/subPackages/mine-package/goods-details/goods-details', { id }), { id, title: goods_show_name || show_name || '' }, place)
}

const isComplete = (goods: Partial<GoodsItem>): goods is GoodsItem => Boolean(goods.id && goods.goods_show_name && goods.product_type)

/**
 * The tapped product, which the detail page shows until the back end has responded. Returned only once, and only if its name,
 * kind and price are known.
 */
export function takeTappedGoods(id?: string): GoodsItem | undefined {
  const goods = tapped
  tapped = undefined
  return goods && isComplete(goods) && goods.goods_price !== undefined && String(goods.id) === id ? goods : undefined
}

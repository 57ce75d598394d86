import type { GoodsItem } from '@/api/records/goods'
import type { Id } from '@/api/types'
import { openPage } from '@/platform'
import { addQuery } from '@/utils/url'
import { appendSearchContext, trackResultClick } from '@/analytics/useSearchSensors'

/** Which search found a result, and where it stands among its like. */
export interface ResultPlace { search_session_id?: string; result_type?: string; position?: number }

/** Opens a page from a list. When a search made the list, the page is told which, and the tap is recorded. */
export function openResult(address: string, result: { id: Id; title: string }, place?: ResultPlace | null): Promise<boolean> {
  if (!place?.search_session_id)
    return openPage(address)
  const target_url = appendSearchContext(address, { search_session_id: place.search_session_id, source_result_id: result.id })
  void trackResultClick({ ...place, result_id: result.id, result_title: result.title, target_url })
  return openPage(target_url)
}

/** The goods that was tapped last, as its list knows it. */
let tapped: Partial<GoodsItem> | undefined

/** Every goods in a list leads to its detail page. One without an id leads nowhere. */
export async function openGoods(goods: Partial<GoodsItem>, place?: ResultPlace | null): Promise<void> {
  const { id, goods_show_name, show_name } = tapped = goods
  if (id)
    await openResult(addQuery('/subPackages/mine-package/goods-details/goods-details', { id }), { id, title: goods_show_name || show_name || '' }, place)
}

/** What the detail page can show before the back end has answered, handed out once. Nothing where the list had no price. */
export function takeTappedGoods(id?: string): GoodsItem | undefined {
  const goods = tapped
  tapped = undefined
  return goods?.goods_price !== undefined && String(goods.id) === id ? goods as GoodsItem : undefined
}

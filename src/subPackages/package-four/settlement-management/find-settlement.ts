/*
 * Tells whether a wished settlement already exists among those of the same seller and buyer at
 * 待确认. The page query narrows the candidates, the price narrows them further, and `bills` then
 * compares the loads in the detail.
 */
import { bulkTradeApi } from '@/api/bulk-trade'
import type { BulkSettlementDetail, SettlementWish } from '@/api/records/bulk-trade'
import type { Id } from '@/api/types'
import { pageRows } from '@/utils/page-rows'
import { unwrapOkData } from '@/utils/request-guards'

/**
 * Text makes ids comparable whatever their type: [10, 2] and ['2', '10'] both give '10,2'. `map`
 * copies, so the caller's order stays.
 */
const sorted = (ids: readonly Id[]) => ids.map(String).sort().join()

/** A settlement is known by its loads: no other one can have them. */
export const bills = ({ bulkSettlement, detailed }: BulkSettlementDetail, { ids, seller_trade_actual_price }: SettlementWish): boolean =>
  sorted(detailed.map(({ id }) => id)) === sorted(ids) && Number(bulkSettlement.seller_trade_actual_price) === seller_trade_actual_price

export async function findSettlementOf(wish: SettlementWish): Promise<boolean> {
  const groups = await pageRows(bulkTradeApi.getSellerSettlementPage({
    page: 1,
    size: 100,
    param: [{ field: 'org_id', value: wish.seller_org_id }, { field: 'confirm_status', value: '待确认' }, { field: 'buyer_org_id', value: wish.buyer_org_id }],
  }))
  for (const { id, seller_trade_actual_price } of groups.flatMap(({ settlement }) => settlement)) {
    // The price is compared first, so that a detail is requested only for candidates that can
    // match; the first match ends the search.
    if (Number(seller_trade_actual_price) === wish.seller_trade_actual_price && bills(unwrapOkData(await bulkTradeApi.getSettlementDetail({ id })), wish))
      return true
  }
  return false
}

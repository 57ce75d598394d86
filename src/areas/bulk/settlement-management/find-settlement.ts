import { bulkTradeApi } from '@/api/bulk-trade'
import type { BulkSettlementDetail, SettlementWish } from '@/api/records/bulk-trade'
import type { ApiResponse, Id } from '@/api/types'
import { RefusalError } from '@/platform/errors'
import { pageRows } from '@/utils/page-rows'

/** If the back end returns only loads, the settlement doesn't exist. */
export async function readSettlement(id: Id): Promise<ApiResponse<BulkSettlementDetail | undefined>> {
  const answer = await bulkTradeApi.getSettlementDetail({ id })
  const { bulkSettlement, detailed = [] }: Partial<BulkSettlementDetail> = answer.data ?? {}
  return { ...answer, data: bulkSettlement && { bulkSettlement, detailed } }
}

/** Like `readSettlement`, but throws an error if the settlement doesn't exist or can't be read. */
export async function findSettlement(id: Id): Promise<BulkSettlementDetail> {
  const { ok, msg, data } = await readSettlement(id)
  if (!ok || !data)
    throw new RefusalError(ok ? '结算单不存在' : msg)
  return data
}

const sorted = (ids: readonly Id[]) => ids.map(String).sort().join()

/** Whether a settlement is the one that was sent: it has the same loads and the same amount. */
export const bills = ({ bulkSettlement, detailed }: BulkSettlementDetail, { ids, seller_trade_actual_price }: SettlementWish): boolean =>
  sorted(detailed.map(({ id }) => id)) === sorted(ids) && Number(bulkSettlement.seller_trade_actual_price) === seller_trade_actual_price

export async function findSettlementOf(payload: SettlementWish): Promise<boolean> {
  const groups = await pageRows(bulkTradeApi.getSellerSettlementPage({
    page: 1,
    size: 100,
    param: [{ field: 'org_id', value: payload.seller_org_id }, { field: 'confirm_status', value: '待确认' }, { field: 'buyer_org_id', value: payload.buyer_org_id }],
  }))
  for (const { id, seller_trade_actual_price } of groups.flatMap(({ settlement }) => settlement)) {
    if (Number(seller_trade_actual_price) === payload.seller_trade_actual_price && bills(await findSettlement(id), payload))
      return true
  }
  return false
}

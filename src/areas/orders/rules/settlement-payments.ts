import { newestFirst } from '@/api/query'
import type { SalePaymentRecord } from '@/api/records/settlements'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { pageRows } from '@/utils/page-rows'

/** The latest payments by which a company has settled its orders. */
export const readPayments = (buyer_org_id: Id): Promise<SalePaymentRecord[]> => pageRows(saleOrderApi.getSalePaymentRecordsPage({
  page: 1,
  size: 10,
  param: [{ field: 'buyer_org_id', value: buyer_org_id }],
  sort: newestFirst,
}))

/** Whether a company has unpaid settlements with this seller. */
export async function isAnythingDue(buyer_org_id: Id, seller_org_id: Id): Promise<boolean> {
  const due = await pageRows(saleOrderApi.getBuySaleSettlementPage({ page: 1, size: 100, param: [{ field: 'buyer_org_id', value: buyer_org_id }], sort: newestFirst }))
  return due.some(one => String(one.seller_org_id) === String(seller_org_id))
}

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

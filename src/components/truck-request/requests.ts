import { newestFirst, oneOf } from '@/api/query'
import type { TransportOrder, TransportOrderStatus } from '@/api/records/trucking'
import { transportOrderApi } from '@/api/transport-order'
import type { FilterEntry, Id, PageQuery } from '@/api/types'
import { companyId } from '@/composables/useUser'
import { pageRows } from '@/utils/page-rows'

/** The query for the current company's requests with one of these states, the newest first. */
export const ownRequests = (page: number, size: number, statuses: readonly TransportOrderStatus[], more: FilterEntry[] = []): PageQuery => ({
  page,
  size,
  param: [
    ...oneOf('transport_status', statuses, '='),
    { field: 'seller_org_id', operation: '=', value: companyId() },
    ...more,
  ],
  sort: newestFirst,
})

/** The current state of a truck request. */
export const readRequest = async (id: Id): Promise<TransportOrder | undefined> =>
  (await pageRows(transportOrderApi.getTransportOrderAndTraffic({ page: 1, size: 1, param: [{ field: 'id', value: id }], sort: [] })))[0]

import { freightNetworkApi } from '@/api/freight-network'
import { newestFirst } from '@/api/query'
import type { TransportOrder } from '@/api/records/trucking'
import type { Id } from '@/api/types'
import { pageRows } from '@/utils/page-rows'

/** Reads the current state of a load. Throws an error if the list doesn't contain it. */
export async function readSource(id: Id): Promise<TransportOrder> {
  const rows = await pageRows(freightNetworkApi.getZurSourcePage({ page: 1, size: 10, sort: newestFirst, param: [{ field: 'id', operation: '=', value: id }] }))
  const source = rows.find(row => String(row.id) === String(id))
  if (!source)
    throw new Error('The load isn\'t listed')
  return source
}

import { newestFirst } from '@/api/query'
import type { TransportTraffic } from '@/api/records/trucking'
import type { Id, PageQuery } from '@/api/types'

/** The trips of one request for lorries; some words of a plate narrow them. */
export const tripsQuery = (page: number, size: number, request: Id | undefined, plate: string): PageQuery => ({
  page,
  size,
  param: [
    { field: 'transport_order_id', operation: '=', value: request },
    ...plate ? [{ field: 'vehicle_plate_num', operation: '%' as const, value: plate }] : [],
  ],
  sort: newestFirst,
})

/** Those that have brought their load. A whole page may still be on the road: then the next one is read, or the list would seem to be empty. */
export const arrivedOf = <Trip extends Pick<TransportTraffic, 'traffic_status'>>(trips: readonly Trip[], size: number) => ({
  rows: trips.filter(({ traffic_status }) => traffic_status === '已完成'),
  more: trips.length === size,
})

import { newestFirst } from '@/api/query'
import type { TransportTraffic } from '@/api/records/trucking'
import type { Id, PageQuery } from '@/api/types'

/** Query for the trips of a truck request, optionally filtered by a part of the plate number. */
export const tripsQuery = (page: number, size: number, request: Id | undefined, plate: string): PageQuery => ({
  page,
  size,
  param: [
    { field: 'transport_order_id', operation: '=', value: request },
    ...plate ? [{ field: 'vehicle_plate_num', operation: '%' as const, value: plate }] : [],
  ],
  sort: newestFirst,
})

/**
 * Trucks that have delivered their load. The back end's pages also contain other trucks, so a page without any arrived ones
 * isn't necessarily the last.
 */
export const arrivedOf = <Trip extends Pick<TransportTraffic, 'traffic_status'>>(trips: readonly Trip[], size: number) => ({
  rows: trips.filter(({ traffic_status }) => traffic_status === '已完成'),
  more: trips.length === size,
})

/*
 * Checks how a page of trips is filtered and how the query for it is built.
 */
import { expect, it } from 'vitest'
import type { TransportTraffic } from '@/api/records/trucking'
import { arrivedOf, tripsQuery } from './arrived'

const trips = (...states: TransportTraffic['traffic_status'][]) => states.map(traffic_status => ({ traffic_status }))

it.each([
  ['a page with only trucks on the road', trips('待装货', '待卸货'), 0, true],
  ['a page with a truck that has arrived', trips('待卸货', '已完成'), 1, true],
  ['the last page', trips('已完成'), 1, false],
])('shows only trucks that have arrived: %s', (_, page, count, more) => {
  // The page size is 2, so only the page with a single trip ends the list, whether or not the
  // others have arrived trucks.
  expect(arrivedOf(page, 2)).toEqual({ rows: trips('已完成').slice(0, count), more })
})

it('searches for a plate only among the trucks of its request', () => {
  // A plate adds a second condition and must not replace the one for the request.
  expect([tripsQuery(1, 10, '7', '').param, tripsQuery(1, 10, '7', '蒙K').param!.map(({ value }) => value)])
    .toEqual([[{ field: 'transport_order_id', operation: '=', value: '7' }], ['7', '蒙K']])
})

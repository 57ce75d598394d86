import type { TrackPoint } from '@/api/records/orders'
import { cityOf, districtAt, kilometres } from '../../map/geography'
import { lengthOf, pointAfter, roadBetween } from '../../map/roads'
import { now } from '../../records'
import type { Bill, Order, Route } from './records'

const minute = 60_000
const hour = 60 * minute

/** Average speed in kilometres an hour, including all rests. */
const speed = 45

/** The truck's position is reported every half hour. */
const interval = hour / 2

export const timeOnRoad = ({ from, to }: Route) => kilometres(from, to) * 1.25 / speed * hour

/** When a truck has arrived or, if nobody has reported that, when it should arrive. */
const arrivalOf = (bill: Bill, route: Route) => bill.arrival_time ?? bill.goods_deliver_time! + timeOnRoad(route)

export const hasArrived = (bill: Bill, { route }: Order): boolean =>
  Boolean(bill.goods_deliver_time && route && now().getTime() >= arrivalOf(bill, route))

/** The truck's positions on its way, newest first. */
export function trackOf(bill: Bill, route: Route): TrackPoint[] {
  const road = roadBetween(route.from, route.to)
  const distance = lengthOf(road)
  const start = bill.goods_deliver_time!
  const arrival = arrivalOf(bill, route)
  const last = Math.max(start, Math.min(now().getTime(), arrival, bill.goods_receive_time ?? Infinity))
  const earlier = Array.from({ length: Math.ceil((last - start - minute) / interval) }, (_, i) => start + i * interval)
  return [...earlier, last].reverse().map((time) => {
    const place = pointAfter(road, arrival > start ? distance * (time - start) / (arrival - start) : distance)
    const district = districtAt(place)
    return {
      lat: Math.round(place.latitude * 600_000),
      lon: Math.round(place.longitude * 600_000),
      vno: bill.vehicle_plate_num ?? '',
      city: cityOf(district.code),
      country: district.name,
      utc: time,
    }
  })
}

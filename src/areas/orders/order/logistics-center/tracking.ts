import type { DetailBill, TrackPoint } from '@/api/records/orders'
import type { MapMarker } from '@/platform'
import { readJsonList } from '@/platform/address'
import { formatDateByPattern } from '@/utils/time'
import { textIn } from '../linked-records'

/** A truck as it is described in the link to the tracking page. */
export interface TrackedTruck {
  inspection_order_id: string
  plate: string
  /** The plate number in the transport order, or else `plate`. */
  transportPlate: string
  orderedAt: unknown
  loadedAt: unknown
}

/** The trucks come from different requests, whose responses may use different field names for the two times. */
export const readTrackedTrucks = (text: string | undefined): TrackedTruck[] => readJsonList<DetailBill>(text).map((bill) => {
  const plate = textIn(bill.vehicle_plate_num)
  return {
    inspection_order_id: textIn(bill.inspection_order_id),
    plate,
    transportPlate: textIn(bill.transport?.vehicle_plate_num) || plate,
    orderedAt: bill.order_time ?? bill.saleOrderDetailed?.create_time,
    loadedAt: bill.delivery_time ?? bill.goods_deliver_time,
  }
})

export interface TimelineEntry { state: string; time: string; info: string }

const entry = (state: string, utc: unknown, info: string): TimelineEntry =>
  ({ state, time: formatDateByPattern(utc, 'YYYY-MM-DD HH:mm'), info })

/** The newest entry first: the positions of the truck, then the earlier steps of the order. */
export const timelineOf = ({ loadedAt, orderedAt }: TrackedTruck, track: readonly TrackPoint[]): TimelineEntry[] => [
  ...track.map(({ utc, city, country }) => entry('运输中 ', utc, `【${city ?? ''}】车辆行驶至【${country ?? ''}】`)),
  entry('发货中 ', loadedAt, '您的货物正在准备中，请您耐心等待'),
  entry('', orderedAt, '商品已下单'),
]

/** Track points are in units of 1/600000 degree. A thousandth of a degree is precise enough for the map. */
const degrees = (units: number) => Math.round(units / 600) / 1000

/** The latest position of the truck, labelled with its plate number. Undefined if it hasn't reported one yet. */
export function latestMarker([newest]: readonly TrackPoint[]): MapMarker | undefined {
  const point = { latitude: degrees(Number(newest?.lat)), longitude: degrees(Number(newest?.lon)) }
  return point.latitude && point.longitude ? { ...point, label: newest!.vno } : undefined
}

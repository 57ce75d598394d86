import type { DetailBill, TrackPoint } from '@/api/records/orders'
import type { MapMarker } from '@/platform'
import { readJsonList } from '@/platform/address'
import { formatDateByPattern } from '@/utils/time'
import { textIn } from '../linked-records'

/** A lorry as the link to its tracking tells it. */
export interface TrackedLorry {
  inspection_order_id: string
  plate: string
  /** As the transport order has it. */
  transportPlate: string
  orderedAt: unknown
  loadedAt: unknown
}

/** The pages that lead here name the two times in different ways. */
export const readTrackedLorries = (text: string | undefined): TrackedLorry[] => readJsonList<DetailBill>(text).map((bill) => {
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

/** The newest first: where the lorry was seen, and before that what happened to the order. */
export const timelineOf = ({ loadedAt, orderedAt }: TrackedLorry, track: readonly TrackPoint[]): TimelineEntry[] => [
  ...track.map(({ utc, city, country }) => entry('运输中 ', utc, `【${city ?? ''}】车辆行驶至【${country ?? ''}】`)),
  entry('发货中 ', loadedAt, '您的货物正在准备中，请您耐心等待'),
  entry('', orderedAt, '商品已下单'),
]

/** Track points count in 1/600000 degree; a thousandth of a degree is near enough for a map. */
const degrees = (units: number) => Math.round(units / 600) / 1000

/** Where the lorry was seen last, with its plate; nothing when nobody has seen it yet. */
export function placeOf([newest]: readonly TrackPoint[]): MapMarker | undefined {
  const point = { latitude: degrees(Number(newest?.lat)), longitude: degrees(Number(newest?.lon)) }
  return point.latitude && point.longitude ? { ...point, label: newest!.vno } : undefined
}

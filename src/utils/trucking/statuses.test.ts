import { expect, it } from 'vitest'
import type { TransportOrder, TransportOrderStatus } from '@/api/records/trucking'
import { displayTransportStatus, isZurWaybill } from './statuses'

it.each<[TransportOrderStatus | undefined, unknown, unknown, string]>([
  ['进行中', 5, 3, '部分已调车'],
  ['进行中', '10', '9', '部分已调车'],
  ['进行中', 5, 5, '调车中'],
  ['进行中', 5, '5', '调车中'],
  ['进行中', 5, 0, '进行中'],
  ['待接单', 5, undefined, '待接单'],
  ['已取消', 5, 3, '调车失败'],
  ['已完成', 5, 5, '调车成功'],
  [undefined, undefined, undefined, ''],
])('%s with %s trucks requested and %s still missing is shown as %s', (transport_status, require_vehicle_num, remain_vehicle_num, text) => {
  expect(displayTransportStatus({ transport_status, require_vehicle_num, remain_vehicle_num } as Partial<TransportOrder>)).toBe(text)
})

it('knows the trips of the carriers\' platform', () => {
  const trips = [{ zur_source_id: 7 }, { zur_source_id: '7' }, { shipment_enterprise: ' ZUR ' }, { shipment_enterprise: 'Dravonet' }, { zur_source_id: 0, shipment_enterprise: '' }, {}]
  expect(trips.map(isZurWaybill)).toEqual([true, true, true, true, false, false])
})

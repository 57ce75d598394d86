/*
 * Checks the path from a link's text to what the tracking page shows: readTrackedTrucks reads the
 * trucks, timelineOf joins one with its track, and latestMarker places the newest point on the
 * map. Damaged input has to end in empty texts, no marker or an empty list.
 */
import { expect, it } from 'vitest'
import { latestMarker, readTrackedTrucks, timelineOf } from './tracking'

const point = (lat: number, country: string, time: string) => ({ lat, lon: 66_000_000, vno: '晋A12345', city: '鄂尔多斯市', country, utc: `2026-03-05 ${time}` })

it('lists where a truck has been, the newest place first', () => {
  // Both times are given in their second-choice fields, goods_deliver_time and the nested
  // create_time, so this also covers the fallbacks.
  const [truck] = readTrackedTrucks(JSON.stringify([{
    inspection_order_id: 7,
    vehicle_plate_num: '晋A12345',
    goods_deliver_time: '2026-03-05 08:05:09',
    saleOrderDetailed: { create_time: '2026-03-04 10:00:00' },
  }]))
  // The newest point comes first, because latestMarker takes the first one without sorting.
  // 23,000,400 units / 600 = 38,334, which is 38.334 degrees.
  const track = [point(24_000_000, '东胜区', '12:30:00'), point(23_000_400, '伊金霍洛旗', '12:00:00')]
  expect(timelineOf(truck!, track)).toEqual([
    { state: '运输中 ', time: '2026-03-05 12:30', info: '【鄂尔多斯市】车辆行驶至【东胜区】' },
    { state: '运输中 ', time: '2026-03-05 12:00', info: '【鄂尔多斯市】车辆行驶至【伊金霍洛旗】' },
    { state: '发货中 ', time: '2026-03-05 08:05', info: '您的货物正在准备中，请您耐心等待' },
    { state: '', time: '2026-03-04 10:00', info: '商品已下单' },
  ])
  expect(latestMarker(track)).toEqual({ latitude: 40, longitude: 110, label: '晋A12345' })
  expect(latestMarker(track.slice(1))).toMatchObject({ latitude: 38.334 })
})

// Missing or unreadable coordinates become NaN and null becomes 0; both are falsy, so neither
// gives a marker.
it.each([[[]], [[{}]], [[{ lat: 'x', lon: null }]]])('has no position on the map for the track %o', track =>
  expect(latestMarker(track as never)).toBeUndefined())

it('reads the usable parts of a damaged list', () => {
  const [truck, other, ...more] = readTrackedTrucks('[{"inspection_order_id":{"a":1},"transport":"x","order_time":[]},{"vehicle_plate_num":"晋A1","transport":{"vehicle_plate_num":"晋B2"}},7,null]')
  expect(truck).toMatchObject({ inspection_order_id: '', plate: '', transportPlate: '' })
  expect(timelineOf(truck!, []).map(({ time }) => time)).toEqual(['', ''])
  expect(other).toMatchObject({ plate: '晋A1', transportPlate: '晋B2' })
  expect(more).toEqual([])
  expect(readTrackedTrucks('[{"a"')).toEqual([])
})

/**
 * Builds sample truck lists for the tracking page: three trucks, one truck, and JSON that breaks
 * off.
 */
const truck = (id: number, vehicle_plate_num: string) => ({ inspection_order_id: 900_000 + id, vehicle_plate_num, delivery_time: '2026-03-05 08:05:09', order_time: '2026-03-04 10:00:00' })

export default [
  { list: [truck(70091, '蒙B81N61'), truck(70092, '陕J76370'), truck(70093, '陕K54W55')] },
  { list: [truck(1, '晋A12345')] },
  { list: '{"a":1' },
]

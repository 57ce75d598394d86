const lorry = (id: number, vehicle_plate_num: string) => ({ inspection_order_id: 900_000 + id, vehicle_plate_num, delivery_time: '2026-03-05 08:05:09', order_time: '2026-03-04 10:00:00' })

export default [
  { list: [lorry(8066, '陕A15898'), lorry(8067, '冀A23377'), lorry(8068, '陕A72716')] },
  { list: [lorry(1, '晋A12345')] },
  { list: '{"a":1' },
]

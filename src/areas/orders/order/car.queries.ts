/**
 * Sample queries: one truck with a plate beside two empty ones, and JSON that breaks off.
 */
export default [
  {
    id: 7004,
    data: [
      { driver_name: '贺平', driver_phone: '13800000021', vehicle_plate_num: '晋A12345' },
      {},
      {},
    ],
  },
  { data: '[{' },
]

import { expect, it } from 'vitest'
import type { TripTab } from './query'
import { tripsQuery } from './query'

it.each<[TripTab, string, string | undefined, string[]]>([
  ['全部', '', '71001', ['transport_order_id=71001']],
  ['待装货', '', undefined, ['traffic_status=待装货']],
  ['已卸货', '', undefined, ['traffic_status=结算中', 'traffic_status=已卸货', 'pay_status_transport!=支付成功']],
  ['已完成', '蒙K', undefined, [
    ...['vehicle_plate_num', 'short_name_end_address', 'short_name_start_address', 'traffic_order_num'].map(field => `${field}%蒙K`),
    'traffic_status=待评价',
    'traffic_status=已完成',
  ]],
])('filters by tab "%s", text "%s" and freight order %s', (tab, text, orderId, expected) => {
  const { param } = tripsQuery({ page: 1, size: 10, tab, text }, 2003, orderId)
  expect(param!.map(({ field, operation = '=', value }) => `${field}${operation}${value}`)).toEqual(['order_type=网络货运', 'seller_org_id=2003', ...expected])
})

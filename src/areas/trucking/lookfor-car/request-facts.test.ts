/*
 * Checks which details of a truck request are listed and how its trucks are counted, both on one
 * shared order.
 */
import { expect, it } from 'vitest'
import type { TransportOrder } from '@/api/records/trucking'
import { countsOf, factsOf } from './request-facts'

/**
 * Mixes empty values (`''`, `null`) and absent fields with a price of 0, which must still be
 * listed.
 */
const order = { start_address_details: '榆阳煤台', seller_org_phone: '15400002222', load_price: 0, settlement_time: '', load_unload: null, require_vehicle_num: 10, remain_vehicle_num: 4, cancel_reason: '货不走了' } as unknown as TransportOrder

it('lists what is known, and the reason only for a cancelled request', () => {
  const labels = (isCancelled: boolean) => factsOf(order, isCancelled).map(({ label }) => label)
  expect(labels(false)).toEqual(['装货地', '发货人电话', '装车费（元）', '共需车辆'])
  expect(labels(true).at(-1)).toBe('取消原因')
})

it('counts trucks', () => {
  // 10 wanted minus 4 open gives 6 accepted.
  expect(countsOf(order, false).map(({ count }) => count)).toEqual([10, 6, 4])
  expect(countsOf(order, true).map(({ count }) => count)).toEqual([10, 6])
})

/*
 * Follows a truck request from an earlier order into the form and on to the data that is sent,
 * with the checks and texts derived from the form on the way. The cases share one order, which
 * `formOf` turns into a form. They change copies made by spreading, so the order stays the same
 * for the next case.
 */
import { expect, it } from 'vitest'
import type { TransportOrder } from '@/api/records/trucking'
import { cargoSummary, confirmPlace, findProblem, formOf, hasContent, newForm, toRequest, withoutPersonalData } from './request'

const order = {
  seller_org_name: '郝建军',
  seller_org_phone: '15400002222',
  start_address_details: '陕西省榆林市榆阳区物流园8号',
  start_address_json: JSON.stringify({ province: '陕西省', city: '榆林市', district: '榆阳区', latitude: 38.2, longitude: 109.7 }),
  buyer_org_name: '贺军',
  buyer_org_phone: '15400003333',
  end_address_details: '山西省太原市清徐县焦化园区',
  end_address_json: JSON.stringify({ province: '山西省', city: '太原市', district: '清徐县' }),
  goods_name: '块煤',
  require_vehicle_num: 3,
  load_price: '50',
  allowable_loss: 200,
  load_unload: '夜里不排队',
  settlement_type: '现金支付',
  settlement_time: '72小时以内',
  transport_price_type: '可议价',
  transport_price: '86',
} as TransportOrder

it('repeats a request as it was, without naming the region twice', () => {
  expect(toRequest(formOf(order), 2003)).toMatchObject({ ...order, unload_price: '', seller_org_id: 2003, start_address_json: expect.stringContaining('"address":"物流园8号"'), end_address_json: expect.stringContaining('清徐县') })
  // An absent or broken region must not throw. Nothing can then be cut from the details, and the
  // address counts as missing. The price is empty too, but the address is reported first.
  const bare = formOf({ ...order, start_address_json: undefined, end_address_json: '{"broken', transport_price_type: undefined } as TransportOrder)
  expect(bare.load!.addressDetail).toBe(order.start_address_details)
  expect(findProblem(bare)?.message).toBe('请填写地址信息')
})

it('reports what is missing, and sends a loss as a number or a text', () => {
  const form = formOf(order)
  expect(findProblem(newForm())?.message).toBe('请填写货物信息')
  // The order's price of 86 is kept under 可议价 only, so the other type has an empty price.
  expect(findProblem({ ...form, priceType: '一口价' })?.message).toBe('请填写价格')
  expect(findProblem(form)).toBeUndefined()
  // The empty text needs its own case, because `Number('')` would turn it into 0.
  expect(['', '0', '面议'].map(allowable_loss => toRequest({ ...form, cargo: { ...form.cargo!, allowable_loss } }, 1).allowable_loss)).toEqual([null, 0, '面议'])
  expect([order, { ...order, require_vehicle_num: undefined! }].map(one => cargoSummary(formOf(one).cargo))).toEqual(['块煤/3车', '块煤/1车'])
  expect([newForm(), { ...newForm(), priceType: '可议价' as const }, { ...newForm(), settlementTime: '24小时以内' }].map(hasContent)).toEqual([false, false, true])
})

it('hides names and phone numbers from the analytics', () => {
  const told = JSON.stringify(withoutPersonalData(toRequest(formOf(order), 2003)))
  expect(told).toContain('"seller_org_name":"郝**"')
  // Searches the whole JSON text, so a name or number left in another field would fail too.
  expect(told).not.toMatch(/建军|贺军|15400002222|15400003333/)
})

it('removes the region from a copied address once it is chosen', () => {
  // Without the JSON no region is known, so the details keep it as a prefix until one is chosen.
  const { load } = formOf({ ...order, start_address_json: undefined })
  const regionObj = { province: '陕西省', city: '榆林市', district: '榆阳区' }
  expect(confirmPlace({ ...load!, regionObj }).addressDetail).toBe('物流园8号')
})

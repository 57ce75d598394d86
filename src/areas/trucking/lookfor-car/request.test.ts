import { beforeEach, expect, it, vi } from 'vitest'
import type { TransportOrder } from '@/api/records/trucking'
import { confirmPlace, draftOf, keepInDraft, readRequestDraft, toCargoInfo, withChoices } from './draft'
import { cargoSummary, findProblem, hasContent, newForm, toRequest, withoutPeople } from './request'

/** The phone's storage, with an owner for each draft. */
const phone = vi.hoisted(() => ({ user: '1', drafts: {} as Record<string, { owner: string; value: unknown }> }))
vi.mock('@/platform', () => ({
  readDraft: (key: string) => phone.drafts[key]?.owner === phone.user ? phone.drafts[key]!.value : undefined,
  writeDraft: (key: string, value: unknown) => phone.drafts[key] = { owner: phone.user, value },
  removeStored: (key: string) => delete phone.drafts[key],
}))
beforeEach(() => Object.assign(phone, { user: '1', drafts: {} }))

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

function formOf(request: TransportOrder) {
  const { unload1, unload2, cargoInformation, transport_price_type, transport_price, settlementType, settlementTime } = draftOf(request)
  const form = newForm()
  return { ...form, load: unload1, unload: unload2, cargo: cargoInformation, priceType: transport_price_type ?? '一口价', prices: { ...form.prices, [transport_price_type ?? '一口价']: transport_price }, settlementType: settlementType!, settlementTime: settlementTime! }
}

it('is published once more as it was, with the region named once', () => {
  expect(toRequest(formOf(order), 2003)).toMatchObject({ ...order, unload_price: '', seller_org_id: 2003, start_address_json: expect.stringContaining('"address":"物流园8号"'), end_address_json: expect.stringContaining('清徐县') })
  const bare = formOf({ ...order, start_address_json: undefined, end_address_json: '{"broken', transport_price_type: undefined } as TransportOrder)
  expect(bare.load!.addressDetail).toBe(order.start_address_details)
  expect(findProblem(bare)).toBe('请填写地址信息')
})

it('asks for what is missing, and tells a number from a word', () => {
  const form = formOf(order)
  expect(findProblem(newForm())).toBe('请填写货物信息')
  expect(findProblem({ ...form, priceType: '一口价' })).toBe('请填写价格')
  expect(findProblem(form)).toBeUndefined()
  expect(['', '0', '面议'].map(allowable_loss => toRequest({ ...form, cargo: { ...form.cargo!, allowable_loss } }, 1).allowable_loss)).toEqual([null, 0, '面议'])
  expect(cargoSummary(form.cargo)).toBe('块煤/3车')
  expect([newForm(), { ...newForm(), priceType: '可议价' as const }, { ...newForm(), settlementTime: '24小时以内' }].map(hasContent)).toEqual([false, false, true])
})

it('keeps what was chosen also by its place, and what was known when the choices don\'t come', () => {
  const { cargoInformation } = draftOf(order)
  expect(cargoInformation).toMatchObject({ hsrIndex: 0, zxpdIndex: 0, allowable_loss: '200', load_unload: '夜里不排队' })
  const [losses, queues] = [['0', '100', '150', '200', '其他'], ['秒装秒卸', '一天']]
  const typed = withChoices({ ...cargoInformation!, allowable_loss: '35', load_unload: '一天' }, losses, '其他', queues)
  expect(typed).toMatchObject({ hsrIndex: 4, hsrShow: true, hsrData: '35', zxpdIndex: 1, allowable_loss: '35' })
  expect(withChoices(typed, [], undefined, [])).toEqual(typed)
  const bare = withChoices({ ...cargoInformation!, allowable_loss: '', load_unload: '' }, losses, undefined, queues)
  expect(bare).toMatchObject({ hsrIndex: null, hsrShow: false, zxpdIndex: null })
  expect(toCargoInfo(bare)).toMatchObject({ goods_name: '块煤', allowable_loss: null, load_unload: null })
})

it('tells the analytics nobody\'s name or number', () => {
  const told = JSON.stringify(withoutPeople(toRequest(formOf(order), 2003)))
  expect(told).toContain('"seller_org_name":"郝**"')
  expect(told).not.toMatch(/建军|贺军|15400002222|15400003333/)
})

it('names the region once that is chosen for a copied address', () => {
  const { unload1 } = draftOf({ ...order, start_address_json: undefined })
  const regionObj = { province: '陕西省', city: '榆林市', district: '榆阳区' }
  const chosen = { ...unload1!, region: '陕西省榆林市榆阳区', regionObj }
  expect(confirmPlace('装货', chosen)).toMatchObject({
    type: '装货',
    addressDetail: '物流园8号',
    regionObj: { ...regionObj, address: '物流园8号', seller_org_name: '郝建军', seller_org_phone: '15400002222' },
  })
})

it('what another user began goes whole with the first word of the next', () => {
  keepInDraft('settlementType', '现金支付')
  keepInDraft('settlementTime', '24小时以内')
  phone.user = ''
  keepInDraft('transport_price', '80')
  expect(readRequestDraft()).toMatchObject({ transport_price: '80', settlementType: undefined })
  expect(Object.keys(phone.drafts)).toEqual(['transport_price'])
})

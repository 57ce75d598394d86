/*
 * Checks when the form counts as filled in, how it is restored from drafts and earlier requests,
 * and how it turns into a truck request or a load for the carriers' platform. The state called
 * filled is complete and passes both kinds of checks. Tests for faults replace one part of it, so
 * that the expected message can only come from that part.
 */
import { describe, expect, it } from 'vitest'
import { blankPlace } from '@/components/cargo-place/cargo-place'
import type { FindCarState } from './form'
import { emptyState, findFormProblem, fromDraft, fromOrder, hasContent, toOrder, toSource } from './form'

/**
 * The longitude is fixed, so the distance between two places follows from their latitudes alone.
 */
const place = (remark: string, latitude: number) => ({
  ...blankPlace(),
  name: remark,
  remark,
  address: '物流园8号',
  userName: '周启明',
  userPhone: '13800000003',
  region: '陕西省榆林市榆阳区',
  province: '陕西省',
  city: '榆林市',
  district: '榆阳区',
  latitude,
  longitude: 109.7,
})

/**
 * The latitudes 38.2 and 38.4 are about 22 km apart, far enough for the minimum distance.
 */
const filled: FindCarState = {
  loadAddressInfo: place('煤台', 38.2),
  unloadAddressInfo: place('电厂', 38.4),
  transport_price: '80',
  cargoInfoData: { goods_name: '块煤', load_price: '', unload_price: '0.5', settlement_type: '收货吨重', trade_type: '货主自派', preLoadMax: '33', private_source_flag: false },
  require_vehicle_num: 10,
}

it('has content as soon as anything differs from the empty form', () => {
  expect(hasContent(emptyState())).toBe(false)
  // One vehicle is the default, so the count is content only with another number, such as 2.
  for (const part of [{ require_vehicle_num: 2 }, { transport_price: '8' }, { cargoInfoData: { goods_name: '块煤' } }, { unloadAddressInfo: place('电厂', 1) }])
    expect(hasContent({ ...emptyState(), ...part })).toBe(true)
})

it('is restored from a draft, even from one of an earlier version', () => {
  // The mode is text here, and there are two unknown fields: party in a place and
  // addressPopupVisible in the state. Comparing with filled shows that the mode becomes a number
  // and both fields are dropped.
  const old: any = { settlementMode: '2', state: { ...filled, loadAddressInfo: { ...filled.loadAddressInfo, party: { type: 1 } }, addressPopupVisible: true } }
  expect(fromDraft(old)).toEqual({ mode: 2, state: filled })
  const bare: any = { state: {} }
  expect(fromDraft(bare)).toEqual({ mode: 1, state: emptyState() })
})

it('sends the full address in a truck request', () => expect(toOrder(filled, 1)).toMatchObject({
  start_address_details: '陕西省榆林市榆阳区物流园8号',
  end_address_details: '陕西省榆林市榆阳区物流园8号',
}))

it('is filled in from an earlier request, even if its places are incomplete', () => {
  // The order has the full address with the region in front. The places match filled only if the
  // region is cut off again.
  const again = fromOrder({ ...toOrder(filled, 1), allowable_loss: 0 } as object)
  expect(again).toMatchObject({ loadAddressInfo: filled.loadAddressInfo, unloadAddressInfo: filled.unloadAddressInfo, transport_price: '80', require_vehicle_num: 10 })
  // A loss of 0 is a real value and stays, unlike the transport price of 0 below, which leaves its
  // field empty.
  expect(again.cargoInfoData.allowable_loss).toBe(0)
  // Broken JSON mustn't stop the form from opening: what the plain fields tell is used, and the
  // name stays empty.
  expect(fromOrder({ start_address_json: '{"broken', start_address_details: '榆林市物流园', seller_org_name: '老马', transport_price: 0 })).toMatchObject({
    loadAddressInfo: { name: '', remark: '', address: '榆林市物流园', userName: '老马' },
    transport_price: '',
    require_vehicle_num: 1,
  })
  // With only a city known, the name, remark and region all fall back to it.
  expect(fromOrder({ end_address_json: JSON.stringify({ city: '榆林市' }) }).unloadAddressInfo).toMatchObject({ name: '榆林市', remark: '榆林市', region: '榆林市' })
})

it.each([
  [{ unloadAddressInfo: blankPlace() }, '请填写地址信息'],
  [{ cargoInfoData: {} }, '请填写货物信息'],
  [{ transport_price: '' }, '请输入运价'],
  [{ require_vehicle_num: 0 }, '请输入所需车辆'],
  [{}, undefined],
])('reports what is missing with %j: %s', (fault, text) => expect(findFormProblem({ ...filled, ...fault })?.message).toBe(text))

describe('for the carriers\' platform', () => {
  const shipper = { type: 1, name: '禾嶂能源', code: '91990000MA1234567X' }
  // Builds a load from the filled form with some parts replaced, and from another shipper if one
  // is given.
  const build = (fault: Partial<FindCarState> = {}, party = shipper) => toSource({ ...filled, ...fault }, party, 'KLV1')
  const cargo = (fault: object) => ({ cargoInfoData: { ...filled.cargoInfoData, ...fault } })

  it('is a load with the shipper as sender and receiver', () => {
    // The empty loading fee becomes null rather than 0, while the unloading fee '0.5' becomes a
    // number.
    expect(build()).toMatchObject({
      source: { sourceNo: 'KLV1', customerAName: '禾嶂能源', customerBCode: shipper.code, goodsTypeName: '块煤', codeSetKey: '0100', carModelCode: 'A', preLoadMax: 33, driverFreight: 80, settlementTonsRuleId: 1, shipment: { addressSimple: '煤台' } },
      requireVehicleNum: 10,
      privateSource: false,
      tradeType: '货主自派',
      loadPrice: null,
      unloadPrice: 0.5,
    })
  })

  // The values that TypeScript would reject stand for stored data, which has no type check at
  // runtime. In the distance case, latitudes 38.2 and 38.205 are only about 0.56 km apart, less
  // than the required 2 km.
  it.each<[Partial<FindCarState>, string]>([
    [cargo({ goods_name: '煤'.repeat(21) }), '货物名称须为 1 至 20 字'],
    [{ require_vehicle_num: 2.5 }, '所需车辆须为正整数'],
    [cargo({ trade_type: undefined }), '请选择调车方式'],
    [cargo({ trade_type: '代找车' }), '请选择调车方式'],
    [cargo({ private_source_flag: undefined }), '请选择私密货源'],
    [cargo({ private_source_flag: null }), '请选择私密货源'],
    [{ loadAddressInfo: { ...filled.loadAddressInfo, latitude: '' } }, '装货地坐标无效，请重新选点'],
    [{ unloadAddressInfo: place('隔壁', 38.205) }, '发货地与收货地直线距离不能小于2公里'],
    [{ transport_price: '0' }, '运价须为正数且最多两位小数'],
    [cargo({ settlement_type: '现金支付' }), '请选择结算方式'],
    [cargo({ load_price: '-1' }), '装车费须为非负数且最多两位小数'],
  ])('is refused with %j', (fault, text) => expect(() => build(fault)).toThrow(expect.objectContaining({ message: text })))

  it('needs an enterprise', () => expect(() => build({}, { ...shipper, type: 2 })).toThrow('收发货主体必须为企业'))
})

import { describe, expect, it } from 'vitest'
import { assertMinimumHaulDistance, buildFreightAddress, buildShipperEnterprise, newSourceNo, parseMoneyAmount, parseOptionalMoneyAmount, settlementModeCode, validatePartyIdentity } from './cargo-source'
import type { FreightPlace } from './cargo-source'

const place: FreightPlace = {
  userName: ' 周启明 ',
  userPhone: ' 13800000003 ',
  remark: '南磅房',
  address: '煤炭物流园A区8号',
  province: '陕西省',
  city: '榆林市',
  district: '榆阳区',
  latitude: '38.2775',
  longitude: 109.721,
}

const characters = (count: number) => '煤'.repeat(count)

describe('a place of loading or unloading', () => {
  it('becomes the record of the carriers\' platform', () => {
    expect(buildFreightAddress(place, '装货地')).toEqual({
      name: '周启明',
      tel: '13800000003',
      addressSimple: '南磅房',
      addressDetail: '煤炭物流园A区8号',
      provinceName: '陕西省',
      cityName: '榆林市',
      areaName: '榆阳区',
      lat: 38.2775,
      lon: 109.721,
    })
  })

  it.each<[FreightPlace, string]>([
    [{ latitude: '', district: '' }, '装货地坐标无效，请重新选点'],
    [{ latitude: undefined }, '装货地坐标无效，请重新选点'],
    [{ latitude: '0' }, '装货地坐标无效，请重新选点'],
    [{ longitude: 180.1 }, '装货地坐标无效，请重新选点'],
    [{ longitude: '东' }, '装货地坐标无效，请重新选点'],
    [{ district: ' ' }, '请补全装货地地址及省市区'],
    [{ remark: '' }, '请补全装货地地址及省市区'],
    [{ userName: characters(21) }, '请核对装货地联系人和手机号'],
    [{ userPhone: '+8613800000003' }, '请核对装货地联系人和手机号'],
    [{ userPhone: '138 0000 0003' }, '请核对装货地联系人和手机号'],
    [{ remark: characters(51) }, '装货地地址过长'],
    [{ address: characters(101) }, '装货地地址过长'],
  ])('is refused with %j', (fault, text) => {
    expect(() => buildFreightAddress({ ...place, ...fault }, '装货地')).toThrow(expect.objectContaining({ message: text }))
  })

  it('may be as long and as far out as allowed', () => {
    const furthest = { userName: characters(20), remark: characters(50), address: characters(100), latitude: 90, longitude: -180 }
    expect(buildFreightAddress({ ...place, ...furthest }, '卸货地')).toMatchObject({ lat: 90, lon: -180 })
  })

  it('lies two kilometres or more from the other', () => {
    const from = { lat: 39, lon: 110 }
    const north = (kilometres: number) => ({ lat: 39 + kilometres / 111.194_93, lon: 110 })
    expect(() => assertMinimumHaulDistance(from, north(2.001))).not.toThrow()
    for (const kilometres of [0, 1.5, 1.999])
      expect(() => assertMinimumHaulDistance(from, north(kilometres))).toThrow('发货地与收货地直线距离不能小于2公里')
  })
})

describe('a party', () => {
  const code = '91990000ma1234567x'

  it.each([
    [{ type: 1, name: characters(100), code }, undefined],
    [{ type: 2, name: characters(20), code: '11010119900101123x' }, undefined],
    [{ type: 1, name: characters(101), code }, '请填写正确的发货方名称'],
    [{ type: 2, name: characters(21), code: '11010119900101123X' }, '请填写正确的发货方名称'],
    [{ type: 1, name: '禾嶂', code: code.slice(1) }, '请填写正确的发货方信用代码'],
    [{ type: 0, name: '周启明', code }, '请填写正确的发货方身份证号'],
  ])('%j', (party, problem) => {
    const check = () => validatePartyIdentity(party, '发货方')
    if (problem)
      expect(check).toThrow(expect.objectContaining({ message: problem }))
    else
      expect(check).not.toThrow()
  })

  it('is the shipper\'s enterprise, or one text says that its papers are incomplete', () => {
    expect(buildShipperEnterprise({ company_name: ' 禾嶂能源 ', credit_code: ` ${code} ` })).toEqual({ type: 1, name: '禾嶂能源', code: '91990000MA1234567X' })
    for (const customer of [undefined, { company_name: '禾嶂能源' }, { credit_code: code }])
      expect(() => buildShipperEnterprise(customer)).toThrow('货主企业资料不完整，请联系工作人员完善企业名称和信用代码')
  })
})

it('reads amounts of two decimals at most', () => {
  expect(parseMoneyAmount(' 12.30 ', '运价')).toBe(12.3)
  for (const text of ['0', '1e3', '.5', '5.', '-1', '10.123', '', undefined])
    expect(() => parseMoneyAmount(text, '运价')).toThrow('运价须为正数且最多两位小数')
  expect([' ', undefined, 0, '0.5'].map(value => parseOptionalMoneyAmount(value, '装车费'))).toEqual([null, null, 0, 0.5])
  expect(() => parseOptionalMoneyAmount('五', '装车费')).toThrow('装车费须为非负数且最多两位小数')
})

it('knows how freight is weighed', () => {
  expect(['收货吨重', '按最小', '发货吨重'].map(settlementModeCode)).toEqual([1, 2, 3])
  for (const other of ['现金支付', '', undefined, 'toString'])
    expect(() => settlementModeCode(other)).toThrow('请选择结算方式')
})

it('numbers each load anew', () => expect(newSourceNo()).toMatch(/^KLV\d{13}[0-9a-z]{0,4}$/))

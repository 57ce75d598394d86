/*
 * Checks how a filled-in form becomes a load for the platform, and which message each mistake
 * gives. The cases start from one valid `form` and change a few fields, so a refusal comes from
 * the change alone.
 */
import { expect, it } from 'vitest'
import type { CargoForm } from './cargo-form'
import { blankForm, readTerms, toSource } from './cargo-form'

const place = { name: '1号磅房', address: '矿区西路18号', remark: '磅房', userName: '周启明', userPhone: '13800000003', region: '', province: '内蒙古自治区', city: '鄂尔多斯市', district: '准格尔旗', latitude: 39.86, longitude: 111.24 }
const form: CargoForm = {
  ...blankForm(),
  goods_name: ' 沫煤 ',
  goodsClass: '0100',
  transport_price: '12.34',
  vehicleType: 'A',
  preLoadMax: '33',
  shipment: place,
  receipt: { ...place, latitude: 39.9 },
  private_source_flag: '否',
}
const shipper = { type: 1, name: '禾嶂能源', code: '91990000MA0301803X' }

it('builds the load, with the shipper as sender and receiver', () => {
  // The form's spaces around 沫煤 are gone, the price and tons have become numbers, and rule 2 comes
  // from the blank form's 按最小.
  expect(toSource(form, shipper, 'KLV1')).toMatchObject({
    source: { sourceNo: 'KLV1', customerAName: '禾嶂能源', customerBCode: shipper.code, goodsTypeName: '沫煤', driverFreight: 12.34, preLoadMax: 33, settlementTonsRuleId: 2, receipt: { lat: 39.9, addressSimple: '磅房' } },
    requireVehicleNum: 1,
    privateSource: false,
    tradeType: '货主自派',
  })
  // 0.01 degrees of latitude is about 1.1 km, below the limit. The 0.04 degrees in `form` are
  // about 4.4 km.
  expect(() => toSource({ ...form, receipt: { ...place, latitude: 39.87 } }, shipper, 'KLV1')).toThrow('发货地与收货地直线距离不能小于2公里')
})

const price = '运价须为正数且最多两位小数'
const tons = '预装最大吨数须为正数且最多两位小数'

// Rows with two mistakes fix the order of the checks: a missing receipt place is reported before a
// price of '0', and a missing vehicle type before the missing tons.
it.each<[Partial<CargoForm>, string]>([
  [{ goods_name: '', transport_price: '' }, '请输入货物名称'],
  [{ transport_price: '', private_source_flag: '' }, '请输入运价'],
  [{ shipment: blankForm().shipment }, '请选择发货地'],
  [{ receipt: blankForm().receipt, transport_price: '0' }, '请选择收货地'],
  [{ private_source_flag: '', transport_price: '0' }, '请选择私密货源'],
  ...['12.345', '0', '1e3', '12.'].map((transport_price): [Partial<CargoForm>, string] => [{ transport_price }, price]),
  [{ require_vehicle_num: 1.5 }, '车辆数须为正整数'],
  [{ goods_name: '煤'.repeat(21) }, '货物名称最多 20 字'],
  [{ goodsClass: '', vehicleType: '' }, '请选择货物类型'],
  [{ vehicleType: '', preLoadMax: '' }, '请选择车型'],
  ...['30.', '-1', ''].map((preLoadMax): [Partial<CargoForm>, string] => [{ preLoadMax }, tons]),
  [{ receipt: { ...place, city: '' } }, '请补全收货地地址及省市区'],
])('refuses %o', (changed, text) => expect(() => readTerms({ ...form, ...changed })).toThrow(text))

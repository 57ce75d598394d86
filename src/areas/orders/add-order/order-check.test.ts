import { expect, it } from 'vitest'
import type { OrderSelection } from '@/utils/buying'
import type { Offer } from './order-check'
import { findOrderProblem } from './order-check'

const address = { id: 7 }
const map = { id: 1, product_type: '地图', physical_virtual: true }
const report = { ...map, physical_virtual: false }
const coal = { id: 2, product_type: '块煤', physical_virtual: true }
const off = [{ id: 3, sku_state: false }]
const coupon = (amount: number): Partial<Offer> => ({ coupon: { id: 1, amount } })

it.each<[string, Partial<OrderSelection> & Pick<OrderSelection, 'goods'>, Partial<Offer>, string | undefined]>([
  ['coal with a receiver', { goods: coal, address }, {}, undefined],
  ['coal for nobody', { goods: coal }, {}, '请选择收货地址'],
  ['coal whose only kind is off', { goods: { ...coal, skuList: off }, address }, {}, undefined],
  ['a map of which nothing is for sale', { goods: { ...map, skuList: off } }, {}, '暂无可售规格'],
  ['a report for no phone', { goods: report }, {}, '请输入微信手机号'],
  ['a report for half a phone', { goods: report, wxPhone: '138' }, {}, '请输入正确的微信手机号'],
  ['a report for a phone', { goods: report, wxPhone: '13800000003' }, {}, undefined],
  ['a map of which one yuan is left to pay', { goods: map }, coupon(99), undefined],
  ['a map of which less is left', { goods: map }, coupon(99.5), '优惠券面额过大，实付需≥1元'],
  ['two maps', { goods: map, carNum: 2 }, coupon(199), undefined],
  ['coal, whatever the coupon', { goods: coal, address }, coupon(5000), undefined],
])('%s', (_, selection, offer, problem) => {
  const whole = { activityId: '', carNum: 1, purchaseQuantity: 0, tradeType: false, wxPhone: '', ...selection }
  expect(findOrderProblem(whole, { price: 100, ...offer })?.message).toBe(problem)
})

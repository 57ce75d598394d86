/*
 * Checks which message findOrderProblem gives for coal, maps and reports. Each row completes a
 * default order of one copy at a price of 100, and an expected undefined means that the order can
 * be placed.
 */
import { expect, it } from 'vitest'
import type { OrderSelection } from '@/utils/buying'
import type { Offer } from './order-check'
import { findOrderProblem } from './order-check'

const address = { id: 7 }
const map = { id: 1, product_type: '地图', physical_virtual: true }
/**
 * Differs from the map only in `physical_virtual`, which is what makes the phone number necessary.
 */
const report = { ...map, physical_virtual: false }
const coal = { id: 2, product_type: '块煤', physical_virtual: true }
/**
 * None of the offers below has a `sku`, so this list alone stops the map, while the coal passes
 * with the same list.
 */
const notForSale = [{ id: 3, sku_state: false }]
/**
 * With the price of 100, a coupon of 99 leaves exactly 1 yuan, which is enough, and 99.5 leaves
 * 0.5, which isn't. Two maps cost 200, so 199 leaves 1 again. For coal the amount isn't checked at
 * all.
 */
const coupon = (amount: number): Partial<Offer> => ({ coupon: { id: 1, amount } })

it.each<[string, Partial<OrderSelection> & Pick<OrderSelection, 'goods'>, Partial<Offer>, string | undefined]>([
  ['coal with a delivery address', { goods: coal, address }, {}, undefined],
  ['coal without a delivery address', { goods: coal }, {}, '请选择收货地址'],
  ['coal whose only specification is not for sale', { goods: { ...coal, skuList: notForSale }, address }, {}, undefined],
  ['a map without a specification for sale', { goods: { ...map, skuList: notForSale } }, {}, '暂无可售规格'],
  ['a report without a phone number', { goods: report }, {}, '请输入微信手机号'],
  ['a report with an incomplete phone number', { goods: report, wxPhone: '138' }, {}, '请输入正确的微信手机号'],
  ['a report with a phone number', { goods: report, wxPhone: '13800000003' }, {}, undefined],
  ['a map with one yuan left to pay after the coupon', { goods: map }, coupon(99), undefined],
  ['a map with less than one yuan left to pay', { goods: map }, coupon(99.5), '优惠券面额过大，实付需≥1元'],
  ['two maps', { goods: map, carNum: 2 }, coupon(199), undefined],
  ['coal, whatever the coupon', { goods: coal, address }, coupon(5000), undefined],
])('%s', (_, selection, offer, problem) => {
  // The row is spread last, so its values replace the defaults. There is no default address, so a
  // row without one tests an order without an address.
  const whole = { activityId: '', carNum: 1, purchaseQuantity: 0, tradeType: false, wxPhone: '', ...selection }
  expect(findOrderProblem(whole, { price: 100, ...offer })?.message).toBe(problem)
})

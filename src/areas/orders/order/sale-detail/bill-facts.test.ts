/*
 * Checks the amounts, weights and tickets on the page of a truck's bill, and how an after-sales
 * claim is typed and read. Most cases build a bill from just the fields that matter to them.
 */
import { expect, it } from 'vitest'
import type { DetailBill } from '@/api/records/orders'
import { cleanAmount, readAfterSales } from './after-sales'
import { headAmount, loadingOf, settlementAmount, unloadingOf } from './bill-facts'

/**
 * The cast lets a case leave out required fields, so the compiler won't report a misspelt one.
 */
const bill = (fields: object) => fields as DetailBill

// 2 × 300.25 - 0.5 is 600, without trailing zeros. With no weight or price of value the result is
// 0, and the reduction of 50 isn't deducted; if either is missing, there is no amount at all.
it.each([
  [2, 300.25, 0.5, '600'],
  [2.5, 300.3, undefined, '750.75'],
  [1.005, 1000.1, null, '1005.1'],
  [33.33, 720.55, 0, '24015.93'],
  [0, 720, 50, '0'],
  [33, 0, 50, '0'],
  [undefined, 720, 0, undefined],
  [33, null, 0, undefined],
])('settles %s tonnes at %s less %s for %s', (goods_settle_amount, order_price, settlement_reduce_price, amount) =>
  expect(settlementAmount(bill({ goods_settle_amount, order_price, settlement_reduce_price }))).toBe(amount))

// 10 × 750 is 7500. The deposit of 500 comes off in the two open states, and not once the bill is
// paid.
it.each([
  ['待结算', '7000'],
  ['待付款', '7000'],
  ['已付款', '7500'],
])('a bill in status %s shows %s yuan, with a deposit of 500', (settle_status, amount) =>
  expect(headAmount(bill({ settle_status, goods_settle_amount: 10, order_price: 750, platform_deposit: 500 }))).toBe(amount))

// Bulk coal mixes its sources: the loaded weight is the bill's 31, the unloaded one the
// inspection's 42.
it.each([
  ['a seller\'s', {}, '31吨', '32吨'],
  ['the platform\'s', { self_business: true }, '41吨', '42吨'],
  ['the platform\'s bulk', { self_business: true, commerce_type: '大宗' }, '31吨', '42吨'],
  ['an unweighed', { goods_deliver_amount: 0, goods_receive_amount: undefined }, '—', '—'],
  ['the platform\'s uninspected', { self_business: true, inspectionOrder: null }, '—', '—'],
])('weighs %s load at %s and %s', (_, fields, loaded, unloaded) => {
  // The fields of a case come last, so they can replace the weights or set the whole inspection to
  // null.
  const one = bill({
    goods_deliver_amount: 31,
    goods_receive_amount: 32,
    inspectionOrder: { goods_deliver_amount: 41, goods_receive_amount: 42 },
    ...fields,
  })
  // The weight has to stay the first row. A missing one is a dash without a unit.
  const weightIn = ({ rows: [weight] }: ReturnType<typeof unloadingOf>) => weight!.text + (weight!.unit ?? '')
  expect([loadingOf(one), unloadingOf(one)].map(weightIn)).toEqual([loaded, unloaded])
})

it('shows the bill\'s own loading ticket before that of the inspection, and its videos in order', () => {
  const inspectionOrder = { goods_deliver_pound_image_uri: 'b.jpg', goods_deliver_video_uri: '1.mp4,2.mp4,3.mp4' }
  expect(loadingOf(bill({ goods_deliver_pound_image_uri: 'a.jpg', inspectionOrder }))).toMatchObject({ tickets: ['a.jpg'], videos: ['1.mp4', '2.mp4', '3.mp4'] })
  // An empty string counts as no ticket, so the inspection's is used.
  expect(loadingOf(bill({ goods_deliver_pound_image_uri: '', inspectionOrder })).tickets).toEqual(['b.jpg'])
})

// Of several points just the last one stays, so 1.2.3 becomes 12.3. In 12345.6 the fifth digit
// ends the match, so the decimals are lost, too. A lone 0 becomes empty, which findMissing reports
// as a missing amount.
it.each([
  ['1.234', '1.23'],
  ['.5', '0.5'],
  ['0.5', '0.5'],
  ['0', ''],
  ['007', '7'],
  ['1.2.3', '12.3'],
  ['12345', '1234'],
  ['12345.6', '1234'],
  ['￥9,999.99元', '9999.99'],
])('takes "%s" for %s yuan', (typed, amount) => expect(cleanAmount(typed)).toBe(amount))

it('reads an after-sale only where the bill has one', () => {
  const afterSales = [{ loss_sum: 860, picture_url: 'a.jpg,b.jpg' }]
  expect(readAfterSales(bill({ after_sales: true, afterSales }))).toEqual({ form: { amount: '860', reason: '', result: '' }, pictures: ['a.jpg', 'b.jpg'], videos: [] })
  // The record is ignored while after_sales is false, even though the list holds one.
  expect(readAfterSales(bill({ after_sales: false, afterSales })).form.amount).toBe('')
  expect(readAfterSales(bill({ after_sales: true })).pictures).toEqual([])
})

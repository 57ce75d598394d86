/*
 * Tests the mall from outside, by passing requests to the portal's `fetch` function and checking
 * the replies. All requests carry the same cookie, so that the clock set by one call holds for the
 * calls after it. The price test moves that clock and leaves it in 2027, so tests added after it
 * start from there.
 */
import { expect, it } from 'vitest'
import type { Goods } from './goods'
import { fetch } from '../../server'

/**
 * The path is that of the app, without the prefix of the portal. The status isn't checked, only
 * the body is returned.
 */
const call = async (path: string, body: object) =>
  (await fetch(new Request(`http://portal/sample/prod/buyer_portal${path}`, {
    method: 'POST',
    headers: { cookie: 'sample-world=mall-test' },
    body: JSON.stringify(body),
  }))).json()

const setClock = (body: object) => fetch(new Request('http://portal/control/clock', {
  method: 'POST',
  headers: { 'cookie': 'sample-world=mall-test', 'content-type': 'application/json' },
  body: JSON.stringify(body),
}))

/**
 * Takes pairs of field and value under the names of the panels, which `readPanel` translates. This
 * reply has its rows in `data.targetList`, the one of `mall` in `results`.
 */
const panel = async (...param: [field: string, value: unknown][]): Promise<Goods[]> => {
  const { data } = await call('/seller_goods/get_seller_goods_page_jingang_district', { page: 1, size: 999, param: param.map(([field, value]) => ({ field, value })) })
  return data.targetList
}

const mall = async (...param: object[]): Promise<Goods[]> =>
  (await call('/goods_elasticsearch/get_type_product_list', { page: 1, size: 999, param })).results

it('understands the filter panels', async () => {
  // Order 1 is `goods_price ASC`. 内蒙矿区 must be ignored here, because single areas are chosen too.
  const lumps = await panel(['goodsState', true], ['sort', 1], ['productType', '块煤'], ['miningArea', '神木,府谷,内蒙矿区'], ['calorificRange', '5200-9999'])
  // Needed because `every` is also true for an empty list.
  expect(lumps.length).toBeGreaterThan(3)
  expect(lumps.every(one => one.product_type === '块煤' && ['神木', '府谷'].includes(one.mining_area) && one.calorific_value >= 5200)).toBe(true)
  expect(lumps.map(one => one.goods_price)).toEqual(lumps.map(one => one.goods_price).sort((a, b) => a - b))

  // There is no order 99, so the default order applies. A region on its own becomes a filter by
  // province.
  const fromXinjiang = await panel(['sort', 99], ['miningArea', '新疆矿区'])
  expect(new Set(fromXinjiang.map(one => one.province))).toEqual(new Set(['新疆维吾尔自治区']))
  expect(new Set((await panel(['productType', '煤泥&矸石'])).map(one => one.product_type))).toEqual(new Set(['煤泥', '矸石']))
})

it('filters by the names of the records, by classes and by typed numbers', async () => {
  const found = await mall(
    { field: 'product_type', value: '原粉煤&籽煤' },
    { field: 'province', value: '内蒙', operation: '%', or_group: 'province' },
    { field: 'province', value: '陕西', operation: '%', or_group: 'province' },
    { field: 'sulfur_value', value: '["qlf_0_0.3","qlf_0.3_0.5"]' },
    { field: 'ash_value_1', value: '15', operation: '<=' },
    { field: 'name', value: '' },
  )
  expect(found.length).toBeGreaterThan(10)
  // A class ends below its upper figure, so sulfur of 0.5 would be wrong, but the typed "<=" lets
  // ash be exactly 15.
  expect(found.every(one => one.sulfur_value! < 0.5 && one.ash_value! <= 15 && /内蒙|陕西/.test(one.province!) && /原粉煤|籽煤/.test(one.product_type))).toBe(true)
})

it('understands what people type', async () => {
  const search = async (text: string) => mall({ field: 'name', value: text })
  // 大卡 becomes 卡 and 面煤 becomes 粉煤, which is part of 原粉煤. The figure allows 5350 to 5650.
  expect((await search('5500大卡的面煤')).every(one => one.product_type === '原粉煤' && Math.abs(one.calorific_value - 5500) <= 150)).toBe(true)
  const [one] = await search('陕西四九块')
  expect(one).toMatchObject({ province: '陕西省', block_type: '四九块' })
  expect(await search('没有这种煤')).toEqual([])
})

it('has a price for each day of the year, which stays what it was', async () => {
  const find = () => mall({ field: 'product_type', value: '块煤' }, { field: 'goods_type', value: '诚信商家' })
  const [one] = await find()
  const trend = async () => (await call('/quoted_price_trend/get_price_trend_by_goods', { product_id: one!.product_id, settlement_mode: one!.settlement_mode, type: 3 })).data
  await setClock({ now: '2027-02-28 12:00:00' })
  const { categories, series: [{ data: prices }] } = await trend()
  expect([prices.length, categories[0], categories.at(-1)]).toEqual([365, '2026-03-01', '2027-02-28'])
  // Math.min would count null as 0.
  const known = prices.filter((price: number | null) => price !== null)
  // `level` strays from the base by at most 0.065 + 0.025 + 0.03 + 0.02 + 0.012 = 0.152, and 1.152
  // / 0.848 is about 1.36.
  expect(Math.max(...known) / Math.min(...known)).toBeLessThan(1.4)
  expect((await find())[0]!.goods_price).toBe(prices.at(-1))

  const { data: changes } = await call('/seller_goods/get_goods_execute_history', { goods_id: one!.id })
  expect(changes[0].goods_price).toBe(prices.at(-1))
  // Changes come newest first, so the price less its gain is the price of the next entry.
  expect(changes[0].goods_price - changes[0].gains).toBe(changes[1].goods_price)

  await setClock({ now: '2027-03-01 07:59:00' })
  expect((await trend()).categories.at(-1), 'new prices hold from eight').toBe('2027-02-28')
  await setClock({ now: '2027-03-01 08:01:00' })
  // The year has moved on by one day, so the new list without its end equals the old one without
  // its start.
  expect((await trend()).series[0].data.slice(0, -1)).toEqual(prices.slice(1))
})

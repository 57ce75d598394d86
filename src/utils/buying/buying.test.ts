/*
 * Follows a purchase from the goods to the body of the order. It covers the choice and name of a
 * specification, the price with or without a group offer, the store that may buy, and the link
 * that carries the selection to the order page. Small builders supply valid goods, and each case
 * overrides just what it is about. Times are passed in, so that offers don't depend on the clock.
 */
import { describe, expect, it } from 'vitest'
import type { GoodsItem, GoodsSku, PlatformActivityGoods } from '@/api/records/goods'
import { readAddress } from '@/platform/address'
import type { OrderSelection } from './'
import { defaultSku, displayPrice, findStoreProblem, hasGroupPrice, orderBody, orderGoodsPrice, orderPageUrl, orderSku, orderSpecName, orderTypeFor, readOrderSelection, skuDisplayName, streetAddress, withRegion } from './'

const sku = (id: number, more: Partial<GoodsSku> = {}): GoodsSku => ({ id, ...more })
/**
 * By default untaxed coal (一票) that needs delivery, at 600; `more` is spread last and wins.
 */
const coal = (more: Partial<GoodsItem> = {}): GoodsItem =>
  ({ id: 1, goods_show_name: '大块', product_type: '块煤', settlement_mode: '一票', physical_virtual: true, goods_price: 600, ...more })
/**
 * Built on `coal`, so a map also has 一票 and `physical_virtual: true` unless a case changes them.
 */
const map = (more: Partial<GoodsItem> = {}): GoodsItem => coal({ product_type: '地图', goods_price: 100, ...more })

describe('specifications', () => {
  // Entries without content are skipped, and a blank `spec_display_name` gives way to `spec_text`.
  // An order prefers `sku_name`, except that `specName` wins for 折叠图. A specification known only
  // by its list, such as 粒度：18, has no name in an order.
  it.each<[Partial<GoodsSku>, onGoodsPage: string, onOrderPage: string]>([
    [{ specList: [{ spec_name: '粒度', spec_value: '25-80' }, {}, { label: '袋装' }], sku_name: '大料' }, '粒度：25-80，袋装', '大料'],
    [{ specList: [], spec_list: [{ specName: '粒度', content: '18' }] }, '粒度：18', ''],
    [{ specList: [{}], spec_display_name: ' ', spec_text: '六零块', sku_name: '块' }, '六零块', '块'],
    [{ specName: '折叠图', sku_name: '图' }, '折叠图', '折叠图'],
    [{}, '', ''],
  ])('%o is called "%s", and "%s" in an order', (one, name, orderName) => {
    expect([skuDisplayName(one), orderSpecName(one)]).toEqual([name, orderName])
  })

  // Each expectation takes away the best candidate of the one before. A category counts for more
  // than position: `whole` comes last in the list and is still chosen.
  it('begins with one that is for sale, named, and in a category', () => {
    const off = sku(1, { sku_name: 'a', sku_category_value: '东', sku_state: false })
    const plain = sku(2, { sku_name: 'b' })
    const whole = sku(3, { sku_name: 'c', sku_category_value: '西' })
    expect(defaultSku(map({ skuList: [off, plain, whole] }))).toBe(whole)
    expect(defaultSku(map({ skuList: [off, plain] }))).toBe(plain)
    // One that isn't for sale is still returned if there is nothing else, so callers can't take
    // the default as proof that it can be bought.
    expect(defaultSku(map({ skuList: [off] }))).toBe(off)
    expect(defaultSku(map({ skuList: undefined }))).toBeUndefined()
  })

  // `fine` tells its screening by `screening_type`, `rough` only by its name, so that both ways
  // are covered.
  const fine = sku(11, { screening_type: '过筛' })
  const rough = sku(12, { sku_name: '不过筛' })
  const off = sku(13, { sku_state: false })
  // Maps go by the chosen id, which may be text: '12' finds 12. For coal the screening comes
  // first: id 12 is `rough`, yet `filterType: true` gives `fine`. The id decides only where no
  // specification tells its screening. Unlike `defaultSku`, an order gets no map that is off sale.
  it.each<[string, GoodsItem, Parameters<typeof orderSku>[1], GoodsSku | undefined]>([
    ['the chosen map', map({ skuList: [fine, rough] }), { skuCheckedId: '12' }, rough],
    ['another map for one that is gone', map({ skuList: [off, rough] }), { skuCheckedId: 13 }, rough],
    ['no map when all are gone', map({ skuList: [off] }), { skuCheckedId: 13 }, undefined],
    ['screened coal by its type', coal({ skuList: [rough, fine] }), { skuCheckedId: 12, filterType: true }, fine],
    ['unscreened coal by its name', coal({ skuList: [fine, rough] }), { filterType: false }, rough],
    ['the chosen coal where nothing tells its screening', coal({ skuList: [off, sku(14)] }), { skuCheckedId: 14, filterType: true }, sku(14)],
    ['the first coal without any choice', coal({ skuList: [fine, rough] }), {}, fine],
    ['nothing if the goods have no specifications', coal(), { skuCheckedId: 1 }, undefined],
  ])('orders %s', (_, goods, choice, expected) => expect(orderSku(goods, choice)).toEqual(expected))
})

describe('prices', () => {
  // Months count from 0, so 4 is May; this is the moment when `offer` opens.
  const noon = new Date(2026, 4, 6, 12).getTime()
  // Open for a single second, with one piece to sell and none sold.
  const offer = (more: Partial<PlatformActivityGoods> = {}): PlatformActivityGoods =>
    ({ id: 1, goods_id: 1, goods_name: '', goods_price: 600, goods_discount_price: 0.2, open_time: '2026-05-06 12:00:00', end_time: '2026-05-06 12:00:01', activity_amount: 1, purchase_amount: 0, virtually_amount: 0, ...more })

  it('knows when a group price holds', () => {
    // Both ends belong to the offer: it holds at 0 ms and at 1000 ms, but not 1 ms outside.
    expect([-1, 0, 1000, 1001].map(late => hasGroupPrice(offer(), noon + late))).toEqual([false, true, true, false])
    expect(hasGroupPrice(offer({ open_time: undefined }), noon)).toBe(true)
    // A missing start means that it has begun, but a missing end means that there is no offer.
    expect(hasGroupPrice(offer({ end_time: undefined }), noon)).toBe(false)
    // The virtual purchases count too: 3 + 2 reaches the 5 on offer, so nothing is left.
    expect(hasGroupPrice(offer({ activity_amount: 5, purchase_amount: 3, virtually_amount: 2 }), noon)).toBe(false)
    expect(hasGroupPrice(undefined, noon)).toBe(false)
  })

  it('takes the discount off exactly, and only from goods without a price for each specification', () => {
    // `toBe` allows no remainder of binary fractions: 600.1 less 0.2 has to be exactly 599.9.
    expect(displayPrice(coal({ goods_price: 600.1 }), offer(), noon)).toBe(599.9)
    expect(displayPrice(coal({ goods_price: undefined }))).toBe(0)
    // The first specification has its own price and keeps 610 without a discount. The second has
    // none, so it takes the 600 of the goods less 0.2.
    const two = coal({ skuList: [sku(1, { goods_price: 610 }), sku(2)] })
    expect(orderGoodsPrice(two, two.skuList![0], offer(), noon)).toBe(610)
    expect(orderGoodsPrice(two, two.skuList![1], offer(), noon)).toBe(599.8)
    // With a single specification its own 610 is passed over: the goods' 600 less 0.2 applies.
    expect(orderGoodsPrice(coal({ skuList: [sku(1, { goods_price: 610 })] }), sku(1, { goods_price: 610 }), offer(), noon)).toBe(599.8)
  })
})

describe('stores', () => {
  const personal = { id: 1, main_business: '主营个人业务' } as const
  const enterprise = { id: 2, main_business: '主营企业业务' } as const
  const taxed = coal({ settlement_mode: '两票' })

  // No problem is `undefined`. `canSwitch` is true only if the user's stores include one of the
  // needed type; without a current store it is false even though the list has one.
  it.each([
    ['a personal store buys without tax', coal(), personal, [], undefined],
    ['an enterprise buys with tax', taxed, enterprise, [], undefined],
    ['a map needs no store', map(), undefined, [], undefined],
    ['nobody buys coal without a store', coal(), undefined, [personal], { canSwitch: false, text: '没有煤厂不可以购买商品。创建”煤厂”后可继续购买。' }],
    ['a personal store creates an enterprise', taxed, personal, [personal], { canSwitch: false, text: '当前煤厂类型不可购买”含税”的商品。创建”企业”类型的煤厂后可继续购买。是否创建新的企业（煤厂）？' }],
    ['or switches to one', taxed, personal, [personal, enterprise], { canSwitch: true, text: '当前煤厂类型不可购买”含税”的商品。检测到您有”企业”类型的煤厂，切换后可继续购买。是否切换煤厂？' }],
    ['an enterprise creates a personal store', coal(), enterprise, [enterprise], { canSwitch: false, text: '当前煤厂类型不可购买”不含税”的商品。创建”个人”类型的煤厂后可继续购买。是否创建新的企业（煤厂）？' }],
    ['or switches to one, too', coal(), enterprise, [personal, enterprise], { canSwitch: true, text: '当前煤厂类型不可购买”不含税”的商品。检测到您有”个人”类型的煤厂，切换后可继续购买。是否切换煤厂？' }],
  ])('%s', (_, goods, current, stores, problem) => expect(findStoreProblem(goods, current, stores)).toEqual(problem))

  // Tax decides between C2C and B2B. A map has no type, even if its data already brings one.
  it('names the type of the order', () => {
    expect([orderTypeFor(coal(), personal), orderTypeFor(taxed, enterprise), orderTypeFor(map(), enterprise), orderTypeFor({ ...map(), order_type: 'C2C' })])
      .toEqual(['C2C', 'B2B', undefined, undefined])
  })
})

describe('orders', () => {
  // The space and the & in the address would break the link if they weren't encoded.
  const address = { id: 7, province: '山西省', city: '大同市', district: '云冈区', region: '山西省大同市云冈区', address: '1号 & 2号' }
  const two = coal({ skuList: [sku(21), sku(22)], seller_id: 5, address: '矿区', produce_type: '水洗', block_type: '大块' })
  // 0, false and empty texts are here on purpose: they have to survive the link and not turn into
  // missing values.
  const selection: OrderSelection = { goods: { ...two, order_type: 'C2C' }, address, activityId: '', carNum: 3, purchaseQuantity: 0, tradeType: true, filterType: false, wxPhone: '', skuCheckedId: '21' }

  it('arrive at the order page as they were chosen', () => {
    const { query } = readAddress(orderPageUrl(selection))
    // The empty `activityId` is sent but the empty `wxPhone` is not; reading the link has to
    // restore both as empty texts.
    expect(Object.keys(query)).toEqual(['activityId', 'data', 'address', 'carNum', 'purchaseQuantity', 'tradeType', 'filterType', 'skuCheckedId'])
    expect(readOrderSelection(query)).toEqual(selection)
    const service = { ...selection, goods: coal({ physical_virtual: false }), address: undefined, filterType: undefined, wxPhone: '13800000003' }
    expect(readOrderSelection(readAddress(orderPageUrl(service)).query)).toEqual(service)
  })

  it('are empty if a link contains no readable data', () => {
    // Three kinds of bad input: JSON that doesn't parse, JSON that is an array instead of an
    // object, and a text that is no number.
    expect(readOrderSelection({ data: '{', address: '[1]', carNum: 'x' })).toMatchObject({ goods: {}, address: undefined, carNum: 0, tradeType: false })
  })

  // An object whose `valueOf` or `toString` is not a function makes a plain conversion to a number
  // or text throw, and '1e999' converts to Infinity. A link can contain all of these.
  it.each([
    { id: 1, goods_price: 'Infinity', picture_product_urls: 5, skuList: [null, 3, { id: 1, goods_price: '1e999' }, { id: {}, goods_price: { valueOf: 1 } }] },
    { id: { toString: 1 }, goods_price: { valueOf: 1 }, picture_product_urls: ['a'], skuList: { length: 3 } },
  ])('accept any data from a link: %o', (data) => {
    const { goods, ...choice } = readOrderSelection({ data: JSON.stringify(data), skuCheckedId: '7' })
    const sku = orderSku(goods, choice)
    const price = orderGoodsPrice(goods, sku)
    expect(price).toBe(0)
    // An id that is an object becomes an empty text; the number 1 is kept.
    expect(orderBody({ goods, ...choice }, { sku, price }).goods_id).toBe(data.id === 1 ? 1 : '')
  })

  it('contain the buyer, the goods and the delivery', () => {
    // The specification and the price come from the second argument: 22 and 610 are used, not the
    // selected '21' or the goods' 600. `receive_address_json` stops at the city, while
    // `receive_address` has the whole region, then a semicolon and the street.
    expect(orderBody(selection, { sku: sku(22), price: 610, companyId: 9 })).toEqual({
      buy_number_cars: 3,
      buy_number_amount: 0,
      buyer_org_id: 9,
      receive_id: 7,
      receive_address: '山西省大同市云冈区;1号 & 2号',
      receive_address_json: '山西省,大同市',
      goods_id: 1,
      goods_name: '大块',
      goods_pic_url: '',
      goods_price: 610,
      calorific_value: undefined,
      order_type: 'C2C',
      granularity: '大块',
      deliver_address: '矿区',
      deliver_address_json: '矿区',
      seller_org_id: 5,
      sku_id: 22,
      trade_type: '平台代找车',
      screening_type: '水洗',
      load_type: '不过筛',
      coupon_id: undefined,
    })
  })

  // For taxed coal the goods' own 过筛 wins over the `filterType: false` of the selection.
  it.each([
    ['a map takes the phone number and no truck', { goods: map({ physical_virtual: false }), wxPhone: '1' }, { buyer_phone: '1', trade_type: undefined, load_type: undefined }],
    ['so do other goods without delivery', { goods: coal({ product_type: '其他商品', physical_virtual: false }), wxPhone: '1' }, { buyer_phone: '1', load_type: undefined }],
    ['taxed coal is delivered to the yard', { goods: coal({ settlement_mode: '两票', skuList: [sku(1, { screening_type: '过筛' })] }) }, { trade_type: '一票到厂', load_type: '过筛' }],
    ['or the buyer fetches it', { tradeType: false, filterType: true }, { trade_type: '自提', load_type: '过筛' }],
    ['no address is no obstacle', { address: undefined }, { receive_id: undefined, receive_address: undefined }],
  ])('%s', (_, change, expected) => {
    const body = orderBody({ ...selection, ...change }, { price: 1 })
    // Only the fields named in the case are compared, including those that must be undefined.
    expect(Object.fromEntries(Object.keys(expected).map(key => [key, body[key as keyof typeof body]]))).toEqual(expected)
  })
})

// 神木市场街5号 begins with the letters of the district 神木市, but the street's name has to stay whole; a
// part of the region is removed only if the text starts with the province.
it.each([
  ['工业区钢厂东路12号', '工业区钢厂东路12号'],
  ['陕西省榆林市神木市滨河路', '滨河路'],
  ['陕西省榆林市', ''],
  ['神木市场街5号', '神木市场街5号'],
])('removes the region at the beginning of %s', (address, rest) =>
  expect(streetAddress(withRegion({ province: '陕西省', city: '榆林市', district: '神木市', address }))).toBe(rest))

/*
 * Lets merchants see the prices of their own coal on sheets, one for each pair of merchant and
 * mine, and change or confirm them. The handlers narrow the goods to the caller's own, then match
 * them by a key made of the two ids, under which confirmations are stored too. New prices go into
 * ownPrices, from which the lists read them back; a mere confirmation stores nothing but a time. A
 * batch of prices is checked completely before the first one is stored, so a refusal changes
 * nothing.
 */
import type { GoodsSku } from '@/api/records/goods'
import type { NewPrices, PricedGoods, SellerQuote } from '@/api/records/quotations'
import { moment } from '../../clock'
import { answer, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { goods } from './goods'
import type { Goods } from './goods'
import { screeningOf } from './goods-list'
import { latestPrice, mallPrice, ownPrices, priceInForce, sellersPrice, termsOf } from './own-prices'
import type { OwnPrice, Screening } from './own-prices'
import { sourceOf } from './mines'

/** When a merchant last set or confirmed the prices of a mine's coal. The id contains the ids of both. */
const confirmations = collection<{ id: string; update_time: string }>('price confirmations')

/**
 * Must have the same form as sentPair, since the two are compared and both serve as ids of
 * confirmations.
 */
const pairOf = ({ supplier_id, producer_id }: Goods) => `${supplier_id} ${producer_id}`

/**
 * The check for undefined matters: a user without a supplier_id would otherwise match goods that
 * have none either.
 */
const ownGoods = ({ user }: UserCall) => goods.where(one => one.goods_state && one.supplier_id !== undefined && one.supplier_id === user.supplier_id)

const sentPair = ({ body }: UserCall) => `${body.supplier_id} ${body.mine_factory_id}`

/**
 * The latest time among the prices set last. Without own prices the maximum is 0, and the time of
 * the goods' last price change takes its place. Reducing without a start value works because
 * screeningsOf returns at least one entry.
 */
const executionOf = (one: Goods) => screeningsOf(one).map(name => latestPrice(one.id, name)?.execute_time ?? 0).reduce((a, b) => Math.max(a, b))
  || new Date(String(one.price_update_time)).getTime()

/**
 * Goods with SKUs are sold both ways; others have the single screening that follows from their
 * settlement mode.
 */
const screeningsOf = (one: Goods): Screening[] => one.skuList.length ? ['不过筛', '过筛'] : [screeningOf(one.settlement_mode)]

/** All coal of one mine is on one price sheet. At first, no sheet has been confirmed today. */
post('/supplier/get_mall_quotation_list', (call) => {
  const sheets = new Map<string, SellerQuote>()
  for (const one of ownGoods(call)) {
    const key = pairOf(one)
    const earlier = sheets.get(key)
    const hoursAgo = new Random(`looked at ${key}`).whole(25, 70)
    // Each further coal of the same mine replaces the sheet but keeps the highest execution time:
    // times 5, 9 and 7 end as 9. The made-up time of the last look is seeded with the key, so
    // every coal of a sheet draws the same hours.
    sheets.set(key, {
      supplier_id: String(one.supplier_id),
      mine_factory_id: String(one.producer_id),
      mine_factory_name: sourceOf(one.producer_id)!.name,
      price_execute_time: Math.max(Number(earlier?.price_execute_time ?? 0), executionOf(one)),
      update_time: confirmations.get(key)?.update_time ?? moment(-60 * hoursAgo),
    })
  }
  return answer([...sheets.values()])
})

function skuOf(one: Goods, screening_type: Screening): GoodsSku {
  // The price in the mall comes from the goods, while product_price may be one that is set for
  // later. Without an own price it is calculated back: 607 in the mall with terms 10, 0 and 3
  // gives 600.
  const inMall = one.skuList.find(sku => sku.screening_type === screening_type)?.goods_price ?? one.goods_price
  const latest = latestPrice(one.id, screening_type)
  return {
    id: `${one.id}-${screening_type === '过筛' ? 2 : 1}`,
    goods_id: one.id,
    screening_type,
    product_price: latest?.product_price ?? sellersPrice(one.id, screening_type, inMall),
    goods_price: inMall,
    gains: priceInForce(one.id, screening_type)?.vote_gains ?? one.gains,
    vote_gains: latest?.vote_gains ?? 0,
    ...termsOf(one.id, screening_type),
  }
}

post('/supplier/get_update_price_goods_list', call => answer(ownGoods(call).filter(one => pairOf(one) === sentPair(call)).map((one): PricedGoods => ({
  goods_id: one.id,
  product_name: one.block_type || one.coal_type || one.product_type,
  calorific_value: one.calorific_value,
  settlement_mode: one.settlement_mode,
  goods_show_name: one.goods_show_name,
  supplier_name: one.mine_factory_name,
  mine_factory_name: sourceOf(one.producer_id)!.name,
  execute_time: executionOf(one),
  skuList: screeningsOf(one).map(name => skuOf(one, name)),
}))))

/** Whether the merchant set this price earlier and it is still valid. The app also sends the prices that weren't changed. */
function isInForce({ goods_id, screening_type, product_price, vote_gains }: Omit<OwnPrice, 'id'>): boolean {
  // The last condition concerns a price that is still waiting. With 600 in force and 620 set for
  // tomorrow, sending 600 again isn't a repetition: it has to be stored to replace the 620. A
  // change of 0 counts as unchanged too.
  const price = priceInForce(goods_id, screening_type)
  return price?.product_price === product_price && [0, price.vote_gains].includes(vote_gains) && price === latestPrice(goods_id, screening_type)
}

post('/supplier/batch_update_price', (call) => {
  const { execute_time, goods_price_list } = call.body as NewPrices
  // NaN for a missing or unreadable time, which the first check below refuses.
  const chosen = new Date(execute_time).getTime()
  const own = ownGoods(call)
  const prices = (goods_price_list ?? []).map(price => ({ ...price, goods: own.find(({ id }) => String(id) === String(price.goods_id)) }))
  if (!chosen)
    return refuse('请选择价格执行时间')
  if (prices.some(({ goods, screening_type }) => !goods || !screeningsOf(goods).includes(screening_type as Screening)))
    return refuse('商品不存在或已下架')
  // Negated so that NaN, from text that isn't a number, is refused along with zero and negative
  // prices.
  if (prices.some(({ product_price }) => !(Number(product_price) > 0)))
    return refuse('请填写更新价格')
  // A time in the past counts as now, so that earlier prices don't change.
  const from = Math.max(chosen, now().getTime())
  // The mall's price is calculated from the merchant's; the app has to have got the same result.
  const set = prices.map(({ goods, screening_type, product_price, vote_gains }) =>
    ({ goods_id: goods!.id, screening_type: screening_type as Screening, product_price: Number(product_price), vote_gains: Number(vote_gains) || 0, execute_time: from }))
  if (set.some((price, i) => mallPrice(price) !== Number(prices[i]!.goods_price)))
    return refuse('商城价格已调整，请重新填写')
  // A time still to come stores all prices, even equal ones. If the time was moved up to now,
  // prices already in force are left out, so that they don't start anew.
  for (const price of set.filter(price => from === chosen || !isInForce(price)))
    ownPrices.add(price)
  // Sheets count as confirmed even if none of their prices had to be stored.
  for (const { goods } of prices)
    confirm(pairOf(goods!))
  return answer()
})

const confirm = (key: string) => confirmations.add({ id: key, update_time: moment() })

post('/supplier/update_price_time', (call) => {
  if (!ownGoods(call).some(one => pairOf(one) === sentPair(call)))
    return refuse('没有找到这个厂家的报价')
  // The pair was found among the caller's own goods above, so nobody confirms the sheet of another
  // merchant.
  confirm(sentPair(call))
  return answer()
})

import type { GoodsPriceAdjustment } from '@/api/records/goods'
import type { QuoteFollow, QuoteTrendPoint } from '@/api/records/quotations'
import { dailyPrices, lastChange, marketDay, openingOf, recentChanges } from '../coal/market'
import { screeningOf } from '../coal/goods-list'
import { mallPrice, pastPrices } from '../coal/own-prices'
import { products, settled } from '../coal/products'
import type { Product, SettlementMode } from '../coal/products'
import { dayOf, timeOf } from '../../clock'
import { answer, get, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { goods } from '../coal/goods'
import type { Goods } from '../coal/goods'
import { mines } from '../coal/mines'
import type { User } from '../accounts/users'
import { quotedProduct } from './park'

const dayPrices = (product: Product, mode: SettlementMode, days: number) =>
  dailyPrices(product.quoted, days).map(({ date, price }) => ({ date, price: settled({ day: 0, price, gains: 0 }, mode).price }))

/** The merchant's own prices for these goods that have taken effect, newest first. */
const askedFor = (one: Goods) => one.supplier_id ? pastPrices(one.id, screeningOf(one.settlement_mode)) : []

/** The app sends the id of the coal, not of the goods. So the merchant's own prices are only known if nobody else sells this coal in the same `mode`; otherwise the market's prices are used. */
function goodsPrices(product: Product, mode: SettlementMode, days: number) {
  const offered = goods.where(one => one.product_id === product.id && one.settlement_mode === mode)
  const own = offered.length === 1 ? askedFor(offered[0]!) : []
  return dayPrices(product, mode, days).map(({ date, price }, i) => {
    const asked = own.find(({ execute_time }) => i === days - 1 || dayOf(new Date(execute_time)) <= date)
    return { date, price: asked ? mallPrice(asked) : price }
  })
}

/** The price chart of goods. `type` 1 is a week, 2 a month, 3 a year. Maps and similar articles have no prices in it. */
post('/quoted_price_trend/get_price_trend_by_goods', visitor(({ body }) => {
  const product = products.get(body.product_id)
  const days = { 1: 7, 2: 30, 3: 365 }[String(body.type)] ?? 7
  const points = product ? goodsPrices(product, body.settlement_mode, days) : []
  const prices = points.map(({ price }) => price)
  return answer({
    categories: points.map(({ date }) => days > 30 ? date : date.slice(5)),
    series: [{ name: '价格', data: prices }],
    max: Math.max(0, ...prices),
    min: prices.length ? Math.min(...prices) : 0,
  })
}))

/** The charts of a quoted product. */
post('/quoted_price_trend/get_quoted_price_trend', visitor(({ body }) => {
  const product = quotedProduct(body.id)
  const trend = (days: number): QuoteTrendPoint[] => {
    const taxed = product ? dayPrices(product, '两票', days) : []
    return product ? dayPrices(product, '一票', days).map(({ date, price }, i) => ({ date, oneVotePrice: price, twoVotePrice: taxed[i]!.price })) : []
  }
  return answer({ week: trend(7), month: trend(30), year: trend(365) })
}))

/** The latest price changes, newest first. */
post('/seller_goods/get_goods_execute_history', visitor(({ body }) => {
  const one = goods.get(body.goods_id)
  const product = products.get(one?.product_id)
  if (!one || !product)
    return answer([])
  const own = askedFor(one).map((price): GoodsPriceAdjustment =>
    ({ execute_time: timeOf(new Date(price.execute_time)), gains: price.vote_gains, goods_price: mallPrice(price) }))
  const market = recentChanges(product.quoted, 12).map((change): GoodsPriceAdjustment => {
    const { day, price, gains } = settled(change, one.settlement_mode)
    return { execute_time: openingOf(day), gains, goods_price: price }
  })
  const first = own.at(-1)?.execute_time
  return answer([...own, ...market.filter(({ execute_time }) => !first || String(execute_time) < String(first))].slice(0, 12))
}))

/** Mines and freight routes whose prices users follow. */
export const quoteFollows = collection<QuoteFollow & { id: number; buyer_id: number }>('quote-follows', () =>
  [1002, 1003, 1004, 1005, 1006, 1007].flatMap((buyer_id) => {
    const random = new Random(`follows of ${buyer_id}`)
    // Different mines of Ordos and northern Shaanxi.
    const mine = (place: number) => random.whole(1001 + place * 11, 1011 + place * 11)
    return ([1, 1, 2, 4] as const).map((type, i) => ({ id: buyer_id * 10 + i, type, buyer_id, follow_target_id: mine(i) }))
  }))

post('/quote_follow/add_quote_follow', ({ body, user }) => {
  const known = quoteFollows.find(one => one.buyer_id === user.id && one.type === body.type && String(one.follow_target_id) === String(body.follow_target_id))
  if (known?.type === 3)
    return refuse('您已关注该线路')
  const { id } = known ?? quoteFollows.add({ type: body.type, buyer_id: user.id, follow_target_id: body.follow_target_id, other: body.other })
  return answer(id, '关注成功')
})

get('/quote_follow/delete_quote_follow', ({ query, user }) => {
  if (quoteFollows.get(query.id)?.buyer_id !== user.id)
    return refuse('没有关注')
  quoteFollows.remove(query.id)
  return answer(null, '已取消关注')
})

export const followedKind = { 1: '块煤', 2: '原粉煤', 3: '', 4: '籽煤', 5: '疆煤' }

/** The followed mines that changed a price of the followed kind today, each once. */
export function changedToday(user: User) {
  const today = marketDay()
  const kindOf = (type: QuoteFollow['type']) => type === 5 ? '原粉煤' : followedKind[type]
  const changed = quoteFollows.where(({ buyer_id, type, follow_target_id }) => buyer_id === user.id && type !== 3
    && products.where(one => one.mine_id === Number(follow_target_id) && one.product_type === kindOf(type)).some(({ quoted }) => lastChange(quoted).day === today))
  return [...new Map(changed.map(one => [one.follow_target_id, one])).values()]
}

get('/lump_price/get_quote_prompt_message', ({ user }) => {
  const changed = changedToday(user)
  const [first] = changed
  return first
    ? { ok: true, msg: `您关注的${mines.get(first.follow_target_id)!.short_name}${changed.length > 1 ? `等${changed.length}家煤矿` : ''}今日已更新报价`, data: { defaultType: followedKind[first.type] } }
    : refuse('今日没有新的报价')
})

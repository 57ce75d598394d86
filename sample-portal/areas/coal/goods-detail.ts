/*
 * Answers what a page about goods needs besides the goods: the laboratory report, freight, saved
 * goods and group-buying offers. Saved goods and offers are two collections that refer to goods by
 * id. The discount shown and the count of trucks sold both go through `runningOffers`, so an offer
 * that is over or sold out neither lowers a price nor takes further sales. Since sales raise
 * `purchase_amount`, which that same check reads, an offer closes itself once its trucks are gone.
 */
import type { FreightEstimate, GoodsFollow, PlatformActivityGoods } from '@/api/records/goods'
import { moment } from '../../clock'
import { control } from '../../control'
import { deliveryRate } from './haulage'
import { assay } from './laboratory'
import { products } from './products'
import { seatOf } from '../../map/geography'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { collection, now } from '../../records'
import type { Goods } from './goods'
import { goods, listed } from './goods'
import { sourceOf } from './mines'

get('/goods_elasticsearch/get_laboratory_by_product_id', visitor(({ query }) => {
  const product = products.get(query.id)
  // The age of the report follows from the id, so it differs between products yet stays the same:
  // for product 10190 the remainder is 2, which gives three times 60 * 24. An unknown product gets
  // an empty report instead of a refusal.
  return answer(product
    ? { platformLaboratoryreport: [assay(product)], laboratory_time: moment(-60 * 24 * (product.id % 12 + 1)) }
    : { platformLaboratoryreport: [], laboratory_time: null })
}))

/** The freight from the goods' mine, even if a merchant sells them. */
export function freightFrom(one: Goods, province: string, city: string, district: string): FreightEstimate {
  // Other goods have 0 as their `producer_id`. A missing mine, an unknown destination and a
  // missing or zero rate all end in `matched: false`.
  const start = sourceOf(one.producer_id)
  const end = seatOf(province, city, district)
  const freight_rate = start && end && deliveryRate(start, end)
  return freight_rate ? { matched: true, freight_rate } : { matched: false }
}

post('/goods_elasticsearch/estimate_freight', visitor(({ body }) => {
  // Unknown goods are answered like a place without a rate, so the caller has only one negative
  // case to handle.
  const one = goods.get(body.goods_id)
  return answer(one ? freightFrom(one, body.dest_province, body.dest_city, body.dest_district) : { matched: false })
}))

/** Goods that users have saved. */
const follows = collection<GoodsFollow & { id: number; goods_id: number; buyer_user_id: number; create_time: string }>('goods-follows', () => {
  // Only goods that are still for sale, because the one that isn't is added separately below.
  const own = goods.where(one => one.goods_type === '自营商家' && one.goods_state).slice(0, 3)
  // Gives the saved list an entry whose goods have been withdrawn.
  const gone = goods.where(one => !one.goods_state).slice(0, 1)
  return [...own, ...gone].map((one, i) => ({ id: 1 + i, goods_id: one.id, buyer_user_id: 1003, create_time: moment(-60 * 24 * (i + 2)) }))
})

/** Visitors get an empty list. */
post('/buyer_follow_seller_goods/select_buyer_follow_seller_goods_page', visitor(({ body, user }) =>
  pageOf(follows.where(one => one.buyer_user_id === user?.id), body, {
    // The goods are looked up when the page is shown, so price and state are current. If the goods
    // no longer exist, `seller_goods` is undefined while the saved entry remains.
    show: (follow) => {
      const one = goods.get(follow.goods_id)
      return { ...follow, seller_goods: one && listed(one) }
    },
  })))

post('/buyer_follow_seller_goods/insert_buyer_follow_seller_goods', ({ body, user }) => {
  const one = goods.get(body.goods_id)
  if (!one)
    return refuse('商品不存在')
  // Saving twice succeeds and returns the first entry, so a user has at most one entry for the
  // same goods.
  const known = follows.find(follow => follow.buyer_user_id === user.id && follow.goods_id === one.id)
  return answer(known ?? follows.add({ goods_id: one.id, buyer_user_id: user.id, create_time: moment() }), '收藏成功')
})

get('/buyer_follow_seller_goods/del_buyer_follow_seller_goods', ({ query, user }) => {
  // One test covers two cases: an unknown id gives undefined, which differs from the user's id
  // just as another user's id does.
  if (follows.get(query.id)?.buyer_user_id !== user.id)
    return refuse('没有收藏该商品')
  follows.remove(query.id)
  return answer(null, '已取消收藏')
})

/** Group-buying offers: running, not yet open, sold out and ended. */
export const activities = collection<PlatformActivityGoods & { id: number; purchase_amount: number }>('group-buying', () => {
  // `from` and `to` are hours relative to the present, multiplied by 60 below. Offer 1 opened 30
  // hours ago and ends in 50.
  const offers: [id: number, goods: number, from: number, to: number, offered: number, sold: number][] = [
    [1, 101001, -30, 50, 60, 22],
    [2, 101901, -5, 130, 40, 3],
    [3, 102611, 20, 90, 50, 0],
    [4, 103301, -50, 20, 30, 30],
    [5, 104221, -120, -20, 40, 31],
  ]
  return offers.map(([id, goods_id, from, to, activity_amount, purchase_amount]) => {
    // The goods ids above must exist, otherwise reading `one.id` throws. Ids of coal depend on the
    // draws in `offersOf`, so a change there can remove one of them.
    const one = goods.get(goods_id)!
    return {
      id,
      goods_id: one.id,
      goods_name: one.goods_show_name,
      cover_image: one.picture_product_urls.split(',')[0],
      // A getter, because the price of coal moves after the offer was made; name and picture are
      // copied once.
      get goods_price() { return one.goods_price },
      goods_discount_price: 5 + id * 5,
      open_time: moment(from * 60),
      end_time: moment(to * 60),
      activity_amount,
      purchase_amount,
      virtually_amount: id === 1 ? 8 : 0,
    }
  })
})

/** The discounts on these goods now, in yuan per tonne. An offer counts during its time, and while it has trucks left. */
export const discountsOf = (goodsId: number): number[] => runningOffers(goodsId).map(offer => offer.goods_discount_price ?? 0)

/**
 * Both ends of the time count as running. Virtual sales use up trucks as well: offer 1 has 22 + 8
 * of 60 and runs, while offer 4 is within its time but has 30 of 30 and is left out.
 */
function runningOffers(goodsId: number) {
  const time = now().getTime()
  return activities
    .where(offer => offer.goods_id === goodsId && Date.parse(String(offer.open_time)) <= time && time <= Date.parse(String(offer.end_time)))
    .filter(offer => offer.purchase_amount + offer.virtually_amount < offer.activity_amount)
}

/** `msg` is the present time of the back end, for the countdown. */
get('/platform_activity_goods/get_platform_activity_goods', visitor(() => answer(activities.all(), moment())))

/** Counts trucks ordered at an offer's price as sold. */
export function sellInActivity(goodsId: number, discount: number, trucks: number): void {
  // The discount identifies the offer among those for the same goods, so two running offers for
  // them need different discounts. If the offer has closed meanwhile, nothing is counted.
  const offer = runningOffers(goodsId).find(({ goods_discount_price }) => goods_discount_price === discount)
  if (offer)
    offer.purchase_amount += trucks
}

/** Does nothing, since the order has already counted the trucks. */
post('/platform_activity_goods/update_purchase_amount', () => answer())

// 别人买完 fills an offer up to its limit: for offer 1 it sets 60 - 8 = 52, which makes 60 with the
// virtual sales. The maximum keeps it from lowering a count that is already higher.
control('团购', {
  rows: () => activities.all(),
  title: offer => offer.goods_name ?? '',
  state: ({ purchase_amount, virtually_amount, activity_amount }) => `已售${purchase_amount + virtually_amount}车，共${activity_amount}车`,
  actions: { 别人买完: { run: offer => offer.purchase_amount = Math.max(offer.purchase_amount, Number(offer.activity_amount) - offer.virtually_amount) } },
})

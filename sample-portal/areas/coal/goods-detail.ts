import type { SalesContact } from '@/api/records/contacts'
import type { FreightEstimate, GoodsFollow, InquiryContact, PlatformActivityGoods } from '@/api/records/goods'
import { moment } from '../../clock'
import { haulageRate } from './haulage'
import { assay } from './laboratory'
import { products } from './products'
import { seatOf } from '../../map/geography'
import { mobileNumber, personName } from '../../names'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import type { Goods } from './goods'
import { goods, listed } from './goods'
import { sourceOf } from './mines'

get('/goods_elasticsearch/get_laboratory_by_product_id', visitor(({ query }) => {
  const product = products.get(query.id)
  return answer(product
    ? { platformLaboratoryreport: [assay(product)], laboratory_time: moment(-60 * 24 * (product.id % 12 + 1)) }
    : { platformLaboratoryreport: [], laboratory_time: null })
}))

export function freightFrom(one: Goods, province: string, city: string, district: string): FreightEstimate {
  const start = sourceOf(one.mine_factory_id)
  const end = seatOf(province, city, district)
  const freight_rate = start && end && haulageRate(start, end)
  return freight_rate ? { matched: true, freight_rate } : { matched: false }
}

post('/goods_elasticsearch/estimate_freight', visitor(({ body }) => {
  const one = goods.get(body.goods_id)
  return answer(one ? freightFrom(one, body.dest_province, body.dest_city, body.dest_district) : { matched: false })
}))

/** Goods that people keep in their collection. */
const follows = collection<GoodsFollow & { id: number; goods_id: number; buyer_user_id: number; create_time: string }>('goods-follows')

/** Also answers nobody, with nothing: the page asks before it knows whether somebody is signed in. */
post('/buyer_follow_seller_goods/select_buyer_follow_seller_goods_page', visitor(({ body, user }) =>
  pageOf(follows.where(one => one.buyer_user_id === user?.id), body, {
    show: (follow) => {
      const one = goods.get(follow.goods_id)
      return { ...follow, seller_goods: one && listed(one) }
    },
  })))

post('/buyer_follow_seller_goods/insert_buyer_follow_seller_goods', ({ body, user }) => {
  const one = goods.get(body.goods_id)
  if (!one)
    return refuse('商品不存在')
  const known = follows.find(follow => follow.buyer_user_id === user.id && follow.goods_id === one.id)
  return answer(known ?? follows.add({ goods_id: one.id, buyer_user_id: user.id, create_time: moment() }), '收藏成功')
})

get('/buyer_follow_seller_goods/del_buyer_follow_seller_goods', ({ query, user }) => {
  if (follows.get(query.id)?.buyer_user_id !== user.id)
    return refuse('没有收藏该商品')
  follows.remove(query.id)
  return answer(null, '已取消收藏')
})

/** Group buying: running, not yet open, sold out and over. */
export const activities = collection<PlatformActivityGoods & { id: number; purchase_amount: number }>('group-buying', () => {
  const offers: [id: number, goods: number, from: number, to: number, offered: number, sold: number][] = [
    [1, 101001, -30, 50, 60, 22],
    [2, 101901, -5, 130, 40, 3],
    [3, 102611, 20, 90, 50, 0],
    [4, 103301, -50, 20, 30, 30],
    [5, 104221, -120, -20, 40, 31],
  ]
  return offers.map(([id, goods_id, from, to, activity_amount, purchase_amount]) => {
    const one = goods.get(goods_id)!
    return {
      id,
      goods_id: one.id,
      goods_name: one.goods_show_name,
      cover_image: one.picture_product_urls.split(',')[0],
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

/** Yuan per tonne that an activity takes off a goods now. */
export function discountOf(activity: unknown, goodsId: number): number {
  const offer = activities.get(activity)
  const time = now().getTime()
  return offer?.goods_id === goodsId && Date.parse(String(offer.open_time)) <= time && time <= Date.parse(String(offer.end_time))
    ? offer.goods_discount_price ?? 0
    : 0
}

/** `msg` is the time by which the activities run. */
get('/platform_activity_goods/get_platform_activity_goods', visitor(() => answer(activities.all(), moment())))

post('/platform_activity_goods/update_purchase_amount', ({ body }) => {
  const offer = activities.get(body.id)
  const lorries = Number(body.purchase_amount)
  if (offer && Number.isSafeInteger(lorries) && lorries > 0 && lorries <= 100)
    offer.purchase_amount += lorries
  return answer()
})

/** People who sell and advise. Their pictures are full addresses, unlike all others. */
function people(group: string, count: number, request: Request) {
  const random = new Random(group)
  const media = `${new URL(request.url).origin}/sample/media`
  return Array.from({ length: count }, (_, i) => {
    const name = personName(random)
    return {
      name,
      phone: mobileNumber(random),
      icon: `${media}/face/${encodeURIComponent(name)}.png`,
      url: `${media}/qr/${encodeURIComponent(group)}-${i}.png`,
    }
  })
}

post('/buyer_user/get_describe', visitor(({ body, request }) =>
  answer(people(`inquiry ${body.product_type}`, 2, request).map(({ name, phone, icon }): InquiryContact =>
    ({ name: `${name.slice(0, 1)}经理`, phone, icon, work_time: '工作时间 08:00-20:00' })))))

function contacts(request: Request) {
  const person = (group: string, desc: string) => ({ name, phone, icon, url }: ReturnType<typeof people>[number]): SalesContact =>
    ({ title: `${group} ${name}`, label: name, icon, phone, url, call_desc: '08:00-20:00 随时接听', desc })
  return {
    粉煤销售: people('powder', 1, request).map(person('粉煤销售', '电厂、水泥厂、大宗采购'))[0],
    块煤销售: people('lump', 6, request).map(person('块煤销售', '民用块煤、籽煤')),
    物流调车: people('lorries', 3, request).map(person('物流调车', '晋陕蒙线路调车')),
    销售客服: Object.fromEntries(people('service', 3, request).map(one => [one.name, person('客服', '订单、售后、开票')(one)])),
  }
}

get('/coal_manager/select_list', visitor(({ request }) =>
  answer(people('managers', 6, request).map(({ name, icon, url }, i) =>
    ({ title: `煤管家 ${name}`, label: name, icon, url, desc: ['内蒙块煤', '陕西块煤', '籽煤', '电煤粉煤', '焦煤', '新疆煤'][i] })))))

get('/coal_manager/select_list2', visitor(({ request }) => answer(contacts(request))))

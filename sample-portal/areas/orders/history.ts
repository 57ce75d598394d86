/** The purchases of the sample users in the last months, with times relative to today. */
import type { TradeType } from '@/api/records/orders'
import { companies } from '../accounts/companies'
import type { Company } from '../accounts/companies'
import { addresses } from '../accounts/delivery-addresses'
import type { Address } from '../accounts/delivery-addresses'
import { goods } from '../coal/goods'
import type { Goods } from '../coal/goods'
import { users } from '../accounts/users'
import { dayNumber, lastChange } from '../coal/market'
import { products, settled } from '../coal/products'
import { driverName, mobileNumber, plateNumber } from '../../names'
import { Random } from '../../random'
import { now } from '../../records'
import { createOrder } from './draft'
import { timeOnRoad } from './tracking'
import type { Bill, Order } from './records'

const hour = 3_600_000

const steps = ['ordered', 'stocked', 'confirmed', 'named', 'paid', 'bought', 'loaded', 'received', 'evaluated'] as const
type Step = typeof steps[number]

interface Purchase {
  id: number
  company: number
  hoursAgo: number
  /** The number of trucks or maps ordered, and the number of bills for them. */
  count: number
  sent: number
  /** The last step that was reached. */
  last: Step
  trade?: TradeType
  /** Whether the platform sells the goods itself; random when missing. */
  own?: boolean
  map?: string
  coupon?: number
  /** What was wrong with the first truck. */
  complaint?: string
}

const reached = ({ last }: Purchase, step: Step) => steps.indexOf(last) >= steps.indexOf(step)

const purchase = (id: number, company: number, hoursAgo: number, count: number, sent: number, last: Step, more: Partial<Purchase> = {}): Purchase =>
  ({ id, company, hoursAgo, count, sent, last, ...more })

const purchases: Purchase[] = [
  // Company 2003 has an order in every state.
  purchase(7001, 2003, 0.6, 3, 0, 'ordered'),
  purchase(7002, 2003, 22.4, 2, 0, 'ordered'),
  purchase(7003, 2003, 5, 6, 0, 'stocked'),
  purchase(7004, 2003, 4, 4, 0, 'confirmed'),
  purchase(7005, 2003, 9, 5, 2, 'named', { coupon: 2 }),
  purchase(7006, 2003, 6, 3, 3, 'paid', { own: false }),
  purchase(7007, 2003, 7.5, 1, 1, 'paid', { own: true }),
  purchase(7008, 2003, 11, 2, 2, 'bought', { own: true }),
  purchase(7009, 2003, 17, 3, 3, 'loaded'),
  purchase(7010, 2003, 14, 2, 1, 'loaded', { trade: '一票到厂' }),
  purchase(7011, 2003, 75, 3, 3, 'received'),
  purchase(7012, 2003, 101, 4, 0, 'ordered'),
  purchase(7013, 2003, 232, 5, 3, 'evaluated', { complaint: '碎煤偏多，过筛后少了1.2吨' }),
  purchase(7014, 2003, 2, 1, 0, 'ordered', { map: '晋陕蒙煤炭物流交通图' }),
  purchase(7015, 2003, 7, 2, 1, 'paid', { map: '鄂尔多斯煤矿分布图 新版' }),
  purchase(7016, 2003, 40, 1, 1, 'loaded', { map: '榆林煤矿煤厂分布图 新版' }),
  purchase(7017, 2003, 90, 1, 1, 'received', { map: '煤矿分布电子地图 年度授权' }),
  purchase(7018, 2003, 900, 1, 1, 'evaluated', { map: '全国煤炭铁路与港口图' }),
  // Its owner's second shop lets the platform find the trucks.
  purchase(7019, 2053, 3, 2, 0, 'confirmed', { trade: '平台代找车' }),
  purchase(7020, 2053, 13, 1, 1, 'loaded', { trade: '平台代找车' }),
  ...[[7021, 2002], [7024, 2004], [7027, 2101]].flatMap(([id, company]) => [
    purchase(id!, company!, 1.5, 1, 0, 'ordered'),
    purchase(id! + 1, company!, 8, 2, 1, 'paid'),
    purchase(id! + 2, company!, 60, 1, 1, 'received'),
  ]),
  ...Array.from({ length: 22 }, (_, i) => {
    const id = 7101 + i
    const random = new Random(`older purchase ${id}`)
    const count = random.whole(1, 4)
    return purchase(id, i % 4 === 3 ? 2002 : 2003, 200 + i * 90 + random.whole(0, 40), count, count, random.chance(0.9) ? 'evaluated' : 'received')
  }),
].sort((a, b) => b.hoursAgo - a.hoursAgo)

/** Available coal that a company of this kind may buy. */
function coalFor(random: Random, company: Company, fromPlatform: boolean): Goods {
  const mode = company.main_business === '主营个人业务' ? '一票' : '两票'
  // The mines of Ordos and northern Shaanxi.
  return random.among(1001, 1044, mine => goods.find(one => one.producer_id === mine && ['块煤', '籽煤'].includes(one.product_type) && one.settlement_mode === mode
    && one.goods_state && one.produce_status === '正常生产' && (one.goods_type === '自营商家') === fromPlatform))!
}

/** What the goods cost then. */
function priceAt(one: Goods, time: Date): number {
  const product = products.get(one.product_id)
  return product ? settled(lastChange(product.quoted, dayNumber(time)), one.settlement_mode).price : one.goods_price
}

const ownPlace = ({ id, custname, phone, province, city, county, detail_address, latitude, longitude, create_time }: Company): Address =>
  ({ id, buyer_org: custname, buyer_phone: phone, province, city, district: county, address: detail_address, latitude, longitude, creator_id: 0, create_time })

export const pastOrders = (): Order[] => purchases.map((past) => {
  const { id, hoursAgo, count, last, trade, own, map, coupon } = past
  const random = new Random(`purchase ${id}`)
  const company = companies.get(past.company)!
  const time = new Date(Math.round(now().getTime() - hoursAgo * hour))
  const one = map ? goods.find(({ goods_show_name }) => goods_show_name === map)! : coalFor(random, company, own ?? random.chance(0.4))
  const address = addresses.get(company.id * 10 + (last === 'loaded' ? 0 : random.whole(0, 1))) ?? ownPlace(company)
  const sku = one.skuList[0]
  const draft = createOrder({
    user: users.get(company.owner_id)!,
    company,
    goods: one,
    sku,
    count,
    price: priceAt(one, time) + (sku?.goods_price ?? one.goods_price) - one.goods_price,
    // Now and then a seller gives a small discount.
    discount: !map && random.chance(0.25) ? 10 : 0,
    trade,
    ...one.physical_virtual ? { address } : { phone: company.phone },
  }, time)
  return {
    ...draft,
    id,
    coupon_id: coupon,
    cancel_seen: hoursAgo > 24,
    ...map
      ? { paid_time: reached(past, 'paid') ? draft.create_time + hour / 20 : undefined }
      : { confirm_time: reached(past, 'stocked') ? draft.create_time + hour : undefined, stocking: last === 'stocked', closed: reached(past, 'received') },
  }
})

/** The bills of the orders. All bills of one order are at the same step. */
export const pastBills = (orders: Order[]): Bill[] => orders.flatMap((order) => {
  const past = purchases.find(({ id }) => id === order.id)
  return past ? Array.from({ length: past.sent }, (_, i) => billOf(past, order, i)) : []
})

function billOf(past: Purchase, order: Order, place: number): Bill {
  const id = order.id * 10 + place + 1
  const random = new Random(`truck ${id}`)
  const isMap = order.commerce_type === '地图'
  const after = (step: Step, hours: number) => reached(past, step) ? Math.round(order.create_time + (hours + place * 0.4) * hour) : undefined
  const onRoad = !order.route ? 0 : isMap ? 40 : timeOnRoad(order.route) / hour + 2
  const loading = !order.route ? 0.1 : isMap ? 6 : 7
  const tons = isMap ? undefined : random.number(31.5, 35.5)
  const truck = isMap ? undefined : { driver_name: driverName(random), driver_phone: mobileNumber(random), vehicle_plate_num: plateNumber(random) }
  return {
    id,
    sale_order_id: order.id,
    create_time: order.create_time + 2 * hour,
    platform_deposit: isMap ? 0 : order.deposit,
    self_business: order.self_business,
    ...truck ?? { traffic_id: order.route && reached(past, 'loaded') ? `SD${random.digits(12)}` : undefined },
    deposit_time: after('paid', 3),
    purchase_time: after('bought', 5),
    goods_deliver_time: after('loaded', loading),
    goods_deliver_amount: reached(past, 'loaded') ? tons : undefined,
    goods_receive_time: after('received', loading + onRoad),
    goods_receive_amount: reached(past, 'received') ? tons : undefined,
    goods_receive_pound_image_uri: reached(past, 'received') && truck ? `ticket/unloading/${truck.vehicle_plate_num}/${tons}.jpg` : '',
    afterSales: past.complaint && place === 0
      ? [{ loss_sum: 860, after_sales_reason: past.complaint, handle_results: '卖家已补差价', picture_url: 'truck/complaint-1.jpg,hand/complaint-2.jpg', video_url: 'video/yard/complaint.mp4' }]
      : undefined,
    evaluate_time: after('evaluated', loading + onRoad + 20),
  }
}

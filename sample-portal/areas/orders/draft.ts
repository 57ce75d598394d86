import type { TradeType } from '@/api/records/orders'
import type { GoodsSku } from '@/api/records/goods'
import type { Company } from '../accounts/companies'
import type { Address } from '../accounts/delivery-addresses'
import type { Goods } from '../coal/goods'
import { freightFrom } from '../coal/goods-detail'
import { sourceOf } from '../coal/mines'
import { suppliers } from '../coal/suppliers'
import type { User } from '../accounts/users'
import { dayOf } from '../../clock'
import { seatOf } from '../../map/geography'
import type { Point } from '../../map/geography'
import { mobileNumber, personName } from '../../names'
import { Random } from '../../random'
import type { Order } from './records'

export interface OrderInput {
  user: User
  company?: Company
  goods: Goods
  sku?: GoodsSku
  count: number
  /** Yuan per tonne, or for one piece. */
  price: number
  discount?: number
  trade?: TradeType
  /** The delivery address. Goods that are delivered to the phone have a phone number instead. */
  address?: Address
  phone?: string
}

/** Coal that the seller brings is paid for by the received weight, other coal by the loaded weight. */
const termsOf = (trade: TradeType, freight: number | undefined): Partial<Order> => ({
  pay_type: '定金+尾款',
  goods_order_settlement_type: trade === '一票到厂' ? '按实收' : '按实发',
  ...trade === '自提'
    ? { transport_type: '买家自提' }
    : { transport_type: '汽车运输', transport_order_settlement_type: '按实收', transport_price: freight, loss_number: 0.3 },
})

const pointOf = ({ longitude, latitude }: Point): Point => ({ longitude, latitude })

/** Creates an order with copies of the present data, so that later changes of the goods or the address don't affect it. */
export function createOrder({ user, company, goods, sku, count, price, discount = 0, trade = '自提', address, phone }: OrderInput, time: Date): Omit<Order, 'id'> {
  const random = new Random(`seller ${goods.seller_id}`)
  const region = address && address.province + address.city + address.district
  const isMap = goods.product_type === '地图'
  return {
    commerce_type: isMap ? '地图' : '块煤',
    order_type: isMap ? 'MAP' : goods.settlement_mode === '一票' ? 'C2C' : 'B2B',
    order_num: `KS${dayOf(time).replaceAll('-', '')}${new Random(`${user.id} ${time.getTime()}`).digits(5)}`,
    create_time: time.getTime(),
    buyer_user_id: user.id,
    buyer_org_id: company?.id,
    buyer_org: company?.company_name ?? user.name,
    buy_number_cars: count,

    goods_id: goods.id,
    goods_name: goods.goods_show_name,
    goods_show_name: goods.goods_show_name,
    goods_pic_url: sku?.show_picture || goods.picture_product_urls.split(',')[0],
    goods_price: price,
    goods_discount_price: discount,
    order_price: price - discount,
    calorific_value: goods.calorific_value || undefined,
    product_type: goods.product_type,
    screening_type: goods.produce_type,
    load_type: sku?.screening_type,
    goods: { physical_virtual: goods.physical_virtual },
    sku: sku && { ...sku },

    seller_org_id: Number(goods.seller_id),
    seller_org: suppliers.get(goods.supplier_id)?.supplier_name ?? goods.seller_name!,
    mine_factory_id: goods.mine_factory_id,
    mine_factory_name: goods.mine_factory_name || goods.seller_name,
    self_business: !isMap && goods.goods_type === '自营商家',
    sales_persons_json: personName(random),
    seller_phone: mobileNumber(random),
    region_name: goods.mining_area || goods.city,

    receive_person: address?.buyer_org,
    receive_phone: address?.buyer_phone ?? phone,
    receive_address: region && region + address.address,
    route: address && {
      from: pointOf(sourceOf(goods.producer_id) ?? seatOf(goods.province!, goods.city, goods.district)!),
      to: pointOf(address.latitude ? address as Point : seatOf(address.province, address.city, address.district)!),
    },
    // The deposit is higher for goods of member merchants, since it includes the platform's service package.
    deposit: goods.business_model ? 800 : 500,
    ...!isMap && {
      trade_type: trade,
      buy_trade_type: trade,
      ...termsOf(trade, address && freightFrom(goods, address.province, address.city, address.district).freight_rate),
    },
  }
}

import type { DeliveryAddress } from '@/api/records/addresses'
import type { GoodsItem, GoodsSku } from '@/api/records/goods'
import type { NewSaleOrder, OrderType, TradeType } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { readJsonQuery } from '@/platform/address'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { addQuery } from '../url'
import { firstPath } from '../goods-text'
import { regionOf } from '../places/full-address'
import { isMobileNumber } from '../text'
import { hasScreeningChoice, skuGoods, skusOf } from './specifications'

export type { TradeType }

export type AddressWithRegion = DeliveryAddress & { region: string }

/** Adds province, city and district as one text. */
export const withRegion = <Address extends Partial<DeliveryAddress>>(address: Address): Address & { region: string } =>
  ({ ...address, region: regionOf(address) })

/** What the buyer chose on the goods page. The order page starts with it. */
export interface OrderSelection {
  /** Hostile or missing fields are possible when a link opened the order page. */
  goods: Partial<GoodsItem> & { order_type?: OrderType }
  address?: Partial<AddressWithRegion>
  /** Id of the group-buying offer from which the goods page was opened. */
  activityId: string
  /** Number of trucks, or of sheets of a map report. */
  carNum: number
  /** In tons. The goods page always passes 0. */
  purchaseQuantity: number
  /** The buyer needs a vehicle. */
  tradeType: boolean
  /** True for 过筛 (screened), false for 不过筛. */
  filterType?: boolean
  /** The phone number bound to WeChat, for goods without delivery. */
  wxPhone: string
  skuCheckedId?: Id
}

// ---- From the goods page to the order page

export const orderPageUrl = ({ goods, address, ...choices }: OrderSelection): string =>
  addQuery('/subPackages/mine-package/add-order/add-order', {
    activityId: choices.activityId,
    data: JSON.stringify(goods),
    address: JSON.stringify(address ?? null),
    carNum: choices.carNum,
    purchaseQuantity: choices.purchaseQuantity,
    tradeType: choices.tradeType,
    filterType: hasScreeningChoice(goods) ? choices.filterType : undefined,
    wxPhone: goods.physical_virtual === false ? choices.wxPhone : undefined,
    skuCheckedId: choices.skuCheckedId,
  })

type OrderPageKey = Exclude<keyof OrderSelection, 'goods'> | 'data'

/** Keeps only texts, numbers and booleans. A link may contain anything else, which then counts as missing. */
const plainFields = <Fields extends object>(record: Fields): Fields =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => typeof value !== 'object')) as Fields

function readGoods(text: string | undefined): OrderSelection['goods'] {
  const goods = readJsonQuery<OrderSelection['goods']>(text) ?? {}
  return { ...plainFields(goods), ...goods.skuList && { skuList: skusOf(goods).filter(Boolean).map(plainFields) } }
}

function readDestination(text: string | undefined): OrderSelection['address'] {
  const address = readJsonQuery<AddressWithRegion>(text)
  return address && plainFields(address)
}

/** Ignores what cannot be read. Without the goods' id there is nothing to order. */
export const readOrderSelection = (query: Readonly<Partial<Record<OrderPageKey, string>>>): OrderSelection => ({
  goods: readGoods(query.data),
  address: readDestination(query.address),
  activityId: query.activityId ?? '',
  carNum: Number(query.carNum) || 0,
  purchaseQuantity: Number(query.purchaseQuantity) || 0,
  tradeType: query.tradeType === 'true',
  filterType: query.filterType ? query.filterType === 'true' : undefined,
  wxPhone: query.wxPhone ?? '',
  skuCheckedId: query.skuCheckedId,
})

// ---- The order

/** For goods without delivery, the buyer has to enter the phone number bound to WeChat. */
export const findWechatPhoneProblem = (phone: string): Problem | undefined => firstProblem([
  [!phone, '请输入微信手机号', '微信手机号'],
  [!isMobileNumber(phone), '请输入正确的微信手机号', '微信手机号'],
])

export const tradeTypeOf = ({ goods, tradeType }: OrderSelection): TradeType =>
  !tradeType ? '自提' : goods.settlement_mode === '两票' ? '一票到厂' : '平台代找车'

function loadTypeOf({ goods, filterType }: OrderSelection): string | undefined {
  if (skuGoods(goods))
    return undefined
  return hasScreeningChoice(goods) ? filterType ? '过筛' : '不过筛' : skusOf(goods)[0]?.screening_type
}

/** What the page shows is what it sends: specification and price come from `orderSku` and `orderGoodsPrice`. */
export interface OrderTerms {
  sku?: GoodsSku
  price: number
  /** The buyer's store. */
  companyId?: Id
  couponId?: Id
}

/** The body of `addSkuOrder` for map reports, else of `addSaleOrder`. */
export function orderBody(selection: OrderSelection, { sku, price, companyId, couponId }: OrderTerms): NewSaleOrder {
  const { goods, address } = selection
  const isMap = goods.product_type === '地图'
  return {
    buy_number_cars: selection.carNum,
    buy_number_amount: selection.purchaseQuantity,
    buyer_org_id: companyId,
    ...address?.id && {
      receive_id: address.id,
      receive_address: `${address.region ?? ''};${address.address ?? ''}`,
      receive_address_json: `${address.province ?? ''},${address.city ?? ''}`,
    },
    goods_id: goods.id ?? '',
    goods_name: goods.goods_show_name ?? '',
    goods_pic_url: firstPath(goods.picture_product_urls),
    goods_price: price,
    deliver_address: goods.address,
    deliver_address_json: goods.address,
    seller_org_id: goods.seller_id,
    sku_id: sku?.id ?? '',
    coupon_id: couponId,
    ...!isMap && {
      calorific_value: goods.calorific_value,
      order_type: goods.order_type,
      granularity: goods.block_type,
      trade_type: tradeTypeOf(selection),
      screening_type: goods.produce_type,
      load_type: loadTypeOf(selection),
    },
    ...(isMap || !goods.physical_virtual) && { buyer_phone: selection.wxPhone },
  }
}

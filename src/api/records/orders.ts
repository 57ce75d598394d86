import type { Id } from '../types'
import type { GoodsItem, GoodsSku } from './goods'

/** "地图" for map reports, "大宗" for bulk trade, "块煤" for everything else. */
export type CommerceType = '块煤' | '地图' | '大宗'

/** "C2C" for personal businesses, "B2B" for enterprises; "MAP" for map reports is set by the back end. */
export type OrderType = 'C2C' | 'B2B' | 'MAP'

/** Who brings the coal: the seller, a truck found by the platform, or the buyer. */
export type TradeType = '一票到厂' | '平台代找车' | '自提'

export type OrderStatus = '待确认' | '待调车' | '备货中' | '待付款' | '待收货' | '进行中' | '已完成' | '已取消'

export type DetailBillStatus = '待付款' | '待发货' | '待采购' | '待盯装' | '待收货' | '待评价' | '已完成' | '已取消'

/** What an order and its bills have in common. Prices are in yuan per ton or piece, weights in tons. */
interface Purchase {
  id: Id
  order_type?: OrderType
  commerce_type?: CommerceType
  buy_order_status?: OrderStatus
  buyer_order_status?: DetailBillStatus
  order_num?: string
  goods_id: Id
  goods_name: string
  goods_show_name?: string
  /** A media path. */
  goods_pic_url?: string
  goods_price?: number
  calorific_value?: number
  goods_discount_price?: number
  /** The price after the discount. */
  order_price?: number
  mine_factory_id?: Id
  mine_factory_name?: string
  product_type?: string
  /** The company that buys; missing for somebody without one. */
  buyer_org_id?: Id
  buyer_org?: string
  seller_org?: string
  seller_org_id?: Id
  /** The seller's people in charge, ready to show. */
  sales_persons_json?: string
  pay_type?: string
  /** "按实发": settled by the weight at loading, otherwise by the weight at unloading. */
  goods_order_settlement_type?: string
  screening_type?: string
  load_type?: string
  coupon_id?: Id
  create_time?: string | number

  // Mostly used for map reports
  sku?: Partial<GoodsSku>
  goods?: Partial<GoodsItem>
  /** For virtual goods `receive_phone` is the phone number bound to WeChat. */
  receive_person?: string
  receive_phone?: string
  receive_address?: string
  /** The courier's tracking number, shown while the parcel is on its way. */
  traffic_id?: string
  /** The courier's tracking number, shown once the parcel has arrived. */
  transport_id?: string
}

export interface SaleOrder extends Purchase {
  /** Trucks or pieces. */
  buy_number_cars: number
  /** Trucks assigned so far. */
  shunt_number?: number
  trade_type?: TradeType
  buy_trade_type?: TradeType
  region_name?: string
  transport_type?: string
  transport_order_settlement_type?: string
  transport_price?: number
  /** Tons that may be lost on the way. */
  loss_number?: number
  goods_completed_time?: string | number
  cancel_time?: string | number
  coupon_discount_amount?: number | string
  goods_sku?: Partial<GoodsSku>
  goodsSku?: Partial<GoodsSku>
  sku_info?: Partial<GoodsSku>
  skuInfo?: Partial<GoodsSku>
  saleOrderDetailedList?: DetailBill[]
}

/** How much was loaded or unloaded, when, and the weighbridge's ticket. */
interface Weighing {
  goods_deliver_amount?: number
  goods_deliver_time?: string | number
  goods_deliver_pound_image_uri?: string
  /** Media paths, joined by ",". */
  goods_deliver_video_uri?: string
  goods_receive_amount?: number
  goods_receive_time?: string | number
  goods_receive_pound_image_uri?: string
}

/** The part of an order that one truck or parcel brings. */
export interface DetailBill extends Purchase, Weighing {
  detailed_num?: string
  sale_order_id?: Id
  sale_order_num?: string
  supplier_name?: string
  seller_phone?: string
  driver_name?: string
  driver_phone?: string
  vehicle_plate_num?: string
  /** The deposit for this truck, in yuan. */
  platform_deposit?: number | string
  inspection_order_id?: Id
  /** "运输中", "待评价", "已完成" and others. */
  order_status?: string
  traffic_status?: string
  /** "库存发货" for what comes from stock. */
  purchase_way?: string
  settle_status?: string
  goods_settle_amount?: number
  settlement_reduce_price?: number
  self_business?: boolean
  delivery_time?: string | number
  order_time?: string | number
  inspectionOrder?: Weighing & { inspection_num?: string }
  transportTrafficOrder?: { traffic_order_num?: string; fill_transport_price?: number }
  transport?: { vehicle_plate_num?: string }
  saleOrderDetailed?: { create_time?: string | number }
  after_sales?: boolean
  afterSales?: AfterSales[]
}

export interface AfterSales {
  /** The compensation, in yuan. */
  loss_sum?: number
  after_sales_reason?: string
  handle_results?: string
  /** Media paths, joined by ",". */
  picture_url?: string
  video_url?: string
}

export interface NewAfterSales {
  sale_order_detailed_id: Id
  loss_sum: number
  after_sales_reason: string
  handle_results: string
  source: '商家'
}

/** How many are waiting at each step. */
export type SaleOrderCounts = Partial<Record<'onStock' | 'toPaid' | 'waitSend' | 'waitCollect' | 'waitEvaluate', number>>

export interface NewSaleOrder {
  buy_number_cars: number | string
  buy_number_amount: number | string
  buyer_org_id?: Id
  /** The id of the delivery address. */
  receive_id?: Id
  receive_address?: string
  receive_address_json?: string
  goods_id: Id
  goods_name: string
  goods_pic_url?: string
  goods_price?: number
  calorific_value?: number
  order_type?: OrderType
  granularity?: string
  deliver_address?: string
  deliver_address_json?: string
  seller_org_id?: Id
  sku_id?: Id
  trade_type?: TradeType
  screening_type?: string
  load_type?: string
  buyer_phone?: string
  coupon_id?: Id
}

/** A truck, as the buyer enters it. */
export interface PlateEntry {
  driver_name: string
  driver_phone: string
  vehicle_plate_num: string
}

/** Confirms that the goods have arrived, with their weight if the price depends on it. */
export interface Receipt {
  /** The truck's inspection order. */
  id?: Id
  sale_order_detailed_id: Id
  goods_receive_amount?: string | number
  goods_receive_pound_image_uri?: string
}

export interface VehicleTrack {
  driver_user_phone?: string
  /** The newest first. */
  traffic_locus_list?: TrackPoint[]
}

export interface TrackPoint {
  /** In 1/600000 degree. */
  lat: number
  lon: number
  vno: string
  city?: string
  country?: string
  utc: string | number
}

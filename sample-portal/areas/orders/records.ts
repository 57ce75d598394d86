import type { AfterSales, SaleOrder } from '@/api/records/orders'
import type { Evaluation } from '@/api/records/evaluations'
import type { SalePaymentRecord } from '@/api/records/settlements'
import type { Point } from '../../map/geography'

export interface Route {
  from: Point
  to: Point
}

type Derived = 'buy_order_status' | 'shunt_number' | 'goods_completed_time' | 'saleOrderDetailedList'

/** A purchase on the mall: what was agreed, and what has happened since. Times are in milliseconds. */
export interface Order extends Omit<SaleOrder, Derived> {
  id: number
  commerce_type: '块煤' | '地图'
  goods_id: number
  order_price: number
  buyer_user_id: number
  buyer_org_id?: number
  buyer_org: string
  seller_org: string
  seller_org_id: number
  seller_phone: string
  /** Missing for goods that are delivered to the phone. */
  route?: Route
  /** Whether the platform itself sells the goods; false for maps. */
  self_business: boolean
  deposit: number
  create_time: number
  cancel_time?: number
  /** For a cancelled order: whether the buyer knows. */
  cancel_seen?: boolean
  /** When the seller agreed, and whether the seller still has to get the goods. */
  confirm_time?: number
  stocking?: boolean
  /** No further trucks come. */
  closed?: boolean
  /** When a map was paid for. */
  paid_time?: number
}

/** One delivery of an order, such as a truck of coal or a parcel of maps. Times are in milliseconds, coal in tonnes. */
export interface Bill {
  id: number
  sale_order_id: number
  create_time: number
  driver_name?: string
  driver_phone?: string
  vehicle_plate_num?: string
  /** The courier's number for the parcel. */
  traffic_id?: string
  platform_deposit: number
  self_business: boolean
  deposit_time?: number
  /** The order's coupon, if it was used for this deposit. */
  coupon_id?: number
  purchase_time?: number
  goods_deliver_time?: number
  goods_deliver_amount?: number
  arrival_time?: number
  goods_receive_time?: number
  goods_receive_amount?: number
  goods_receive_pound_image_uri?: string
  evaluate_time?: number
  afterSales?: AfterSales[]
}

/** The seller's final bill for deliveries of one order. */
export interface Settlement {
  id: number
  sale_order_id: number
  bill_ids: number[]
  create_time: number
}

/** What a company paid, and for which settlements. */
export interface SettlementPayment extends SalePaymentRecord {
  id: number
  buyer_org_id: number
  commerce_type: string
  parts: { settlement_id: number; yuan: number }[]
}

export interface OwnEvaluation extends Evaluation {
  id: number
  goods_detailed_order_id: number
  goods_id: number
  create_time: number
  /** Hidden at first, as it is of little help to others. */
  folded: boolean
}

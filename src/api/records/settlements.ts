import type { Id } from '../types'

export interface SaleSettlementOrder {
  id: Id
  org_name: string
  /** To settle or to pay, in yuan. */
  order_price: number
  buyer_org_id: Id
  seller_org_id: Id
  sale_detailed?: SettlementLine[]
}

/** A line of a settlement: one truck while it waits to be settled, later all trucks that were settled together. */
export interface SettlementLine {
  create_time: string | number
  order_num: string
  goods_name?: string
  vehicle_plate_num?: string
  /** Yuan per ton. */
  order_price?: number
  goods_settle_amount?: number
  service_price?: number
  platform_deposit?: number
  /** Trucks. */
  settle_amount?: number
  /** Tons. */
  trade_amount?: number
  trade_actual_price?: number
  paid_price?: number
}

export interface SalePaymentRecord {
  id: Id
  /** Who paid. */
  buyer_org: string
  payment_amount: number
  payment_method: string
  create_time: string | number
}

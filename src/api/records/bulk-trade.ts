import type { Id } from '../types'

/** How many invoices a tonne of coal comes with. */
export type PriceType = '一票' | '两票'

/** How far a seller's delivery of a contract's coal has come. Money is in yuan, weights are in tons. */
export interface DeliveryPlan {
  id: Id
  plan_num: string
  contract_id?: Id
  contract_num: string
  seller_org_id: Id
  seller_org: string
  buyer_org_id: Id
  buyer_org: string
  buyer_phone: string
  goods_name: string
  price_type: PriceType
  /** Per ton. */
  goods_price: number
  plan_amount: number
  /** Sent so far: tons, lorries, and when the last one left. */
  send_amount: number
  send_number: number
  send_time?: string | number
  create_time: string | number
  goods_order_settlement_type: '按实发' | '按实收'
  deliver_address: string
  receive_address: string
  freeze_amount: number
  settlement_price: number
  seller_plan_status: DeliveryPlanStatus
  buyer_plan_status: DeliveryPlanStatus
}

export type DeliveryPlanStatus = '待确认' | '进行中' | '已完成' | '已取消'

/** Which of a seller's deals are meant: a company sees those of its own price type. */
export interface BulkSales {
  seller_org_id: Id | undefined
  price_type: PriceType
}

/** What a seller has in hand now. */
export interface SellerGroupData {
  contract_number: number
  plan_number: number
  buyer_number: number
}

/** What a seller has delivered in all: tons, lorries and their price. */
export interface SellerStatisticsSummary {
  send_amount: number
  send_number: number
  settlement_price: number
}

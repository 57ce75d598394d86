import type { Id } from '../types'

/** "一票" is a price without tax, "两票" one with tax. */
export type PriceType = '一票' | '两票'

type Time = string | number

/** Money is in yuan and weights are in tons, in all records of bulk trade. */
interface Deal {
  id: Id
  /** The merchant. */
  seller_org_id: Id
  seller_org: string
  /** The company that buys. */
  buyer_org_id: Id
  buyer_org: string
  buyer_phone: string
  price_type: PriceType
  create_time: Time
}

/** What the platform takes per ton from each side: for its guarantee of the trade, and for samples and assays. */
export interface PlatformFees {
  seller_service_fee: number
  seller_assay_fee: number
  buyer_service_fee: number
  buyer_assay_fee: number
}

export type BulkContractStatus = '待签约' | '进行中' | '已完成' | '已取消'

/** A company's request to buy from a merchant. Once the merchant has signed it, it is their contract. */
export interface BulkContract extends Deal, PlatformFees {
  contract_num: string
  seller_phone: string
  /** Joined by "、". */
  goods_type: string
  purchase_amount: number
  contract_remark: string
  /** Pictures in the object store, joined by ",". */
  contract_file: string
  /** The platform's salesperson who looks after the deal. */
  sales_persons_json: string
  sales_persons_phone: string
  release_time: Time
  seller_contract_status: BulkContractStatus
  buyer_contract_status: BulkContractStatus
}

export interface ContractWish {
  supplier_id: Id
  buyer_org_id: Id
  goods_type: string
  purchase_amount: string
  contract_remark: string
  price_type: PriceType
}

/** What the seller sends to sign a contract: the fields that they may change, and some that stay as they are. */
export type ContractSigning = Pick<BulkContract, 'id' | 'price_type' | 'goods_type' | 'buyer_org' | 'buyer_phone' | 'contract_remark' | 'contract_file' | 'seller_service_fee' | 'seller_assay_fee' | 'sales_persons_json' | 'sales_persons_phone'>
  & { purchase_amount: string | number; create_time: string }

export type DeliveryPlanStatus = '待确认' | '进行中' | '已完成' | '已取消'

/** Which weight of a load is paid: the one measured where it is loaded, or where it is unloaded. */
export type SettlementBasis = '按实发' | '按实收'

/** A plan for the delivery of a contract's coal, and how much of it has been sent. */
export interface DeliveryPlan extends Deal, PlatformFees {
  plan_num: string
  contract_id: Id
  contract_num: string
  goods_name: string
  /** Per ton. */
  goods_price: number
  plan_amount: number
  /** Sent so far: tons, trucks, and when the last one left. */
  send_amount: number
  send_number: number
  send_time?: Time
  goods_completed_time?: Time
  goods_order_settlement_type: SettlementBasis
  deliver_address: string
  receive_address: string
  remark: string
  /** The money for the plan: the total, the part for unsettled loads, the part for settled loads, and the rest. */
  freeze_amount: number
  lock_amount: number
  settlement_price: number
  residue_freeze_amount: number
  seller_plan_status: DeliveryPlanStatus
  buyer_plan_status: DeliveryPlanStatus
}

/** Numbers may be texts, as they were typed. */
export interface PlanWish {
  contract_id: Id
  price_type: PriceType | ''
  goods_price: string | number
  plan_amount: string | number
  seller_assay_fee: string | number
  deliver_address: string
  receive_address: string
  goods_order_settlement_type: SettlementBasis
  remark: string
  goods_name: string
}

export interface PlanChange {
  id: Id
  /** The status that the merchant has seen. If it is different by now, the plan isn't changed. */
  seller_plan_status?: DeliveryPlanStatus
  buyer_plan_status?: DeliveryPlanStatus
  goods_price: string | number
  plan_amount: string | number
  remark: string
}

/** A truck's load of a delivery plan. */
export interface BulkWaybill extends Deal {
  order_num: string
  contract_num: string
  plan_num: string
  plan_id: Id
  goods_name: string
  goods_price: number
  goods_order_settlement_type: SettlementBasis
  deliver_address: string
  receive_address: string
  vehicle_plate_num: string
  driver_name?: string
  driver_phone?: string
  /** The weighing at the loading place, then the one at the unloading place. */
  goods_deliver_time?: Time
  goods_deliver_gross?: number
  goods_deliver_tare?: number
  goods_deliver_amount: number
  goods_deliver_pound_image_uri: string
  goods_receive_time?: Time
  goods_receive_gross?: number
  goods_receive_tare?: number
  goods_receive_amount?: number
  goods_receive_pound_image_uri: string
  order_price: number
  /** The weight that is paid. */
  goods_settle_amount: number
  settle_status: '不可结算' | '待结算' | '待确认' | '已结算'
  settlement_price: number
  seller_service_fee: number
  seller_assay_fee: number
  buyer_name: string
  seller_order_status: '待卸货' | '已卸货'
  buyer_order_status: '待卸货' | '已收货'
}

/** Weights as they were typed. */
export interface LoadingNote {
  plan_id: Id
  price_type: PriceType
  vehicle_plate_num: string
  driver_name?: string
  driver_phone?: string
  goods_deliver_time?: number
  goods_deliver_gross?: string
  goods_deliver_tare?: string
  goods_deliver_amount: string
  goods_deliver_pound_image_uri: string
}

export interface UnloadingNote {
  id: Id
  price_type: PriceType
  goods_receive_time?: number
  goods_receive_gross?: string
  goods_receive_tare?: string
  goods_receive_amount: string
  goods_receive_pound_image_uri: string
}

/** The seller's bill for some loads of one buyer. */
export interface BulkSettlement extends Deal {
  order_num: string
  /** The number of loads, and their weight. */
  settle_amount: number
  trade_amount: number
  seller_trade_actual_price: number
  /** The seller's amount plus the fees that the buyer pays to the platform. */
  buyer_trade_actual_price: number
  /** The discount that the seller gives. */
  paid_reduce_price: number
  /** Total amounts. */
  seller_service_fee: number
  seller_assay_fee: number
  /** Per ton. */
  buyer_service_fee: number
  buyer_assay_fee: number
  remark: string
  seller_remark: string
  buyer_confirm_status: '待确认' | '已确认' | '已驳回'
  seller_confirm_status: '待确认' | '已结算'
}

export interface BulkSettlementDetail {
  bulkSettlement: BulkSettlement
  detailed: BulkWaybill[]
}

export interface SettlementWish {
  price_type: PriceType
  seller_trade_actual_price: number
  buyer_org_id: Id
  seller_org_id: Id
  /** The loads. */
  ids: Id[]
  paid_reduce_price: number
  remark: string
  seller_remark: string
}

export interface SettlementChange extends SettlementWish {
  id: Id
  reason: string
}

/** One buyer's loads that aren't billed yet, or the buyer's settlements that have the same status. */
export interface SellerSettlementGroup {
  id: Id
  org_name: string
  confirm_status: '未结算' | '待结算' | '待确认' | '已结算'
  buyer_org_id: Id
  seller_org_id: Id
  detailed: BulkWaybill[]
  settlement: BulkSettlement[]
}

/** What somebody did with a record of bulk trade. */
export interface BulkOperationLogEntry {
  operate_name: string
  operate_time: Time
  operate_type: string
  remark: string
}

/** Selects the deals of a seller with this price type. */
export interface BulkSales {
  seller_org_id: Id | undefined
  price_type: PriceType
}

/** The numbers of a seller's current contracts, plans and buyers. */
export interface SellerGroupData {
  contract_number: number
  plan_number: number
  buyer_number: number
}

/** What a seller has sent in all, in tons and trucks, and the price of the settled part. */
export interface SellerStatisticsSummary {
  send_amount: number
  send_number: number
  settlement_price: number
}

/** How many records have each status, by its key. */
export type StatusCounts = Partial<Record<'PendingSign' | 'PendingConfirm' | 'InProgress' | 'Completed' | 'Cancelled', number>>

export interface CountQuery {
  seller_org_id?: Id
  buyer_org_id?: Id
  key_word: string
  price_type: PriceType
}

import type { Id } from '../types'
import type { TransportTraffic } from './trucking'
import type { OwnerWalletSummary } from './wallets'

/** "ZUR": signed, reviewed and paid on the carriers' platform. "LEGACY": submitted for review, then paid with a password. */
export type PaymentChannel = 'ZUR' | 'LEGACY'

/** How far the payment of a trip's freight has come. */
export type SettlementStatus = '待签收' | '审核中' | '审核失败' | '待支付' | '支付中' | '支付成功' | '支付失败'

/** A trip as the shipper's lists and its own page show it. */
export interface ShipperWaybill extends TransportTraffic {
  order_type: '网络货运' | '想找车'
  short_name_start_address: string
  short_name_end_address: string
  seller_org_id: Id
  seller_org_name: string
  goods_name: string
  /** Tons. */
  goods_deliver_amount?: number
  goods_receive_amount?: number
  /** The freight, known once the truck is unloaded. */
  settlement_transport_price?: number | string
  /** The trip's number on the carriers' platform. */
  channel_order_id?: string
  pay_status_transport?: SettlementStatus | '未支付'
  /** Kilometres. */
  distance?: number
  /** Paths of pictures. */
  loading_vehicle_img?: string
  goods_deliver_pound_image_uri?: string
  unLoading_vehicle_img?: string
  goods_receive_pound_image_uri?: string
  customer?: { company_short_name: string }
}

// ---- Signing and cancelling, which the carriers' platform decides

export type ZurSignState = 'NOT_SUBMITTED' | 'PENDING' | 'REMOTE_SUCCEEDED' | 'RESULT_CONFIRMED' | 'REMOTE_FAILED'

export interface ZurUnsignedWaybill {
  id: Id
  /** The platform's number. */
  no: string
  trafficOrderNum?: string
  startAddress?: string
  endAddress?: string
  vehiclePlateNum?: string
  /** Milliseconds since 1970. */
  loadTime?: number
  unloadTime?: number
  /** Tons. */
  loadWeight?: number
  unloadWeight?: number
  /** Weighing slips: paths or whole addresses. */
  loadImg?: string
  unloadImg?: string
  /** One of `ZurSignState`, or one that this app doesn't know yet. */
  state: string
  conflict?: boolean
  hasAudit?: boolean
  canSign?: boolean
}

export interface ZurSignResult {
  id: Id
  no: string
  state: string
  conflict?: boolean
  /** The platform has reviewed the trip. */
  audit?: boolean
  /** A signature exists. */
  sign?: boolean
}

export interface ZurCancelResult {
  /** PENDING, ACCEPTED, UNKNOWN, REJECTED, RESULT_CONFIRMED, NOT_SUBMITTED and others. */
  state: string
  /** True if the platform's decision has been applied to the trip in this app. */
  projected?: boolean
  /** True while driver and truck aren't available for other trips yet. */
  coordinationPending?: boolean
  conflict?: boolean
}

// ---- Paying

/** What the carriers' platform says about paying one trip. Amounts are texts with at most two decimals. */
export interface ZurPayment {
  id?: string
  /** The state of the trip allows a payment. */
  canPay?: boolean
  effectivePayStatus?: string
  status?: string
  code?: string
  blockReason?: string
  /** The amount to pay, including the platform's fee. */
  expectedAmount?: string
  /** The platform's fee. */
  taxAmount?: string
  freightAmount?: string
  /** The version of the trip's data: a payment that names an older one is refused. */
  revision?: string
  no?: string
  /** Present once a payment has been sent or exists. */
  dispatchState?: unknown
  payment?: unknown
}

/** One change of a trip's freight. */
export interface AdjustLog {
  create_time?: string | number
  type?: string
  /** Taken off. */
  debase?: number | string
  /** Added. */
  fill_transport_price?: number | string
  /** With its sign. */
  amount?: number | string | null
  adjust_reason?: string
}

/** A trip in the settlement of freight. */
export interface SettlementWaybill {
  id: Id
  transport_order_id?: Id
  paymentChannel?: PaymentChannel
  pay_status_transport?: string
  zurPayment?: ZurPayment
  risk_flag?: boolean
  /** Plain text, or JSON text with `title` and `messageList`, perhaps after some plain text. */
  risk_remark?: string
  pay_status_remark?: string
  /** The shipper has sent new vouchers. */
  supplement_voucher_updated?: boolean
  vehicle_plate_num?: string
  driver_user_name?: string
  driver_user_phone?: string
  goods_deliver_amount?: number
  goods_receive_amount?: number
  goods_receive_time?: string | number
  traffic_order_num?: string
  channel_order_id?: string
  /** The freight after all changes, and the original one. */
  settlement_transport_price?: number | string
  original_transport_price?: number | string
  adjust_logs?: AdjustLog[]
  goods_deliver_pound_image_uri?: string
  goods_receive_pound_image_uri?: string
  supplement_voucher_uri?: string
}

/** A freight order, with those of its trips that have the same settlement status. */
export interface SettlementOrder {
  id: Id
  paymentChannel?: PaymentChannel
  short_name_start_address?: string
  short_name_end_address?: string
  transport_price?: number | string
  goods_source_date?: string | number
  vehicle_count?: number
  /** The state of some trips couldn't be read. */
  queryError?: boolean
  transportTrafficList?: SettlementWaybill[]
  transport_order_id?: undefined
  pay_status_transport?: undefined
}

/** The number of trips with each status. `QueryFailed` counts those whose status couldn't be read. */
export type SettlementCounts = Partial<Record<'NoApplay' | 'Applaying' | 'Rejected' | 'NoPay' | 'Paying' | 'PaySuccess' | 'PayFailed' | 'QueryFailed', number>>

/** What was unloaded on one day. */
export interface SettlementGroup {
  goods_receive_date?: string
  goods_receive_time?: string | number
  vehicle_count?: number
  transportTrafficList?: SettlementWaybill[]
}

export interface PayPreview {
  /** "READY" when the payment may be confirmed. */
  code?: string
  items?: ZurPayment[]
  totalAmount?: string
}

export interface PayAnswer {
  /** "CONFIRMATION_CHANGED", "CONDITION_CHANGED" and "NOT_ELIGIBLE" say that nothing was paid. */
  code?: string
  items?: ZurPayment[]
}

/** Another truck for a trip that hasn't loaded yet. */
export interface PlateChange {
  id: Id
  vehicle_plate_num: string
  /** Only checks whether this truck is allowed, and changes nothing. */
  check_only?: boolean
}

/** The weights, weighing slips and vouchers of a trip after a change. They replace all earlier ones. */
export interface VoucherChange {
  id: Id
  goods_deliver_amount: number
  goods_deliver_pound_image_uri: string
  goods_receive_amount: number
  goods_receive_pound_image_uri: string
  supplement_voucher_uri: string
}

export interface FreightAdjustment {
  id: Id
  settlement_transport_price: number
  fill_transport_price: string | number
  debase: string | number
  adjust_reason: string
}

// ---- Invoices

export interface EligibleWaybill {
  id: string
  no: string
  /** Part of a statement that hasn't failed. If this field is missing, the trip can't be chosen. */
  occupied?: boolean
  invoiceStatus?: string
}

/** To whom invoices are made out. */
export interface StatementReceiver {
  customerName?: string
  taxId?: string
  address?: string
  mobile?: string
  bankName?: string
  bankAccount?: string
}

/** A request for the invoices of some trips. */
export interface InvoiceStatement {
  id?: string
  no?: string
  createState?: string
  conflict?: boolean
  confirmStatus?: string
  invoicePresence?: string
  withdrawState?: string
  invoiceStatus?: string
  receiver?: StatementReceiver
  trafficOrderIds?: string[]
  rejectReason?: string
  confirmationIncomplete?: boolean
  operations?: { failureReason?: string; failureReasonIncomplete?: boolean }[]
  applicant?: string
  userName?: string
  remark?: string
  receiverName?: string
  receiverMobile?: string
  receiverAddress?: string
  confirmations?: { isPass?: number; applyState?: string; auditor?: string; rejectReason?: string }[]
  invoices?: StatementInvoice[]
  attachments?: string[]
  invoiceNotifications?: InvoiceNotification[]
}

export interface StatementInvoice {
  no?: string
  serialId?: string
  invoiceDate?: string
  amount?: number | string
  /** Address of its picture. */
  evidence?: string
}

export interface InvoiceNotification {
  applyState?: string
  creator?: string
  invoices?: { serialId?: string; no?: string }[]
  receiverName?: string
  receiverMobile?: string
  receiverAddress?: string
}

/** The company data on a user's invoices. Each user has at most one such header. */
export interface InvoiceHeader {
  id: Id
  title: string
  tax_number: string
  address: string
  phone: string
  open_bank: string
  bank_account: string
}

// ---- The shipper's contract with the platform

export interface LogisticsContract {
  id: Id
  contract_type: string
  status: string
  contract_number: string
  sign_time?: string
  party_b_name: string
  /** The whole address of the signed file. */
  signed_contract_url?: string
}

/** Whether a company is a shipper, and the wallets from which it pays freight. */
export interface LogisticsContractDetails {
  /** "货主" is a shipper. */
  customer?: { type?: string | number; company_name?: string; credit_code?: string }
  customerContract?: { customer_name?: string }
  /** The funds account, which pays for the older channel. */
  customerAccount?: { wallet_status?: string; balance?: number | string }
  walletSummary?: Partial<OwnerWalletSummary>
  /** Yuan spent this month. */
  count?: number | string
  /** Telephone numbers of customer service. */
  contactList?: string[]
}

import type { Id } from '../types'

export type VipPlanCode = 'HALF_YEAR' | 'YEAR' | 'CONTINUOUS_YEAR'

/** A membership plan, as the back end sends it. */
export interface VipPlan {
  plan_code: VipPlanCode
  name: string
  /** In yuan. */
  price: number | string
  /** Its place among the others. */
  sort: number
  /** The duration of the membership for quotations. */
  entitlement_months: number
  /** The duration of the membership for live traffic, which is included. */
  traffic_months: number
  payment_available: boolean
  double_eleven_visible?: boolean
  unavailable_reason?: string
}

/** A plan whose data has been checked, as the app offers and orders it. */
export interface VipPlanOption {
  key: VipPlanCode
  membership_plan_code: VipPlanCode
  label: string
  /** "半年", "1年" or "连续包年". */
  year: string
  price: number
  /** The duration of the membership for quotations in days, counted from today. */
  effective_dates: number
  entitlement_months: number
  traffic_months: number
  /** In yuan a day. */
  discount_price: string
  double_eleven_visible: boolean
  payment_available: boolean
  unavailable_reason?: string
}

/** An order of a membership. It can be paid within 24 hours. */
export interface VipOrder {
  id: Id
  create_time?: string
  membership_plan_code?: VipPlanCode
  /** In yuan. */
  order_price: number | string
  /** In yuan, after the coupon. */
  actual_price?: number | string
  coupon_id?: Id | null
  coupon_amount?: number | string
}

export type NewVipOrder = Partial<VipPlanOption> & { purchase_channel: string; coupon_id: Id | null }

/** The orders that can be refunded, at most one for each kind of membership. */
export interface RefundableVipOrders {
  quotation_card?: Id
  quotation_card_plan_code?: VipPlanCode
  traffic_card?: Id
  traffic_card_plan_code?: VipPlanCode
}

export interface GiftCardClaim { id: Id; user_id?: Id; user_name?: string; user_phone?: string }

/** A user's application to try new features first. */
export interface ExperienceOfficerApplication {
  audit_state: '待审核' | '审核通过' | '审核未通过' | '关闭'
  update_time?: string
  remark?: string
}

export interface NewExperienceOfficer {
  audit_state: '待审核'
  type: '用户申请'
  user_id?: Id
  user_name?: string
  phone?: string
}

export interface KeyAccountPointsSummary {
  current_year_usable_points?: number | string
  current_year_tier_code?: string
  /** In yuan. */
  annual_coupon_issued_amount?: number | string
}

/** What a company bought in a year, in tons. */
export interface MemberLevelGroup {
  year: string
  tonnage: number
  group: { month: string; tonnage: number; percent: number }[]
}

/** The user's own shop. Its id selects the shop's contracts and deliveries in bulk trade. */
export interface SellerBulkContractInfo {
  id?: Id
  enterprise_name?: string
}

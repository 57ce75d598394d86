import type { Id } from '../types'

/** Somebody who asked to try the app's news first. */
export interface ExperienceOfficerApplication {
  audit_state: '待审核' | '审核通过' | '审核未通过' | '关闭'
  update_time?: string
  remark?: string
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

export interface FundAccount {
  /** The holder. */
  sub_acct_name: string
  /** In yuan. */
  balance_amount: number | string
  freeze_amount: number | string
  residue_amount: number | string
}

/** The user's company as a seller in bulk trade. */
export interface SellerBulkContractInfo {
  id?: Id
  enterprise_name?: string
}

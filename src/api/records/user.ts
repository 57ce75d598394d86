import type { Id } from '../types'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The signed-in user. A login writes it together with `token`, a logout removes both. */
    userInfo: UserInfo
  }
}

export interface UserInfo {
  id: Id
  /** The same as `id`. */
  user_id: Id
  name: string
  phone: string
  head_pic?: string
  /** When the user registered: "YYYY-MM-DD HH:mm:ss" in local time. */
  create_time?: string
  /** Most responses don't contain it, but the stored user does. */
  token?: string
  /** The current company; missing for users without one. */
  buyerCompany?: BuyerCompany
  /** The certification order of the current company; an empty text without one. */
  imBuyerCompanyVip?: CompanyVipOrder | ''
  /** End of the quotation membership, which may be over. Can also be missing, empty or "none". */
  vip_finish_time?: string
  /** End of the live-traffic membership, which may be over. Can also be missing, empty or "none". */
  traffic_vip_finish_time?: string
  /** Date of the last free look at the traffic cameras, a colon, and how many there were on that date. */
  traffic_vip_remarks?: string
  /** Set for a user on the blacklist. */
  restrictd?: boolean
}

/** The kind of store. */
export type SelfSupport = '个人' | '个体工商户' | '企业'

/** A company of the first kind buys coal "一票" (without tax), one of the second kind "两票" (with tax). */
export type MainBusiness = '主营个人业务' | '主营企业业务'

/** A buyer's company, which the app also calls a store or a coal yard. */
export interface BuyerCompany {
  id: Id
  company_name: string
  head_pic?: string
  phone?: string
  self_support: SelfSupport
  main_business: MainBusiness
  /**
   * The front of the legal person's identity card. Once it is there, the company's information counts as complete. The stored
   * user doesn't hold its path.
   */
  id_card_photo_a?: string
  legal_person?: string
  /** Missing in the stored user: ask `getBuyerUser`. */
  legal_person_id_card?: string
  enterprise_name?: string
  enterprise_unified_code?: string
  /** "已认证" for a certified company. */
  vip_company?: string
}

export type CompanyVipStatus = '待付款' | '已付款' | '已取消'

/** The order of a company's certification. */
export interface CompanyVipOrder {
  id: Id
  status: CompanyVipStatus
  company_type?: string
  /** "1", "2" or "3". */
  year_number: string
  /** In yuan. */
  discount_price: number
  /** In yuan, after the discount. */
  payment_amount: number
  create_time: string
  /** The period of the certification: its start and end, joined by "～". */
  order_time: string
}

import type { Id } from '../types'

/** The data with which the app starts a payment in WeChat. */
export interface WechatPayParams {
  appid: string
  partnerid: string
  prepayid: string
  package: string
  noncestr: string
  timestamp: string
  sign: string
  /** Only for a contract with automatic payments every year. */
  membership_payment_method?: string
}

export interface PaymentQuery {
  id: Id
  payMethod: 'WECHAT_APP'
  code: string | null
}

export type CouponStatus = 'AVAILABLE' | 'USED' | 'EXPIRED'

export interface Coupon {
  id: Id
  amount: number | string
  issue_name?: string
  /** "KEY_ACCOUNT_POINTS" for a coupon given for points. */
  source_type?: string
  expired_at?: string | number
}

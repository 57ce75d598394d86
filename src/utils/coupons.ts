import type { Coupon } from '@/api/records/payments'
import { formatDateByPattern } from './time'

const isForPoints = ({ source_type }: Coupon) => source_type === 'KEY_ACCOUNT_POINTS'

/** The title of a coupon, unless the page gives it another one. */
export const couponTitle = (coupon: Coupon): string => isForPoints(coupon) ? '大客户积分抵扣券' : '优惠券'

export const couponDescription = (coupon: Coupon): string => isForPoints(coupon) ? '后台积分发券' : '后台发券'

export function couponValidity({ expired_at }: Coupon): string {
  // A text that can't be parsed may still begin with the date.
  return expired_at ? `有效期至 ${formatDateByPattern(expired_at, 'YYYY-MM-DD') || String(expired_at).slice(0, 10)}` : ''
}

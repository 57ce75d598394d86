import type { Coupon } from '@/api/records/payments'
import { formatDateTime } from '@/utils/time'

export interface OfferedCoupon extends Coupon {
  title: string
  desc: string
  expireText: string
}

export function describeCoupon(coupon: Coupon): OfferedCoupon {
  const isForPoints = coupon.source_type === 'KEY_ACCOUNT_POINTS'
  return {
    ...coupon,
    amount: Number(coupon.amount),
    title: isForPoints ? '大客户积分抵扣券' : '优惠券',
    desc: isForPoints ? '后台积分发券' : '后台发券',
    expireText: coupon.expired_at ? `有效期至 ${formatDateTime(coupon.expired_at, '{y}-{m}-{d}')}` : '',
  }
}

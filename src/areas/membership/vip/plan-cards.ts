import type { VipOrder, VipPlanCode, VipPlanOption } from '@/api/records/membership'

/** The plans on sale, and the user's unpaid order. */
export interface VipInfo {
  list: VipPlanOption[]
  buyerVipOrder?: VipOrder | null
}

interface Extras {
  old_price: string
  /** The badge on the card. `badge_active` replaces it while the card is chosen. */
  badge?: string
  badge_active?: string
  /** In yuan. */
  gift_total?: number
  gifts: { label: string; value: number }[]
}

export const gifts = [
  { label: '车流实况会员权益', value: 365 },
  { label: 'VIP微信资讯群', value: 88 },
  { label: '专属数据报告（日报/周报/月报/年报）', value: 588 },
]
export const giftTotal = 1041

export const vipPlanExtras: Record<VipPlanCode, Extras> = {
  HALF_YEAR: { old_price: '¥498', gifts: gifts.slice(0, 1) },
  YEAR: { old_price: '¥2109', badge: '送6个月到账18个月', badge_active: '买一年送半年', gift_total: giftTotal, gifts },
  CONTINUOUS_YEAR: { old_price: '¥1406', gift_total: giftTotal, gifts },
}

export interface Choice {
  key: VipPlanCode
  /** Who has chosen the plan: the user by a tap, or the page, because an order for this plan can be refunded. */
  by?: 'user' | 'refund'
}

/**
 * Which plan is chosen after the plans, the pending order or the refundable order have changed; none if the plan of the pending
 * order is no longer on sale. A refundable order doesn't replace a plan that the user has just tapped: a late response must not
 * sell them another one.
 */
export function chooseAgain({ list, buyerVipOrder }: VipInfo, refundPlanCode: VipPlanCode | undefined, { key, by }: Choice): Choice & { option?: VipPlanOption } {
  const find = (code?: string) => list.find(option => option.key === code)
  if (buyerVipOrder) {
    const option = find(buyerVipOrder.membership_plan_code)
    return { key: option?.key ?? key, option }
  }
  const refundable = by === 'user' ? undefined : find(refundPlanCode)
  if (refundable)
    return { key: refundable.key, by: 'refund', option: refundable }
  const own = by === 'refund' ? undefined : find(key)
  const option = own ?? find('YEAR') ?? list[0]
  return { key: option?.key ?? key, by: option === own ? by : undefined, option }
}

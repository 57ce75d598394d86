import type { VipOrder, VipPlanCode, VipPlanOption } from '@/api/records/membership'

/** What the page knows: the plans on sale, and the order that waits for its money. */
export interface VipInfo {
  list: VipPlanOption[]
  buyerVipOrder?: VipOrder | null
}

interface Extras {
  old_price: string
  /** Stands on the card, and another one once the card is chosen. */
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
  /** The user tapped it, or the page chose it for them, since its order may be given back. */
  by?: 'user' | 'refund'
}

/**
 * Which card is chosen after the plans, the pending order or the refundable one have changed; none when its plan is gone. What the
 * user has tapped stays: a late answer would sell them another plan.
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

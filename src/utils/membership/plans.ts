import type { VipPlan, VipPlanCode, VipPlanOption } from '@/api/records/membership'
import { preciseDecimal } from '../money'
import { numberOf } from '../numbers'

export const vipPlanLabels: Record<VipPlanCode, string> = { HALF_YEAR: '半年', YEAR: '1年', CONTINUOUS_YEAR: '连续包年' }

const isCount = (value: unknown) => Number.isInteger(value) && Number(value) > 0

function isPrice(value: unknown): value is string | number {
  if (typeof value !== 'number' && typeof value !== 'string')
    return false
  const hundredths = Number(value) * 100
  return Number.isFinite(hundredths) && hundredths > 0 && Math.abs(hundredths - Math.round(hundredths)) < 0.000001
}

/** The number of days from `now` to the same day some months later, or to the end of that month if it is too short. */
export function entitlementDays(months: number, now: Date): number {
  const [year, month, date] = [now.getFullYear(), now.getMonth(), now.getDate()]
  const lastOfMonth = new Date(Date.UTC(year, month + months + 1, 0)).getUTCDate()
  return Math.round((Date.UTC(year, month + months, Math.min(date, lastOfMonth)) - Date.UTC(year, month, date)) / 86_400_000)
}

/**
 * The plans on sale, in their order. Throws if any plan is invalid, even one that isn't on sale, so that nobody buys
 * from a broken price list.
 */
export function normalizeVipPlans(data: { plans?: unknown } | null | undefined, now = new Date()): VipPlanOption[] {
  const plans = data?.plans
  if (!Array.isArray(plans) || plans.some(plan => typeof plan !== 'object' || plan === null))
    throw new Error('会员收费配置加载失败，请重试')
  const codes = new Set<unknown>()
  const places = new Set<unknown>()
  return [...plans as VipPlan[]].sort((a, b) => a.sort - b.sort).map((plan): VipPlanOption => {
    const { plan_code, name, price, payment_available, unavailable_reason } = plan
    const [sort, entitlement_months, traffic_months] = [numberOf(plan.sort), numberOf(plan.entitlement_months), numberOf(plan.traffic_months)]
    const isValid = Object.hasOwn(vipPlanLabels, plan_code) && !codes.has(plan_code)
      && name && isPrice(price)
      && Number.isInteger(sort) && !places.has(sort)
      && isCount(entitlement_months) && isCount(traffic_months)
      && typeof payment_available === 'boolean'
    if (!isValid)
      throw new Error('会员收费配置无效，请重试')
    codes.add(plan_code)
    places.add(sort)
    const effective_dates = entitlementDays(entitlement_months, now)
    if (!isCount(effective_dates))
      throw new Error('会员权益时长无效，请重试')
    return {
      key: plan_code,
      membership_plan_code: plan_code,
      label: name,
      year: vipPlanLabels[plan_code],
      price: Number(price),
      effective_dates,
      entitlement_months,
      traffic_months,
      discount_price: preciseDecimal(price).div(effective_dates).toFixed(2),
      double_eleven_visible: plan.double_eleven_visible === true,
      payment_available,
      unavailable_reason,
    }
  }).filter(plan => plan.payment_available)
}

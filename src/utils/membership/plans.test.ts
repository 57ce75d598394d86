import { expect, it } from 'vitest'
import type { VipPlan } from '@/api/records/membership'
import { entitlementDays, normalizeVipPlans } from './plans'

const now = new Date(2024, 2, 15, 23, 30)
const plan = (more: object = {}) => ({ plan_code: 'YEAR', name: '一年会员', price: 398, sort: 2, entitlement_months: 12, traffic_months: 12, payment_available: true, ...more }) as VipPlan

it('counts the days that months give', () => {
  for (const [year, month, day, months, days] of [[2024, 1, 31, 1, 29], [2024, 3, 15, 6, 184], [2024, 3, 15, 12, 365], [2024, 8, 31, 6, 181]] as const)
    expect(entitlementDays(months, new Date(year, month - 1, day, 12))).toBe(days)
})

it('offers what is on sale, in its order, with the price of a day', () => {
  const plans = [
    plan({ plan_code: 'HALF_YEAR', sort: '3', entitlement_months: '6', price: '398.5' }),
    plan(),
    plan({ plan_code: 'CONTINUOUS_YEAR', sort: 1, payment_available: false }),
  ]
  expect(normalizeVipPlans({ plans }, now)).toMatchObject([
    { key: 'YEAR', year: '1年', price: 398, effective_dates: 365, discount_price: '1.09', double_eleven_visible: false },
    { key: 'HALF_YEAR', year: '半年', price: 398.5, effective_dates: 184, entitlement_months: 6 },
  ])
  expect(plans[0]!.plan_code).toBe('HALF_YEAR')
})

it.each<readonly [string, object | undefined, string]>([
  ['nothing', undefined, '会员收费配置加载失败，请重试'],
  ['an empty element', { plans: [plan(), null] }, '会员收费配置加载失败，请重试'],
  ['an unknown code', { plans: [plan({ plan_code: 'toString' })] }, '会员收费配置无效，请重试'],
  ['a code twice', { plans: [plan(), plan({ sort: 1 })] }, '会员收费配置无效，请重试'],
  ['a place twice', { plans: [plan(), plan({ plan_code: 'HALF_YEAR' })] }, '会员收费配置无效，请重试'],
  ...[398.555, 0, -1, true, '', 'abc', Infinity].map(price => [`the price ${price}`, { plans: [plan({ price })] }, '会员收费配置无效，请重试'] as const),
  ['no months, though off sale', { plans: [plan({ entitlement_months: 0, payment_available: false })] }, '会员收费配置无效，请重试'],
  ['an endless time', { plans: [plan({ entitlement_months: 1e9 })] }, '会员权益时长无效，请重试'],
])('fails for %s', (_, data, message) => {
  expect(() => normalizeVipPlans(data as object, now)).toThrow(message)
})

import type { KeyAccountPointsSummary, MemberLevelGroup } from '@/api/records/membership'
import type { Coupon, CouponStatus } from '@/api/records/payments'
import { day } from '../../clock'
import { answer, get } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import type { User } from '../accounts/users'

interface OwnCoupon extends Coupon {
  id: number
  user_id: number
  expired_at: string
  used?: boolean
}

/** Coupons that users got from the platform. */
export const coupons = collection<OwnCoupon>('coupons', () => [
  { id: 1, amount: 50, issue_name: '新春采购券', source_type: 'PLATFORM', ends: 45 },
  { id: 2, amount: 200, issue_name: '', source_type: 'KEY_ACCOUNT_POINTS', ends: 120 },
  { id: 3, amount: 30, issue_name: '会员续费券', source_type: 'PLATFORM', ends: 20 },
  { id: 4, amount: 100, issue_name: '老友回馈券', source_type: 'PLATFORM', ends: 60, used: true },
  { id: 5, amount: 20, issue_name: '首单立减券', source_type: 'PLATFORM', ends: -15 },
].map(({ ends, ...coupon }) => ({ ...coupon, user_id: 1003, expired_at: `${day(ends)} 23:59:59` })))

const couponStatus = ({ used, expired_at }: OwnCoupon): CouponStatus =>
  used ? 'USED' : expired_at.slice(0, 10) < day() ? 'EXPIRED' : 'AVAILABLE'

/** A coupon that its owner can still use; setting `used` uses it up. */
export const usableCoupon = (owner: number, id: unknown) =>
  coupons.find(coupon => coupon.user_id === owner && String(coupon.id) === String(id) && couponStatus(coupon) === 'AVAILABLE')

const couponsOf = (user: User) => coupons.where(coupon => coupon.user_id === user.id)

get('/buyer/coupons', ({ user, query }) => answer(couponsOf(user).filter(coupon => couponStatus(coupon) === query.status)))

interface Purchase {
  /** The company's number and the month: "2003 2026-11". */
  id: string
  company_id: number
  /** "2026-11" */
  month: string
  tonnage: number
}

/** The tons that each company bought, by month. */
const purchases = collection<Purchase>('purchases', () => [2002, 2003, 2004].flatMap(company_id =>
  [...new Set(Array.from({ length: 600 }, (_, i) => day(-i).slice(0, 7)))].map((month) => {
    const id = `${company_id} ${month}`
    const [least, most] = company_id === 2003 ? [400, 2600] as const : [30, 180] as const
    return { id, company_id, month, tonnage: new Random(`purchases ${id}`).whole(least, most) }
  })))

/** Adds coal that has arrived to the company's tons of this month. */
export function recordPurchase(company_id: number, tonnage: number) {
  const month = day().slice(0, 7)
  const id = `${company_id} ${month}`
  const known = purchases.get(id) ?? purchases.add({ id, company_id, month, tonnage: 0 })
  known.tonnage = Math.round((known.tonnage + tonnage) * 100) / 100
}

get('/sale_order_detailed/get_member_level_group', ({ company }) => {
  const own = purchases.where(one => one.company_id === company?.id).sort((a, b) => b.month.localeCompare(a.month))
  const most = Math.max(...own.map(one => one.tonnage))
  const years = [...new Set(own.map(one => one.month.slice(0, 4)))]
  return answer(years.map((year): MemberLevelGroup => {
    const months = own.filter(one => one.month.startsWith(year))
    return {
      year: `${year}年`,
      tonnage: months.reduce((sum, one) => sum + one.tonnage, 0),
      group: months.map(({ month, tonnage }) => ({ month: `${Number(month.slice(5))}月`, tonnage, percent: Math.round(tonnage / most * 100) })),
    }
  }))
})

const tiers = { 3500: '至尊钻石卡', 3000: '钻石卡', 2500: '白金卡', 2000: '黄金卡', 1500: '铂金卡', 1000: '银尊卡', 500: '精英卡' }

/** Ten tons bought last year are worth a point this year. */
get('/buyer/key-account/points/summary', ({ user, company }) => {
  const lastYear = String(Number(day().slice(0, 4)) - 1)
  const tons = purchases.where(one => one.company_id === company?.id && one.month.startsWith(lastYear)).reduce((sum, one) => sum + one.tonnage, 0)
  const points = Math.floor(tons / 10)
  const tier = Object.entries(tiers).sort(([a], [b]) => Number(b) - Number(a)).find(([least]) => points >= Number(least))
  return answer({
    current_year_usable_points: points,
    current_year_tier_code: tier?.[1] ?? '',
    annual_coupon_issued_amount: couponsOf(user).filter(one => one.source_type === 'KEY_ACCOUNT_POINTS').reduce((sum, one) => sum + Number(one.amount), 0),
  } satisfies KeyAccountPointsSummary)
})

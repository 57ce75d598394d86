import type { CertificationPlan } from '@/api/records/companies'
import type { CompanyVipOrder } from '@/api/records/user'
import { twoDecimals } from '@/utils/format-money'
import { preciseDecimal } from '@/utils/money'

/** The certification of a company for one to three years. Amounts are in yuan. */
interface CompanyVipPlan { id: number; name: string; price: number; desc: string; discount: number }

const companyVipPlans: readonly CompanyVipPlan[] = [
  { id: 1, name: '1年', price: 600, desc: '¥1.6/天', discount: 0 },
  { id: 2, name: '2年', price: 1200, desc: '¥1.3/天', discount: 200 },
  { id: 3, name: '3年', price: 1800, desc: '¥1/天', discount: 600 },
]

/** An order keeps the discount that it was made with. */
export const readPlans = (order?: CompanyVipOrder) => companyVipPlans.map((plan) => {
  const discount = order?.year_number === String(plan.id) ? order.discount_price : plan.discount
  return { ...plan, discount, pay: preciseDecimal(plan.price).minus(discount).toNumber() }
})

/** Whole amounts without decimals, all others with two: "1100", "1100.50". */
export const readPrice = (yuan: number): string => Number.isInteger(Number(yuan)) ? String(yuan) : twoDecimals(yuan)

export const toRequest = ({ id, pay, discount }: ReturnType<typeof readPlans>[number]): CertificationPlan =>
  ({ payment_amount: pay, yearNumber: id, discount_price: discount })

export const companyRights = [
  { title: '企业独立标识', desc: '增强品牌权威性，建立用户信任感' },
  { title: '客户管理', desc: '积累更多有价值的客户' },
  { title: '账号昵称唯一', desc: '增强品牌权威性，建立用户信任感' },
  { title: '专属标识', desc: 'vudu拥有独立标识，消息真实认证带动销量' },
  { title: '社区消息优先展示', desc: '发布消息获得更多曝光量' },
  { title: '无限制免费发布信息', desc: 'vudu可无限发布消息' },
]

import type { BuyerCompany, SelfSupport, UserInfo } from '@/api/records/user'
import { addQuery } from './url'
import { formatDateByPattern, parseDateValue } from './time'

export interface AccountStatus {
  holds: boolean
  text: string
}

export function readMembership(user: UserInfo | undefined, now = new Date()): AccountStatus {
  const end = parseDateValue(user?.vip_finish_time)
  if (!end)
    return { holds: false, text: '开通后查看全部报价' }
  const day = formatDateByPattern(end, 'YYYY-MM-DD')
  return end > now ? { holds: true, text: `有效期至 ${day}` } : { holds: false, text: `已于 ${day} 到期` }
}

const forms: Record<SelfSupport, string> = {
  个人: 'register-individual',
  个体工商户: 'register-individual-business',
  企业: 'register-enterprise',
}

/** The page where a company is registered, or completed if its documents are missing; undefined if it has them. */
export function findRegistration(company: BuyerCompany | undefined): string | undefined {
  if (company?.id_card_photo_a)
    return undefined
  const form = company?.id ? forms[company.self_support] : undefined
  return addQuery(`/subPackages/mine-package/register/${form ?? 'register'}`, { company_id: company?.id })
}

/** Only a company whose information is complete can be certified: until then `route` leads to its registration. */
export function readCertification(user: UserInfo | undefined): AccountStatus & { route: string } {
  const company = user?.buyerCompany
  const registration = findRegistration(company)
  if (registration)
    return { holds: false, text: company?.id ? '企业资料待完善' : '注册企业后可认证', route: registration }
  const route = '/pages/certified-enterprise/certified-enterprise'
  const { status, order_time = '' } = user?.imBuyerCompanyVip || {}
  if (status === '已付款')
    return { holds: true, text: `有效期至 ${order_time.split('～')[1] ?? ''}`, route }
  return { holds: false, text: status === '待付款' ? '认证待支付' : '认证后优先展示', route }
}

import type { CertificationPlan } from '@/api/records/companies'
import type { CompanyVipOrder } from '@/api/records/user'
import { day, moment } from '../../clock'
import { control } from '../../control'
import { payable, paymentData } from '../../payments'
import { answer, get, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { collection } from '../../records'
import { belongsTo, companies, members } from './companies'
import type { Company } from './companies'
import { users } from './users'

/** An order to certify a company for one to three years. */
interface Certification extends CompanyVipOrder {
  id: number
  im_buy_company_id: number
}

/** Prices in yuan, by number of years. */
const plans: Record<number, { price: number; discount: number }> = {
  1: { price: 600, discount: 0 },
  2: { price: 1200, discount: 200 },
  3: { price: 1800, discount: 600 },
}

const certifications = collection<Certification>('certifications', () =>
  companies.where(({ id, self_support }) => [2003, 2004].includes(id) || (id < 2050 && id % 3 === 0 && self_support === '企业')).map(({ id }) => ({
    id,
    im_buy_company_id: id,
    status: '已付款',
    company_type: id === 2013 ? '官方企业' : '认证企业',
    year_number: '1',
    discount_price: 0,
    payment_amount: 600,
    create_time: moment(-60 * 24 * 100),
    order_time: `${day(-100)}～${day(265)}`,
  })))

const hasEnded = ({ status, order_time }: Certification) => status === '已付款' && order_time.slice(-10) < day()

/** The order with its present status: it is cancelled if nobody paid within a day, or if its years are over. */
const asOfNow = (one: Certification): Certification =>
  hasEnded(one) || (one.status === '待付款' && one.create_time < moment(-60 * 24)) ? { ...one, status: '已取消' } : one

const ordersOf = (company: Company) => certifications.where(one => one.im_buy_company_id === company.id)

/** The company's valid certification, or else its latest order. */
export function certificationOf(company: Company): Certification | undefined {
  const own = ordersOf(company).map(asOfNow)
  return own.findLast(({ status }) => status === '已付款') ?? own.at(-1)
}

/** What others see of a company's certification. */
export function rankOf(company: Company | undefined) {
  const certification = company && certificationOf(company)
  const isCertified = certification?.status === '已付款'
  return { vip_company: isCertified ? '已认证' : '', company_type: isCertified ? certification.company_type : '' }
}

function findOwn({ user }: UserCall, id: unknown): Certification | undefined {
  const found = certifications.get(id)
  const company = companies.get(found?.im_buy_company_id)
  return found && company && belongsTo(user, company) ? asOfNow(found) : undefined
}

post('/buyer_company_vip/create_vip_order', ({ user, body }) => {
  const { yearNumber, im_buy_company_id } = body as CertificationPlan & { im_buy_company_id: number }
  const company = companies.get(im_buy_company_id)
  const plan = plans[yearNumber]
  if (!company || !belongsTo(user, company))
    return refuse('企业（煤厂）不存在')
  if (!plan)
    return refuse('请选择认证年限')
  const last = certificationOf(company)
  if (last?.status === '已付款')
    return refuse('该企业已认证')
  if (last?.status === '待付款')
    certifications.change(last.id, { status: '已取消' })
  return answer(certifications.add({
    im_buy_company_id: company.id,
    status: '待付款',
    company_type: '认证企业',
    year_number: String(yearNumber),
    discount_price: plan.discount,
    payment_amount: plan.price - plan.discount,
    create_time: moment(),
    order_time: `${day()}～${day(365 * yearNumber)}`,
  }))
})

post('/buyer_company_vip/select_vip_order_by_id', call => answer(findOwn(call, call.body.id) ?? null))

/** Also cancels the company's other open orders, so that nobody pays them. */
function certify(order: Certification) {
  ordersOf(companies.get(order.im_buy_company_id)!).filter(({ status }) => status === '待付款').forEach(one => one.status = '已取消')
  order.status = '已付款'
}

/** Whether the company still has a member whose account isn't closed. */
const isAlive = (company: Company) => members.where(one => one.company_id === company.id).some(one => users.get(one.user_id)?.phone)

payable('企业认证', (id, yuan) => {
  const order = certifications.get(id)!
  const company = companies.get(order.im_buy_company_id)!
  if (certificationOf(company)?.status === '已付款' || !isAlive(company))
    return 0
  certify(order)
  return yuan
})

get('/buyer_company_vip/vip_order_pay_money', (call) => {
  const order = findOwn(call, call.query.id)
  return order?.status === '待付款' && certificationOf(companies.get(order.im_buy_company_id)!) === order
    ? answer(paymentData('企业认证', order.id, order.payment_amount))
    : refuse('订单不能支付，请返回刷新')
})

/** The expired certification, if the company has no valid one; otherwise null. */
get('/buyer_company_vip/get_company_vip_order_finish', ({ company }) => {
  const isDue = company && certificationOf(company)?.status !== '已付款'
  return answer(isDue ? ordersOf(company).findLast(hasEnded) ?? null : null)
})

control('企业认证', {
  rows: () => certifications.all(),
  title: one => companies.get(one.im_buy_company_id)!.company_name,
  state: one => `${asOfNow(one).status} ${one.order_time}`,
  actions: {
    确认收款: { when: one => one.status === '待付款', run: certify },
    到期: { when: one => one.status === '已付款' && !hasEnded(one), run: one => certifications.change(one.id, { order_time: `${day(-366)}～${day(-1)}` }) },
    取消认证: { when: one => one.status !== '已取消', run: one => certifications.change(one.id, { status: '已取消' }) },
  },
})

/*
 * Keeps the orders by which companies are certified, with two paid samples, and finds the one that
 * counts for a company, or undefined if it has none.
 */
import type { CompanyVipOrder } from '@/api/records/user'
import { day, moment } from '../clock'
import { collection } from '../records'
import type { Company } from './companies'

/** An order to certify a company for one to three years. */
export interface Certification extends CompanyVipOrder {
  id: number
  im_buy_company_id: number
}

/**
 * The term runs from 100 days ago to 265 days ahead: 365 days for the one year ordered.
 */
const paid = (id: number, company: number): Certification => ({
  id,
  im_buy_company_id: company,
  status: '已付款',
  company_type: '认证企业',
  year_number: '1',
  discount_price: 0,
  payment_amount: 600,
  create_time: moment(-60 * 24 * 100),
  order_time: `${day(-100)}～${day(265)}`,
})

export const certifications = collection<Certification>('certifications', () => [paid(1, 2003), paid(2, 2004)])

/** The latest order counts. */
export const certificationOf = (company: Company) =>
  certifications.where(one => one.im_buy_company_id === company.id).at(-1)

/**
 * The people of the sample data. Whoever signs in with another number becomes a new user.
 *
 *   13800000001  first visit, no company
 *   13800000002  buyer with a personal store
 *   13800000003  the main character: certified enterprise, member, a second store
 *   13800000004  seller with a store
 *   13800000005  on the blacklist
 *   13800000006  enterprise whose information isn't complete ("需完善企业")
 *   13800000007  25 stores, membership about to end
 */
import { randomUUID } from 'node:crypto'
import type { UserInfo } from '@/api/records/user'
import { day, moment } from '../clock'
import { collection } from '../records'
import { certificationOf } from './certifications'
import { currentCompany } from './companies'

export interface User {
  id: number
  phone: string
  name: string
  head_pic: string
  create_time: string
  /** The current company. */
  company_id?: number
  /** On the blacklist. */
  restrictd?: boolean
  /** End of the membership. */
  vip_finish_time?: string
  /** End of the live-traffic membership. */
  traffic_vip_finish_time?: string
  traffic_vip_remarks?: string
}

const person = (number: number, name: string, daysHere: number, more: Partial<User> = {}): User => ({
  id: 1000 + number,
  phone: `1380000000${number}`,
  name,
  head_pic: `trade-store-app/sample/face-${number}.png`,
  create_time: moment(-60 * 24 * daysHere),
  ...more,
})

export const users = collection<User>('users', () => [
  person(1, '用户0001', 0, { head_pic: '' }),
  person(2, '郝春生', 210, { company_id: 2002 }),
  person(3, '周启明', 480, { company_id: 2003, vip_finish_time: `${day(200)} 23:59:59`, traffic_vip_finish_time: `${day(90)} 23:59:59` }),
  person(4, '马德海', 900, { company_id: 2004 }),
  person(5, '贾有财', 350, { company_id: 2005, restrictd: true }),
  person(6, '吕晓芸', 12, { company_id: 2006 }),
  person(7, '石敬岳', 400, { company_id: 2125, vip_finish_time: `${day(3)} 23:59:59` }),
])

/** One for each sign-in; the id is the token. */
const signIns = collection<{ id: string; user: number }>('sign-ins')

export const userOfToken = (token: string | null) => users.get(token && signIns.get(token)?.user)

export function signIn(phone: string): UserInfo {
  const user = users.find(one => one.phone === phone)
    ?? users.add({ phone, name: `用户${phone.slice(-4)}`, head_pic: '', create_time: moment() })
  return { ...showUser(user), token: String(signIns.add({ id: randomUUID(), user: user.id }).id) }
}

/** The record that the app keeps of its user, without the token. */
export function showUser({ company_id, ...user }: User): UserInfo {
  const company = currentCompany({ company_id, ...user })
  const certification = company && certificationOf(company)
  return {
    ...user,
    user_id: user.id,
    buyerCompany: company && { ...company, vip_company: certification?.status === '已付款' ? '已认证' : '' },
    imBuyerCompanyVip: certification ?? '',
  }
}

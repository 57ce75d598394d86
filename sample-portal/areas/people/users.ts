import { randomUUID } from 'node:crypto'
import type { UserInfo } from '@/api/records/user'
import { day, moment } from '../../clock'
import { control } from '../../control'
import { mobileNumber, personName } from '../../names'
import { answer, get, post, refuse } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { certificationOf } from './certifications'
import { companies, currentCompany } from './companies'

/** People with fixed numbers. Whoever signs in with another number becomes a new user. */
export const cast = [
  { phone: '13800000001', about: '第一次来，还没有企业' },
  { phone: '13800000002', about: '买家，个人店' },
  { phone: '13800000003', about: '主角：已认证企业、会员，另有一家经营部' },
  { phone: '13800000004', about: '既是买家也是卖家' },
  { phone: '13800000005', about: '黑名单用户' },
  { phone: '13800000006', about: '企业信息不完善（需完善企业）' },
  { phone: '13800000007', about: '有25家煤场，会员快到期' },
] as const

export interface User {
  id: number
  phone: string
  name: string
  head_pic: string
  create_time: string
  /** The current company. */
  company_id?: number
  /** The user's own shop on the mall. */
  supplier_id?: number
  /** On the blacklist. */
  restrictd?: boolean
  /** End of the membership. */
  vip_finish_time?: string
  /** End of the live-traffic membership. */
  traffic_vip_finish_time?: string
  /** Date of the last free look at the traffic cameras, a colon, and how many there were on that date. */
  traffic_vip_remarks?: string
}

/** Memberships end with a day. */
export const lastMoment = (days: number) => `${day(days)} 23:59:59`

/** For whatever needs more people: posts, evaluations, staff. Their companies' numbers are higher by 1000. */
function neighbour(id: number): User {
  const random = new Random(`user ${id}`)
  return person(id, mobileNumber(random), personName(random), random.whole(20, 900), { company_id: id + 1000 })
}

const person = (id: number, phone: string, name: string, daysHere: number, more: Partial<User> = {}): User => ({
  id,
  phone,
  name,
  head_pic: `face/${name}-${id}.png`,
  create_time: moment(-60 * 24 * daysHere),
  ...more,
})

export const users = collection<User>('users', () => [
  person(1001, '13800000001', '用户0001', 0, { head_pic: '' }),
  person(1002, '13800000002', '郝春生', 210, { company_id: 2002 }),
  person(1003, '13800000003', '周启明', 480, { company_id: 2003, vip_finish_time: lastMoment(200), traffic_vip_finish_time: lastMoment(90) }),
  person(1004, '13800000004', '马德海', 900, { company_id: 2004, supplier_id: 5001 }),
  person(1005, '13800000005', '贾有财', 350, { company_id: 2005, restrictd: true }),
  person(1006, '13800000006', '吕晓芸', 12, { company_id: 2006 }),
  person(1007, '13800000007', '石敬岳', 400, { company_id: 2101, vip_finish_time: lastMoment(3) }),
  ...Array.from({ length: 30 }, (_, i) => neighbour(1011 + i)),
])

/** One for each sign-in; the id is the token. */
const signIns = collection<{ id: string; user: number }>('sign-ins')

const endSignIns = (user: User) => signIns.where(one => one.user === user.id).forEach(one => signIns.remove(one.id))

export const userOfToken = (token: string | null) => users.get(token && signIns.get(token)?.user)

/** The first sign-in makes the user. */
export function signIn(phone: string): UserInfo {
  const user = users.find(one => one.phone === phone) ?? addUser(phone)
  return { ...showUser(user), token: String(signIns.add({ id: randomUUID(), user: user.id }).id) }
}

export const addUser = (phone: string) =>
  users.add({ phone, name: `用户${phone.slice(-4)}`, head_pic: '', create_time: moment() })

/** The record that the app keeps of its user, without the token. */
export function showUser(user: User): UserInfo {
  const { company_id, supplier_id, ...shown } = user
  const company = currentCompany(user)
  const certification = company && certificationOf(company)
  return {
    ...shown,
    user_id: user.id,
    buyerCompany: company && { ...company, vip_company: certification?.status === '已付款' ? '已认证' : '' },
    imBuyerCompanyVip: certification ?? '',
  }
}

post('/buyer_user/get_buyer_user', ({ user }) => answer(showUser(user)))
get('/buyer_user/get_buyer_user_by_token', ({ user }) => answer(showUser(user)))

post('/buyer_user/update_buyer_user', ({ user, body: { name, head_pic } }) => {
  if (!/^[a-z\d\u4E00-\u9FA5]{1,15}$/i.test(name))
    return refuse('用户名不能为空，也不能含有特殊字符')
  users.change(user.id, { name, head_pic: String(head_pic ?? '') })
  return answer(showUser(user), '修改成功')
})

get('/buyer_user/update_buyer_user_head_pic', ({ user, query }) => {
  users.change(user.id, { head_pic: query.head_pic ?? '' })
  return answer(showUser(user), '修改成功')
})

post('/buyer_company/select_buyer_user_ext', ({ user }) => answer({ restrictd: Boolean(user.restrictd) }))

/** What keeps an account from being closed; each area names its own: `closingObstacles.set('orders', user => '您还有未结束的订单')`. */
export const closingObstacles = new Map<string, (user: User) => string | undefined>()

// Despite its address this closes the account; the app signs out by itself.
post('/buyer_user/buyer_user_loginout', ({ user }) => {
  for (const obstacle of closingObstacles.values()) {
    const problem = obstacle(user)
    if (problem)
      return refuse(problem)
  }
  endSignIns(user)
  // The record stays for what the user wrote and ordered; the number is free for a new user.
  users.change(user.id, { phone: '', name: '已注销用户', head_pic: '', company_id: undefined })
  return answer(null, '注销成功')
})

control('用户', {
  rows: () => users.all(),
  title: user => `${user.name} ${user.phone}`,
  state: user => [companies.get(user.company_id)?.company_name ?? '没有企业', user.restrictd && '黑名单'].filter(Boolean).join('，'),
  actions: {
    拉黑: { when: user => !user.restrictd, run: user => users.change(user.id, { restrictd: true }) },
    解除拉黑: { when: user => Boolean(user.restrictd), run: user => users.change(user.id, { restrictd: undefined }) },
    登录过期: { when: user => signIns.where(one => one.user === user.id).length > 0, run: endSignIns },
  },
})

import { day, moment } from '../../clock'
import { mobileNumber, personName } from '../../names'
import { Random } from '../../random'
import { collection } from '../../records'

/** Users to sign in as. Signing in with a phone number that nobody has creates a new user. */
export const sampleUsers = [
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

/** Memberships end at the end of a day. */
export const lastMoment = (days: number) => `${day(days)} 23:59:59`

/** A further user, for instance for posts, evaluations and staff. The id of the user's company is the user's own plus 1000. */
function extraUser(id: number): User {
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
  ...Array.from({ length: 30 }, (_, i) => extraUser(1011 + i)),
])

/** One for each sign-in; the id is the token. */
export const signIns = collection<{ id: string; user: number }>('sign-ins')

export const userOfToken = (token: string | null) => users.get(token && signIns.get(token)?.user)

export const addUser = (phone: string) =>
  users.add({ phone, name: `用户${phone.slice(-4)}`, head_pic: '', create_time: moment() })

/**
 * Reasons why an account can't be closed. An area can add its own: `closingObstacles.set('orders', (user, own) => '您还有未结束的订单')`.
 * `own` are the ids of the user's shop and companies, whose money would be lost with the account.
 */
export const closingObstacles = new Map<string, (user: User, own: unknown[]) => string | undefined>([
  // Otherwise blacklisted users could sign up again as new ones.
  ['blacklist', ({ restrictd }) => restrictd ? '您的账户有未解决的纠纷，暂时不能注销' : undefined],
])

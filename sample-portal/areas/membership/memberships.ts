import type { ExperienceOfficerApplication } from '@/api/records/membership'
import { day, moment } from '../../clock'
import { control } from '../../control'
import { answer, get, post, refuse, visitor } from '../../portal'
import { collection } from '../../records'
import { lastMoment, users } from '../accounts/users'
import type { User } from '../accounts/users'

export const isMember = (user: User) => (user.vip_finish_time ?? '') > moment()

/** How many rows of a price board a user may read: undefined (all) for members, only the beginning for others. */
export const readableRows = (user?: User, beginning = 5) => user && isMember(user) ? undefined : beginning

/** The fields with the end of the two memberships: for quotations and for live traffic. */
export type MembershipEnd = 'vip_finish_time' | 'traffic_vip_finish_time'

export const daysBetween = (from: string, to: string) => Math.round((Date.parse(to) - Date.parse(from)) / 86_400_000)

/** The last day of the present membership, or today if there is none. */
export const lastDay = (user: User, end: MembershipEnd = 'vip_finish_time') =>
  (user[end] ?? '') > moment() ? user[end]!.slice(0, 10) : day()

/** Makes a membership longer or, when it is refunded, shorter. */
export function extendMembership(user: User, days: number, end: MembershipEnd = 'vip_finish_time') {
  const left = daysBetween(day(), lastDay(user, end)) + days
  user[end] = left > 0 ? lastMoment(left) : ''
}

/** The app reads the date from the message, from its sixth character on. */
get('/buyer_vip_order/get_vip_finish_time', ({ user }) =>
  isMember(user) ? answer(true, `到期时间：${user.vip_finish_time!.slice(0, 10)}`) : answer(false, '您还不是会员'))

/** The end of the user's membership; null for users without one, to whom the order page promises a free membership. */
get('/buyer_vip_order/get_vip_finish_time_buy_info', ({ user }) =>
  answer(isMember(user) ? { vip_finish_time: user.vip_finish_time } : null))

/** Free memberships that users haven't accepted yet. They aren't offered to users who are members already. */
const gifts = collection<{ id: number; user_id: number; days: number }>('membership gifts', () => [{ id: 1, user_id: 1002, days: 30 }])

const giftOf = (user: User) => gifts.find(gift => gift.user_id === user.id)

/** Offers a free membership to a user who has none yet. */
export function giveMembership(user: User, days: number) {
  if (!isMember(user) && !giftOf(user))
    gifts.add({ user_id: user.id, days })
}

get('/buyer_vip_order/get_buyer_vip_order_gifts', visitor(({ user }) =>
  user ? answer(!isMember(user) && Boolean(giftOf(user))) : refuse('请先登录')))

get('/buyer_vip_order/add_buyer_vip_order_gifts', ({ user }) => {
  const gift = giftOf(user)
  if (!gift)
    return refuse('没有可以领取的会员')
  gifts.remove(gift.id)
  extendMembership(user, gift.days)
  return answer(null, `已领取${gift.days}天会员`)
})

/** Whether the membership ends within a week. */
get('/buyer_vip_order/get_buyer_vip_order_finish', visitor(({ user }) =>
  user ? answer(isMember(user) && user.vip_finish_time! < lastMoment(7)) : refuse('请先登录')))

interface Application extends ExperienceOfficerApplication { id: number; user_id: number }

/** Applications of users who want to test new features, and get a membership for it. */
const applications = collection<Application>('experience officers')

const applicationOf = (user: User) => applications.where(one => one.user_id === user.id).at(-1)

get('/experience_officer/get_experience_officer_status', visitor(({ user }) =>
  user ? answer(applicationOf(user) ?? null) : refuse('请先登录')))

post('/experience_officer/add_experience_officer', ({ user }) => {
  const last = applicationOf(user)
  const mustWait = last && (last.audit_state === '待审核' || last.audit_state === '审核通过' || last.update_time! > moment(-60 * 24 * 30))
  if (mustWait)
    return refuse('暂时不能再次申请')
  return answer(applications.add({ user_id: user.id, audit_state: '待审核', update_time: moment() }), '提交成功')
})

const review = (audit_state: Application['audit_state']) => (one: Application, remark = '') =>
  applications.change(one.id, { audit_state, remark, update_time: moment() })

control('体验官申请', {
  rows: () => applications.all(),
  title: one => users.get(one.user_id)!.name,
  state: one => one.audit_state,
  actions: {
    通过: {
      when: one => one.audit_state === '待审核',
      run(one) {
        review('审核通过')(one)
        extendMembership(users.get(one.user_id)!, 365)
      },
    },
    不通过: { when: one => one.audit_state === '待审核', question: '原因', run: review('审核未通过') },
    关闭: { when: one => one.audit_state === '审核通过', run: one => review('关闭')(one) },
  },
})

control('会员', {
  rows: () => users.all(),
  title: user => `${user.name} ${user.phone}`,
  state: user => `${isMember(user) ? `会员至${user.vip_finish_time!.slice(0, 10)}` : '不是会员'}${giftOf(user) ? '，有会员待领取' : ''}`,
  actions: {
    开通一年: { run: user => users.change(user.id, { vip_finish_time: lastMoment(365), traffic_vip_finish_time: lastMoment(365) }) },
    将到期: { when: isMember, run: user => users.change(user.id, { vip_finish_time: lastMoment(3) }) },
    取消会员: { when: isMember, run: user => users.change(user.id, { vip_finish_time: '', traffic_vip_finish_time: '' }) },
    赠送30天: { when: user => !giftOf(user), run: user => gifts.add({ user_id: user.id, days: 30 }) },
  },
})

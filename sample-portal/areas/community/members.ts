/*
 * Answers for the community who follows whom, and gives out phone numbers between users connected
 * that way. Most handlers look follows up by their id, the follower's id before the followed
 * one's, so the order in these strings matters.
 */
import type { UserAttention } from '@/api/records/community'
import { day } from '../../clock'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { collection } from '../../records'
import { rankOf } from '../accounts/certifications'
import { companies } from '../accounts/companies'
import { users } from '../accounts/users'
import { follow, follows } from './follows'
import { countWorks } from './posts'

// The counts concern the user in the request; only the last field concerns the caller, and it is
// 未关注 for a visitor who isn't logged in.
post('/focus_on/get_focus_on', visitor(({ user, body }) => answer({
  followers_num: follows.where(one => String(one.attention_user_id) === String(body.user_id)).length,
  focus_num: follows.where(one => String(one.user_id) === String(body.user_id)).length,
  ...countWorks(body.user_id),
  pay_attention_to_state: user && follows.get(`${user.id} ${body.user_id}`) ? '已关注' : '未关注',
})))

post('/focus_on/add_focus_on', ({ user, body }) => {
  const other = users.get(body.attention_user_id)
  if (!other)
    return refuse('用户不存在')
  if (other.id === user.id)
    return refuse('不能关注自己')
  // Following again succeeds but keeps the first follow with its time and companies.
  if (!follows.get(`${user.id} ${other.id}`))
    follows.add(follow(user.id, other.id))
  return answer(null, '关注成功')
})

post('/focus_on/cancel_focus_on', ({ user, body }) => {
  // The id starts with the caller's own, so only their own follows can be ended.
  follows.remove(`${user.id} ${body.attention_user_id}`)
  return answer(null, '已取消关注')
})

const numbersADay = 30
const askedNumbers = collection<{ id: string }>('asked numbers')

/** The phone number of somebody who follows the user or whom the user follows. A daily limit makes it hard to collect them. */
get('/buyer_company/get_buyer_company_phone', ({ user, query }) => {
  const other = users.get(query.user_id)
  // One direction is enough; it needn't be mutual.
  if (!other?.phone || ![`${user.id} ${other.id}`, `${other.id} ${user.id}`].some(pair => follows.get(pair)))
    return refuse('暂无联系电话')
  // The space at the end keeps users apart: without it, the prefix for user 101 would also count
  // the numbers that user 1011 asked for.
  const today = `${day()} ${user.id} `
  // A number already seen today can be seen again even at the limit. With 29 others asked for, a
  // new one is still given; with 30 it is refused.
  if (!askedNumbers.get(today + other.id) && askedNumbers.where(({ id }) => id.startsWith(today)).length >= numbersADay)
    return refuse('今日查看的号码已达上限，请明天再试')
  askedNumbers.add({ id: today + other.id })
  return answer(other.phone)
})

/** Those whom the user follows and those who follow the user. The picture and the certification are the other person's. */
post('/user_attention/get_user_attention_list', ({ user, body }) => {
  // Reversed so that follows added last come first.
  const own = follows.where(one => [one.user_id, one.attention_user_id].includes(user.id)).toReversed()
  return pageOf(own, body, {
    filters: { del: () => true },
    show: (one): UserAttention => {
      const [follower, followed] = [users.get(one.user_id)!, users.get(one.attention_user_id)!]
      // The companies' names are those at the time of the follow, but the rank comes from the
      // other person's present company. For a follower, interest tells whether the user follows
      // back; for the user's own follows it is false, since nobody follows themselves.
      const other = follower.id === user.id ? followed : follower
      return {
        ...one,
        user_name: follower.name,
        user_company_name: companies.get(one.user_company_id)?.company_name,
        attention_user_name: followed.name,
        attention_company_name: companies.get(one.attention_company_id)?.company_name,
        user_portrait: other.head_pic,
        ...rankOf(companies.get(other.company_id)),
        interest: follows.get(`${user.id} ${one.user_id}`) !== undefined,
      }
    },
  })
})

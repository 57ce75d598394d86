import { randomUUID } from 'node:crypto'
import type { UserInfo } from '@/api/records/user'
import { control } from '../../control'
import { answer, get, post, refuse } from '../../portal'
import { certificationOf, rankOf } from './certifications'
import { companies, companyFor, currentCompany } from './companies'
import { addUser, closingObstacles, signIns, users } from './users'
import type { User } from './users'

/** Signing in with an unknown phone number creates a user. */
export function signIn(phone: string): UserInfo {
  const user = users.find(one => one.phone === phone) ?? addUser(phone)
  return { ...showUser(user), token: String(signIns.add({ id: randomUUID(), user: user.id }).id) }
}

const endSignIns = (user: User) => signIns.where(one => one.user === user.id).forEach(one => signIns.remove(one.id))

/** The record that the app keeps of its user, without the token. */
export function showUser(user: User): UserInfo {
  const { company_id, supplier_id, ...shown } = user
  const company = currentCompany(user)
  const certification = company && certificationOf(company)
  return {
    ...shown,
    user_id: user.id,
    buyerCompany: company && { ...companyFor(user, company), vip_company: rankOf(company).vip_company },
    imBuyerCompanyVip: certification ?? '',
  }
}

post('/buyer_user/get_buyer_user', ({ user }) => answer(showUser(user)))
get('/buyer_user/get_buyer_user_by_token', ({ user }) => answer(showUser(user)))

post('/buyer_user/update_buyer_user', ({ user, body: { name = user.name, head_pic = user.head_pic } }) => {
  if (!/^[a-z\d\u4E00-\u9FA5]{1,15}$/i.test(name))
    return refuse('用户名不能为空，也不能含有特殊字符')
  users.change(user.id, { name, head_pic: String(head_pic) })
  return answer(showUser(user), '修改成功')
})

get('/buyer_user/update_buyer_user_head_pic', ({ user, query }) => {
  users.change(user.id, { head_pic: query.head_pic ?? '' })
  return answer(showUser(user), '修改成功')
})

post('/buyer_company/select_buyer_user_ext', ({ user }) => answer({ restrictd: Boolean(user.restrictd) }))

// Despite its address this closes the account; signing out needs no call.
post('/buyer_user/buyer_user_loginout', ({ user }) => {
  const own = [user.supplier_id, ...companies.where(({ owner_id }) => owner_id === user.id).map(({ id }) => id)].filter(Boolean)
  for (const obstacle of closingObstacles.values()) {
    const problem = obstacle(user, own)
    if (problem)
      return refuse(problem)
  }
  endSignIns(user)
  // The record is kept, since posts and orders refer to it; the phone number becomes free for a new user.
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

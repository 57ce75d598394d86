/*
 * Manages the people who work for the user's current company. Staff are rows in `members` joined
 * with `users`, and the role isn't stored but follows from the company's `owner_id`. Adding a
 * person may create their account, and removing one may move them to another company.
 */
import { moment } from '../../clock'
import { answer, get, pageOf, post, refuse } from '../../portal'
import { Random } from '../../random'
import { belongsTo, companiesOf, members } from './companies'
import type { Company } from './companies'
import { addUser, users } from './users'
import type { User } from './users'

const staffRole = (user: User, company: Company) => user.id === company.owner_id ? '店主' : '员工'

get('/buyer_company/get_buy_company_type', ({ user, company }) => answer(company ? staffRole(user, company) : ''))

post('/customer_details/get_page_user_company', ({ company, body }) => {
  if (!company)
    return pageOf([], body)
  const staff = members.where(one => one.company_id === company.id).flatMap((one) => {
    // A membership whose user no longer exists is left out instead of breaking the list.
    const user = users.get(one.user_id)
    return user ? [{ ...one, name: user.name, phone: user.phone, head_pic: user.head_pic, role: staffRole(user, company) }] : []
  })
  return pageOf(staff, body)
})

post('/customer_details/add_personnel', ({ user, company, body }) => {
  const phone = String(body.phone ?? '').replace(/\s/g, '')
  // Without a current company the left side is undefined, which equals no user's id, so that case
  // is refused here as well.
  if (company?.owner_id !== user.id)
    return refuse('只有店主可以添加员工')
  if (!/^1[3-9]\d{9}$/.test(phone))
    return refuse('请输入有效手机号')
  // A phone number without an account gets one, so people can be added before they first sign in.
  const added = users.find(one => one.phone === phone) ?? addUser(phone)
  if (belongsTo(added, company))
    return refuse('该用户已是店铺成员')
  members.add({ company_id: company.id, user_id: added.id, create_time: moment() })
  return answer(null, '添加成功')
})

get('/customer_details/del_personnel', ({ user, company, query }) => {
  const member = members.get(query.id)
  const isOwn = member?.user_id === user.id
  // The owner may remove members of the current company, and staff may remove themselves. A
  // membership of another company is refused even if the user owns that one too.
  if (!member || !company || member.company_id !== company.id || (company.owner_id !== user.id && !isOwn))
    return refuse('只有店主可以删除员工')
  if (member.user_id === company.owner_id)
    return refuse('不能删除店主')
  members.remove(member.id)
  const removed = users.get(member.user_id)
  // The membership must be gone by now, or `companiesOf` could return the same company again.
  // Somebody who has no other company is left with undefined.
  if (removed?.company_id === company.id)
    removed.company_id = companiesOf(removed)[0]?.id
  return answer(null, '删除成功')
})

/** The platform's manager for the company's region. */
post('/seller_region/get_region_manager', ({ company }) => {
  // The region is the seed, so companies in the same region get the same manager's number.
  const random = new Random(`manager of ${company?.region_address}`)
  return answer(company ? [{ id: 1, region: company.region_address, name: '区域经理', phone: `154${random.digits(8)}` }] : [])
})

import type { BuyInfoContact, ContactsType } from '@/api/records/trucking'
import { isMobileNumber } from '@/utils/text'
import { mobileNumber, personName } from '../../names'
import { answer, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { findCompanyProblem } from '../accounts/companies'

/** The people whom drivers contact where they load and unload. */
const contacts = collection<BuyInfoContact & { id: number; buyer_org_id: number }>('truck contacts', () => ([
  [7501, '装货地', true],
  [7502, '装货地', false],
  [7503, '卸货地', false],
] as const).map(([id, contacts_type, default_contacts]) => {
  const random = new Random(`truck contact ${id}`)
  return { id, buyer_org_id: 2003, contacts_type, contacts_name: personName(random), contacts_phone: mobileNumber(random), default_contacts }
}))

const ownContacts = ({ company }: UserCall, type: ContactsType) =>
  contacts.where(one => one.buyer_org_id === company?.id && one.contacts_type === type)

post('/buy_info_contacts/get_buy_info_contacts_list', call => answer(ownContacts(call, call.body.contacts_type)))

function findProblem({ contacts_name, contacts_phone }: BuyInfoContact): string | undefined {
  if (!contacts_name?.trim())
    return '请输入姓名'
  if (!isMobileNumber(contacts_phone))
    return '手机号格式错误'
}

/** Each end of the route has at most one default contact. */
function clearOtherDefaults(call: UserCall, kept: BuyInfoContact) {
  if (kept.default_contacts)
    ownContacts(call, kept.contacts_type).forEach(one => one.default_contacts = one.id === kept.id)
}

const add = (contacts_type: ContactsType) => (call: UserCall) => {
  const { buyer_org_id, contacts_name, contacts_phone, default_contacts } = call.body
  const problem = findCompanyProblem(buyer_org_id, call.company?.id) ?? findProblem(call.body)
  if (!call.company)
    return refuse('请先创建企业（煤厂）')
  if (problem)
    return refuse(problem)
  const added = contacts.add({ buyer_org_id: call.company.id, contacts_type, contacts_name, contacts_phone, default_contacts: Boolean(default_contacts) })
  clearOtherDefaults(call, added)
  return answer(added, '添加成功')
}

post('/buy_info_contacts/add_deliver_buy_info_contacts', add('装货地'))
post('/buy_info_contacts/add_receive_buy_info_contacts', add('卸货地'))

post('/buy_info_contacts/update_buy_info_contacts', (call) => {
  const contact = contacts.get(call.body.id)
  const problem = findCompanyProblem(call.body.buyer_org_id, call.company?.id) ?? findProblem(call.body)
  if (!contact || contact.buyer_org_id !== call.company?.id)
    return refuse('联系人不存在')
  if (problem)
    return refuse(problem)
  const { contacts_name, contacts_phone, default_contacts } = call.body
  Object.assign(contact, { contacts_name, contacts_phone, default_contacts: Boolean(default_contacts) })
  clearOtherDefaults(call, contact)
  return answer(contact, '修改成功')
})

/*
 * Registers companies, changes them, lists them, switches between them and stores their
 * promotional material. Forms pass through `readForm`, so a client can't set fields outside the
 * list, such as the owner. Access rests on the rows in `members`: reading and switching need a
 * membership, while changing a company also needs its owner. Registering, changing and switching
 * each write the company's id to the user's `company_id`, the field that `currentCompany` reads.
 * Responses about companies that the user merely belongs to go through `companyFor`, which masks
 * the identity card.
 */
import type { MainBusiness } from '@/api/records/user'
import { moment } from '../../clock'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { collection } from '../../records'
import { plainFields } from '../../texts'
import { belongsTo, companies, companiesOf, companyFor, findCompanyProblem, findOwnerProblem, members, withoutDocuments } from './companies'
import type { Company } from './companies'
import { showUser } from './account'
import { rankOf } from './certifications'
import { users } from './users'
import type { User } from './users'

/** The fields of a company that a form may set. Its owner, its id and its rights are not among them. */
const formFields = [
  'company_name',
  'custname',
  'head_pic',
  'self_support',
  'main_business',
  'ship_address',
  'region_address',
  'detail_address',
  'province',
  'city',
  'county',
  'latitude',
  'longitude',
  'legal_person',
  'legal_person_id_card',
  'legal_person_id_card_expiration_date',
  'id_card_photo_a',
  'id_card_photo_b',
  'enterprise_name',
  'enterprise_unified_code',
  'business_license_photo',
] as const satisfies (keyof Company)[]

/** Leaves out fields that are null, so that a changed company keeps their old values. */
const readForm = (body: any): Partial<Company> =>
  plainFields(body, formFields.filter(field => body[field] !== null))

/**
 * Counts stores that the user owns, not those where they are staff. Registration and the form's
 * preliminary check share this test, so they can't disagree.
 */
const hasPersonalStore = (user: User) =>
  companies.find(company => company.owner_id === user.id && company.self_support === '个人') !== undefined

post('/buyer_company/add_buyer_company_register', ({ user, body }) => {
  const form = readForm(body)
  if (!form.company_name?.trim())
    return refuse('请输入企业（煤厂）名称')
  if (form.self_support === '个人' && hasPersonalStore(user))
    return refuse('已有个人店')
  if (user.restrictd)
    return refuse('该用户为黑名单用户，无法注册店铺')
  // The order of the spreads matters: blanks first, then the form, then the values that must win.
  // The trimmed name replaces the form's raw one, and `source` is worked out again because
  // `withoutDocuments` has already marked the company as incomplete.
  const company = companies.add({
    ...withoutDocuments,
    custname: user.name,
    ship_address: '',
    region_address: '',
    detail_address: '',
    province: '',
    city: '',
    county: '',
    self_support: '个人',
    main_business: '主营个人业务' as MainBusiness,
    ...form,
    company_name: form.company_name.trim(),
    source: form.id_card_photo_a ? '' : '需完善企业',
    owner_id: user.id,
    phone: user.phone,
    create_time: moment(),
  })
  // `belongsTo` looks at `members` alone, not at `owner_id`. Without this row, even the owner
  // would be refused when changing or switching to the new company.
  members.add({ company_id: company.id, user_id: user.id, create_time: moment() })
  users.change(user.id, { company_id: company.id })
  return answer(company, '创建成功')
})

/** Completes or changes a company. */
post('/buyer_company/insert_buyer_company', ({ user, body }) => {
  const company = companies.get(body.id)
  if (!company || !belongsTo(user, company))
    return refuse('企业（煤厂）不存在')
  const problem = findOwnerProblem(user, company, '修改企业（煤厂）信息')
  if (problem)
    return refuse(problem)
  const form = readForm(body)
  // An undefined name means that the form didn't send one, and that is fine here; a name of
  // nothing but spaces is refused.
  if (form.company_name !== undefined && !form.company_name.trim())
    return refuse('请输入企业（煤厂）名称')
  // Filling in a name that was empty doesn't count as renaming. A company with `enterprise_name`
  // '' may still receive one after certification, but changing '昌顺煤炭店' to another name is refused
  // then.
  const isRenamed = (['company_name', 'enterprise_name'] as const).some(name => company[name] && form[name] !== undefined && form[name] !== company[name])
  if (isRenamed && rankOf(company).vip_company)
    return refuse('企业已认证，名称不能修改')
  Object.assign(company, form)
  // This has to follow the merge: a form without `id_card_photo_a` is judged by the picture that
  // the company already had, and an emptied picture makes the company incomplete again.
  company.source = company.id_card_photo_a ? '' : '需完善企业'
  users.change(user.id, { company_id: company.id })
  return answer(company, '保存成功')
})

post('/buyer_company/get_buyer_company_page', ({ user, body }) => {
  const rows = members.where(one => one.user_id === user.id).map((one) => {
    const buyerCompany = companyFor(user, companies.get(one.company_id)!)
    // `id` and `create_time` are those of the membership, not of the company.
    // `/customer_details/del_personnel` expects this membership id; the company's own id is in
    // `buyerCompany.id`.
    return { ...one, company_name: buyerCompany.company_name, buyerCompany }
  })
  return pageOf(rows, body)
})

get('/buyer_company/get_all_buyer_company_by_user_id', ({ user }) => answer(companiesOf(user).map(company => companyFor(user, company))))

post('/buyer_company/switch_buyer_company', ({ user, body }) => {
  const company = companies.get(body.company_id)
  if (!company || !belongsTo(user, company))
    return refuse('您不是该企业（煤厂）的成员')
  users.change(user.id, { company_id: company.id })
  return answer(showUser(user), '切换成功！')
})

/** Whether the user may still open a personal store. */
get('/buyer_company/get_buy_company_determine', ({ user }) => answer(!hasPersonalStore(user)))

/** Members also get fields for the registration forms; others only get what a store shows to its visitors. */
get('/buyer_company/select_by_id', visitor(({ query, user }) => {
  const company = companies.get(query.id)
  if (!company)
    return refuse('企业（煤厂）不存在')
  // Each submission adds a record, so the last one counts. The result stays a list, which is empty
  // for a company without material.
  const buyerCompanyMaterial = materials.where(one => one.buyer_company_id === company.id).slice(-1)
  // Visitors without an account end up in this branch too, since no membership has an undefined
  // user. That is why `user!` holds further down.
  if (!belongsTo(user, company)) {
    const { id, company_name, head_pic, self_support, main_business, business_license_photo } = company
    return answer({ id, company_name, head_pic, self_support, main_business, business_license_photo, buyerCompanyMaterial })
  }
  const { latitude, longitude, county, legal_person_id_card_expiration_date } = company
  return answer({
    ...companyFor(user!, company),
    district: county,
    location: latitude && longitude ? { lat: latitude, lng: longitude } : undefined,
    periodTime: legal_person_id_card_expiration_date,
    buyerCompanyMaterial,
  })
}))

interface Material {
  id: number
  buyer_company_id: number
  /** Paths, joined by commas. */
  promotional_images: string
  promotion_video: string
  shop_introduction: string
}

const materials = collection<Material>('company materials', () => [{
  id: 1,
  buyer_company_id: 2003,
  promotional_images: [1, 2, 3].map(i => `yard/own-${i}.png`).join(),
  promotion_video: '',
  shop_introduction: '专注鄂尔多斯、榆林两地块煤与籽煤采购十余年，自有仓储与车队，长期为华北、华东的电厂和供热企业稳定供煤。',
}])

post('/buyer_company_material/insert_buyer_company_material', ({ company, body }) => {
  if (!company)
    return refuse('请先注册企业（煤厂）')
  // A form that names no company passes as one for the current company; one that names 2053 while
  // 2003 is current is refused.
  const switched = findCompanyProblem(body.buyer_company_id, company.id)
  if (switched)
    return refuse(switched)
  const { promotional_images, promotion_video, shop_introduction } = body
  materials.add({ buyer_company_id: company.id, promotional_images, promotion_video, shop_introduction })
  return answer(null, '提交成功')
})

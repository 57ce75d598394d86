import type { BuyerCompany, SelfSupport } from '@/api/records/user'
import { withoutRegion } from '@/utils/places/full-address'
import { moment } from '../../clock'
import { brandNames, companyName } from '../../names'
import { Random } from '../../random'
import { collection } from '../../records'
import { identityOf } from './identities'
import { suppliers } from '../coal/suppliers'
import { users } from './users'
import type { User } from './users'

/** A buyer's company, which the app also calls a store or a coal yard. */
export interface Company extends BuyerCompany {
  id: number
  owner_id: number
  phone: string
  custname: string
  create_time: string
  /** "需完善企业" until the documents are there. */
  source: string
  /** Province, city and district, without separators. */
  ship_address: string
  /** Province and city, joined by a comma. */
  region_address: string
  detail_address: string
  province: string
  city: string
  county: string
  latitude?: number
  longitude?: number
  /** As on the identity card: "2016.05.20-2036.05.20". */
  legal_person_id_card_expiration_date?: string
  id_card_photo_b?: string
  business_license_photo?: string
}

const places = [
  { province: '内蒙古自治区', city: '鄂尔多斯市', county: '东胜区', latitude: 39.8176, longitude: 110.0293 },
  { province: '内蒙古自治区', city: '鄂尔多斯市', county: '准格尔旗', latitude: 39.8653, longitude: 111.2402 },
  { province: '陕西省', city: '榆林市', county: '榆阳区', latitude: 38.2775, longitude: 109.721 },
  { province: '陕西省', city: '榆林市', county: '神木市', latitude: 38.8425, longitude: 110.4989 },
  { province: '山西省', city: '大同市', county: '云冈区', latitude: 40.0054, longitude: 113.1497 },
]

/** A sample company, by default with all documents. */
function registered(id: number, owner: number, self_support: SelfSupport, company_name: string, daysAgo: number, more: Partial<Company> = {}): Company {
  const user = users.get(owner)!
  const random = new Random(company_name)
  const place = random.pick(places)
  const { name, idNumber } = identityOf(user)
  return {
    id,
    company_name,
    self_support,
    main_business: self_support === '企业' ? '主营企业业务' : '主营个人业务',
    owner_id: owner,
    phone: user.phone,
    custname: name,
    head_pic: `logo/${company_name}.png`,
    create_time: moment(-60 * 24 * daysAgo),
    source: '',
    ...place,
    ship_address: place.province + place.city + place.county,
    region_address: `${place.province},${place.city}`,
    detail_address: `煤炭物流园${random.pick(['A', 'B', 'C'])}区${random.whole(1, 88)}号`,
    legal_person: name,
    legal_person_id_card: idNumber,
    legal_person_id_card_expiration_date: '2016.05.20-2036.05.20',
    id_card_photo_a: `document/id-card-front/${name}.png`,
    id_card_photo_b: `document/id-card-back/${name}.png`,
    ...self_support !== '个人' && {
      enterprise_name: company_name,
      enterprise_unified_code: `91990000MA${random.digits(7)}X`,
      business_license_photo: `document/business-license/${company_name}/${name}.png`,
    },
    ...more,
  }
}

export const withoutDocuments = {
  source: '需完善企业',
  legal_person: '',
  legal_person_id_card: '',
  legal_person_id_card_expiration_date: '',
  id_card_photo_a: '',
  id_card_photo_b: '',
  enterprise_name: '',
  enterprise_unified_code: '',
  business_license_photo: '',
}

/** The company of a user from `extraUser`. No two of them have the same brand name. */
function extraCompany(id: number): Company {
  const random = new Random(`company ${id}`)
  const kind = random.pick(['企业', '企业', '个体工商户', '个人'] as const)
  const brand = brandNames[id % brandNames.length]!
  const name = kind === '企业' ? companyName(random, brand) : `${brand}煤炭${kind === '个人' ? '店' : '经营部'}`
  return registered(id, id - 1000, kind, name, random.whole(10, 800))
}

export const companies = collection<Company>('companies', () => [
  registered(2002, 1002, '个人', '罕台温暖煤炭店', 210),
  registered(2003, 1003, '企业', '鄂尔多斯市禾嶂能源有限公司', 480),
  registered(2004, 1004, '企业', suppliers.get(5001)!.supplier_name, 900, { head_pic: suppliers.get(5001)!.seller_icon }),
  registered(2005, 1005, '个人', '昌顺煤炭店', 350),
  registered(2006, 1006, '企业', '准格尔旗沙圪澜煤炭有限公司', 12, withoutDocuments),
  ...users.where(({ id, company_id }) => id > 1010 && company_id === id + 1000).map(({ id }) => extraCompany(id + 1000)),
  registered(2053, 1003, '个体工商户', '禾嶂煤炭经营部', 300),
  ...Array.from({ length: 25 }, (_, i) =>
    registered(2101 + i, 1007, '个体工商户', `槐嶂${i + 1}号煤场`, 400 - i * 10, { main_business: i % 3 ? '主营个人业务' : '主营企业业务' })),
])

/** The company's address as one text. */
export const addressOf = ({ ship_address, detail_address, province, city, county }: Company): string =>
  ship_address + withoutRegion(detail_address, { province, city, district: county })

export const currentCompany = (user: User) => companies.get(user.company_id)

/** Users who may act for a company, including its owner. */
export const members = collection<{ id: number; company_id: number; user_id: number; create_time: string }>('company members', () => [
  ...companies.all().map(({ id, owner_id, create_time }) => ({ id, company_id: id, user_id: owner_id, create_time })),
  ...[1011, 1012, 1013].map(id => ({ id, company_id: 2003, user_id: id, create_time: moment(-60 * 24 * 30) })),
])

export const belongsTo = (user: User | undefined, company: Company) =>
  members.find(one => one.company_id === company.id && one.user_id === user?.id) !== undefined

/** The message for users who don't own the company. */
export const findOwnerProblem = ({ id }: User, company: Company | undefined, what: string) =>
  company && company.owner_id !== id ? `只有店主可以${what}` : undefined

/** The company as this user may see it: only the owner gets the identity card's pictures and full number. */
export const companyFor = ({ id }: User, company: Company): Company => company.owner_id === id
  ? company
  : {
      ...company,
      legal_person_id_card: company.legal_person_id_card?.replace(/(?<=^.{4}).+(?=.{2}$)/, hidden => '*'.repeat(hidden.length)),
      id_card_photo_a: company.id_card_photo_a && '已上传',
      id_card_photo_b: company.id_card_photo_b && '已上传',
    }

/** The message for a form that was filled in for another company: the user may have switched companies since, on another phone. */
export const findCompanyProblem = (named: unknown, current: unknown) =>
  String(named || current) === String(current) ? undefined : '当前企业已切换，请重新打开页面'

export const companiesOf = (user: User) => companies.where(company => belongsTo(user, company))

/** Why a user can't see a record: it belongs to another of their companies, or it isn't theirs at all. */
export function whyHidden(user: User, owner: unknown, what: string): string {
  const other = companiesOf(user).find(({ id }) => id === owner)
  return other ? `这是“${other.company_name}”的${what}，切换到该企业后可以查看` : `${what}不存在`
}

/*
 * Keeps the delivery addresses of users and companies, and the place for which each user last
 * looked at prices. `isOwn` decides which addresses a call may reach, and listing, reading,
 * changing and deleting rely on it, directly or through `findOwn`. Adding and changing share one
 * path: `readForm` picks the fields, `findProblem` names the first one missing, and
 * `clearOtherDefaults` runs once the address is stored.
 */
import type { DeliveryAddress } from '@/api/records/addresses'
import { moment } from '../../clock'
import { personName } from '../../names'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import type { UserCall, VisitorCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { findCompanyProblem } from './companies'

export interface Address extends DeliveryAddress {
  creator_id: number
  buyer_org_id?: number
  create_time: string
}

/**
 * The rows are read by position when the addresses are built, so a new column must be added in the
 * same place to each row and to the destructuring. Each company takes rows from the top, so 2002
 * gets the first two.
 */
const places = [
  ['河北省', '130000', '唐山市', '130200', '曹妃甸区', '130209', '工业区钢厂东路12号料场', 39.2734, 118.4603],
  ['山东省', '370000', '潍坊市', '370700', '寿光市', '370783', '羊口镇渤海化工园2号门', 36.8812, 118.7366],
  ['内蒙古自治区', '150000', '包头市', '150200', '昆都仑区', '150203', '热电厂储煤场南门', 40.6421, 109.8383],
  ['山西省', '140000', '太原市', '140100', '清徐县', '140121', '焦化园区三号院', 37.6073, 112.3585],
  ['河南省', '410000', '郑州市', '410100', '巩义市', '410181', '供热公司煤棚', 34.7478, 113.0221],
  ['陕西省', '610000', '西安市', '610100', '鄠邑区', '610118', '沣河西路建材厂', 34.1086, 108.6049],
  ['宁夏回族自治区', '640000', '银川市', '640100', '灵武市', '640181', '再生资源园区西区8号', 38.1026, 106.3401],
] as const

/** At first, only companies 2002 and 2003 have addresses. Those of 2003 are an example of a long list. */
export const addresses = collection<Address>('delivery addresses', () => [
  { company: 2002, user: 1002, count: 2 },
  { company: 2003, user: 1003, count: 7 },
].flatMap(({ company, user, count }) => places.slice(0, count).map(([province, province_code, city, city_code, district, district_code, address, latitude, longitude], i) => {
  // Company 2003 gets the ids 20030 to 20036. The scheme has room for ten addresses per company;
  // an eleventh for 2003 would get 20040, the first id of company 2004.
  const id = company * 10 + i
  const random = new Random(`address ${id}`)
  return {
    id,
    buyer_org: personName(random),
    buyer_phone: `154${random.digits(8)}`,
    province,
    province_code,
    city,
    city_code,
    district,
    district_code,
    address,
    latitude,
    longitude,
    default_address: i === 0,
    buyer_org_id: company,
    creator_id: user,
    create_time: moment(-60 * 24 * (i * 12 + 3)),
  }
})))

/** Members share the addresses of their current company. Users also see all addresses that they added themselves. */
const isOwn = ({ user, company }: VisitorCall) => (address: Address) =>
  address.creator_id === user?.id || (company !== undefined && address.buyer_org_id === company.id)

/**
 * An address that doesn't exist and one that belongs to somebody else both give undefined, so
 * callers answer the same for both and don't reveal which ids are in use.
 */
export const findOwn = (call: UserCall, id: unknown) => {
  const address = addresses.get(id)
  return address && isOwn(call)(address) ? address : undefined
}

/**
 * Unlike the form for companies, this one returns each field even if it wasn't sent. As a change
 * copies the result over the old address, the client has to send the whole address, or the fields
 * it omits become undefined.
 */
function readForm({ buyer_org, buyer_phone, province, city, district, province_code, city_code, district_code, address, default_address, latitude, longitude, address_json }: any) {
  return { buyer_org, buyer_phone, province, city, district, province_code, city_code, district_code, address, default_address: Boolean(default_address), latitude, longitude, address_json }
}

/**
 * The checks follow a fixed order and stop at the first gap: with both the name and the phone
 * missing, the user is asked for the name.
 */
const findProblem = ({ buyer_org, buyer_phone, province, address }: ReturnType<typeof readForm>) =>
  !buyer_org ? '请输入收货人姓名' : !buyer_phone ? '请输入手机号码' : !province ? '请选择所在地区' : !address ? '请输入详细地址' : undefined

/** If this address is the default, the user's other addresses no longer are. */
function clearOtherDefaults(call: UserCall, kept: Address) {
  // `kept` is recognised by identity, so it must be the stored object and not a copy; a copy would
  // lose its own default as well. The range is that of `isOwn`, so addresses which colleagues
  // added for the current company give up their default too. Saving an address that isn't the
  // default changes no other address.
  if (kept.default_address)
    addresses.where(isOwn(call)).forEach(one => one.default_address = one === kept)
}

post('/delivery_address/get_buy_info_address_page', call => pageOf(addresses.where(isOwn(call)), call.body))

get('/delivery_address/get_buy_info_address', (call) => {
  const address = findOwn(call, call.query.id)
  return address ? answer(address) : refuse('地址不存在')
})

/** The destination for the freight on the price boards; visitors don't have one yet. */
post('/delivery_address/get_buy_info_address_condition', visitor((call) => {
  const { buyer_org_id, default_address } = call.body
  // Ids are compared as text, so 2003 matches '2003'. Without `default_address` in the request,
  // both kinds are returned; with false, just the ones that aren't the default. Visitors who
  // aren't signed in and have no company get an empty list.
  return answer(addresses.where(isOwn(call)).filter(address =>
    String(address.buyer_org_id) === String(buyer_org_id) && (default_address === undefined || address.default_address === default_address)))
}))

post('/delivery_address/add_buy_info_address', (call) => {
  const form = readForm(call.body)
  // The company is checked before the fields, since an address filled in for another company would
  // be stored under the current one.
  const problem = findCompanyProblem(call.body.buyer_org_id, call.company?.id) ?? findProblem(form)
  if (problem)
    return refuse(problem)
  const added = addresses.add({ ...form, buyer_org_id: call.company?.id, creator_id: call.user.id, create_time: moment() })
  clearOtherDefaults(call, added)
  return answer(added, '添加成功')
})

post('/delivery_address/update_buy_info_address', (call) => {
  const address = findOwn(call, call.body.id)
  const form = readForm(call.body)
  const problem = address ? findProblem(form) : '地址不存在'
  // `problem!` holds because a missing address sets its own message above.
  if (!address || problem)
    return refuse(problem!)
  // The creator, the company and the creation time aren't in the form, so they survive a change.
  Object.assign(address, form)
  clearOtherDefaults(call, address)
  return answer(address, '修改成功')
})

get('/delivery_address/delete_buy_info_address', (call) => {
  const address = findOwn(call, call.query.id)
  if (!address)
    return refuse('地址不存在')
  addresses.remove(address.id)
  return answer(null, '删除成功')
})

/** The place for which somebody last looked at prices. The id is the user's. */
const browsed = collection<{ id: number; province: string; city: string; district: string; address: string }>('browsed addresses')

post('/browse_address/add_browse_address', ({ user, body: { province_code, city, district, address } }) => {
  // The app sends the province's name as its code.
  browsed.add({ id: user.id, province: province_code, city, district, address })
  return answer()
})

// Null tells the app that no place has been recorded yet.
post('/browse_address/get_last_browse_address', visitor(({ user }) => answer(browsed.get(user?.id) ?? null)))

/*
 * Answers requests for contacts: advisers for an inquiry, salespeople by trade, managers by
 * region, and storefronts. People are not stored. They are drawn again on each request from a seed
 * made of their group's name, and each handler then reshapes them into the fields of its own
 * answer. The texts of managers and storefronts come from fixed tables and are joined to the drawn
 * values by position or id.
 */
import type { SalesContact } from '@/api/records/contacts'
import type { InquiryContact } from '@/api/records/goods'
import type { Storefront } from '@/api/records/storefronts'
import { mobileNumber, personName } from '../../names'
import { answer, get, post, visitor } from '../../portal'
import { Random } from '../../random'

/** Salespeople and advisers. Their pictures have full URLs; most other records only contain paths. */
function people(group: string, count: number, request: Request) {
  // Names and phones come from one sequence, so swapping the two draws or adding a third changes
  // the people of the whole group.
  const random = new Random(group)
  const media = `${new URL(request.url).origin}/sample/media`
  return Array.from({ length: count }, (_, i) => {
    const name = personName(random)
    return {
      name,
      phone: mobileNumber(random),
      icon: `${media}/face/${encodeURIComponent(name)}.png`,
      url: `${media}/qr/${encodeURIComponent(group)}-${i}.png`,
    }
  })
}

// Only the first character of the name is kept, so 王强 would be shown as 王经理.
post('/buyer_user/get_describe', visitor(({ body, request }) =>
  answer(people(`inquiry ${body.product_type}`, 2, request).map(({ name, phone, icon }): InquiryContact =>
    ({ name: `${name.slice(0, 1)}经理`, phone, icon, work_time: '工作时间 08:00-20:00' })))))

function contacts(request: Request) {
  const person = (group: string, desc: string) => ({ name, phone, icon, url }: ReturnType<typeof people>[number]): SalesContact =>
    ({ title: `${group} ${name}`, label: name, icon, phone, url, call_desc: '08:00-20:00 随时接听', desc })
  // The shapes differ: powder has a single contact, lump and trucks have lists, and service is an
  // object keyed by name. There the first person gets the fixed key 官方客服, and two others with
  // equal names would merge into one entry.
  return {
    粉煤销售: people('powder', 1, request).map(person('粉煤销售', '电厂、水泥厂、大宗采购'))[0],
    块煤销售: people('lump', 6, request).map(person('块煤销售', '民用块煤、籽煤')),
    物流调车: people('trucks', 3, request).map(person('物流调车', '晋陕蒙线路调车')),
    销售客服: Object.fromEntries(people('service', 3, request).map((one, i) => [i ? one.name : '官方客服', person(i ? '客服' : '官方客服', '订单、售后、开票')(one)])),
  }
}

const managed = [
  ['内蒙块煤', '东胜、伊旗、准旗，当天装车'],
  ['陕西块煤', '神木、府谷、榆阳'],
  ['籽煤', '二五籽、三六籽，民用取暖'],
  ['电煤粉煤', '电厂、水泥厂长期供应'],
  ['焦煤', '柳林、乡宁，配焦指标'],
  ['新疆煤', '准东、哈密，火车发运'],
] as const

// As many people are drawn as there are rows, so the index fits both lists.
get('/coal_manager/select_list', visitor(({ request }) =>
  answer(people('managers', managed.length, request).map(({ name, icon, url }, i) => ({ title: managed[i]![0], label: name, icon, url, desc: managed[i]![1] })))))

get('/coal_manager/select_list2', visitor(({ request }) => answer(contacts(request))))

const storefronts = [
  { id: 1, storefront_name: '鄂尔多斯服务中心', storefront_adress: '内蒙古自治区鄂尔多斯市东胜区天骄路12号', latitude: 39.8176, longitude: 110.0293 },
  { id: 2, storefront_name: '榆林服务中心', storefront_adress: '陕西省榆林市榆阳区上郡路66号', latitude: 38.2775, longitude: 109.721 },
]

post('/customer_service/get_storefront_list', visitor(({ request }) => answer(storefronts.map((one): Storefront => ({
  ...one,
  storefront_img_url: `${new URL(request.url).origin}/sample/media/yard/storefront-${one.id}.jpg`,
  phone: mobileNumber(new Random(`storefront ${one.id}`)),
})))))

/*
 * Answers photos of an identity card, a business licence or a bank card with made-up readings. The
 * control sets how the next photo of a document turns out; takeNext hands that outcome to one
 * request and puts it back to 清晰. The identity card shows the signed-in user, while the company
 * and the card number are drawn from the name of the photo. The last route doesn't use the
 * readings and looks for a restricted user with the given id number.
 */
import type { BusinessLicense, BusinessLicenseReading, IdentityCardReading } from '@/api/records/companies'
import { control } from '../control'
import { companyName } from '../names'
import { answer, get, refuse } from '../portal'
import { Random } from '../random'
import { collection } from '../records'
import { identityOf } from './identities'
import { users } from './users'
import type { User } from './users'

/** How the next photo of each document turns out; afterwards all is well again. */
const readings = collection<{ id: string; next: string }>('readings', () =>
  ['身份证', '营业执照', '银行卡'].map(id => ({ id, next: '清晰' })))

control('证件识别', {
  rows: () => readings.all(),
  title: reading => reading.id,
  state: reading => `下一次：${reading.next}`,
  actions: Object.fromEntries(Object.entries({
    清晰: ['身份证', '营业执照', '银行卡'],
    无法识别: ['身份证', '营业执照', '银行卡'],
    已过期: ['身份证'],
    长期有效: ['身份证'],
    黑名单: ['身份证'],
    法人不符: ['营业执照'],
  }).map(([next, documents]) => [next, {
    // An outcome is offered for the documents in its list, and not while it is already set: 营业执照
    // at 清晰 offers 无法识别 and 法人不符.
    when: (reading: { id: string; next: string }) => documents.includes(reading.id) && reading.next !== next,
    run: (reading: { id: string; next: string }) => readings.change(reading.id, { next }),
  }])),
})

function takeNext(document: string): string {
  const { next } = readings.get(document)!
  readings.change(document, { next: '清晰' })
  return next
}

const blacklisted = () => users.find(user => user.restrictd === true)

/** Nobody can tell the sides apart by the name of a photo, so every answer holds both. */
get('/buyer_company/get_identity_card', ({ user, query }) => {
  const next = takeNext('身份证')
  // Without a restricted user, 黑名单 falls back to the signed-in user.
  const face = identityOf((next === '黑名单' && blacklisted()) || user)
  const validPeriod = { 已过期: '2005.05.20-2025.05.20', 长期有效: '2016.05.20-长期' }[next] ?? '2016.05.20-2036.05.20'
  // An unreadable card is still a successful answer, with both sides empty; the other two
  // documents are refused instead.
  const isClear = next !== '无法识别'
  return answer({
    imgPath: query.file ?? '',
    body: { data: { face: { data: isClear ? face : {} }, back: { data: isClear ? { validPeriod } : {} } } },
  } satisfies IdentityCardReading)
})

get('/buyer_company/get_business_license', ({ user, query }) => {
  const next = takeNext('营业执照')
  if (next === '无法识别')
    return refuse('无法识别营业执照，请确认图片是否正确清晰！')
  return answer({ imgPath: query.file ?? '', body: { data: JSON.stringify({ data: licenceFor(user, query.file ?? '', next) }) } } satisfies BusinessLicenseReading)
})

function licenceFor(user: User, photo: string, next: string): BusinessLicense {
  // The photo seeds the draws, so the same photo gives the same company again. Their order counts:
  // a new draw before creditCode would change the code and the address.
  const random = new Random(photo)
  return {
    companyName: companyName(random),
    creditCode: `91990000MA${random.digits(7)}X`,
    businessAddress: `煤炭物流园${random.pick(['A', 'B', 'C'])}区${random.whole(1, 88)}号`,
    legalPerson: next === '法人不符' ? '祁守业' : identityOf(user).name,
  }
}

get('/buyer_company/get_bank_card', ({ query }) =>
  takeNext('银行卡') === '清晰'
    ? answer({ body: { data: { cardNumber: `6222${new Random(query.imageUrl ?? '').digits(15)}` } } })
    : refuse('无法识别银行卡，请重新拍摄'))

/** Whether a person may not register a company. */
get('/buyer_company/select_buyer_company_by_legal_person_id_card', ({ query }) =>
  answer({ information_locked: users.find(user => user.restrictd === true && identityOf(user).idNumber === query.person_id_card) !== undefined }))

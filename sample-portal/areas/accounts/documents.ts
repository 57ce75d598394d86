/*
 * Simulates the reading of photographed documents for registration. `qualityOf` supplies the
 * outcome chosen for each kind of document, and the handlers turn it into a filled result, an
 * empty one or a refusal. Names and numbers come from `identityOf` or from a generator seeded with
 * the picture's path, so the same input gives the same reading.
 */
import type { BusinessLicense, BusinessLicenseReading, IdentityCardReading } from '@/api/records/companies'
import { companyName } from '../../names'
import { outcomes } from '../../outcomes'
import { answer, get, refuse } from '../../portal'
import { Random } from '../../random'
import { identityOf } from './identities'
import { users } from './users'
import type { User } from './users'

/** The result of reading a photographed document, as chosen at /control. Other areas use it, too. */
export const qualityOf = outcomes('证件识别', {
  身份证: ['清晰', '无法识别', '已过期', '长期有效', '黑名单'],
  营业执照: ['清晰', '无法识别', '法人不符'],
  银行卡: ['清晰', '无法识别'],
  化验单: ['清晰', '部分模糊', '无法识别'],
})

const blacklisted = () => users.find(user => user.restrictd === true)

/** The request doesn't say which side was photographed, so every response contains both. */
get('/buyer_company/get_identity_card', ({ user, query }) => {
  const quality = qualityOf('身份证')
  // With no blacklisted user to find, the reading falls back to the caller's own card.
  const face = identityOf((quality === '黑名单' && blacklisted()) || user)
  const validPeriod = quality === '已过期' ? '2005.05.20-2015.05.20' : quality === '长期有效' ? '2016.05.20-长期' : '2016.05.20-2036.05.20'
  // An unreadable card still gets a successful answer, with both sides empty, whereas an
  // unreadable licence or bank card is refused.
  const isClear = quality !== '无法识别'
  return answer({
    imgPath: query.file ?? '',
    body: { data: { face: { data: isClear ? face : {} }, back: { data: isClear ? { validPeriod } : {} } } },
  } satisfies IdentityCardReading)
})

get('/buyer_company/get_business_license', ({ user, query }) => {
  const quality = qualityOf('营业执照')
  if (quality === '无法识别')
    return refuse('无法识别营业执照，请确认图片是否正确清晰！')
  // The inner `data` is JSON text, not an object, so the client has to parse it a second time.
  return answer({ imgPath: query.file ?? '', body: { data: JSON.stringify({ data: licenceFor(user, query.file ?? '', quality) }) } } satisfies BusinessLicenseReading)
})

function licenceFor(user: User, photo: string, quality: string): BusinessLicense {
  const random = new Random(photo)
  return {
    companyName: companyName(random),
    creditCode: `91990000MA${random.digits(7)}X`,
    businessAddress: `煤炭物流园${random.pick(['A', 'B', 'C'])}区${random.whole(1, 88)}号`,
    legalPerson: quality === '法人不符' ? '祁守业' : identityOf(user).name,
  }
}

get('/buyer_company/get_bank_card', ({ query }) =>
  qualityOf('银行卡') === '清晰'
    ? answer({ body: { data: { cardNumber: `6222${new Random(query.imageUrl ?? '').digits(15)}` } } })
    : refuse('无法识别银行卡，请重新拍摄'))

/** Whether a person may not register a company. */
get('/buyer_company/select_buyer_company_by_legal_person_id_card', ({ query }) =>
  answer({ information_locked: users.find(user => user.restrictd === true && identityOf(user).idNumber === query.person_id_card) !== undefined }))

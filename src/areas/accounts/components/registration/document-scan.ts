import { buyerCompanyApi } from '@/api/buyer-company'
import type { BusinessLicense } from '@/api/records/companies'
import { toast } from '@/platform'
import type { CompanyForm } from './company-form'
import { isStillValid } from './company-form'

const unread = (name: string) => `无法识别出${name}信息，请确认图片是否正确清晰！`

/**
 * Reads the photo of a document and fills in the form. If the document isn't accepted, the form stays as it was, and the user is
 * told why.
 */
export type ReadDocument = (form: CompanyForm, file: string) => Promise<void>

async function readIdentityCard(file: string) {
  const { ok, msg, data } = await buyerCompanyApi.getIdentityCard({ file })
  if (!ok)
    return void toast(msg || unread('身份证'))
  return { imgPath: data.imgPath, face: data.body?.data?.face?.data, back: data.body?.data?.back?.data }
}

const isBlacklisted = async (person_id_card: string) => {
  const { ok, data } = await buyerCompanyApi.selectBuyerCompanyByIdCard({ person_id_card })
  return ok && Boolean(data?.information_locked)
}

/** `rejectsBlacklisted`: people on the blacklist can't register. */
export const readFront = (rejectsBlacklisted: boolean): ReadDocument => async (form, file) => {
  const card = await readIdentityCard(file)
  if (!card)
    return
  const { name = '', idNumber } = card.face ?? {}
  if (!idNumber)
    return toast(unread('身份证正面'))
  if (rejectsBlacklisted && await isBlacklisted(idNumber))
    return toast('该身份证信息为黑名单用户，无法注册店铺', { ms: 1500, mask: 1500 })
  form.zhengImg = card.imgPath
  form.idCard = { name, idnumber: idNumber }
}

export const readBack: ReadDocument = async (form, file) => {
  const card = await readIdentityCard(file)
  if (!card)
    return
  const validPeriod = card.back?.validPeriod ?? ''
  if (!isStillValid(validPeriod))
    return toast(unread('身份证反面'))
  form.fanImg = card.imgPath
  form.periodTime = validPeriod
}

/** Also replaces the address with the one on the licence. Its region has to be chosen again. */
export const readLicence: ReadDocument = async (form, file) => {
  const { ok, msg, data } = await buyerCompanyApi.getBusinessLicense({ file })
  const licence = ok && parseLicence(data.body?.data)
  if (!licence)
    return toast((!ok && msg) || unread('营业执照'))
  const { companyName = '', creditCode = '', legalPerson = '', businessAddress = '' } = licence
  form.yinyeCard = { name: companyName, enterpriseCode: creditCode, legalPerson }
  form.address = { realityAddress: '', regionAddress: '', detailAddress: businessAddress }
  form.yinyeImg = data.imgPath
}

function parseLicence(text = ''): BusinessLicense | undefined {
  try {
    return JSON.parse(text).data
  }
  catch {}
}

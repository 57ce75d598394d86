import type { BuyerCompanyRegistration, CompanyRegisterInfo } from '@/api/records/companies'
import type { MainBusiness, SelfSupport } from '@/api/records/user'
import type { OperatingAddress } from '@/components/registration/operating-address'
import { emptyAddress, toAddressFields } from '@/components/registration/operating-address'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'

/** What a registration asks about a company. `idCard` and `yinyeCard` are read from photos, never typed. */
export interface CompanyForm {
  idCard: { name: string; idnumber: string }
  yinyeCard: { name: string; enterpriseCode: string; legalPerson: string }
  storeCard: { name: string }
  address: OperatingAddress
  /** Media paths: front and back of the identity card, and the licence. */
  zhengImg: string
  fanImg: string
  yinyeImg: string
  /** The validity period as printed on the identity card: "2016.05.20-2036.05.20" or "2016.05.20-长期". */
  periodTime: string
}

export const emptyForm = (): CompanyForm => ({
  idCard: { name: '', idnumber: '' },
  yinyeCard: { name: '', enterpriseCode: '', legalPerson: '' },
  storeCard: { name: '' },
  address: emptyAddress(),
  zhengImg: '',
  fanImg: '',
  yinyeImg: '',
  periodTime: '',
})

/**
 * Whether an identity card with this validity period is still valid. On its last day it isn't: the period ends when that day
 * begins.
 */
export function isStillValid(validPeriod: string, now = new Date()): boolean {
  const [year, month, day] = validPeriod.slice(11, 21).split('.')
  return year === '长期' || new Date(Number(year), Number(month) - 1, Number(day)) >= now
}

// ---- A registered company

/** The back end doesn't return the legal person named on the licence: that name is only known after a new photo was read. */
export const readRegistered = (info: CompanyRegisterInfo): CompanyForm => ({
  idCard: { name: info.legal_person ?? '', idnumber: info.legal_person_id_card ?? '' },
  yinyeCard: { name: info.enterprise_name ?? '', enterpriseCode: info.enterprise_unified_code ?? '', legalPerson: '' },
  storeCard: { name: info.company_name ?? '' },
  address: {
    realityAddress: info.ship_address ?? '',
    regionAddress: info.region_address ?? '',
    detailAddress: info.detail_address ?? '',
    province: info.province,
    city: info.city,
    county: info.district,
    latitude: info.location?.lat,
    longitude: info.location?.lng,
  },
  zhengImg: info.id_card_photo_a ?? '',
  fanImg: info.id_card_photo_b ?? '',
  yinyeImg: info.business_license_photo ?? '',
  periodTime: info.periodTime ?? '',
})

type Registration = Omit<BuyerCompanyRegistration, 'id' | 'owner_id' | 'phone'>

export function toRegistration(form: CompanyForm, self_support: SelfSupport, main_business: MainBusiness): Registration {
  const { idCard, yinyeCard, storeCard, address, zhengImg, fanImg, yinyeImg, periodTime } = form
  const isPerson = self_support === '个人'
  return {
    company_name: isPerson ? storeCard.name : yinyeCard.name,
    ...!isPerson && {
      enterprise_name: yinyeCard.name,
      enterprise_unified_code: yinyeCard.enterpriseCode,
      business_license_photo: yinyeImg,
    },
    legal_person: idCard.name,
    legal_person_id_card: idCard.idnumber,
    legal_person_id_card_expiration_date: periodTime,
    id_card_photo_a: zhengImg,
    id_card_photo_b: fanImg,
    ...toAddressFields(address),
    main_business,
    self_support,
  }
}

// ---- What is missing or wrong

/**
 * Whether something is missing or wrong, with the message for the user and the label of the field. The first problem found is
 * shown.
 */
export type Check = [finds: (form: CompanyForm) => boolean, message: string, field: string]

export const findFormProblem = (form: CompanyForm, checks: readonly Check[]): Problem | undefined =>
  firstProblem(checks.map(([finds, ...problem]) => [finds(form), ...problem]))

const hasSpecialCharacters = (name: string) => /[!@#$%^&*()_+{}[\]:;<>,.?~\\|\-="'\s]/.test(name)

export const checks = {
  licence: [form => !form.yinyeImg, '请上传营业执照！', '营业执照'],
  front: [form => !form.zhengImg, '请上传证件正面照片！', '证件照片'],
  person: [form => !form.idCard.name, '请输入姓名！', '姓名'],
  idNumber: [form => !form.idCard.idnumber, '请输入身份证号码！', '证件号码'],
  back: [form => !form.fanImg, '请上传证件反面照片！', '证件照片'],
  name: [form => !form.storeCard.name, '请输入企业（煤厂）名称！', '企业（煤厂）名称'],
  nameCharacters: [form => hasSpecialCharacters(form.storeCard.name), '企业（煤厂）名称不能含有特殊字符！', '企业（煤厂）名称'],
  address: [form => !form.address.realityAddress, '请选择实际经营地址！', '经营地址'],
  detailAddress: [form => !form.address.detailAddress, '请输入详细经营地址！', '详细地址'],
} satisfies Record<string, Check>

/** Whether the identity card doesn't name the person on the licence. */
export const isSomebodyElse = ({ idCard, yinyeCard }: CompanyForm): boolean => !idCard.name || idCard.name !== yinyeCard.legalPerson

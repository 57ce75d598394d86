import type { Id } from '@/api/types'
import type { NewBusinessSettledOrder } from '@/api/records/onboarding'
import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { MainBusiness, SelfSupport } from '@/api/records/user'
import { dropDraft, emit, readDraft, removeStored } from '@/platform'
import type { Check, CompanyForm } from '../components/registration/company-form'
import { checks, toRegistration } from '../components/registration/company-form'
import { companyKinds } from '../components/registration/kinds'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The onboarding order that the review sent back and the user is changing. */
    recruitmentId: Id
    /** Merchant forms that were left half filled, sealed: identity numbers are among their fields. */
    enterpriseData: string
    individualData: string
    businessData0: string
    businessData1: string
    /** Merchant forms as they were sent: the review may send them back. */
    enterpriseDataEdit: string
    individualDataEdit: string
    businessDataEdit: string
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An onboarding was ordered: the forms that lie open below have nothing left to keep. */
    'merchant-ordered': void
  }
}

interface MerchantKind {
  form: string
  orderType: 1 | 2 | 3
  nameLabel: string
  submittedKey: 'enterpriseDataEdit' | 'individualDataEdit' | 'businessDataEdit'
  /** `business` is the main business of an individual one: 1 with people, 0 with companies. */
  draftKey: (business: string) => 'enterpriseData' | 'individualData' | 'businessData0' | 'businessData1'
  checks: readonly Check[]
}

const licenceChecks: Check[] = [checks.licence, checks.address, checks.front, checks.back, checks.name, checks.nameCharacters]

/** What differs between the forms of the three kinds of merchant, and from those of buyers. */
export const merchantKinds: Record<SelfSupport, MerchantKind> = {
  企业: {
    form: 'register-enterprise',
    orderType: 3,
    nameLabel: '店铺名称',
    submittedKey: 'enterpriseDataEdit',
    draftKey: () => 'enterpriseData',
    checks: licenceChecks,
  },
  个体工商户: {
    form: 'register-individual-business',
    orderType: 2,
    nameLabel: '企业（煤厂）名称',
    submittedKey: 'businessDataEdit',
    draftKey: business => business === '1' ? 'businessData1' : 'businessData0',
    checks: licenceChecks,
  },
  个人: {
    form: 'register-individual',
    orderType: 1,
    nameLabel: '店铺名称',
    submittedKey: 'individualDataEdit',
    draftKey: () => 'individualData',
    checks: companyKinds.个人.checks,
  },
}

/** The store has the name that was typed; the licence's name stands beside it. */
export function toMerchantCompany(form: CompanyForm, self_support: SelfSupport, main_business: MainBusiness): Omit<BuyerCompanyRegistration, 'id' | 'owner_id' | 'phone'> {
  const { legal_person_id_card_expiration_date, ...company } = toRegistration(form, self_support, main_business)
  return { ...company, company_name: form.storeCard.name }
}

/** What the review wants to know besides. */
export function toOrderFields({ address, yinyeCard }: CompanyForm, self_support: SelfSupport): NewBusinessSettledOrder {
  const { province_code, city_code, detailAddress } = address
  return {
    type: merchantKinds[self_support].orderType,
    province_code,
    city_code,
    address: detailAddress,
    ...self_support !== '个人' && { company_union_id: yinyeCard.enterpriseCode, business_license_name: yinyeCard.name },
  }
}

/** Somebody else who signs in on this phone changes no order of the last user. */
export const orderToChange = (): Id | undefined => readDraft('recruitmentId')

/** A new onboarding begins without what was sent for the last one. */
export function clearSubmittedForms(): void {
  Object.values(merchantKinds).forEach(({ submittedKey }) => removeStored(submittedKey))
  removeStored('recruitmentId')
}

/** Once an onboarding is ordered, nothing half filled waits for the next. */
export function clearDraftForms(): void {
  Object.values(merchantKinds).forEach(({ draftKey }) => ['0', '1'].forEach(business => dropDraft(draftKey(business))))
  emit('merchant-ordered')
}

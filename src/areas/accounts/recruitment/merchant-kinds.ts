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
    /** Drafts of merchant forms. They are encrypted, because they contain identity numbers. */
    enterpriseData: string
    individualData: string
    businessData0: string
    businessData1: string
    /** Merchant forms as they were submitted. They are needed again if the review sends them back. */
    enterpriseDataEdit: string
    individualDataEdit: string
    businessDataEdit: string
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An onboarding order was submitted, so merchant forms that are still open no longer need their drafts. */
    'merchant-ordered': void
  }
}

interface MerchantKind {
  form: string
  orderType: 1 | 2 | 3
  nameLabel: string
  submittedKey: 'enterpriseDataEdit' | 'individualDataEdit' | 'businessDataEdit'
  /** `business` matters for individual businesses only: "1" for those that trade with people, "0" with companies. */
  draftKey: (business: string) => 'enterpriseData' | 'individualData' | 'businessData0' | 'businessData1'
  checks: readonly Check[]
}

const licenceChecks: Check[] = [checks.licence, checks.address, checks.front, checks.back, checks.name, checks.nameCharacters]

/** The forms of the three kinds of merchant. */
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

/** `company_name` is the store name that the user has typed, not the name on the licence. */
export function toMerchantCompany(form: CompanyForm, self_support: SelfSupport, main_business: MainBusiness): Omit<BuyerCompanyRegistration, 'id' | 'owner_id' | 'phone'> {
  const { legal_person_id_card_expiration_date, ...company } = toRegistration(form, self_support, main_business)
  return { ...company, company_name: form.storeCard.name }
}

/** Further fields of an onboarding order. */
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

/** The order that the signed-in user is changing. Orders of other users of this phone are ignored. */
export const orderToChange = (): Id | undefined => readDraft('recruitmentId')

/** Deletes the submitted forms, so that a new onboarding doesn't start with their data. */
export function clearSubmittedForms(): void {
  Object.values(merchantKinds).forEach(({ submittedKey }) => removeStored(submittedKey))
  removeStored('recruitmentId')
}

/** Deletes the drafts of all merchant forms, which aren't needed once an onboarding order was submitted. */
export function clearDraftForms(): void {
  Object.values(merchantKinds).forEach(({ draftKey }) => ['0', '1'].forEach(business => dropDraft(draftKey(business))))
  emit('merchant-ordered')
}

import { accountApi } from '@/api/account'
import { buyerCompanyApi } from '@/api/buyer-company'
import type { BuyerCompanyRegistration, CompanyRegisterInfo } from '@/api/records/companies'
import type { UserInfo } from '@/api/records/user'
import type { ApiResponse, Id } from '@/api/types'
import { useCreating } from '@/composables/useCreating'
import { useEditing } from '@/composables/useEditing'
import { completeLogin } from '@/composables/useUser'
import { readStored, toast } from '@/platform'
import { readOwnCompanies } from '@/utils/own-companies'
import { pageRows } from '@/utils/page-rows'
import { unwrapOkData } from '@/utils/request-guards'

type CompanyForm = Omit<BuyerCompanyRegistration, 'id' | 'owner_id' | 'phone'>

function owner() {
  const { id: owner_id, phone } = readStored('userInfo') ?? {}
  return { owner_id, phone }
}

export const readNewestCompanies = async () =>
  (await pageRows(readOwnCompanies(1, 10))).map(({ company_id, buyerCompany }) => ({ ...buyerCompany, id: company_id }))

/**
 * The owner of a company and the fields that forms can change, except those that `readCompany` renames. All other fields, for
 * instance whether documents are missing, are set by the back end and aren't sent back.
 */
const sentFields = [
  'owner_id',
  'phone',
  'company_name',
  'custname',
  'head_pic',
  'self_support',
  'main_business',
  'enterprise_name',
  'enterprise_unified_code',
  'legal_person',
  'legal_person_id_card',
  'id_card_photo_a',
  'id_card_photo_b',
  'business_license_photo',
  'ship_address',
  'region_address',
  'detail_address',
  'province',
  'city',
] as const satisfies (keyof CompanyRegisterInfo)[]

/** The company with the fields of its registration. */
export async function readCompany(id: Id): Promise<BuyerCompanyRegistration> {
  const { district: county, location, periodTime: legal_person_id_card_expiration_date, ...company } = unwrapOkData(await buyerCompanyApi.getRegisterInfoById({ id }))
  const known = Object.fromEntries(sentFields.map(name => [name, company[name]])) as Pick<CompanyRegisterInfo, typeof sentFields[number]>
  return { ...known, id, county, latitude: location?.lat, longitude: location?.lng, legal_person_id_card_expiration_date }
}

/** Fields that belong together: if one has changed, all of them are taken from the form. */
export const placeFields = [
  'ship_address',
  'region_address',
  'detail_address',
  'province',
  'city',
  'county',
  'latitude',
  'longitude',
] as const satisfies (keyof CompanyForm)[]

/**
 * Saves the form of an existing company. `opened` is the form before the user changed it: mostly, only the differences are saved,
 * because other fields may have been changed on another phone.
 */
export function useCompanyCompletion() {
  let id: Id
  const edit = useEditing({
    read: () => readCompany(id),
    send: company => accountApi.insertBuyerCompany({ ...company, ...owner() }),
    together: [placeFields],
    done: '保存成功',
  })
  return ({ id: companyId, ...company }: CompanyForm & { id: Id }, opened: Partial<CompanyForm> = {}) => {
    id = companyId
    // The kind of company always comes from the form, even if the user hasn't changed it.
    return edit({ ...opened, self_support: undefined, main_business: undefined }, company)
  }
}

interface Before {
  /** The id of a company that an earlier attempt has created. */
  made?: Id
  /** The form before the user changed it. */
  opened?: Partial<CompanyForm>
}

/**
 * Registers a company, or saves one that has an id. After a company has been created, the next attempt saves the same one: a step
 * after the registration may fail, and that must not lead to a second company. Returns undefined if the back end refused and
 * the user has seen why.
 */
export function useCompanySaving(idToComplete?: Id) {
  let id = idToComplete || undefined // in a page's address, an empty string means that there is none
  const create = useCreating({
    send: (company: CompanyForm) => accountApi.addBuyerCompanyRegister({ ...company, ...owner() }),
    newest: readNewestCompanies,
    keepAs: 'company',
    done: '创建成功',
    again: last => `“${last.company_name}”已经创建。\n还要把现在填写的也创建为新的企业（煤厂）吗？`,
  })
  const complete = useCompanyCompletion()
  let saved: CompanyForm | undefined

  return async (company: CompanyForm, { made, opened }: Before = {}): Promise<{ id: Id; msg: string } | undefined> => {
    id ||= made
    const answer = id ? await complete({ ...company, id }, saved ?? opened) : await create(company)
    if (!answer.ok)
      return void toast(answer.msg)
    id ||= answer.data?.id
    saved = company
    return { id: id!, msg: answer.msg }
  }
}

/** Reloads the user, whose current company may have changed. Returns false if the back end refused or couldn't be reached. */
export async function refreshSignIn(ask: (user: { phone: string }) => Promise<ApiResponse<UserInfo>> = accountApi.getBuyerUserLogin): Promise<boolean> {
  const answer = await ask({ phone: readStored('userInfo')?.phone ?? '' }).catch(() => undefined)
  if (answer?.ok)
    await completeLogin(answer.data)
  return Boolean(answer?.ok)
}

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

/** Whose a company is, and what forms say of it. The rest is the back end's own, as whether its papers are missing, and isn't sent back. */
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

/** As it was registered. */
export async function readCompany(id: Id): Promise<BuyerCompanyRegistration> {
  const { district: county, location, periodTime: legal_person_id_card_expiration_date, ...company } = unwrapOkData(await buyerCompanyApi.getRegisterInfoById({ id }))
  const said = Object.fromEntries(sentFields.map(name => [name, company[name]])) as Pick<CompanyRegisterInfo, typeof sentFields[number]>
  return { ...said, id, county, latitude: location?.lat, longitude: location?.lng, legal_person_id_card_expiration_date }
}

/** One value: who changes one of them says them all. */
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

/** Saves what a form says of a company that is there. What it said when it was `opened` may have been changed on another phone. */
export function useCompanyCompletion() {
  let id: Id
  const edit = useEditing({
    read: () => readCompany(id),
    send: company => accountApi.insertBuyerCompany({ ...company, ...owner() }),
    together: [placeFields],
    done: '保存成功',
  })
  return ({ id: own, ...company }: CompanyForm & { id: Id }, opened: Partial<CompanyForm> = {}) => {
    id = own
    // Which kind of company it is says the form, not its user.
    return edit({ ...opened, self_support: undefined, main_business: undefined }, company)
  }
}

interface Before {
  /** A company of an earlier visit. */
  made?: Id
  /** What the form said untouched. */
  opened?: Partial<CompanyForm>
}

/**
 * Registers a company, or saves one that has an id. A company that was made once is saved by the next try: what follows a
 * registration can fail, and nobody wants a second company then. Gives the id, or nothing after a refusal that the user was told.
 */
export function useCompanySaving(idToComplete?: Id) {
  let id = idToComplete || undefined // an address may name none by an empty text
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

/** The user with the new company as the current one; false when the back end didn't give it. */
export async function refreshSignIn(ask: (own: { phone: string }) => Promise<ApiResponse<UserInfo>> = accountApi.getBuyerUserLogin): Promise<boolean> {
  const answer = await ask({ phone: readStored('userInfo')?.phone ?? '' }).catch(() => undefined)
  if (answer?.ok)
    await completeLogin(answer.data)
  return Boolean(answer?.ok)
}

import { accountApi } from '@/api/account'
import { buyerCompanyApi } from '@/api/buyer-company'
import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { Id } from '@/api/types'
import { holds, useSending } from '@/composables/useSending'
import { keepSignedInUser } from '@/composables/useUser'
import { readStored, toast } from '@/platform'
import { readOwnCompanies } from '@/utils/own-companies'

/** What tells one registration from all others; no identity number is among it. */
const marksOf = ({ company_name, self_support, ship_address, detail_address, custname, id_card_photo_a }: BuyerCompanyRegistration) =>
  ({ company_name, self_support, ship_address, detail_address, ...custname && { custname }, ...id_card_photo_a && { id_card_photo_a } })

async function findCompany(company: BuyerCompanyRegistration): Promise<{ id: Id } | undefined> {
  const ids = company.id
    ? [company.id]
    : (await readOwnCompanies(1, 10, company.company_name)).results.map(({ company_id }) => company_id)
  for (const id of ids) {
    const { data } = await buyerCompanyApi.getRegisterInfoById({ id })
    if (holds(data, marksOf(company)))
      return { id }
  }
}

/**
 * Registers a company, or saves one that has an id. A company that was made once is saved by the next try: what follows a
 * registration can fail, and nobody wants a second company then. Gives the id, or nothing after a refusal that the user was told.
 */
export function useCompanySaving(idToComplete?: Id) {
  let id = idToComplete
  // What the form holds never goes to the phone's storage.
  const send = useSending<BuyerCompanyRegistration, { id?: Id } | null>({
    send: company => company.id ? accountApi.insertBuyerCompany(company) : accountApi.addBuyerCompanyRegister(company),
    look: findCompany,
    done: idToComplete ? '保存成功' : '创建成功',
    again: idToComplete ? undefined : last => `“${last.company_name}”已经创建。\n还要把现在填写的也创建为新的企业（煤厂）吗？`,
  })

  return async (company: Omit<BuyerCompanyRegistration, 'id' | 'owner_id' | 'phone'>): Promise<{ id: Id; msg: string } | undefined> => {
    const { id: owner_id, phone } = readStored('userInfo') ?? {}
    const answer = await send({ ...company, owner_id, phone, ...id && { id } })
    if (!answer.ok)
      return void toast(answer.msg)
    id ??= answer.data?.id
    return { id: id!, msg: answer.msg }
  }
}

/** The user with the new company as the current one; false when the back end didn't give it. */
export async function refreshSignIn(): Promise<boolean> {
  const answer = await accountApi.getBuyerUserLogin({ phone: readStored('userInfo')?.phone ?? '' }).catch(() => undefined)
  if (answer?.ok)
    await keepSignedInUser(answer.data)
  return Boolean(answer?.ok)
}

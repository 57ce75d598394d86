import { buyerCompanyApi } from '@/api/buyer-company'
import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { ApiResponse, Id } from '@/api/types'
import { readNewestCompanies } from './useCompanySaving'
import { useCreating } from '@/composables/useCreating'
import { readStored } from '@/platform'

/** Whether the user may open a personal store: there is one for each. */
export const readPersonalRight = () => buyerCompanyApi.getBuyerCompanyDetermine()

const refusal = (msg: string): ApiResponse<{ id: Id }> => ({ ok: false, msg, data: undefined! })

/**
 * Makes a company. Whether a personal store may be opened is asked last: if the answer to an earlier try got lost, the store
 * is there, and it has to be found instead of standing in its own way. With `asksOnly` a refused question stops nobody.
 */
export const useStoreCreation = ({ asksOnly = false, failureText }: { asksOnly?: boolean; failureText?: string } = {}) => useCreating({
  async send(company: BuyerCompanyRegistration) {
    if (company.self_support === '个人') {
      const { ok, msg, data } = await readPersonalRight()
      if (!ok && !asksOnly)
        return refusal(msg || '校验个人店失败，请重试')
      if (ok && data === false)
        return refusal('已有个人店')
    }
    const { id: owner_id, phone } = readStored('userInfo') ?? {}
    return buyerCompanyApi.addBuyerCompanyRegister({ ...company, owner_id, phone })
  },
  newest: readNewestCompanies,
  keepAs: 'company',
  failureText,
})

import { buyerCompanyApi } from '@/api/buyer-company'
import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { ApiResponse, Id } from '@/api/types'
import { readNewestCompanies } from './useCompanySaving'
import { useCreating } from '@/composables/useCreating'
import { readStored } from '@/platform'

/** Whether the user may open a personal store. Every user can have only one. */
export const readPersonalRight = () => buyerCompanyApi.getBuyerCompanyDetermine()

const refusal = (msg: string): ApiResponse<{ id: Id }> => ({ ok: false, msg, data: undefined! })

/**
 * Creates a company. Whether the user may open a personal store is checked last: if the response to an earlier attempt was lost,
 * the store already exists, and it has to be found instead of preventing the creation. With `asksOnly` the creation continues
 * even if the back end refuses this check.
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

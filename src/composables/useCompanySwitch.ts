import { buyerCompanyApi } from '@/api/buyer-company'
import { buyerUserApi } from '@/api/buyer-user'
import type { Id } from '@/api/types'
import { refetchUser, storeUser, userId } from './useUser'
import { removeStored } from '@/platform'
import { invalidateData } from '@/platform/changes'
import { currentPage } from '@/platform/page-context'
import { topPage } from '@/platform/stack'
import { useChanging } from './useChanging'

declare module '@/platform/storage' {
  interface StoredValues {
    /** A personal store was sent by the quick form, and its user hasn't chosen any company since: the form goes on with that store. */
    storeUnderWay: boolean
  }
}

/** Makes another of the user's companies the current one. Gives the answer; a refusal is the caller's to show, which may word one without a reason. */
export function useCompanySwitch(failureText?: string) {
  const page = currentPage()
  const send = useChanging({
    send: (company_id: Id) => buyerCompanyApi.switchBuyerCompany({ user_id: userId() ?? '', company_id }),
    async look(company_id) {
      const { data } = await buyerUserApi.getBuyerUser({ id: userId() ?? '' })
      return String(data?.buyerCompany?.id) === String(company_id) && data
    },
    done: '切换成功！',
    failureText,
    page,
  })
  return async (company_id: Id) => {
    const answer = await send(company_id)
    if (answer.ok)
      removeStored('storeUnderWay')
    if (answer.ok && answer.data?.buyerCompany?.id)
      storeUser(answer.data)
    else if (answer.ok)
      await refetchUser()
    if (answer.ok && topPage.value !== page)
      invalidateData(topPage.value, false) // whoever has gone on looks at what was true without this company
    return answer
  }
}

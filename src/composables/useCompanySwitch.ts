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
    /**
     * The user has sent the quick form for a personal store, and no switch to a company has succeeded since. If the store was
     * created, the form continues with it.
     */
    storeUnderWay: boolean
  }
}

/**
 * Switches to another of the user's companies and returns the response. The caller shows a refusal; `failureText` is the message
 * for one without a reason.
 */
export function useCompanySwitch(failureText?: string) {
  const page = currentPage()
  const send = useChanging({
    send: (company_id: Id) => buyerCompanyApi.switchBuyerCompany({ user_id: userId() ?? '', company_id }),
    async verify(company_id) {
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
      invalidateData(topPage.value, false) // the user has moved on to a page that was loaded for the previous company
    return answer
  }
}

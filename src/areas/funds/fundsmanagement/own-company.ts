import { buyerUserApi } from '@/api/buyer-user'
import type { BuyerCompany } from '@/api/records/user'
import type { ApiResponse } from '@/api/types'
import { userId } from '@/composables/useUser'

/** The current company with what its papers say, which the phone doesn't keep. A guest is led to the login. */
export async function readOwnCompany(): Promise<ApiResponse<BuyerCompany | undefined>> {
  const answer = await buyerUserApi.getBuyerUser({ id: userId() ?? '' })
  return { ...answer, data: answer.data?.buyerCompany }
}

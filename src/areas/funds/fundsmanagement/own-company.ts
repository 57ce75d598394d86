import { buyerUserApi } from '@/api/buyer-user'
import type { BuyerCompany } from '@/api/records/user'
import type { ApiResponse } from '@/api/types'
import { userId } from '@/composables/useUser'

/** The user's current company with the identity number, which isn't stored on the phone. Guests are sent to the login. */
export async function readOwnCompany(): Promise<ApiResponse<BuyerCompany | undefined>> {
  const answer = await buyerUserApi.getBuyerUser({ id: userId() ?? '' })
  return { ...answer, data: answer.data?.buyerCompany }
}

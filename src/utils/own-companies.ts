import { buyerCompanyApi } from '@/api/buyer-company'
import { keywordFilter, newestFirst } from '@/api/query'
import type { Id } from '@/api/types'
import { userId } from '@/composables/useUser'
import { signedInUser } from '@/platform'

/** The companies for which the user may act, newest first. With `word`, only those whose name contains it. */
export function readOwnCompanies(page: number, size: number, word = '') {
  return buyerCompanyApi.getBuyerCompanyPage({
    page,
    size,
    sort: newestFirst,
    param: [{ field: 'user_id', value: userId() }, ...keywordFilter(word, ['company_name'])],
  })
}

/** Only the owner can change a company; its staff can only view it. */
export const isOwner = ({ owner_id }: { owner_id?: Id }): boolean => !owner_id || String(owner_id) === signedInUser()

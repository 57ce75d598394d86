import { buyerCompanyApi } from '@/api/buyer-company'
import { keywordFilter, newestFirst } from '@/api/query'
import type { Id } from '@/api/types'
import { userId } from '@/composables/useUser'
import { signedInUser } from '@/platform'

/** The companies for which the user may act, newest first; with a word those whose name holds it. */
export function readOwnCompanies(page: number, size: number, word = '') {
  return buyerCompanyApi.getBuyerCompanyPage({
    page,
    size,
    sort: newestFirst,
    param: [{ field: 'user_id', value: userId() }, ...keywordFilter(word, ['company_name'])],
  })
}

/** Its staff only look: the back end lets nobody else change a company. */
export const isOwner = ({ owner_id }: { owner_id?: Id }): boolean => !owner_id || String(owner_id) === signedInUser()

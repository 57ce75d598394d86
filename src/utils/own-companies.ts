import { buyerCompanyApi } from '@/api/buyer-company'
import { havingWords, newestFirst } from '@/api/query'
import { readStored } from '@/platform'

/** The companies for which the user may act, newest first; with a word those whose name holds it. */
export function readOwnCompanies(page: number, size: number, word = '') {
  return buyerCompanyApi.getBuyerCompanyPage({
    page,
    size,
    sort: newestFirst,
    param: [{ field: 'user_id', value: readStored('userInfo')?.id }, ...havingWords(word, ['company_name'])],
  })
}

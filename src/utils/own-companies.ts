import { buyerCompanyApi } from '@/api/buyer-company'
import type { FilterEntry } from '@/api/types'
import { readStored } from '@/platform'

/** The companies for which the user may act, newest first; with a word those whose name holds it. */
export function readOwnCompanies(page: number, size: number, word = '') {
  const byName: FilterEntry = { field: 'company_name', value: word, operation: '%', or_group: 'keywords' }
  return buyerCompanyApi.getBuyerCompanyPage({
    page,
    size,
    sort: [{ field: 'create_time', order: 'DESC' }],
    param: [{ field: 'user_id', value: readStored('userInfo')?.id }, ...word ? [byName] : []],
  })
}

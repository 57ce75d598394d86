import type { CountQuery } from '@/api/records/bulk-trade'
import { refreshSellerRecord } from '@/composables/seller-record'
import { HandledError, readStored } from '@/platform'
import { ownSideFilter, ownSideQuery } from './party'

export type Side = 'seller' | 'buyer'

/** Usually the page "我的" has loaded the seller record, but a link may skip that page. Throws on a failure, or the list would look empty. */
async function ensureSellerRecord(side: Side) {
  if (side === 'seller' && !readStored('sellerBulkContractInfo') && !await refreshSellerRecord())
    throw new HandledError('没有加载出来，请稍后再试')
}

/** The user's side of the trade, as parameters for a count. */
export async function readOwnSide(side: Side): Promise<Omit<CountQuery, 'key_word'>> {
  await ensureSellerRecord(side)
  return ownSideQuery(side)
}

/** The same as a filter for a list. */
export async function readOwnFilter(side: Side) {
  await ensureSellerRecord(side)
  return ownSideFilter(side)
}

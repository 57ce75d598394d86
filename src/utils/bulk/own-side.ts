import type { CountQuery } from '@/api/records/bulk-trade'
import { refreshSellerRecord } from '@/composables/seller-record'
import { HandledError, readStored } from '@/platform'
import { ofOwnSide, ownSide } from './party'

export type Side = 'seller' | 'buyer'

/** My page reads who the user is as a seller; a link leads past it. Without an answer nobody may read that they have sold nothing. */
async function ensureSellerRecord(side: Side) {
  if (side === 'seller' && !readStored('sellerBulkContractInfo') && !await refreshSellerRecord())
    throw new HandledError('没有加载出来，请稍后再试')
}

/** For whom a list is read, as the counts take it. */
export async function readOwnSide(side: Side): Promise<Omit<CountQuery, 'key_word'>> {
  await ensureSellerRecord(side)
  return ownSide(side)
}

/** The same as the list's filter. */
export async function readOwnFilter(side: Side) {
  await ensureSellerRecord(side)
  return ofOwnSide(side)
}

import { bulkTradeApi } from '@/api/bulk-trade'
import type { SellerBulkContractInfo } from '@/api/records/membership'
import { readStored, removeStored, writeStored } from '@/platform'

/** The side of the trade on which somebody stands. */
export type Role = 'buyer' | 'seller'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The side that my page shows; the buyer's when missing. */
    roleValue: Role
    /** The user's own shop in bulk trade. Its `id` makes the user a seller, and finds what the shop sells. */
    sellerBulkContractInfo: SellerBulkContractInfo
  }
}

/** Asks who the user is as a seller. Without an answer the stored record stays, and it is false. */
export async function refreshSellerRecord(): Promise<boolean> {
  const token = readStored('token')
  if (!token)
    return true
  const answer = await bulkTradeApi.getSellerBulkContractInfo().catch(() => undefined)
  if (!answer || readStored('token') !== token)
    return false // or somebody else is signed in by now
  if (answer.ok)
    writeStored('sellerBulkContractInfo', answer.data)
  else
    removeStored('sellerBulkContractInfo')
  return true
}

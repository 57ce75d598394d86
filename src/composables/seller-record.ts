import { bulkTradeApi } from '@/api/bulk-trade'
import type { SellerBulkContractInfo } from '@/api/records/membership'
import { readStored, removeStored, writeStored } from '@/platform'

/** The side of the trade that the user is on. */
export type Role = 'buyer' | 'seller'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The side that the tab 我的 shows; the buyer's when missing. */
    roleValue: Role
    /**
     * The user's own shop in bulk trade. If it has an `id`, the user is a seller, and the shop's contracts and deliveries are
     * found by that id.
     */
    sellerBulkContractInfo: SellerBulkContractInfo
  }
}

/** Loads the user's seller record again. False when there is no response; the stored record then stays. */
export async function refreshSellerRecord(): Promise<boolean> {
  const token = readStored('token')
  if (!token)
    return true
  const answer = await bulkTradeApi.getSellerBulkContractInfo().catch(() => undefined)
  if (!answer || readStored('token') !== token)
    return false // or the session has ended
  if (answer.ok)
    writeStored('sellerBulkContractInfo', answer.data)
  else
    removeStored('sellerBulkContractInfo')
  return true
}

import { readStored } from '@/platform'
import { priceTypeOf } from './lists'

/** For whom the lists of bulk trade are read: the user's shop as the seller, or their company as the buyer. */
export function ownSide(side: 'seller' | 'buyer') {
  const company = readStored('userInfo')?.buyerCompany
  return {
    ...side === 'seller' ? { seller_org_id: readStored('sellerBulkContractInfo')?.id } : { buyer_org_id: company?.id },
    price_type: priceTypeOf(company),
  }
}

/** The same as the filter of a list. */
export const ofOwnSide = (side: 'seller' | 'buyer') => Object.entries(ownSide(side)).map(([field, value]) => ({ field, value }))

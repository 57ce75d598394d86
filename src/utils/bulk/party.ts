import { readStored } from '@/platform'
import { priceTypeOf } from './lists'

/** The party whose bulk trade is listed: the user's shop as the seller, or their company as the buyer. */
export function ownSideQuery(side: 'seller' | 'buyer') {
  const company = readStored('userInfo')?.buyerCompany
  return {
    ...side === 'seller' ? { seller_org_id: readStored('sellerBulkContractInfo')?.id } : { buyer_org_id: company?.id },
    price_type: priceTypeOf(company),
  }
}

/** The same as a filter for a list. */
export const ownSideFilter = (side: 'seller' | 'buyer') => Object.entries(ownSideQuery(side)).map(([field, value]) => ({ field, value }))

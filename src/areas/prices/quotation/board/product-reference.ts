import type { DeliveredQuote } from '@/api/records/quotations'
import type { Id } from '@/api/types'
import type { useDeliveryAddress } from './useDeliveryAddress'

/** What a price board passes to the page of a product. */
export interface ProductReference {
  id: Id
  product_id: Id
  blockType?: string
  startAdress?: string
  /** Province, city and district of the delivery address. Empty while none is known. */
  endAdress: string
  one_vote_price?: number
  two_vote_price?: number
  /** Whether a delivery address, or at least the user's rough position, is known. */
  location: boolean
}

export function productReference({ product, mining_area }: DeliveredQuote, { endAdress, isKnown }: Pick<ReturnType<typeof useDeliveryAddress>, 'endAdress' | 'isKnown'>): ProductReference {
  return {
    id: product.id,
    product_id: product.id,
    blockType: product.block_type,
    startAdress: mining_area,
    endAdress: endAdress.value,
    one_vote_price: product.one_vote_price,
    two_vote_price: product.two_vote_price,
    location: isKnown.value,
  }
}

import { anyOf, newestFirst } from '@/api/query'
import type { PageQuery } from '@/api/types'
import { readStored } from '@/platform/storage'
import { withoutRegion } from '../places/full-address'
import type { AddressWithRegion } from './order'

/** The addresses of the user and of the company for which they buy now, the newest first. */
export function ownAddresses(page: number, size: number): PageQuery {
  const user = readStored('userInfo')
  return {
    page,
    size,
    param: anyOf('creator_id', [{ field: 'buyer_org_id', value: user?.buyerCompany?.id }, { field: 'creator_id', value: user?.id }]),
    sort: newestFirst,
  }
}

/** An address without its region. If it comes from the map, it may begin with the whole region or a part of it. */
export function streetAddress({ region = '', address = '', ...parts }: Partial<AddressWithRegion>): string {
  const text = String(address) // a number is possible in a link
  if (text.startsWith(region))
    return text.slice(region.length)
  return parts.province && text.startsWith(parts.province) ? withoutRegion(text, parts) : text
}

/*
 * Loads the user's own delivery addresses in a single request, with a page size of 9999, and
 * returns the bare rows.
 */
import { deliveryAddressApi } from '@/api/delivery-address'
import type { DeliveryAddress } from '@/api/records/addresses'
import { ownAddresses } from '@/utils/buying'
import { pageRows } from '@/utils/page-rows'

export const readOwnAddresses = (): Promise<DeliveryAddress[]> =>
  pageRows(deliveryAddressApi.getBuyInfoAddressPageNoLoading(ownAddresses(1, 9999)))

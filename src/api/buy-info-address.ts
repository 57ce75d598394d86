/*
 * Binds a single request, the paged list of delivery addresses, to the shared client.
 */
import { client } from './client'
import type { DeliveryAddress } from './records/addresses'
import { defineService, page } from './service'

export const buyInfoAddressApi = defineService(client, {
  getBuyInfoAddressPage: page<DeliveryAddress>('/delivery_address/get_buy_info_address_page'),
})

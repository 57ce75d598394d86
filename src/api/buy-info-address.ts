import { client } from './client'
import { defineService, page } from './service'

export const buyInfoAddressApi = defineService(client, {
  getBuyInfoAddressPage: page('/delivery_address/get_buy_info_address_page'),
})

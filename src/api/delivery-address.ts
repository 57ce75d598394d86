/*
 * Manages the buyer's delivery addresses through the shared client.
 */
import { client } from './client'
import type { DeliveryAddress } from './records/addresses'
import { defineService, getBy, loadingBar, page, post, postWhole } from './service'

/**
 * Both paged lists ask the same address and differ only in `loadingBar`, so a change of address
 * concerns both. A new address is typed without `id`, whereas an update requires it.
 */
export const deliveryAddressApi = defineService(client, {
  addBuyInfoAddress: post<Omit<DeliveryAddress, 'id'>>('/delivery_address/add_buy_info_address'),
  updateBuyInfoAddress: postWhole<DeliveryAddress>('/delivery_address/update_buy_info_address'),
  getBuyInfoAddressPage: page<DeliveryAddress>('/delivery_address/get_buy_info_address_page', loadingBar),
  getBuyInfoAddressPageNoLoading: page<DeliveryAddress>('/delivery_address/get_buy_info_address_page'),
  deleteBuyInfoAddress: getBy('id', '/delivery_address/delete_buy_info_address'),
  getBuyInfoAddress: getBy<DeliveryAddress>('id', '/delivery_address/get_buy_info_address'),
})

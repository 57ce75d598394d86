import { client } from './client'
import { defineService, getBy, page, post } from './service'

export const deliveryAddressApi = defineService(client, {
  addBuyInfoAddress: post('/delivery_address/add_buy_info_address'),
  updateBuyInfoAddress: post('/delivery_address/update_buy_info_address'),
  getBuyInfoAddressPage: page('/delivery_address/get_buy_info_address_page', '加载中'),
  getBuyInfoAddressPageNoLoading: page('/delivery_address/get_buy_info_address_page'),
  deleteBuyInfoAddress: getBy('id', '/delivery_address/delete_buy_info_address'),
  getBuyInfoAddress: getBy('id', '/delivery_address/get_buy_info_address'),
})

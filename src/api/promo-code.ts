import { client } from './client'
import { defineService, get } from './service'

export const promoCodeApi = defineService(client, {
  getBuyUserPromoRecord: get('/buy/get_BuyUserPromoRecord', '加载中'),
  getOrAddCode: get('/buyer_user_promo_code/get_or_add_code', '加载中'),
  addBuyUserPromoRecord: get('/buy/add_BuyUserPromoRecord'),
})

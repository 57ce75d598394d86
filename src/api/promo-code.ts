import { client } from './client'
import { defineService, get, reading } from './service'
import type { Id } from './types'

export const promoCodeApi = defineService(client, {
  getBuyUserPromoRecord: get<{ invite_user_id: Id }, { promo_code: string }[]>('/buy/get_BuyUserPromoRecord', reading),
  getOrAddCode: get<{ buy_user_id: Id }, { promo_code: string }>('/buyer_user_promo_code/get_or_add_code', reading),
  addBuyUserPromoRecord: get<{ invite_user_id: Id; promo_code: string }>('/buy/add_BuyUserPromoRecord'),
})

/*
 * Reads and records promo codes between users.
 */
import { client } from './client'
import { defineService, get, loadingBar } from './service'
import type { Id } from './types'

/**
 * All three are GET requests, even the one that adds a record. That one passes no `loadingBar`,
 * unlike the two lookups.
 */
export const promoCodeApi = defineService(client, {
  getBuyUserPromoRecord: get<{ invite_user_id: Id }, { promo_code: string }[]>('/buy/get_BuyUserPromoRecord', loadingBar),
  getOrAddCode: get<{ buy_user_id: Id }, { promo_code: string }>('/buyer_user_promo_code/get_or_add_code', loadingBar),
  addBuyUserPromoRecord: get<{ invite_user_id: Id; promo_code: string }>('/buy/add_BuyUserPromoRecord'),
})

/*
 * Fetches the buyer's coupons by status, as one unpaged list.
 */
import { client } from './client'
import type { Coupon } from './records/payments'
import { defineService, getBy } from './service'

export const couponApi = defineService(client, {
  getList: getBy<Coupon[]>('status', '/buyer/coupons'),
})

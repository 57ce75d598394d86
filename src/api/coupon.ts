import { client } from './client'
import { defineService, getBy } from './service'

export const couponApi = defineService(client, {
  getList: getBy('status', '/buyer/coupons'),
})

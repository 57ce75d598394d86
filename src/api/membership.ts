import { client } from './client'
import { defineService, get, post } from './service'

export const membershipApi = defineService(client, {
  getMembershipPlans: get<void>('/buyer_vip_order/v2/plans'),
  getActivityList: get('/buyer_vip_order/get_activity_list'),
  addBuyerVipOrderGifts: get('/buyer_vip_order/add_buyer_vip_order_gifts'),
  addBuyerVipOrderBuy: post('/buyer_vip_order/add_buyer_vip_order_buy'),
  cancelBuyerVipOrder: post('/buyer_vip_order/cancel_buyer_vip_order'),
  getSevenDaysPaidOrders: get('/buyer_vip_order/get_seven_days_paid_orders'),
  getBuyerVipOrderApplyRefund: get('/buyer_vip_order/get_buyer_vip_order_apply_refund'),
  getTrafficVipOrderPaymentInfo: get('/buyer_traffic_vip_order/get_traffic_vip_order_payment_info'),
  getTrafficVipPrices: get('/buyer_traffic_vip_order/get_traffic_vip_prices'),
  addTrafficVipOrder: post('/buyer_traffic_vip_order/add_traffic_vip_order'),
  getUserTrafficVipState: get('/buyer_traffic_vip_order/get_user_traffic_vip_state'),
  addExperienceOfficer: post('/experience_officer/add_experience_officer'),
  getExperienceOfficerStatus: get('/experience_officer/get_experience_officer_status'),
  selectGiftCardDetails: get('/gift_card/select_gift_card_details'),
  receiveGiftCard: post('/gift_card/receive_gift_card'),
  getBuyerVipOrderGifts: get('/buyer_vip_order/get_buyer_vip_order_gifts'),
  getBuyerVipOrderFinish: get('/buyer_vip_order/get_buyer_vip_order_finish'),
})

/*
 * Covers paid membership from the list of plans through ordering, cancelling and refunding, and
 * also traffic VIP orders, experience officer applications and gift cards. Ordinary and traffic
 * orders go to separate paths but share the types `NewVipOrder` and `VipOrder`, so a change to
 * either type affects both. Several status reads can yield null, which callers must handle apart
 * from false or a record.
 */
import { client } from './client'
import type { ExperienceOfficerApplication, GiftCardClaim, NewExperienceOfficer, NewVipOrder, RefundableVipOrders, VipOrder, VipPlan } from './records/membership'
import type { PaymentQuery, WechatPayParams } from './records/payments'
import { defineService, get, post } from './service'
import type { Id } from './types'

/**
 * A GET isn't always a plain read here: `getBuyerVipOrderApplyRefund` applies for a refund, as its
 * loading text says, so don't call it merely to look something up. The texts given as a second
 * argument belong to operations that create, cancel or refund an order; the others pass none.
 */
export const membershipApi = defineService(client, {
  getMembershipPlans: get<void, { plans: VipPlan[] }>('/buyer_vip_order/v2/plans'),
  getActivityList: get<void, { buyerVipOrder?: VipOrder | null }>('/buyer_vip_order/get_activity_list'),
  addBuyerVipOrderBuy: post<NewVipOrder, VipOrder>('/buyer_vip_order/add_buyer_vip_order_buy', '正在创建订单...'),
  cancelBuyerVipOrder: post<{ id: Id }>('/buyer_vip_order/cancel_buyer_vip_order', '正在取消订单...'),
  getSevenDaysPaidOrders: get<void, RefundableVipOrders | null>('/buyer_vip_order/get_seven_days_paid_orders'),
  getBuyerVipOrderApplyRefund: get<{ id: Id }>('/buyer_vip_order/get_buyer_vip_order_apply_refund', '正在申请退款...'),
  getTrafficVipOrderPaymentInfo: get<PaymentQuery, WechatPayParams>('/buyer_traffic_vip_order/get_traffic_vip_order_payment_info'),
  addTrafficVipOrder: post<NewVipOrder, VipOrder>('/buyer_traffic_vip_order/add_traffic_vip_order', '正在创建订单...'),
  getUserTrafficVipState: get<void, boolean>('/buyer_traffic_vip_order/get_user_traffic_vip_state'),
  addExperienceOfficer: post<NewExperienceOfficer>('/experience_officer/add_experience_officer'),
  getExperienceOfficerStatus: get<void, ExperienceOfficerApplication | null>('/experience_officer/get_experience_officer_status'),
  selectGiftCardDetails: get<{ id: string }, { id: Id }>('/gift_card/select_gift_card_details'),
  receiveGiftCard: post<GiftCardClaim>('/gift_card/receive_gift_card'),
  getBuyerVipOrderGifts: get<void, boolean | null>('/buyer_vip_order/get_buyer_vip_order_gifts'),
  getBuyerVipOrderFinish: get<void, boolean | null>('/buyer_vip_order/get_buyer_vip_order_finish'),

  // Operations that no page uses yet. The sample back end may lack them.
  addBuyerVipOrderGifts: get('/buyer_vip_order/add_buyer_vip_order_gifts'),
  getTrafficVipPrices: get('/buyer_traffic_vip_order/get_traffic_vip_prices'),
})

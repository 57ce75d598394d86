/*
 * Obtains the WeChat payment parameters for sale orders and for the settlement operation
 * `getSmallProgramRefundHf`.
 */
import { client } from './client'
import type { WechatPayParams } from './records/payments'
import { defineService, loadingBar, post } from './service'
import type { ApiResponse, Id } from './types'

export const paymentApi = defineService(client, {
  // Written out as a function so that callers pass only the order's id and the payment method
  // stays fixed. The mini variant differs in its path, sends `WECHAT_MINI` and also needs a
  // `code`.
  getSaleOrderPaymentInfo: client => (id: Id): Promise<ApiResponse<WechatPayParams>> =>
    client.get('/sale_order/get_sale_order_payment_info', { id, payMethod: 'WECHAT_APP' }, loadingBar),
  getSmallProgramRefundHf: post<{ buyer_org_id: Id; seller_org_id: Id; openid: string; paymentAmount: number | string }, WechatPayParams>('/sale_settlement_order/get_small_program_refund_hf'),

  // Operations that no page uses yet. The sample back end may lack them.
  getSaleOrderPaymentInfoMini: client => (id: Id, code: string): Promise<ApiResponse<WechatPayParams>> =>
    client.get('/sale_order/get_sale_order_payment_info_mini', { id, payMethod: 'WECHAT_MINI', code }, loadingBar),
})

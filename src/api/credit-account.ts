import { client } from './client'
import { defineService, page, post } from './service'

export const creditAccountApi = defineService(client, {
  getCreditAccountPage: page('/credit_account/get_credit_account_page'),
  getCreditFlowOrderList: post('/credit_flow_order/get_credit_flow_order_list'),
})

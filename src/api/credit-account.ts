/*
 * Reads credit accounts page by page, and the flow of one account for a given `time`, which needs
 * the account's id.
 */
import { client } from './client'
import type { CreditAccount, CreditFlowMonth } from './records/funds'
import { defineService, page, post } from './service'
import type { Id } from './types'

export const creditAccountApi = defineService(client, {
  getCreditAccountPage: page<CreditAccount>('/credit_account/get_credit_account_page'),
  getCreditFlowOrderList: post<{ credit_account_id: Id; time: string }, CreditFlowMonth>('/credit_flow_order/get_credit_flow_order_list'),
})

import { client } from './client'
import type { FundAccount } from './records/membership'
import { defineService, get, post } from './service'

export const fundAccountApi = defineService(client, {
  getFundAccount: get<void, FundAccount>('/fund_account/get_fund_account'),
  getMemberBindCardList: get('/fund_account/get_member_bind_card_list'),
  getCashOutFee: post('/fund_account/get_cash_out_fee'),
  addMemberWithdrawalOrder: post('/fund_account/add_member_withdrawal_order'),
  setVerificationCode: get('/fund_account/set_verification_code'),
  getVerificationCode: get('/fund_account/get_verification_code'),
  getFundFlowOrderList: get('/fund_flow_order/get_fund_flow_order_list'),
  getBankInfo: get('/ali_bank_business/get_bank_info'),
  addMemberBindCard: post('/fund_account/add_member_bind_card'),
  addPersonalFundAccount: post('/fund_account/add_personal_fund_account'),
  addEnterpriseFundAccount: post('/fund_account/add_enterprise_fund_account'),
  getFundFlowOrderGroup: get('/fund_flow_order/get_fund_flow_order_group'),
  setFundAccountPassword: get('/fund_account/set_fund_account_password'),
  getMerchantAccount: get('/fund_account/get_merchant_account'),
  getBuyerCreditAccount: get('/credit_account/get_buyer_credit_account'),
  getFundAccountBalanceQryR: get('/fund_account/get_fund_account_balance_qry_r'),
  getBankCard: get('/buyer_company/get_bank_card'),
  getAdminReceiptReceipt: get('/fund_flow_order/get_admin_receipt_receipt'),
})

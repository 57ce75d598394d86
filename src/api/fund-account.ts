import { client } from './client'
import type { BankCard, BankCardReading, BankInfo, FundAccount, FundFlowMonth, FundFlowTotals, MerchantAccount, NewBankCard, NewEnterpriseFundAccount, NewFundAccount } from './records/funds'
import { defineService, get, post } from './service'
import type { Id } from './types'

/** Some of these queries contain codes, passwords or card numbers, and must not be logged. */
export const fundAccountApi = defineService(client, {
  getFundAccount: get<void, FundAccount>('/fund_account/get_fund_account'),
  getMemberBindCardList: get<void, BankCard[]>('/fund_account/get_member_bind_card_list'),
  getCashOutFee: post<{ amount: string; id: Id }, number | string>('/fund_account/get_cash_out_fee'),
  addMemberWithdrawalOrder: post<{ amount: string; id: Id; password: string }, unknown>('/fund_account/add_member_withdrawal_order'),
  setVerificationCode: get<{ mobile: string }, unknown>('/fund_account/set_verification_code'),
  getVerificationCode: get<{ phone: string; code: string }, unknown>('/fund_account/get_verification_code'),
  getFundFlowOrderList: get<{ time: string }, FundFlowMonth>('/fund_flow_order/get_fund_flow_order_list'),
  getBankInfo: get<{ bankNo: string }, BankInfo>('/ali_bank_business/get_bank_info'),
  addMemberBindCard: post<NewBankCard, unknown>('/fund_account/add_member_bind_card'),
  addPersonalFundAccount: post<NewFundAccount, unknown>('/fund_account/add_personal_fund_account'),
  addEnterpriseFundAccount: post<NewEnterpriseFundAccount, unknown>('/fund_account/add_enterprise_fund_account'),
  getFundFlowOrderGroup: get<void, FundFlowTotals>('/fund_flow_order/get_fund_flow_order_group'),
  setFundAccountPassword: get<{ password: string }, unknown>('/fund_account/set_fund_account_password'),
  getMerchantAccount: get<void, MerchantAccount>('/fund_account/get_merchant_account'),
  getFundAccountBalanceQryR: get<void, unknown>('/fund_account/get_fund_account_balance_qry_r'),
  getBankCard: get<{ imageUrl: string }, BankCardReading>('/buyer_company/get_bank_card'),
  getAdminReceiptReceipt: get<{ id: Id }, string>('/fund_flow_order/get_admin_receipt_receipt'),

  // Operations that no page uses yet. The sample back end may lack them.
  getBuyerCreditAccount: get('/credit_account/get_buyer_credit_account'),
})

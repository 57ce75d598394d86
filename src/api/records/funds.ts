import type { Id } from '../types'

/** Money at the bank, in yuan. The balance consists of the available and the frozen amount. */
export interface FundAccount {
  /** The holder. */
  sub_acct_name: string
  balance_amount: number | string
  freeze_amount: number | string
  residue_amount: number | string
}

/** A card that money may come from and go to. */
export interface BankCard {
  id: Id
  bindAcctNo: string
  bindBankName: string
  bindBankType: string
  /** The bank's logo, in the object store. */
  bindBankUrl?: string
}

/** The bank of a card number. */
export interface BankInfo {
  bank_name: string
  bank_code: string
  card_type: string
}

/** A photo of a bank card, as the back end reads it. */
export interface BankCardReading {
  body?: { data?: { cardNumber?: string } }
}

export interface NewBankCard {
  bindAcctNo: string
  bindBankName: string
  bindBankNo: string
  card_type: string
}

/** The data that every new account needs. Dates have eight digits. */
export interface NewFundAccount {
  certValidDt: string
  certInvalidDt: string
  bindAcctNo: string
  bindBankNo: string
  bindBankName: string
  mobileNo: string
}

export interface NewEnterpriseFundAccount extends NewFundAccount {
  comName: string
  certNo: string
  legalRealName: string
  legalCertNo: string
}

/** Where recharges are sent. */
export interface MerchantAccount {
  fundAcctName: string
  fundAcctNo: string
  bankName: string
}

/** The totals of deposits and withdrawals. */
export interface FundFlowTotals {
  deposit_amount: number | string
  withdrawal_amount: number | string
}

/** One movement of a funds account. */
export interface FundFlowOrder {
  id: Id
  remarks: string
  /** "提现中", "冻结", "解冻" and "出金"; anything else is money that came in. */
  buyer_flow_type: string
  trade_amount: number | string
  order_num: string
  create_time: string
}

export interface FlowDayGroup<Flow> {
  /** A heading, ready to be read. */
  date: string
  list: Flow[]
}

export interface FundFlowMonth extends FundFlowTotals {
  /** Missing where nothing moved. */
  list?: FlowDayGroup<FundFlowOrder>[]
}

/** The credit that a seller gives a company. */
export interface CreditAccount {
  id: Id
  seller_org_name: string
  seller_org_business: string
  credit_amount: number | string
  freeze_amount: number | string
  residue_amount: number | string
  settle_state: boolean
  create_time: string
}

export interface CreditFlowOrder {
  id: Id
  /** "冻结"; anything else is credit that came back. */
  flow_type: string
  trade_amount: number | string
  order_num: string
  create_time: string
}

export interface CreditFlowMonth {
  freeze_amount: number | string
  thaw_amount: number | string
  list?: FlowDayGroup<CreditFlowOrder>[]
}

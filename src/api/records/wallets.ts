import type { Id } from '../types'

/** A decimal number with at most two decimals. */
export type Money = number | string

/** The wallet from which a company pays freight on the carriers' platform. */
export interface OwnerWalletSummary {
  companyName: string
  provider: string
  /** "OPENED", "FROZEN", "UNAVAILABLE". */
  state: string
  statusText: string
  /** "AVAILABLE" when the figures can be trusted. */
  balanceStatus: string
  availableBalance: Money
  /** Withdrawals that the bank has not paid yet; they are still part of the balance. */
  ingWithdrawalAmount?: Money | null
  /** Estimated fees of trips under way, and of those that wait for payment. */
  onWaybillFee: Money
  waitPayWaybillFee: Money
  withdrawAllowed: boolean
  message: string
}

export interface OwnerWalletCard {
  cardId: Id
  bankName: string
  accountHolderName: string
  last4: string
  /** The full account number. Only shown after a tap, and never stored. */
  accountNumber?: string
  /** 1: bound. */
  bindStatus: number
  statusText: string
  canWithdraw: boolean
  disabledReason?: string
}

export interface OwnerWalletRechargeInfo {
  companyName: string
  agentCode: string
  rechargeAccountName: string
  rechargeBankName: string
  rechargeAccount: string
  cardList: OwnerWalletCard[]
}

/** A recharge, a payment of freight or a withdrawal. */
export interface OwnerWalletRecord {
  id?: Id
  transNo?: string
  amount?: Money
  createTime?: number | string
  // Of freight
  waybillNo?: string
  driverAmount?: Money
  serviceFee?: Money
  // Of a recharge
  payerName?: string
  // Of a recharge or a withdrawal
  last4?: string
  // Of a withdrawal
  /** 1 paid, 2 under way, 0 failed. */
  status?: number
  bankName?: string
  accountHolderName?: string
  payTime?: number | string
  proceduresFee?: Money
  failMsg?: string
}

export interface OwnerWalletRecords {
  results: OwnerWalletRecord[]
  count: number
  sumAmount?: Money
}

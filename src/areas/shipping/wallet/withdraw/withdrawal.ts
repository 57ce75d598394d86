import type { OwnerWalletCard, OwnerWalletSummary } from '@/api/records/wallets'
import { exceedsAmount, preciseDecimal } from '@/utils/money'
import { checkWithdrawAmount } from '@/utils/wallet'

export type ReceivingCard = Omit<OwnerWalletCard, 'accountNumber'>

const isMoney = (value: unknown) => /^-?\d+(?:\.\d{1,2})?$/.test(String(value ?? ''))

/**
 * The amount that can be withdrawn, with two decimals: the balance without the freight of trucks on the road and without pending
 * withdrawals. Undefined if one of these isn't known.
 */
function withdrawableOf(summary: Partial<OwnerWalletSummary> = {}): string | undefined {
  const { availableBalance, onWaybillFee, ingWithdrawalAmount } = summary
  // If the field has no value, no withdrawal is pending. If the field is missing, the amount isn't known.
  const pendingAmount = 'ingWithdrawalAmount' in summary ? ingWithdrawalAmount ?? '0.00' : undefined
  return [availableBalance, onWaybillFee, pendingAmount].every(isMoney)
    ? preciseDecimal(availableBalance!).minus(onWaybillFee!).minus(pendingAmount!).toFixed(2)
    : undefined
}

export interface WithdrawalState {
  summary?: Partial<OwnerWalletSummary>
  card?: ReceivingCard
  /** The text in the amount field. */
  amount: string
}

export interface WithdrawalCheck {
  withdrawable?: string
  /** There is something to withdraw. */
  isPositive: boolean
  /** Why nothing can be withdrawn now, whatever the amount. */
  blockReason: string
  /** The error message for the amount. */
  problem: string
}

/** Decides whether and how much can be withdrawn, and checks the typed amount. */
export function checkWithdrawal({ summary, card, amount }: WithdrawalState): WithdrawalCheck {
  const withdrawable = withdrawableOf(summary)
  const isPositive = withdrawable !== undefined && !checkWithdrawAmount(withdrawable)
  const blocks: [isBlocked: boolean, reason: string][] = [
    [summary?.withdrawAllowed !== true, summary?.message || '暂未获取提现资格'],
    [withdrawable === undefined, '可提现金额暂不可用'],
    [!isPositive, '暂无可提现金额'],
    [card?.canWithdraw !== true, '请选择可用收款银行卡'],
  ]
  return {
    withdrawable,
    isPositive,
    blockReason: blocks.find(([isBlocked]) => isBlocked)?.[1] ?? '',
    problem: checkWithdrawAmount(amount)
      || (withdrawable === undefined ? '可提现金额暂不可用' : exceedsAmount(amount, withdrawable) ? '提现金额不能超过可提现金额' : ''),
  }
}

/** The chosen card as it is now. Undefined if it was removed, can't receive money or has another bank, number or holder. */
export const findAgain = (chosen: ReceivingCard | undefined, cards: readonly OwnerWalletCard[]): OwnerWalletCard | undefined =>
  chosen && cards.find(card => card.cardId === chosen.cardId && card.canWithdraw === true
    && card.bankName === chosen.bankName && card.last4 === chosen.last4 && card.accountHolderName === chosen.accountHolderName)

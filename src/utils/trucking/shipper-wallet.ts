import type { LogisticsContractDetails } from '@/api/records/freight-network'
import { formatMoney } from '../format-money'
import { numberOf } from '../numbers'

/** "1,234,567.89", rounded to the cent; "--" if it isn't a number. */
export function formatWalletAmount(value: unknown): string {
  const yuan = numberOf(value)
  return Number.isFinite(yuan) ? formatMoney(yuan) : '--'
}

export const isShipper = ({ customer }: LogisticsContractDetails): boolean => customer?.type === '货主'

const hasOldWallet = ({ customerAccount }: LogisticsContractDetails) => ['正常', '冻结'].includes(customerAccount?.wallet_status ?? '')

/** The texts about a shipper's wallet: the one of the carriers' platform or, without that, the older one. */
export function toShipperWalletView(details: LogisticsContractDetails) {
  const { customer, customerContract, customerAccount, walletSummary: wallet, count } = details
  const isOpened = hasOldWallet(details)
  const balance = wallet
    ? wallet.balanceStatus === 'AVAILABLE' ? wallet.availableBalance : undefined
    : isOpened ? customerAccount!.balance : undefined
  return {
    title: customer?.company_name || customerContract?.customer_name || '货主钱包',
    status: wallet?.statusText || (isOpened ? customerAccount!.wallet_status! : '钱包信息暂不可用'),
    frozen: wallet ? wallet.state === 'FROZEN' : customerAccount?.wallet_status === '冻结',
    balance: formatWalletAmount(balance),
    consumption: wallet?.provider === 'ZUR' ? '--' : formatWalletAmount(count),
  }
}

export type ShipperWalletView = ReturnType<typeof toShipperWalletView>

/** Whether a wallet has been opened. A frozen one counts, too. */
export const walletStateText = (details: LogisticsContractDetails): string =>
  (details.walletSummary ? ['OPENED', 'FROZEN'].includes(details.walletSummary.state ?? '') : hasOldWallet(details)) ? '已开通' : '未开通'

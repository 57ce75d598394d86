import { fundAccountApi } from '@/api/fund-account'
import type { BankCard } from '@/api/records/funds'
import { monthAfterDays } from '@/utils/time'

/** "塞北银行（1234） ", or what is known of it. */
export const cardName = ({ bindBankName = '银行卡', bindAcctNo }: BankCard) => bindAcctNo ? `${bindBankName}（${bindAcctNo.slice(-4)}） ` : bindBankName

/**
 * The latest withdrawals. The ledger is read month by month. As a new month may begin earlier or later at the bank, the months
 * of yesterday and tomorrow are read, too.
 */
export async function readWithdrawals() {
  const months = new Set([-1, 0, 1].map(monthAfterDays))
  const answers = await Promise.all([...months].map(time => fundAccountApi.getFundFlowOrderList({ time })))
  if (!answers.every(({ ok }) => ok))
    throw new Error('The ledger can\'t be read')
  return answers
    .flatMap(({ data }) => data?.list?.flatMap(({ list }) => list ?? []) ?? [])
    .filter(({ buyer_flow_type }) => ['提现中', '出金'].includes(buyer_flow_type))
    .map(({ id, trade_amount }) => ({ id, amount: trade_amount }))
}

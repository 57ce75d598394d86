import type { CreditFlowOrder, FundFlowOrder } from '@/api/records/funds'
import { twoDecimals } from '@/utils/format-money'
import { isMissing } from '@/utils/numbers'
import { formatDateByPattern } from '@/utils/time'

/** A transaction with the texts to be shown. */
export interface Flow {
  title: string
  amount: string
  number: string
  /** The status of the transaction, if it has one. */
  state?: { text: string; colour: string }
  time: string
  /** Adds a button for the bank's receipt. */
  hasReceipt?: boolean
}

const signed = (sign: string, yuan: unknown) => (isMissing(yuan) ? '' : sign) + twoDecimals(yuan)

const timeOfDay = (time: string) => formatDateByPattern(time, 'HH:mm')

const fundFlows: Record<string, { sign: string; state?: Flow['state']; hasReceipt: boolean }> = {
  提现中: { sign: '', state: { text: '提现中', colour: 'var(--link)' }, hasReceipt: true },
  冻结: { sign: '', state: { text: '已冻结', colour: 'var(--rise)' }, hasReceipt: false },
  解冻: { sign: '', state: { text: '已解冻', colour: 'var(--fall)' }, hasReceipt: false },
  出金: { sign: '-', hasReceipt: true },
}
const incoming = { sign: '+', state: undefined, hasReceipt: true }

export function describeFundFlow({ remarks, buyer_flow_type, trade_amount, order_num, create_time }: FundFlowOrder): Flow {
  const { sign, state, hasReceipt } = fundFlows[buyer_flow_type] ?? incoming
  return { title: remarks, amount: signed(sign, trade_amount), number: order_num, state, time: timeOfDay(create_time), hasReceipt }
}

export function describeCreditFlow({ flow_type, trade_amount, order_num, create_time }: CreditFlowOrder): Flow {
  const isFrozen = flow_type === '冻结'
  return {
    title: isFrozen ? '冻结授信额度' : '授信额度解冻',
    amount: signed(isFrozen ? '-' : '+', trade_amount),
    number: order_num,
    time: timeOfDay(create_time),
  }
}

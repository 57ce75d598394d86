import { RequestError, TimeoutError } from '@/api/request-transport'
import { withCommas } from './format-money'
import { formatDateByPattern } from './time'

/**
 * "1,234.50", for the shippers' wallet. Unlike with `formatMoney`, everything that isn't an exact amount becomes "--", even
 * "1.005", since an unknown balance must not look like a real one.
 */
export function formatMoneyText(value: unknown): string {
  const [, sign, whole, decimals = ''] = /^(-?)(\d+)(?:\.(\d{1,2}))?$/.exec(String(value ?? '').trim()) ?? []
  return whole ? `${sign}${withCommas(whole)}.${decimals.padEnd(2, '0')}` : '--'
}

/** The error message for an amount that the user wants to withdraw; empty if it is valid. */
export function checkWithdrawAmount(typed: string): string {
  const amount = typed.trim()
  if (!amount)
    return '请输入提现金额'
  if (!/^\d+(?:\.\d{1,2})?$/.test(amount))
    return '请输入最多两位小数的有效金额'
  return /[1-9]/.test(amount) ? '' : '请输入有效的正金额'
}

/** Asked before another withdrawal, if an earlier one turned out to have been submitted. */
export const withdrawAgainText = ({ amount }: { amount: unknown }): string => `上次提现￥${String(amount)}的申请已经提交。\n还要再提现一次吗？`

export const withdrawStatusText = (status: unknown): string =>
  status === 1 ? '提现成功' : status === 2 ? '提现处理中' : status === 0 ? '提现失败' : '结果待核实'

/**
 * The text that tells users about an error: its message, or `otherwise` if a request got no usable response. Timeouts keep their
 * message.
 */
export const errorText = (failure: unknown, otherwise = '加载失败，请重试'): string =>
  (failure instanceof Error && (failure instanceof TimeoutError || !(failure instanceof RequestError)) && failure.message) || otherwise

/** Records contain either milliseconds or a formatted text. */
export function formatRecordTime(value: string | number | null | undefined): string {
  const text = String(value || '')
  return (/^\d{13}$/.test(text) ? formatDateByPattern(Number(text)) : text.replace('T', ' ')) || '暂未提供'
}

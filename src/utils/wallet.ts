import { RequestError, TimeoutError } from '@/api/request-transport'
import { withCommas } from './format-money'
import { formatDateByPattern } from './time'

/** "1,234.50". What is missing or no plain amount reads "--": an unknown balance is not nothing. Never rounds. */
export function formatMoneyText(value: unknown): string {
  const [, sign, whole, decimals = ''] = /^(-?)(\d+)(?:\.(\d{1,2}))?$/.exec(String(value ?? '').trim()) ?? []
  return whole ? `${sign}${withCommas(whole)}.${decimals.padEnd(2, '0')}` : '--'
}

/** What is wrong with an amount that somebody wants to withdraw; an empty text when nothing is. */
export function checkWithdrawAmount(typed: string): string {
  const amount = typed.trim()
  if (!amount)
    return '请输入提现金额'
  if (!/^\d+(?:\.\d{1,2})?$/.test(amount))
    return '请输入最多两位小数的有效金额'
  return /[1-9]/.test(amount) ? '' : '请输入有效的正金额'
}

/** Asked before one more, when the last withdrawal turns out to be done. */
export const withdrawAgainText = ({ amount }: { amount: unknown }): string => `上次提现￥${String(amount)}的申请已经提交。\n还要再提现一次吗？`

/** `OwnerWithdrawalStatus` in words. */
export const withdrawStatusText = (status: unknown): string =>
  status === 1 ? '提现成功' : status === 2 ? '提现处理中' : status === 0 ? '提现失败' : '结果待核实'

/** Why something failed, where it says so for users. Of requests that brought no answer, only one that took too long does. */
export const errorText = (failure: unknown, otherwise = '加载失败，请重试'): string =>
  (failure instanceof Error && (failure instanceof TimeoutError || !(failure instanceof RequestError)) && failure.message) || otherwise

/** Records carry milliseconds or ready texts. */
export function formatRecordTime(value: string | number | null | undefined): string {
  const text = String(value || '')
  return (/^\d{13}$/.test(text) ? formatDateByPattern(Number(text)) : text.replace('T', ' ')) || '暂未提供'
}

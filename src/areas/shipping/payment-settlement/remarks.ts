/*
 * Turns the remarks and adjustments of settled trips into text for the user, and checks a new
 * adjustment. Loosely typed input goes through `textOf` or `amountOf` first, so missing values
 * become '' or 0 instead of failing. `findAdjustProblem` and `adjustedFreight` share `isAmount`,
 * so both agree on what a valid amount is.
 */
import type { AdjustLog, SettlementWaybill } from '@/api/records/freight-network'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { preciseDecimal } from '@/utils/money'
import { formatDateByPattern } from '@/utils/time'

interface RiskMessage { title?: unknown; messageList?: unknown }

const textOf = (value: unknown) => String(value ?? '').trim()

function parse(text: string): RiskMessage | undefined {
  try {
    // Text after the closing brace makes this throw too, and the remark is then shown as it came.
    return JSON.parse(text)
  }
  catch {
    return undefined
  }
}

/** The text of a risk remark. The platform sends plain text, an object, or the object in JSON, perhaps after some plain text. */
export function riskRemarkText(remark: unknown): string {
  const isText = typeof remark !== 'object'
  const whole = isText ? textOf(remark) : ''
  const start = whole.indexOf('{')
  // `typeof null` is 'object', so null skips the parsing and ends as '-'.
  const found = isText ? start < 0 ? undefined : parse(whole.slice(start)) : remark as RiskMessage | null
  if (!found)
    return whole || '-'
  const messages = Array.isArray(found.messageList) ? found.messageList.map(message => textOf(message?.text)) : []
  const body = [textOf(found.title), ...messages].filter(Boolean).join('\n')
  // JSON without a usable title or message is shown raw, as '{"title":""}' is.
  if (!body)
    return whole || '-'
  // Separators at the end of the plain text are cut, so '系统识别；{…}' gets one '；' and not two.
  return [whole.slice(0, Math.max(0, start)).replace(/[；;\s]+$/, ''), body].filter(Boolean).join('；')
}

/** Why a trip was rejected, or its payment failed. */
export function tripFailureText({ paymentChannel, zurPayment, risk_remark, pay_status_remark }: SettlementWaybill): string {
  if (paymentChannel !== 'LEGACY')
    return zurPayment?.blockReason || '结果待核实'
  return risk_remark ? riskRemarkText(risk_remark) : pay_status_remark ?? ''
}

const amountOf = (value: unknown) => Number(value) || 0

/** For example "2026-12-31 08:00:00  扣杂 12.5元，原因：矸石多" */
export function adjustLogLine({ create_time, type, debase, fill_transport_price, amount, adjust_reason }: AdjustLog): string {
  const [taken, added, signed] = [debase, fill_transport_price, amount].map(amountOf) as [number, number, number]
  // A `type` from the log wins. Otherwise a positive `debase` means 扣杂, and the sign of `amount`
  // decides only if `fill_transport_price` isn't positive.
  const kind = type || (taken > 0 || (added <= 0 && signed < 0) ? '扣杂' : '增补')
  // An `amount` that is present wins even if it is no number: 'x' gives 0. With null, a `debase`
  // of '100' gives 100.
  const value = amount !== undefined && amount !== null ? Math.abs(signed) : taken > 0 ? taken : Math.max(0, added)
  // 12.00 becomes 12 and 12.50 becomes 12.5. The two fixed decimals protect the zeros of 100.
  const text = value.toFixed(2).replace(/\.?0+$/, '')
  return `${formatDateByPattern(create_time) || '-'}  ${kind} ${text}元${adjust_reason ? `，原因：${adjust_reason}` : ''}`
}

export type AdjustKind = '扣杂' | '增补'

const isAmount = (text: string) => /^\d+(?:\.\d{1,2})?$/.test(text)

/** The freight after an adjustment. An amount that is missing or invalid counts as 0. */
export const adjustedFreight = (current: unknown, kind: AdjustKind, amount: string) =>
  preciseDecimal(amountOf(current))[kind === '扣杂' ? 'minus' : 'plus'](isAmount(amount) ? amount : 0)

export function findAdjustProblem(current: unknown, kind: AdjustKind, amount: string, reason: string): Problem | undefined {
  // All conditions are computed before `firstProblem` runs, so `adjustedFreight` gets invalid
  // amounts as well and has to accept them.
  return firstProblem([
    [!isAmount(amount) || !Number(amount), '请输入调整金额', '调整金额'],
    [adjustedFreight(current, kind, amount).lt(0), '调整后运费不能小于0', '调整金额'],
    [!reason.trim(), '请输入调整原因', '调整原因'],
  ])
}

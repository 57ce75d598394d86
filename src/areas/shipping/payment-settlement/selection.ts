import type { SettlementWaybill } from '@/api/records/freight-network'

/** Which trips of a cargo source can be chosen, and what is said about the others. */
export interface Choice {
  /** What the page shows the trips of. */
  status: string
  /** Trips whose payment was sent and whose end isn't known. */
  pending: readonly string[]
  /** Something is being looked at or paid. */
  isBusy: boolean
}

/** Whether anything can be chosen at all. */
export const choosesFrom = (status: string, waybills: readonly SettlementWaybill[]): boolean =>
  status === '待支付'
  || (status === '待签收' && waybills.some(({ paymentChannel }) => paymentChannel === 'LEGACY'))
  || (status === '支付失败' && waybills.some(({ paymentChannel }) => paymentChannel === 'ZUR'))

export function isEligible({ id, paymentChannel, zurPayment }: SettlementWaybill, { status, pending }: Choice): boolean {
  if (paymentChannel === 'LEGACY')
    return status !== '支付失败'
  return paymentChannel === 'ZUR' && ['待支付', '支付失败'].includes(status) && zurPayment?.canPay === true && !pending.includes(String(id))
}

export const isSelectable = (waybill: SettlementWaybill, choice: Choice): boolean => !choice.isBusy && isEligible(waybill, choice)

export const waitingText = '原支付结果待核实，请先下拉刷新核实'

/** Why this one can't be chosen. */
export function refusalOf(waybill: SettlementWaybill | undefined, { pending, isBusy }: Choice): string {
  if (isBusy)
    return '正在核对或提交支付，请稍候'
  if (pending.includes(String(waybill?.id)))
    return waitingText
  return waybill?.zurPayment?.blockReason || '暂无可勾选运单，请刷新明细核实'
}

/** Whether all that can be chosen of these are chosen. */
export function areAllSelected(waybills: readonly SettlementWaybill[], selected: ReadonlySet<string>, choice: Choice): boolean {
  const counted = waybills.filter(one => selected.has(String(one.id)) || isEligible(one, choice))
  return counted.length > 0 && counted.every(({ id }) => selected.has(String(id)))
}

/** The way of paying that all of them share. */
export const channelOf = (waybills: readonly SettlementWaybill[]): string | undefined =>
  new Set(waybills.map(({ paymentChannel }) => paymentChannel)).size === 1 ? waybills[0]!.paymentChannel : undefined

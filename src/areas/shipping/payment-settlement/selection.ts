import type { SettlementWaybill } from '@/api/records/freight-network'

/** What decides which trips of a freight order can be selected. */
export interface Choice {
  /** The settlement status whose trips the page shows. */
  status: string
  /** Trips whose payment was sent and whose result isn't known. */
  pending: readonly string[]
  /** Nothing can be selected now, for instance while a payment is being sent. */
  isBusy: boolean
}

/** Whether the page shows checkboxes. */
export const hasSelectable = (status: string, waybills: readonly SettlementWaybill[]): boolean =>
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

/** Tells the user why a trip can't be selected. */
export function whyNotSelectable(waybill: SettlementWaybill | undefined, { pending, isBusy }: Choice): string {
  if (isBusy)
    return '正在核对或提交支付，请稍候'
  if (pending.includes(String(waybill?.id)))
    return waitingText
  return waybill?.zurPayment?.blockReason || '暂无可勾选运单，请刷新明细核实'
}

/** Whether all selectable trips of a list are selected. */
export function areAllSelected(waybills: readonly SettlementWaybill[], selected: ReadonlySet<string>, choice: Choice): boolean {
  const counted = waybills.filter(one => selected.has(String(one.id)) || isEligible(one, choice))
  return counted.length > 0 && counted.every(({ id }) => selected.has(String(id)))
}

/** The payment channel that all trips share, if there is one. */
export const channelOf = (waybills: readonly SettlementWaybill[]): string | undefined =>
  new Set(waybills.map(({ paymentChannel }) => paymentChannel)).size === 1 ? waybills[0]!.paymentChannel : undefined

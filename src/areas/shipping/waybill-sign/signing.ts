import type { ZurSignResult, ZurUnsignedWaybill } from '@/api/records/freight-network'
import { numberOf } from '@/utils/numbers'

const stateTexts: Record<string, string> = {
  NOT_SUBMITTED: '待签收',
  REMOTE_FAILED: '上次签收被拒绝，核实资料后可重试',
  PENDING: '签收处理中，请勿重复提交',
  REMOTE_SUCCEEDED: '签收已受理，明细待同步',
  RESULT_CONFIRMED: '签收明细已同步',
}

export const unconfirmedText = '签收结果待核实，请勿重复提交'

export function signStateText({ state, conflict, hasAudit }: Pick<ZurUnsignedWaybill, 'state' | 'conflict' | 'hasAudit'>): string {
  if (conflict)
    return '签收资料存在冲突，请联系平台核实'
  return hasAudit ? '已收到审核结果，请联系平台核实签收' : stateTexts[state] ?? unconfirmedText
}

export const isSignable = ({ state, conflict, audit, sign }: ZurSignResult): boolean =>
  !conflict && !audit && !sign && ['NOT_SUBMITTED', 'REMOTE_FAILED'].includes(state)

const isWeight = (value: unknown) => numberOf(value) > 0

/** Says whether times, weights or weighing slips are missing. Without them, the trip can't be signed. */
export function signMaterialGap({ loadTime, unloadTime, loadWeight, unloadWeight, loadImg, unloadImg }: ZurUnsignedWaybill): string {
  if (!loadTime || !unloadTime)
    return '装卸货时间缺失，请联系平台补齐'
  if (!isWeight(loadWeight) || !isWeight(unloadWeight))
    return '装卸货吨数缺失，请联系平台补齐'
  return loadImg && unloadImg ? '' : '装卸货磅单缺失，请联系平台补齐'
}

/** Whether a result is about this trip. */
export const isAbout = (trip: ZurUnsignedWaybill, result?: ZurSignResult): result is ZurSignResult =>
  result !== undefined && String(result.id) === String(trip.id) && String(result.no) === String(trip.no)

/** Whether the carriers' platform has accepted the signature, without a conflict. */
export const isAccepted = (trip: ZurUnsignedWaybill, result?: ZurSignResult): boolean =>
  isAbout(trip, result) && ['REMOTE_SUCCEEDED', 'RESULT_CONFIRMED'].includes(result.state) && !result.conflict

/** Whether the carriers' platform has refused the signature and the trip can be signed again. */
export const isRefused = (result: ZurSignResult): boolean => result.state === 'REMOTE_FAILED' && isSignable(result)

/** The message for shippers who check the result of a signature. */
export function resultText({ state, conflict, audit, sign }: ZurSignResult, isUnconfirmed: boolean): string {
  if (conflict)
    return '签收资料冲突，请联系平台核实'
  if (audit && !sign)
    return '已收到审核结果，请联系平台核实签收'
  return state === 'NOT_SUBMITTED' && isUnconfirmed ? '提交结果仍待核实，请联系平台处理' : signStateText({ state, conflict, hasAudit: audit })
}

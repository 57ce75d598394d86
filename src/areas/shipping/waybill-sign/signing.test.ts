import { expect, it } from 'vitest'
import type { ZurSignResult } from '@/api/records/freight-network'
import { isAccepted, isRefused, isSignable, resultText, signMaterialGap, signStateText } from './signing'

const trip = { id: 1, no: 'ZUR1', state: 'NOT_SUBMITTED', loadTime: 1, unloadTime: 2, loadWeight: 33, unloadWeight: 32.9, loadImg: 'a.jpg', unloadImg: 'b.jpg' }

it('names the first piece of evidence that is missing', () => {
  expect([{}, { loadTime: 0, loadWeight: 0 }, { unloadWeight: 0, unloadImg: '' }, { unloadImg: '' }].map(gap => signMaterialGap({ ...trip, ...gap }).slice(3, 7)))
    .toEqual(['', '时间缺失', '吨数缺失', '磅单缺失'])
})

it.each<[more: Partial<ZurSignResult>, signable: boolean, refused: boolean, accepted: boolean, text: string]>([
  [{ state: 'NOT_SUBMITTED' }, true, false, false, '提交结果仍待核实，请联系平台处理'],
  [{ state: 'REMOTE_FAILED' }, true, true, false, '上次签收被拒绝，核实资料后可重试'],
  [{ state: 'REMOTE_FAILED', audit: true }, false, false, false, '已收到审核结果，请联系平台核实签收'],
  [{ state: 'PENDING' }, false, false, false, '签收处理中，请勿重复提交'],
  [{ state: 'REMOTE_SUCCEEDED', sign: true }, false, false, true, '签收已受理，明细待同步'],
  [{ state: 'REMOTE_SUCCEEDED', id: '1' }, false, false, true, '签收已受理，明细待同步'],
  [{ state: 'RESULT_CONFIRMED', sign: true, audit: true }, false, false, true, '已收到审核结果，请联系平台核实签收'],
  [{ state: 'RESULT_CONFIRMED', conflict: true }, false, false, false, '签收资料冲突，请联系平台核实'],
  [{ state: 'RESULT_CONFIRMED', no: 'ZUR2' }, false, false, false, '签收明细已同步'],
  [{ state: 'LATER' }, false, false, false, '签收结果待核实，请勿重复提交'],
])('interprets %o', (more, signable, refused, accepted, text) => {
  const result = { id: 1, no: 'ZUR1', state: '', ...more }
  expect([isSignable(result), isRefused(result), isAccepted(trip, result), resultText(result, true)]).toEqual([signable, refused, accepted, text])
})

it('describes a trip in the list by its flags first, then by its state', () => {
  expect([{ conflict: true, hasAudit: true }, { hasAudit: true }, {}].map(flags => signStateText({ state: 'NOT_SUBMITTED', ...flags })))
    .toEqual(['签收资料存在冲突，请联系平台核实', '已收到审核结果，请联系平台核实签收', '待签收'])
})

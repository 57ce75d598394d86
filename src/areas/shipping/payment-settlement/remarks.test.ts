/*
 * Checks how `remarks.ts` words risk remarks, failed trips and adjustment log lines, and how it
 * computes and refuses adjustments. Tables of input and expected text drive the remark and log
 * cases. They compare complete texts, so a changed separator or line break fails them.
 */
import { expect, it } from 'vitest'
import type { AdjustLog } from '@/api/records/freight-network'
import { adjustedFreight, adjustLogLine, findAdjustProblem, riskRemarkText, tripFailureText } from './remarks'

/**
 * The blank second message has to vanish instead of leaving an empty line.
 */
const message = { title: '磅单不符', messageList: [{ text: '卸货早于到达' }, { text: ' ' }] }

it.each<[unknown, string]>([
  [undefined, '-'],
  [' 轨迹异常 ', '轨迹异常'],
  ['轨迹{异常', '轨迹{异常'],
  [JSON.stringify(message), '磅单不符\n卸货早于到达'],
  [`系统识别；${JSON.stringify(message)}`, '系统识别；磅单不符\n卸货早于到达'],
  [message, '磅单不符\n卸货早于到达'],
  ['{"title":""}', '{"title":""}'],
  [{ messageList: '无' }, '-'],
])('reads the remark %o', (remark, text) => expect(riskRemarkText(remark)).toBe(text))

it('says why a trip failed, from the field that its payment channel uses', () => {
  const trip = { id: 1, risk_remark: '轨迹异常', pay_status_remark: '余额不足', zurPayment: { blockReason: '请联系平台' } }
  // `trip` fills all three fields, so each override shows which one wins. The last has neither
  // channel nor reason, which gives the fallback text.
  expect([{ paymentChannel: 'LEGACY' as const }, { paymentChannel: 'LEGACY' as const, risk_remark: '' }, { paymentChannel: 'ZUR' as const }, { zurPayment: undefined }]
    .map(more => tripFailureText({ ...trip, ...more }))).toEqual(['轨迹异常', '余额不足', '请联系平台', '结果待核实'])
})

it.each<[AdjustLog, string]>([
  [{ amount: -12.5 }, '扣杂 12.5元'],
  [{ amount: 12 }, '增补 12元'],
  [{ debase: '100', amount: null }, '扣杂 100元'],
  [{ fill_transport_price: 30.25, adjust_reason: '等待' }, '增补 30.25元，原因：等待'],
  [{ type: '其他', amount: 'x' }, '其他 0元'],
])('formats the adjustment %o', (log, text) => expect(adjustLogLine(log)).toBe(`-  ${text}`))

it('adjusts a freight without rounding errors, and never below zero', () => {
  expect(adjustedFreight('100', '扣杂', '30.5').toFixed(2)).toBe('69.50')
  // Plain floating point would give 0.30000000000000004.
  expect(adjustedFreight(0.1, '增补', '0.2').toNumber()).toBe(0.3)
  // `Number` reads '1e2' as 100, but the amount has to be plain digits. 100.01 would leave -0.01,
  // while 100 leaves exactly 0, which is allowed.
  expect(['', '0', '1e2', '1.234', '100.01', '100'].map(amount => findAdjustProblem(100, '扣杂', amount, '矸石多')?.message))
    .toEqual([...Array.from({ length: 4 }, () => '请输入调整金额'), '调整后运费不能小于0', undefined])
  expect(findAdjustProblem(100, '扣杂', '1', ' ')?.message).toBe('请输入调整原因')
})

import { expect, it } from 'vitest'
import type { ZurCancelResult } from '@/api/records/freight-network'
import { cancelResultText, isCancelOpen } from './cancel-result'

it.each<[ZurCancelResult, string, open: boolean]>([
  [{ state: 'RESULT_CONFIRMED', projected: true, conflict: true }, '存在冲突', false],
  [{ state: 'RESULT_CONFIRMED', projected: true, coordinationPending: true }, '同步处理中', false],
  [{ state: 'RESULT_CONFIRMED', projected: true }, '司机车辆已释放', false],
  [{ state: 'RESULT_CONFIRMED' }, '最终取消结果尚未确认', false],
  [{ state: 'PENDING' }, '最终取消结果尚未确认', true],
  [{ state: 'ACCEPTED' }, '最终取消结果尚未确认', true],
  [{ state: 'UNKNOWN' }, '请勿重复提交', true],
  [{ state: 'REJECTED' }, 'ZUR 未确认取消', false],
  [{ state: 'NOT_SUBMITTED' }, '本次取消尚未提交', false],
])('%o', (result, text, open) => {
  expect(cancelResultText(result)).toContain(text)
  expect(isCancelOpen(result)).toBe(open)
})

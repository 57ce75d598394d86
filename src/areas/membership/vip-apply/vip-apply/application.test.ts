import { expect, it } from 'vitest'
import type { ExperienceOfficerApplication } from '@/api/records/membership'
import { readApplyState, shortRemark } from './application'

const now = new Date(2026, 2, 20, 10).getTime()
const application = (audit_state: string, update_time: string) => ({ audit_state, update_time }) as ExperienceOfficerApplication

it.each([
  ['nobody asked yet', null, { text: '立即申请', canApply: true }],
  ['the review is to come', application('待审核', '2026-01-01 10:00:00'), { text: '待审核', canApply: false }],
  ['accepted', application('审核通过', '2026-01-01 10:00:00'), { text: '审核通过', canApply: false }],
  ['refused ten days ago', application('审核未通过', '2026-03-10 10:00:00'), { text: '审核未通过', canApply: false, again: '2026年04月09日' }],
  ['refused exactly thirty days ago', application('审核未通过', '2026-02-18 10:00:00'), { text: '审核未通过', canApply: false, again: '2026年03月20日' }],
  ['refused long ago', application('审核未通过', '2026-02-17 10:00:00'), { text: '立即申请', canApply: true }],
  ['closed ten days ago', application('关闭', '2026-03-10 10:00:00'), { text: '立即申请', canApply: false }],
  ['closed long ago', application('关闭', '2026-02-17 10:00:00'), { text: '立即申请', canApply: true }],
])('says what the user can do: %s', (_, known, state) => {
  expect(readApplyState(known, now)).toEqual(state)
})

it('cuts a long reason', () => {
  expect(shortRemark('短')).toBe('短')
  expect(shortRemark('长'.repeat(60))).toBe(`${'长'.repeat(50)}...`)
})

import { expect, it } from 'vitest'
import type { BlendingCoalSource } from '@/api/records/blending'
import type { BlendingDraft } from '../../components/drafts'
import { latestBlendingDraftSummary } from './latest-draft'

const draft = (type: 'demand' | 'have', updatedAt: number, ...ratios: (string | undefined)[]): BlendingDraft =>
  ({ type, updatedAt, step: 1, coalSourceList: ratios.map((ratio, id) => ({ id, name: '', ratio }) as BlendingCoalSource) })

it('offers the draft that was edited last', () => {
  const describe = (...drafts: Parameters<typeof latestBlendingDraftSummary>) => latestBlendingDraftSummary(...drafts)?.desc
  expect(describe()).toBeUndefined()
  expect(describe(draft('demand', 1), draft('have', 2, '', '30', ''))).toBe('已添加 3个煤源，已填写比例')
  expect(describe(draft('demand', 2), draft('have', 2, '30'))).toBe('已填写需求指标')
  expect(describe(draft('demand', 3, undefined), draft('have', 2))).toBe('已填写需求，已添加 1个煤源')
  expect(describe(undefined, draft('have', 1, ''))).toBe('已添加 1个煤源')
})

import type { BlendingDraft } from '../../components/drafts'
import { blendingRestoreRoutes } from '../../components/routes'
import { isMissing } from '@/utils/numbers'

export interface ContinueRow { title: string; desc: string; url: string }

/** The entry for the draft that was saved last. If both were saved at the same time, the one with a demand. */
export function latestBlendingDraftSummary(demand?: BlendingDraft, have?: BlendingDraft): ContinueRow | undefined {
  const latest = demand && have ? (have.updatedAt > demand.updatedAt ? have : demand) : demand ?? have
  if (!latest)
    return undefined
  const count = latest.coalSourceList?.length ?? 0
  const url = blendingRestoreRoutes[latest.type]
  if (latest.type === 'demand')
    return { title: '根据合同需求配煤找煤', desc: count ? `已填写需求，已添加 ${count}个煤源` : '已填写需求指标', url }
  const shares = latest.coalSourceList.some(({ ratio }) => !isMissing(ratio)) ? '，已填写比例' : ''
  return { title: '根据已有煤源配煤', desc: count ? `已添加 ${count}个煤源${shares}` : '已选择根据已有煤源配煤', url }
}

import { ref, shallowRef } from 'vue'
import type { BlendingCoalSource, Indicator } from '@/api/records/blending'
import type { BlendRow } from '../../components/detail-table'
import { ownRows } from '../../components/detail-table'
import type { BlendingDraft } from '../../components/drafts'
import { blendingDraftKeys } from '../../components/drafts'
import { clearBlendingViewRecord, readBlendingViewRecord, readSnapshot } from '../../components/records'
import { maxSources } from '../../components/sources'
import { useBlendRecord } from '../../components/useBlendRecord'
import { useCurrentSources } from '../../components/useCurrentSources'
import { useSteps } from '../../components/useSteps'
import { useBusy } from '@/composables/useBusy'
import { useDraft } from '@/composables/useDraft'
import { toast, usePage, whenEvent } from '@/platform'
import { goBackOrHome } from '@/utils/navigation'
import type { SharedSource } from './shares'
import { addSources, blendByRatios, correctShared, countSources, findShareProblem, normalizeHaveSources } from './shares'

type Blend = Partial<Record<Indicator, string>>

/** Calculates the indicators of a blend from its coals and their shares. */
export function useOwnBlend() {
  const { query } = usePage<'restoreDraft' | 'viewMode'>()
  const sources = ref<SharedSource[]>([])
  const blend = shallowRef<Blend>({})
  /** The coals of the blend that is shown, with the values that were used for it. */
  const rows = shallowRef<BlendRow[]>([])
  const isReadOnly = ref(false)
  /** Set once the blend is finished: no draft is saved any more. */
  let isBlended = false

  const { step, back, isBlending, blend: calculate } = useSteps(() => isReadOnly.value)
  const record = useBlendRecord()
  const { busy, run } = useBusy({ readOnly: true })
  const { refresh, readSources, isWithdrawn } = useCurrentSources(sources, correctShared, () => isReadOnly.value)

  const draft = useDraft({
    key: blendingDraftKeys.have,
    form: (): BlendingDraft | undefined => isBlended || isReadOnly.value || !sources.value.length
      ? undefined
      : { type: 'have', updatedAt: Date.now(), step: 1, coalSourceList: sources.value },
  })

  // ---- Opening a draft or an earlier record

  if (query.restoreDraft === '1') {
    void draft.restore().then((kept) => {
      sources.value = normalizeHaveSources(kept?.coalSourceList ?? [])
      return refresh()
    })
  }
  else if (query.viewMode === 'recordReadonly') {
    restoreHaveReadonlyRecord()
  }

  function restoreHaveReadonlyRecord() {
    const kept = readBlendingViewRecord()
    clearBlendingViewRecord()
    isReadOnly.value = true
    const result = readSnapshot<{ resultData?: Blend }>(kept?.resultSnapshot)
    const coals = readSnapshot<BlendingCoalSource[]>(kept?.coalSourcesSnapshot)
    // If only the table's rows were saved, they already contain their units.
    const shown = Array.isArray(coals) && coals.length ? ownRows(normalizeHaveSources(coals)) : readSnapshot<BlendRow[]>(kept?.sourceRatioSnapshot)
    if (!result || !Array.isArray(shown) || !shown.length) {
      toast('历史配煤记录数据异常')
      return void goBackOrHome()
    }
    show(result.resultData ?? result as Blend, shown)
  }

  function show(mean: Blend, blended: BlendRow[]) {
    blend.value = mean
    rows.value = blended
    step.value = 2
  }

  // ---- The coals

  whenEvent('confirmCoalSource', (chosen) => {
    if (countSources(sources.value, chosen) > maxSources)
      toast(`最多添加${maxSources}个煤源`)
    sources.value = addSources(sources.value, chosen)
  })

  whenEvent('updateCoalSource', ({ sourcePage, editIndex, item }) => {
    const old = sources.value[editIndex]
    if (sourcePage === 'have' && old)
      sources.value[editIndex] = correctShared(old, item)
  })

  // ---- Blending

  const startHaveBlending = () => run(async () => {
    const coals = await calculate(readSources)
    const problem = findShareProblem(coals)
    if (problem)
      return toast(problem)
    const mean = blendByRatios(coals)
    const { heat_value, sulfur_content, price } = mean
    isBlended = true
    draft.end()
    show(mean, ownRows(coals))
    await record.keep({
      blend_type: 'have',
      title: '根据已有煤源配煤',
      coal_sources_snapshot: JSON.stringify(coals),
      result_snapshot: JSON.stringify({ resultData: mean }),
      source_ratio_snapshot: JSON.stringify(rows.value),
      calorific_value: heat_value || null,
      sulfur_content: sulfur_content || null,
      price: price || null,
      coal_source_count: coals.length,
    })
  })

  return { sources, isWithdrawn, blend, rows, step, isReadOnly, busy, isBlending, back, startHaveBlending, favourite: () => run(record.favourite) }
}

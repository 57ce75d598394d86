import { reactive, ref, shallowRef } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import type { BlendingCoalSource, BlendingRecordForm, LinearConstraintResult, StoredBlendingRecord } from '@/api/records/blending'
import { findDemandProblem, findSourceProblem, hasPrice, isDemandEmpty, toConstraintRequest, toDemandForm, toDemandState } from '../../components/demand'
import type { BlendRow } from '../../components/detail-table'
import { resultRows } from '../../components/detail-table'
import type { BlendingDraft } from '../../components/drafts'
import { blendingDraftKeys } from '../../components/drafts'
import { clearBlendingViewRecord, readBlendingViewRecord, readSnapshot } from '../../components/records'
import { maxSources, mergeSources, sortedNewestFirst } from '../../components/sources'
import { useBlendRecord } from '../../components/useBlendRecord'
import { useCurrentSources } from '../../components/useCurrentSources'
import { useSteps } from '../../components/useSteps'
import { useBusy } from '@/composables/useBusy'
import { useDraft } from '@/composables/useDraft'
import { sensorsTrack } from '@/analytics/useSensors'
import { toast, usePage, whenEvent } from '@/platform'
import { goBackOrHome } from '@/utils/navigation'
import { unwrapOkData } from '@/utils/request-guards'

/** Updates the values of a coal, but keeps its kind, its key and whether it is selected. */
const correctSource = (old: BlendingCoalSource, now: BlendingCoalSource): BlendingCoalSource =>
  ({ ...old, ...now, isChecked: old.isChecked, inputType: old.inputType || now.inputType, uniqueKey: old.uniqueKey || now.uniqueKey })

/** Finds a blend for a contract's demand, from the coals that the user has chosen. */
export function useDemandBlend() {
  const { query } = usePage<'restoreDraft' | 'viewMode'>()
  const form = reactive(toDemandForm())
  const sources = ref<BlendingCoalSource[]>([])
  const result = shallowRef<LinearConstraintResult>({})
  /** The coals of the blend that is shown, with the values that were used for it. */
  const rows = shallowRef<BlendRow[]>([])
  const isReadOnly = ref(false)
  /** Set once the blend is finished: no draft is saved any more. */
  let isBlended = false

  const { step, back, isBlending, blend } = useSteps(() => isReadOnly.value)
  const record = useBlendRecord()
  const { busy, run } = useBusy({ readOnly: true })
  const { refresh, readSources, isWithdrawn } = useCurrentSources(sources, correctSource, () => isReadOnly.value)

  const draft = useDraft({
    key: blendingDraftKeys.demand,
    form: (): BlendingDraft | undefined => isBlended || isReadOnly.value || (isDemandEmpty(form) && !sources.value.length)
      ? undefined
      : { type: 'demand', updatedAt: Date.now(), step: step.value === 1 ? 1 : 2, ...toDemandState(form), coalSourceList: sortedNewestFirst(sources.value) },
  })

  function restore(kept: Partial<BlendingDraft>) {
    Object.assign(form, toDemandForm(kept))
    sources.value = sortedNewestFirst(kept.coalSourceList ?? [])
  }

  // ---- Opening a draft or an earlier record

  if (query.restoreDraft === '1') {
    void draft.restore().then((kept) => {
      if (!kept)
        return
      restore(kept)
      step.value = kept.step === 2 ? 2 : 1
      return refresh()
    })
  }
  else if (query.viewMode === 'recordReadonly') {
    showRecord()
  }

  function showRecord() {
    const kept = readBlendingViewRecord()
    clearBlendingViewRecord()
    isReadOnly.value = true
    const state = readSnapshot<Partial<BlendingDraft>>(kept?.demandSnapshot)
    const answer = readSnapshot<LinearConstraintResult>(kept?.resultSnapshot)
    if (!state?.demandState || !answer) {
      toast('历史配煤记录数据异常')
      return void goBackOrHome()
    }
    const coals = readSnapshot<BlendingCoalSource[]>(kept?.coalSourcesSnapshot)
    restore({ ...state, coalSourceList: Array.isArray(coals) ? coals : [] })
    show(answer, sources.value)
  }

  function show(answer: LinearConstraintResult, coals: BlendingCoalSource[]) {
    result.value = answer
    rows.value = resultRows(answer.coalType, coals)
    step.value = 3
  }

  // ---- The coals

  whenEvent('confirmCoalSource', (chosen) => {
    const merged = sortedNewestFirst(mergeSources(sources.value, chosen))
    sources.value = merged.slice(0, maxSources)
    if (merged.length > maxSources)
      toast(`最多只能添加${maxSources}个煤源`)
  })

  whenEvent('updateCoalSource', ({ sourcePage, editIndex, item }) => {
    const old = sources.value[editIndex]
    if (sourcePage === 'demand' && old)
      sources.value[editIndex] = correctSource(old, item)
  })

  // ---- Blending

  function confirmDemandIndicators() {
    void sensorsTrack('coal_blending_next_step', {}, { category: 'click' })
    const problem = findDemandProblem(form)
    if (problem)
      return toast(problem)
    step.value = 2
  }

  const startDemandBlending = () => {
    void sensorsTrack('coal_blending_start', {}, { category: 'click' })
    return run(async () => {
      const coals = await blend(readSources)
      const problem = findSourceProblem(coals, form)
      if (problem)
        return toast(problem)
      const data = unwrapOkData(await blend(() => coalSourceApi.getLinearConstraint(toConstraintRequest(form, coals))), '没有算出来，请重试')
      show(data, coals)
      // A result without a price is no blend, so it doesn't end the draft.
      isBlended ||= hasPrice(data)
      if (isBlended)
        draft.end()
      await record.keep(hasPrice(data) ? toRecordForm(coals) : undefined)
    })
  }

  function toRecordForm(coals: BlendingCoalSource[]): BlendingRecordForm {
    const { resultData = {}, coalType = [] } = result.value
    return {
      blend_type: 'demand',
      title: '根据合同需求配煤找煤',
      demand_snapshot: JSON.stringify(toDemandState(form)),
      coal_sources_snapshot: JSON.stringify(coals),
      result_snapshot: JSON.stringify({ resultData, coalType }),
      source_ratio_snapshot: JSON.stringify(rows.value),
      calorific_value: resultData.calorificValue || null,
      sulfur_content: resultData.st_ar || null,
      price: resultData.price || null,
      coal_source_count: rows.value.length,
    }
  }

  /** Takes the demand of an earlier record; the chosen coals stay. Shows a message and returns false if it has no demand. */
  function takeDemand({ demand_snapshot }: StoredBlendingRecord): boolean {
    const state = readSnapshot<Partial<BlendingDraft>>(demand_snapshot)
    if (!state?.demandState) {
      toast(demand_snapshot ? '历史需求数据异常' : '历史需求快照为空')
      return false
    }
    Object.assign(form, toDemandForm(state))
    return true
  }

  return { form, sources, isWithdrawn, result, rows, step, isReadOnly, busy, isBlending, back, confirmDemandIndicators, startDemandBlending, takeDemand, favourite: () => run(record.favourite) }
}

import { onUnmounted, reactive, ref } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import type { ZurSignResult, ZurUnsignedWaybill } from '@/api/records/freight-network'
import type { Id } from '@/api/types'
import { detailRow } from '@/blocks/records/detail-rows/detail-rows'
import { beforeSending } from '@/composables/before-sending'
import { confirmChanges } from '@/composables/useChangeConfirmation'
import { abortIfPageLeft, ask, emit, toast } from '@/platform'
import { invalidateData } from '@/platform/changes'
import { RefusalError } from '@/platform/errors'
import { isAbout, isAccepted, isRefused, isSignable, resultText, signMaterialGap, signStateText, unconfirmedText } from './signing'

const weightsOf = ({ loadWeight, unloadWeight }: ZurUnsignedWaybill) =>
  [detailRow('装货吨数', loadWeight, { unit: '吨' }), detailRow('卸货吨数', unloadWeight, { unit: '吨' })]

/** If the trip has left the list, its weights count as unchanged. `send` then checks its state. */
async function readWeights(trip: ZurUnsignedWaybill) {
  const answer = await freightNetworkApi.getZurUnsignedWaybillPage({ page: 1, size: 10, param: [{ field: 'keywords', operation: '%', value: trip.no }], sort: [] }).catch(() => undefined)
  if (!answer?.ok)
    throw new RefusalError('签收结果查询失败，请刷新后重试')
  const { results = [] } = answer.data ?? {}
  return weightsOf(results.find(({ id }) => id === trip.id) ?? trip)
}

/**
 * Signs trips, one at a time. Once the user has signed a trip, it can't be signed again on this page until the carriers' platform
 * reports a refusal. This lock isn't stored: otherwise a trip whose request never arrived would stay locked.
 */
export function useSigning(reload: () => void) {
  const acting = ref<Id>()
  const unconfirmed = reactive(new Set<Id>())

  let isOpen = true
  onUnmounted(() => isOpen = false)
  const tell = (text: string) => isOpen ? toast(text, { ms: 2500 }) : undefined

  function changed() {
    emit('freight-network-waybill-refresh')
    reload()
  }

  async function readSignResult(trip: ZurUnsignedWaybill): Promise<ZurSignResult> {
    const { ok, msg, data } = await freightNetworkApi.getZurWaybillSignResult({ id: trip.id })
    if (!ok || !isAbout(trip, data))
      throw new Error(msg || '签收结果查询失败')
    return data
  }

  async function act(trip: ZurUnsignedWaybill, work: () => Promise<void>) {
    if (acting.value !== undefined)
      return
    acting.value = trip.id
    await work().finally(() => acting.value = undefined)
  }

  /** Reads the result of a signature. Messages appear only if the user asked for the result. */
  async function refreshSignResult(trip: ZurUnsignedWaybill, isAskedFor: boolean) {
    const result = await readSignResult(trip).catch(() => undefined)
    if (!result)
      return isAskedFor ? tell('结果查询失败，请稍后刷新，勿重复签收') : undefined
    if (isRefused(result))
      unconfirmed.delete(trip.id)
    if (isAskedFor)
      tell(resultText(result, unconfirmed.has(trip.id)))
    changed()
  }

  async function send(trip: ZurUnsignedWaybill) {
    const before = await abortIfPageLeft(beforeSending(readSignResult(trip).catch(() => undefined)))
    if (!before)
      return tell('签收结果查询失败，请刷新后重试')
    if (!isSignable(before)) {
      tell('签收状态已变化，请刷新结果后核实')
      return reload()
    }
    unconfirmed.add(trip.id)
    const answer = await freightNetworkApi.signZurWaybill({ id: trip.id }).catch(() => undefined)
    invalidateData()
    if (answer?.ok && isAccepted(trip, answer.data)) {
      tell(signStateText({ state: answer.data!.state }))
      return changed()
    }
    tell(answer ? answer.msg || '签收结果待核实，请刷新结果' : unconfirmedText)
    if (isOpen)
      await refreshSignResult(trip, false)
  }

  return {
    acting,
    unconfirmed,
    refresh: (trip: ZurUnsignedWaybill) => act(trip, () => refreshSignResult(trip, true)),
    async sign(trip: ZurUnsignedWaybill) {
      if (!trip.canSign || unconfirmed.has(trip.id))
        return
      const gap = signMaterialGap(trip)
      if (gap)
        return tell(gap)
      await act(trip, async () => {
        const text = `已核对运单 ${trip.no} 的装卸货时间、吨数和磅单？签收按货源结算规则处理。`
        if (await ask({ title: '确认签收', text, yes: '确认签收' }) !== 'yes')
          return
        await confirmChanges(weightsOf(trip), () => readWeights(trip)).catch((error) => {
          reload()
          throw error
        })
        await send(trip)
      })
    },
  }
}

import { computed, onUnmounted, ref, shallowRef } from 'vue'
import type { ComputedRef, Ref } from 'vue'
import type { PayConfirmation } from '@/api/freight-network'
import { freightNetworkApi } from '@/api/freight-network'
import type { PayPreview, SettlementWaybill, ZurPayment } from '@/api/records/freight-network'
import { emit, persistStored, readStored, signedInUser, toast, usePage, useTimers } from '@/platform'
import { invalidateData } from '@/platform/changes'
import { randomHex32 } from '@/platform/random'
import { leaveOrGoHome } from '@/utils/navigation'
import type { PayGuard } from './pay-guard'
import { applyAnswer, applyResults, correct, endText, findUnreliable, idsToAsk, idsToStore, isStillOpen, lock, maxBatchSize, readPreview, readResults, restoreGuard } from './pay-guard'

declare module '@/platform/storage' {
  interface StoredValues {
    /**
     * Per user and freight order: trips whose payment was sent and whose result isn't known. Kept even when another user signs
     * in, or the trips could be paid twice.
     */
    [key: `zurPayHints:${string}`]: readonly string[]
  }
}

const maxPolls = 5
const pollEvery = 2000

interface Trips {
  orderId: string
  waybills: ComputedRef<readonly SettlementWaybill[]>
  /** Loads the trips again. Returns false if that failed. */
  load: () => Promise<boolean>
  /** Clears the selection. */
  unselect: () => void
}

export interface Offer { preview: Required<PayPreview>; confirmation: PayConfirmation }

/** Pays trips on the carriers' platform, and polls for the results. `pay-guard.ts` keeps trips from being paid twice. */
export function useZurPayment({ orderId, waybills, load, unselect }: Trips) {
  const page = usePage()
  const { after } = useTimers()
  const key = `zurPayHints:${signedInUser()}:${orderId}` as const

  const guard = shallowRef(restoreGuard(readStored(key)))
  const offer = shallowRef<Offer>()
  const phase: Ref<'idle' | 'previewing' | 'submitting' | 'leaving'> = ref('idle')
  const resultError = ref('')

  let isAlive = true
  let polls = 0
  let isPolling = false
  let stopTimer = () => {}
  onUnmounted(() => {
    isAlive = false
    stopTimer()
  })

  /** Replaces the guard and stores its pending trips. Returns false if the phone can't store them. */
  function keep(next: PayGuard): boolean {
    const before = guard.value
    guard.value = next
    return persistStored(key, idsToStore(readStored(key), before, next))
  }

  async function preview(ids: string[]) {
    if (ids.length > maxBatchSize)
      return toast(`每次最多确认${maxBatchSize}单，请调整选择`)
    phase.value = 'previewing'
    const answer = await freightNetworkApi.previewZurWaybillPay({ transportOrderId: orderId, ids }).catch(() => undefined)
    if (!isAlive)
      return
    phase.value = 'idle'
    if (!answer)
      return toast('获取支付确认信息失败，请重试')
    const validPreview = readPreview(ids, answer)
    if (!validPreview) {
      toast(answer.msg && !answer.ok ? answer.msg : '支付资料已变化，请刷新后重新选择')
      unselect()
      await load()
      return
    }
    const items = validPreview.items.map(({ id, expectedAmount, revision }) => ({ id: id!, expectedAmount: expectedAmount!, revision: revision! }))
    offer.value = { preview: validPreview, confirmation: { transportOrderId: orderId, confirmationId: randomHex32(), items } }
  }

  async function confirm() {
    if (phase.value !== 'idle' || !offer.value)
      return
    const { preview: { items }, confirmation } = offer.value
    const ids = confirmation.items.map(({ id }) => String(id))
    offer.value = undefined
    const before = guard.value
    if (!keep(lock(before, items))) {
      guard.value = before
      return toast('支付未提交，请检查手机存储空间后重试')
    }
    phase.value = 'submitting'
    const answer = await freightNetworkApi.confirmZurWaybillPay(confirmation).catch(() => undefined)
    invalidateData()
    if (answer) {
      const applied = applyAnswer(guard.value, ids, answer)
      keep(applied.guard)
      if (applied.isRefused) {
        if (!isAlive)
          return
        toast(answer.msg || '支付条件已变化，请重新确认')
        phase.value = 'idle'
        polls = 0
        unselect()
        emit('refreshPaymentSettlementList')
        await load()
        return
      }
    }
    if (!isAlive)
      return emit('refreshPaymentSettlementList') // the user has left the page, and the list still shows these trips as unpaid
    toast(!answer ? '网络异常，请在列表核实支付结果，勿重复支付' : answer.ok ? '支付已提交，请在列表查看结果' : '提交结果待核实，请在列表查看，勿重复支付', { ms: 3000 })
    phase.value = 'leaving'
    stopTimer()
    unselect()
    emit('refreshPaymentSettlementList')
    await leaveOrGoHome(page, 0)
  }

  async function readAllResults(ids: string[]): Promise<ZurPayment[]> {
    const items: ZurPayment[] = []
    for (let start = 0; start < ids.length; start += maxBatchSize) {
      const slice = ids.slice(start, start + maxBatchSize)
      const found = readResults(slice, await freightNetworkApi.getZurWaybillPayResults({ transportOrderId: orderId, ids: slice }))
      if (!found)
        throw new Error('The results are not those that were asked for')
      items.push(...found)
    }
    return items
  }

  /** Also polls for running payments that this page hasn't sent. */
  function addRunningPayments() {
    const shown = waybills.value.filter(({ id, zurPayment }) => zurPayment?.effectivePayStatus === '支付中' && !guard.value.known[id])
    if (shown.length)
      guard.value = { ...guard.value, known: { ...guard.value.known, ...Object.fromEntries(shown.map(({ id, zurPayment }) => [id, { ...zurPayment, id: String(id) }])) } }
  }

  /** Tells the user how payments have ended. The list is loaded again, since the trips may have left it. */
  function showEndedPayments(items: readonly ZurPayment[]) {
    const text = endText(guard.value, items)
    if (!text)
      return
    toast(text)
    void load()
  }

  async function poll(): Promise<void> {
    addRunningPayments()
    const ids = idsToAsk(guard.value)
    if (!isAlive || phase.value === 'leaving' || isPolling || !ids.length)
      return
    const { generation } = guard.value
    const isCurrent = () => isAlive && phase.value !== 'leaving' && guard.value.generation === generation
    isPolling = true
    stopTimer()
    try {
      let items = await readAllResults(ids)
      const unreliable = isCurrent() ? findUnreliable(guard.value, items) : []
      if (unreliable.length && await load())
        items = correct(items, unreliable, waybills.value)
      if (!isCurrent())
        return
      showEndedPayments(items)
      keep(applyResults(guard.value, items))
      resultError.value = ''
      emit('refreshPaymentSettlementList')
      if (polls < maxPolls && isStillOpen(items.map(({ id }) => guard.value.known[id!]!))) {
        polls++
        stopTimer = after(pollEvery, load)
      }
    }
    catch {
      if (isCurrent())
        resultError.value = '查询支付结果失败，请稍后下拉刷新'
    }
    finally {
      isPolling = false
    }
  }

  return {
    phase,
    offer,
    resultError,
    pending: computed(() => guard.value.pending),
    preview,
    confirm,
    /** Reads the results of payments. Called whenever the trips have been loaded, or failed to load. */
    poll,
  }
}

import type { PayAnswer, PayPreview, SettlementWaybill, ZurPayment } from '@/api/records/freight-network'
import type { ApiResponse } from '@/api/types'
import { sumMoney2 } from '@/utils/money'

/**
 * Keeps the shipper from paying a trip twice. A trip whose payment was sent stays locked, over restarts too, until a
 * result proves that it failed or went through. The lock is stored before the request leaves.
 */
export interface PayGuard {
  /** Trips that were sent and whose end isn't known. */
  readonly pending: readonly string[]
  /** Those among them that an earlier visit has left. */
  readonly restored: readonly string[]
  /** The latest that is known of each trip that this page sent or asked for. */
  readonly known: Readonly<Record<string, ZurPayment>>
  /** Grows with each payment: results that were asked for before it say nothing. */
  readonly generation: number
}

const without = (ids: readonly string[], gone: readonly string[]) => ids.filter(id => !gone.includes(id))

const byId = (items: readonly ZurPayment[]) => Object.fromEntries(items.map(item => [String(item.id), item]))

/** What an earlier visit stored, which anything may have damaged. */
export function restoreGuard(stored?: unknown): PayGuard {
  const pending = Array.isArray(stored) ? stored.filter((id): id is string => typeof id === 'string' && id.length <= 64) : []
  return { pending, restored: pending, known: {}, generation: 0 }
}

/**
 * The pending trips that the phone remembers after a change. The answer to a payment may come when its page is long closed and
 * the next visit has stored trips of its own: those stay.
 */
export function idsToStore(stored: unknown, before: PayGuard, next: PayGuard): string[] {
  const added = without(next.pending, before.pending)
  const removed = without(before.pending, next.pending)
  return without([...new Set([...restoreGuard(stored).pending, ...added])], removed)
}

// ---- Before paying

export const maxBatchSize = 100

/** The platform's offer, if it is for exactly these trips and adds up. */
export function readPreview(ids: readonly string[], { ok, data }: ApiResponse<PayPreview | undefined>): Required<PayPreview> | undefined {
  const items = data?.items ?? []
  const isSound = ok && data?.code === 'READY' && isForAll(ids, items)
    && items.every(({ canPay, revision, expectedAmount }) => canPay === true && revision && expectedAmount)
    && sumMoney2(items.map(({ expectedAmount }) => expectedAmount)) === String(data.totalAmount)
  return isSound ? data as Required<PayPreview> : undefined
}

/** One item for each, and none besides. */
const isForAll = (ids: readonly string[], items: readonly ZurPayment[]) =>
  items.length === ids.length && new Set(items.map(({ id }) => id)).size === ids.length && items.every(({ id }) => ids.includes(String(id)))

// ---- Paying

export function lock(guard: PayGuard, items: readonly ZurPayment[]): PayGuard {
  const ids = items.map(({ id }) => String(id))
  return {
    pending: [...new Set([...guard.pending, ...ids])],
    restored: without(guard.restored, ids),
    known: { ...guard.known, ...byId(items.map(item => ({ ...item, canPay: false, status: 'RESULT_UNKNOWN' }))) },
    generation: guard.generation + 1,
  }
}

/** Only these say that nothing was paid. */
const unpaidCodes = ['CONFIRMATION_CHANGED', 'CONDITION_CHANGED', 'NOT_ELIGIBLE']

/** Hears the answer to a payment. Only a refusal of the whole sets its trips free. */
export function applyAnswer(guard: PayGuard, ids: readonly string[], { ok, data }: ApiResponse<PayAnswer | undefined>): { guard: PayGuard; isRefused: boolean } {
  const isRefused = !ok && unpaidCodes.includes(String(data?.code))
  return {
    isRefused,
    guard: {
      ...guard,
      pending: isRefused ? without(guard.pending, ids) : guard.pending,
      known: { ...guard.known, ...byId(data?.items ?? []) },
    },
  }
}

// ---- Asking what became of it

export const idsToAsk = ({ pending, known }: PayGuard): string[] => [...new Set([...pending, ...Object.keys(known)])]

const isFailed = ({ effectivePayStatus, status }: ZurPayment) => effectivePayStatus === '支付失败' && ['FAILED', 'NOT_SUBMITTED'].includes(String(status))

const isPaid = ({ effectivePayStatus, canPay }: ZurPayment) => effectivePayStatus === '支付成功' && !canPay

/** The results for some trips, or nothing when the answer isn't about exactly these. */
export function readResults(ids: readonly string[], { ok, data }: ApiResponse<{ items?: ZurPayment[] } | undefined>): ZurPayment[] | undefined {
  if (!ok || !data?.items || !isForAll(ids, data.items))
    return undefined
  // That a trip could be paid again doesn't prove that the earlier payment didn't run.
  return data.items.map(item => item.canPay && item.effectivePayStatus !== '支付失败'
    ? { ...item, canPay: false, status: 'RESULT_UNKNOWN', effectivePayStatus: '支付中' }
    : item)
}

/** Results that the list of trips may know better: the platform has never heard of a payment. */
export const doubtful = ({ pending, restored }: PayGuard, items: readonly ZurPayment[]): ZurPayment[] => items.filter(item =>
  (!pending.includes(String(item.id)) || restored.includes(String(item.id)))
  && item.status === 'NOT_SUBMITTED' && !item.dispatchState && !item.payment && item.canPay === false && item.code === 'NOT_ELIGIBLE'
  && ['待签收', '待申请', '待支付', '支付失败'].includes(String(item.effectivePayStatus)))

/** Takes over what the list, freshly read, says about the doubtful ones. */
export const correct = (items: readonly ZurPayment[], doubted: readonly ZurPayment[], waybills: readonly SettlementWaybill[]): ZurPayment[] => items.map((item) => {
  const fresh = doubted.includes(item) ? waybills.find(({ id, paymentChannel }) => String(id) === item.id && paymentChannel === 'ZUR')?.zurPayment : undefined
  return fresh?.id === item.id && fresh?.canPay === true && isFailed(fresh) ? fresh : item
})

const isRunning = (item?: ZurPayment) => item?.effectivePayStatus === '支付中'

const isOver = (item: ZurPayment) => isFailed(item) || isPaid(item)

/** Sets free what has proven to be over. What ran and isn't proven to be over still runs. */
export function applyResults(guard: PayGuard, items: readonly ZurPayment[]): PayGuard {
  const over = items.filter(isOver).map(({ id }) => String(id))
  const heard = items.map(item => isRunning(guard.known[item.id!]) && !isOver(item) ? { ...item, effectivePayStatus: '支付中' } : item)
  return { ...guard, pending: without(guard.pending, over), restored: without(guard.restored, over), known: { ...guard.known, ...byId(heard) } }
}

/** What somebody reads who waits for the end of payments; nothing while none has proven to be over. */
export function endText({ known }: PayGuard, items: readonly ZurPayment[]): string | undefined {
  const ended = items.filter(item => isRunning(known[item.id!]) && isOver(item))
  const paid = ended.filter(isPaid).length
  const failed = ended.length - paid
  return failed && paid ? `${paid}单支付成功，${failed}单支付失败` : failed ? '支付失败' : paid ? '支付成功' : undefined
}

export const isStillOpen = (items: readonly ZurPayment[]): boolean => items.some(isRunning)

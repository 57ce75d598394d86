import type { PayAnswer, PayPreview, SettlementWaybill, ZurPayment } from '@/api/records/freight-network'
import type { ApiResponse } from '@/api/types'
import { sumMoney2 } from '@/utils/money'

/**
 * Keeps the shipper from paying a trip twice. Once its payment was sent, a trip stays locked, even after a restart, until a
 * response proves that the payment failed or succeeded. The lock is stored before the request is sent.
 */
export interface PayGuard {
  /** Trips whose payment was sent and whose result isn't known. */
  readonly pending: readonly string[]
  /** Those of the pending trips that were stored by an earlier visit. */
  readonly restored: readonly string[]
  /** What is known about the payments of trips, by the id of the trip. */
  readonly known: Readonly<Record<string, ZurPayment>>
  /** Incremented with each payment. Results that were requested before it are ignored. */
  readonly generation: number
}

const without = (ids: readonly string[], gone: readonly string[]) => ids.filter(id => !gone.includes(id))

const byId = (items: readonly ZurPayment[]) => Object.fromEntries(items.map(item => [String(item.id), item]))

/** Restores the trips that an earlier visit stored, and ignores damaged entries. */
export function restoreGuard(stored?: unknown): PayGuard {
  const pending = Array.isArray(stored) ? stored.filter((id): id is string => typeof id === 'string' && id.length <= 64) : []
  return { pending, restored: pending, known: {}, generation: 0 }
}

/**
 * The pending trips to store after a change. The response to a payment may arrive after its page was closed and the next visit
 * has stored trips of its own; those are kept.
 */
export function idsToStore(stored: unknown, before: PayGuard, next: PayGuard): string[] {
  const added = without(next.pending, before.pending)
  const removed = without(before.pending, next.pending)
  return without([...new Set([...restoreGuard(stored).pending, ...added])], removed)
}

// ---- Before paying

export const maxBatchSize = 100

/** The platform's payment preview, if it allows the payment of exactly these trips and its amounts add up. */
export function readPreview(ids: readonly string[], { ok, data }: ApiResponse<PayPreview | undefined>): Required<PayPreview> | undefined {
  const items = data?.items ?? []
  const isValid = ok && data?.code === 'READY' && isForAll(ids, items)
    && items.every(({ canPay, revision, expectedAmount }) => canPay === true && revision && expectedAmount)
    && sumMoney2(items.map(({ expectedAmount }) => expectedAmount)) === String(data.totalAmount)
  return isValid ? data as Required<PayPreview> : undefined
}

/** Whether there is one item for each id, and no other item. */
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

/** The only response codes that prove that nothing was paid. */
const unpaidCodes = ['CONFIRMATION_CHANGED', 'CONDITION_CHANGED', 'NOT_ELIGIBLE']

/** Applies the response to a payment. Its trips are unlocked only if the platform refused the whole payment. */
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

// ---- Reading the results

export const idsToAsk = ({ pending, known }: PayGuard): string[] => [...new Set([...pending, ...Object.keys(known)])]

const isFailed = ({ effectivePayStatus, status }: ZurPayment) => effectivePayStatus === '支付失败' && ['FAILED', 'NOT_SUBMITTED'].includes(String(status))

const isPaid = ({ effectivePayStatus, canPay }: ZurPayment) => effectivePayStatus === '支付成功' && !canPay

/** The results for some trips, or undefined if the response doesn't contain exactly these. */
export function readResults(ids: readonly string[], { ok, data }: ApiResponse<{ items?: ZurPayment[] } | undefined>): ZurPayment[] | undefined {
  if (!ok || !data?.items || !isForAll(ids, data.items))
    return undefined
  // `canPay` alone doesn't prove that the earlier payment failed.
  return data.items.map(item => item.canPay && item.effectivePayStatus !== '支付失败'
    ? { ...item, canPay: false, status: 'RESULT_UNKNOWN', effectivePayStatus: '支付中' }
    : item)
}

/** Results that say that no payment exists. The list of trips may have better information. */
export const findUnreliable = ({ pending, restored }: PayGuard, items: readonly ZurPayment[]): ZurPayment[] => items.filter(item =>
  (!pending.includes(String(item.id)) || restored.includes(String(item.id)))
  && item.status === 'NOT_SUBMITTED' && !item.dispatchState && !item.payment && item.canPay === false && item.code === 'NOT_ELIGIBLE'
  && ['待签收', '待申请', '待支付', '支付失败'].includes(String(item.effectivePayStatus)))

/** Replaces unreliable results with those of the reloaded list, where it shows a failed payment. */
export const correct = (items: readonly ZurPayment[], unreliable: readonly ZurPayment[], waybills: readonly SettlementWaybill[]): ZurPayment[] => items.map((item) => {
  const fresh = unreliable.includes(item) ? waybills.find(({ id, paymentChannel }) => String(id) === item.id && paymentChannel === 'ZUR')?.zurPayment : undefined
  return fresh?.id === item.id && fresh?.canPay === true && isFailed(fresh) ? fresh : item
})

const isRunning = (item?: ZurPayment) => item?.effectivePayStatus === '支付中'

const isOver = (item: ZurPayment) => isFailed(item) || isPaid(item)

/** Unlocks trips whose payment has provably ended. A payment that was running counts as running until then. */
export function applyResults(guard: PayGuard, items: readonly ZurPayment[]): PayGuard {
  const over = items.filter(isOver).map(({ id }) => String(id))
  const updated = items.map(item => isRunning(guard.known[item.id!]) && !isOver(item) ? { ...item, effectivePayStatus: '支付中' } : item)
  return { ...guard, pending: without(guard.pending, over), restored: without(guard.restored, over), known: { ...guard.known, ...byId(updated) } }
}

/** The message for users who wait for payments to end. Undefined if no running payment has ended. */
export function endText({ known }: PayGuard, items: readonly ZurPayment[]): string | undefined {
  const ended = items.filter(item => isRunning(known[item.id!]) && isOver(item))
  const paid = ended.filter(isPaid).length
  const failed = ended.length - paid
  return failed && paid ? `${paid}单支付成功，${failed}单支付失败` : failed ? '支付失败' : paid ? '支付成功' : undefined
}

export const isStillOpen = (items: readonly ZurPayment[]): boolean => items.some(isRunning)

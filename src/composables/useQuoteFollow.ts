import { quotationApi } from '@/api/quotation'
import type { QuoteType } from '@/api/records/quotations'
import type { ApiResponse, Id } from '@/api/types'
import { emit, toast, whenEvent } from '@/platform'
import { blockDoubleTap, recentTap } from '@/platform/taps'
import { unwrapOkList } from '@/utils/request-guards'
import { userId } from './useUser'

interface Quoted {
  supplier_id: Id
  /** The record by which the user follows the mine. */
  follow?: Id
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A mine is followed or not, on whatever page that was changed. */
    quoteFollowChanged: Quoted & { type: QuoteType }
  }
}

/** Stands for a record that the back end hasn't made yet, or hasn't named. */
const coming = 'coming'

/** The changes under way, each giving the record that holds after it: an unfollow waits for the follow before it. */
const pendingChanges = new Map<string, Promise<Id | undefined>>()
/** A list of followed mines is read after them, or it would lack what was followed a moment ago. */
export const pendingFollows = (): Promise<unknown> => Promise.all(pendingChanges.values())

const begin = (type: QuoteType, follow_target_id: Id): Promise<ApiResponse> =>
  quotationApi.addQuoteFollow({ type, buyer_id: userId(), follow_target_id })

async function end(type: QuoteType, supplier_id: Id, id: Id): Promise<ApiResponse> {
  const record = id === coming ? await findFollow(type, supplier_id) : id
  return record ? quotationApi.deleteQuoteFollow({ id: record }) : { ok: true, msg: '', data: undefined }
}

async function ask(type: QuoteType, supplier_id: Id, wanted: boolean, id: Id | undefined): Promise<Id | undefined> {
  if (wanted === Boolean(id))
    return id
  const answer = await (wanted ? begin(type, supplier_id) : end(type, supplier_id, id!)).catch(() => undefined)
  // Refused or lost, it may be so already.
  const now = answer?.ok ? wanted ? answer.data as Id ?? coming : undefined : await findFollow(type, supplier_id).catch(() => id)
  toast(Boolean(now) === wanted ? wanted ? '关注成功' : '取消关注成功' : answer?.msg || '没有提交成功，请重试')
  return now
}

const kinds = { 1: '块煤', 2: '原粉煤', 3: '', 4: '籽煤', 5: '疆煤' }

/** The record by which the user follows the mine, as the back end knows it. */
async function findFollow(type: QuoteType, supplier_id: Id): Promise<Id | undefined> {
  const buyerId = userId()
  const mines = unwrapOkList(await (type === 1 ? quotationApi.getBlockCoalFollowList({ buyerId }) : quotationApi.getCoalPriceFollowList({ buyerId, type: kinds[type] })))
  return mines.find(mine => String(mine.supplier_id) === String(supplier_id))?.follow
}

/**
 * Follows mines for one kind of quote. A button shows its new state at once, and the old one again after a refusal;
 * `rows` are the mines that its screen shows, which learn of every change, wherever it was made.
 */
export function useQuoteFollow(type: () => QuoteType, rows: () => readonly Quoted[]) {
  whenEvent('quoteFollowChanged', (change) => {
    if (change.type === type())
      rows().filter(row => String(row.supplier_id) === String(change.supplier_id)).forEach(row => row.follow = change.follow)
  })

  return async function follow({ supplier_id, follow: id }: Quoted, wanted: boolean): Promise<void> {
    blockDoubleTap(recentTap()) // the button says the opposite already, which a double tap doesn't mean
    const kind = type()
    const key = `${kind} ${supplier_id}`
    const tell = (follow?: Id) => emit('quoteFollowChanged', { type: kind, supplier_id, follow })
    const before = pendingChanges.get(key) ?? Promise.resolve(id)
    const after = before.then(id => ask(kind, supplier_id, wanted, id).catch(() => id))
    pendingChanges.set(key, after)
    tell(wanted ? coming : undefined)
    const now = await after
    if (pendingChanges.get(key) === after) {
      pendingChanges.delete(key)
      tell(now)
    }
  }
}

import { quotationApi } from '@/api/quotation'
import type { QuoteType } from '@/api/records/quotations'
import type { ApiResponse, Id } from '@/api/types'
import { emit, toast, whenEvent } from '@/platform'
import { blockDoubleTap, recentTap } from '@/platform/taps'
import { unwrapOkList } from '@/utils/request-guards'
import { userId } from './useUser'

interface Quoted {
  supplier_id: Id
  /** Id of the record by which the user follows the mine. */
  follow?: Id
}

declare module '@/platform/events' {
  interface AppEvents {
    /** Whether the user follows a mine may have changed, on any page. */
    quoteFollowChanged: Quoted & { type: QuoteType }
  }
}

/** Stands for the id of a record that the back end hasn't created yet, or hasn't named. */
const unknownId = 'coming'

/** The latest change for each mine and kind of quote, while it is under way. The next change waits for it. */
const pendingChanges = new Map<string, Promise<Id | undefined>>()
/** To be awaited before a list of followed mines is loaded, which might otherwise lack a mine that was followed a moment ago. */
export const pendingFollows = (): Promise<unknown> => Promise.all(pendingChanges.values())

const addFollow = (type: QuoteType, follow_target_id: Id): Promise<ApiResponse> =>
  quotationApi.addQuoteFollow({ type, buyer_id: userId(), follow_target_id })

async function removeFollow(type: QuoteType, supplier_id: Id, id: Id): Promise<ApiResponse> {
  const record = id === unknownId ? await findFollow(type, supplier_id) : id
  return record ? quotationApi.deleteQuoteFollow({ id: record }) : { ok: true, msg: '', data: undefined }
}

async function setFollow(type: QuoteType, supplier_id: Id, wanted: boolean, id: Id | undefined): Promise<Id | undefined> {
  if (wanted === Boolean(id))
    return id
  const answer = await (wanted ? addFollow(type, supplier_id) : removeFollow(type, supplier_id, id!)).catch(() => undefined)
  // After a refusal or without a response, the change may have been made all the same.
  const now = answer?.ok ? wanted ? answer.data as Id ?? unknownId : undefined : await findFollow(type, supplier_id).catch(() => id)
  toast(Boolean(now) === wanted ? wanted ? '关注成功' : '取消关注成功' : answer?.msg || '没有提交成功，请重试')
  return now
}

const kinds = { 1: '块煤', 2: '原粉煤', 3: '', 4: '籽煤', 5: '疆煤' }

/** Asks the back end for the id of the record by which the user follows the mine. */
async function findFollow(type: QuoteType, supplier_id: Id): Promise<Id | undefined> {
  const buyerId = userId()
  const mines = unwrapOkList(await (type === 1 ? quotationApi.getBlockCoalFollowList({ buyerId }) : quotationApi.getCoalPriceFollowList({ buyerId, type: kinds[type] })))
  return mines.find(mine => String(mine.supplier_id) === String(supplier_id))?.follow
}

/**
 * Follows and unfollows mines for one kind of quote. A button shows its new state at once, and the old one again if the change
 * fails. `rows` are the mines shown: they are also updated when the change was made on another page.
 */
export function useQuoteFollow(type: () => QuoteType, rows: () => readonly Quoted[]) {
  whenEvent('quoteFollowChanged', (change) => {
    if (change.type === type())
      rows().filter(row => String(row.supplier_id) === String(change.supplier_id)).forEach(row => row.follow = change.follow)
  })

  return async function follow({ supplier_id, follow: id }: Quoted, wanted: boolean): Promise<void> {
    blockDoubleTap(recentTap()) // otherwise a double tap would undo the change
    const kind = type()
    const key = `${kind} ${supplier_id}`
    const tell = (follow?: Id) => emit('quoteFollowChanged', { type: kind, supplier_id, follow })
    const before = pendingChanges.get(key) ?? Promise.resolve(id)
    const after = before.then(id => setFollow(kind, supplier_id, wanted, id).catch(() => id))
    pendingChanges.set(key, after)
    tell(wanted ? unknownId : undefined)
    const now = await after
    if (pendingChanges.get(key) === after) {
      pendingChanges.delete(key)
      tell(now)
    }
  }
}

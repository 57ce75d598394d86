import { readStored } from '@/platform'
import { addQuery } from '@/utils/url'
import { randomHex32 } from '@/platform/random'
import { sensorsTrack } from './useSensors'

/**
 * Connects the events of a search, from the keyword to the page that the user opens from the results. The pages pass it on in
 * their queries.
 */
export interface SearchContext {
  search_session_id?: string
  /** The result that led to the page. */
  source_result_id?: string | number | null
}

type Properties = Readonly<Record<string, unknown>>

// ---- The search and its results

export const ensureSearchSessionId = (id?: string | null): string => id || randomHex32()

export const normalizeSearchKeyword = (text?: string | null): string => text?.trim() ?? ''

/** A new id for each page of results. */
export const buildSearchRequestId = (searchId: string, pageNumber?: number, time = Date.now()): string => `${searchId}_${pageNumber || 1}_${time}`

/** A row of the results, for instance goods or a mine. */
type ResultRow = Readonly<Record<string, any>>

/** What is recorded about the results. `startPosition` is the position of the first row in the whole list. */
export function buildResultSnapshot(rows: readonly ResultRow[] = [], resultType?: string, startPosition = 1) {
  return rows.map((row, i) => ({
    result_id: row.id ?? row.mine_factory_id ?? row.producer_id ?? null,
    result_type: resultType,
    title: row.goods_show_name || row.show_name || row.short_name || row.name || row.station_name || '',
    position: startPosition + i,
    price: row.goods_price ?? row.one_vote_price ?? row.two_vote_price ?? null,
    status: row.goods_state ?? row.produce_status ?? row.status ?? null,
    supplier_name: row.supplier_name || row.seller_name || null,
  }))
}

// ---- From page to page

export function appendSearchContext(url: string, { search_session_id, source_result_id }: SearchContext): string {
  return addQuery(url, {
    search_session_id: search_session_id || undefined,
    source_result_id: source_result_id === '' ? undefined : source_result_id,
  })
}

export const readSearchContext = (query: Readonly<Partial<Record<string, string>>> = {}): SearchContext =>
  ({ search_session_id: query.search_session_id, source_result_id: query.source_result_id })

// ---- Recording: none of these functions ever fails

export function searchUserIdentity() {
  const user = readStored('userInfo')
  return { user_id: user?.id ?? user?.user_id ?? null, anonymous_id: readStored('loginDeviceId') ?? null }
}

/** Keeps fields that are null. */
export const pickDefinedFields = (record: Properties, names: readonly string[]): Properties =>
  Object.fromEntries(names.filter(name => record[name] !== undefined).map(name => [name, record[name]]))

export async function trackSearchEvent(event: string, properties: Properties, category: string): Promise<void> {
  try {
    await sensorsTrack(event, properties, { category })
  }
  catch (error) {
    console.warn('search sensors track failed', event, error)
  }
}

/** Creates a function that records an event and leaves out properties that aren't in `names`. */
const recorder = (event: string, category: string, names: readonly string[]) =>
  (properties: Properties): Promise<void> => trackSearchEvent(event, pickDefinedFields(properties, names), category)

const recordSubmit = recorder('search_submit', 'submit', ['search_session_id', 'user_id', 'anonymous_id', 'keyword', 'source_page', 'platform'])
export const trackSearchSubmit = (properties: Properties): Promise<void> => recordSubmit({ ...searchUserIdentity(), ...properties })

export const trackSearchResultExposure = recorder('search_result_exposure', 'view', ['search_session_id', 'total_count', 'result_count', 'result_snapshot', 'request_id'])

export const trackResultClick = recorder('result_click', 'click', ['search_session_id', 'result_id', 'result_type', 'result_title', 'position', 'target_url'])

export const trackSecondaryPageView = recorder('secondary_page_view', 'view', ['search_session_id', 'source_result_id', 'target_page', 'target_object_id', 'jump_status'])

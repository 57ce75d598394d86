/*
 * Checks the helpers that link the events of a search, with the recorder and the storage mocked.
 * The first two tests compare return values. The last lets the recorder reject and looks at what
 * reached it.
 */
import { expect, it, vi } from 'vitest'
import { appendSearchContext, buildResultSnapshot, buildSearchRequestId, ensureSearchSessionId, trackSearchSubmit } from './useSearchSensors'

/**
 * Vitest moves vi.mock above the imports, so the mock that its factory uses must be hoisted as
 * well.
 */
const sensorsTrack = vi.hoisted(() => vi.fn())
vi.mock('./useSensors', () => ({ sensorsTrack }))
vi.mock('@/platform', () => ({ readStored: (key: string) => key === 'userInfo' ? { id: 7 } : undefined }))

it.each([
  ['/a', { search_session_id: 's', source_result_id: 0 }, '/a?search_session_id=s&source_result_id=0'],
  ['/a?id=1', { search_session_id: 's', source_result_id: '' }, '/a?id=1&search_session_id=s'],
  ['/a?id=1', {}, '/a?id=1'],
])('adds the search to %s', (url, context, expected) => expect(appendSearchContext(url, context)).toBe(expected))

it('creates the ids of a search and its result pages, and describes the results', () => {
  expect(ensureSearchSessionId('s')).toBe('s')
  expect(ensureSearchSessionId('')).toMatch(/^[0-9a-f]{32}$/)
  // A missing page number counts as 1, so both ids are "s_1_5".
  expect(buildSearchRequestId('s', undefined, 5)).toBe(buildSearchRequestId('s', 1, 5))
  // An id of 0 is kept, but an empty title falls through to the next name. The rows start at 11,
  // so the second is 12.
  expect(buildResultSnapshot([{ producer_id: 0, goods_show_name: '', station_name: '站', one_vote_price: 5, seller_name: '卖' }, {}], 'goods', 11)).toEqual([
    { result_id: 0, result_type: 'goods', title: '站', position: 11, price: 5, status: null, supplier_name: '卖' },
    { result_id: null, result_type: 'goods', title: '', position: 12, price: null, status: null, supplier_name: null },
  ])
})

it('records only the listed properties, and never fails', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  sensorsTrack.mockRejectedValue(new Error('offline'))
  // request_params isn't a listed property and source_page is undefined, so both are dropped,
  // while the null anonymous_id stays.
  await trackSearchSubmit({ keyword: '煤', request_params: { phone: 1 }, source_page: undefined })
  expect(sensorsTrack).toHaveBeenCalledWith('search_submit', { user_id: 7, anonymous_id: null, keyword: '煤' }, { category: 'submit' })
  expect(warn).toHaveBeenCalledOnce()
})

import { ref, shallowRef, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import type { GoodsGroup, GoodsItem } from '@/api/records/goods'
import type { FilterEntry, PageResult } from '@/api/types'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { useReloadMask } from '@/blocks/lists/useReloadMask'
import { buildResultSnapshot, buildSearchRequestId, ensureSearchSessionId, trackSearchEvent, trackSearchResultExposure } from '@/analytics/useSearchSensors'
import type { ResultQuery, View } from './views'
import { allProducts, firstView, goodsFilters, groupFilters, homeFilters, isFromCoalGuide } from './views'

type Row = GoodsItem | GoodsGroup
/** The search operations return the number of results in different fields. */
type Answer = PageResult<Row> & { total?: number; data?: { total?: number; totalElements?: number } }

const onOffer: readonly FilterEntry[] = [{ field: 'goodsState', value: true }]

/** The results of a search, with the chosen tab, kind of coal and filters. Every change reloads the list. */
export function useResults(query: ResultQuery) {
  const search_session_id = ensureSearchSessionId(query.search_session_id || query.cid)
  const isHomeSearch = query.searchSource === 'home'

  const words = ref(query.name ?? '')
  const view = shallowRef(firstView(query))
  const productType = ref(query.product_type || allProducts)
  const chosen = shallowRef(onOffer)

  const list = usePagingList<Row>(async (page, size, signal) => {
    if (page > 1 && !isHomeSearch)
      recordFilter('page_no', page, page)
    const answer = await ask(page, size)
    if (answer.ok && !signal.aborted)
      recordExposure(answer, page, size)
    return answer
  }, { size: 30, start: isFromCoalGuide(query) ? 'manual' : 'shown', refresh: 'hourly' })

  async function ask(page: number, size: number): Promise<Answer> {
    const pageQuery = (param: FilterEntry[]) => ({ page, size, param })
    if (isHomeSearch) {
      const answer: Answer = await goodsApi.getGoodsListAi(pageQuery(homeFilters(words.value, view.value, query.cid)))
      if (!Array.isArray(answer.results))
        throw new Error(answer.msg || '加载失败')
      return answer
    }
    switch (view.value.resultType) {
      case 'goods': {
        const answer = await goodsApi.getSellerGoodsPageJingangDistrict(pageQuery(goodsFilters(words.value, productType.value, chosen.value)))
        const results = answer.data?.targetList ?? []
        return { ...answer, results, count: results.length }
      }
      case 'coal_mine':
        return goodsApi.getGoodsListByMineFactoryPage(pageQuery(groupFilters(words.value, productType.value)))
      case 'coal_factory':
        return goodsApi.getGoodsListByCoalFactoryPage(pageQuery(groupFilters(words.value, productType.value)))
    }
  }

  useReloadMask(list, '搜索中...')

  // ---- Changes

  watch(words, () => void list.reload({ changed: true }))

  function changeView(next: View) {
    view.value = next
    recordFilter('result_tab', next.name)
    void list.reload({ clear: true })
  }

  function changeProductType(type: string) {
    productType.value = type
    chosen.value = onOffer
    recordFilter('product_type', type)
    void list.reload({ changed: true })
  }

  function changeFilters(filters: FilterEntry[]) {
    chosen.value = filters
    recordFilter('filter_fields', filters)
    void list.reload({ changed: true })
  }

  // ---- Analytics

  function recordFilter(filter_name: string, filter_value: unknown, page_no = 1) {
    void trackSearchEvent('filter_change', { search_session_id, filter_name, filter_value, sort_type: view.value.name, page_no, page_size: 30 }, 'custom')
  }

  function recordExposure({ results = [], total, data }: Answer, page: number, size: number) {
    void trackSearchResultExposure({
      search_session_id,
      request_id: buildSearchRequestId(search_session_id, page),
      total_count: total ?? data?.total ?? data?.totalElements ?? results.length,
      result_count: results.length,
      result_snapshot: buildResultSnapshot(results, view.value.resultType, (page - 1) * size + 1),
    })
  }

  return { search_session_id, isHomeSearch, words, view, productType, list, changeView, changeProductType, changeFilters }
}

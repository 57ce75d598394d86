import { computed, ref, shallowRef } from 'vue'
import { dictionaryApi } from '@/api/dictionary'
import { goodsApi } from '@/api/goods'
import type { GoodsGroup, GoodsItem } from '@/api/records/goods'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { useReloadMask } from '@/blocks/lists/useReloadMask'
import type { Sort, SortButton } from '@/components/filter-panel/sorting'
import { nextSort } from '@/components/filter-panel/sorting'
import { toast } from '@/platform'
import { unwrapOkList } from '@/utils/request-guards'
import type { Category, MallFilter, SectionField, Sections } from './filter'
import { isInvertedRange, mallFilterSections, newFilter } from './filter'
import type { MallQuery, View } from './request'
import { firstSort, firstView, mallRequest } from './request'

/** The goods list of the mall, with the view, sorting and filter that the user chooses. `link` is the query of the page. */
export function useMall(link: MallQuery) {
  const query = shallowRef(link)
  const view = ref(firstView(link))
  const sort = shallowRef<Sort | undefined>(firstSort)
  const filter = ref(newFilter())

  // Only `reload` changes the request, so all pages of the list match, even if the user changes the filter meanwhile.
  const newRequest = () => mallRequest({ view: view.value, query: query.value, filter: filter.value, sort: sort.value })
  let request = newRequest()
  const list = usePagingList<GoodsItem | GoodsGroup>((page, size) => {
    const load = view.value === '按煤矿分类' ? goodsApi.getGoodsListByMineFactoryPage : goodsApi.getTypeProductList
    return load({ page, size, ...request })
  }, { size: 30, refresh: 'hourly' })
  useReloadMask(list, '搜索中...')

  /** Choosing a category clears the list, which stays empty until it is reloaded. */
  const isEmptied = ref(false)
  function reload(options = {}) {
    isEmptied.value = false
    request = newRequest()
    void list.reload({ changed: true, ...options })
  }

  // ---- Filter options

  const sections = shallowRef<Sections>()
  const hasFailed = ref(false)
  /** The options that the link preselects. */
  let first: MallFilter['chosen'] = {}

  async function readSections() {
    hasFailed.value = false
    const fields = Object.keys(mallFilterSections) as SectionField[]
    const entries = await dictionaryApi.getDictionaryCondition({ dictionary_code_list: Object.values(mallFilterSections) }).then(unwrapOkList).catch((error) => {
      hasFailed.value = true
      throw error
    })
    const found = Object.fromEntries(fields.map((field, place) => [field, entries[place]])) as Sections
    const choose = (field: SectionField, name?: string) => found[field]?.nodes?.some(({ dictionary_name }) => dictionary_name === name) && { [field]: [name] }
    first = { ...choose('coal_type', link.goods_type), ...choose('coal_grade', link.grade) }
    filter.value.chosen = { ...first, ...filter.value.chosen }
    sections.value = found
    if (Object.keys(first).length)
      reload()
  }
  void readSections()

  // ---- View, sorting and filter

  function chooseView(next: View) {
    view.value = next
    filter.value = newFilter('块煤', first)
    sort.value = firstSort
    reload({ clear: true })
  }

  function sortBy(button: SortButton) {
    sort.value = nextSort(button, sort.value)
    reload()
  }

  const popup = ref(false)
  function openFilter() {
    popup.value = true
    if (hasFailed.value)
      void readSections()
    if (sort.value?.step)
      sort.value = undefined
  }

  function chooseCategory(category: Category) {
    filter.value = { ...newFilter(category, first), productType: category === '粉煤' ? '原粉煤' : category }
    list.clear()
    isEmptied.value = true
  }

  function resetFilter() {
    query.value = { name: link.name }
    filter.value = newFilter('块煤', first)
    sort.value = firstSort
    popup.value = false
    reload()
  }

  function applyFilter() {
    if (Object.values(filter.value.ranges).some(isInvertedRange))
      return toast('请输入正确指标后进行筛选')
    if (!sort.value?.step)
      sort.value = undefined
    popup.value = false
    reload()
  }

  return {
    list,
    view,
    sort,
    filter,
    sections,
    hasFailed,
    readSections,
    popup,
    isEmptied: computed(() => isEmptied.value && !popup.value),
    reload,
    chooseView,
    sortBy,
    openFilter,
    chooseCategory,
    resetFilter,
    applyFilter,
  }
}

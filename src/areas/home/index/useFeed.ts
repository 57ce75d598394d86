import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import type { GoodsItem } from '@/api/records/goods'
import { takeLoadedGoods, takePrefetched } from '@/app/startup/home-prefetch'
import type { PagingList } from '@/blocks/lists/usePagingList'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { sensorsTrack } from '@/analytics/useSensors'
import type { FeedChoice } from './feed'
import { feedQuery, firstChoice, hasBanners, isFirstChoice } from './feed'

export interface Feed {
  list: PagingList<GoodsItem>
  choice: Ref<FeedChoice>
  /** Whether banners are shown above the goods. After another choice, this only changes once the response has arrived. */
  showsBanners: Ref<boolean>
}

/** `whenBrowsed` runs when the third page of the list has loaded. */
export function useFeed(whenBrowsed: () => void): Feed {
  const choice = ref(firstChoice)
  const showsBanners = ref(true)

  const first = takeLoadedGoods()
  const track = (page: number, size: number) => void sensorsTrack('home_page_filter_list', { request: { page, size } }, { category: 'custom' })
  if (first)
    track(1, 10)

  const list = usePagingList<GoodsItem>(async (page, size, signal) => {
    const asked = choice.value
    const ready = page === 1 && isFirstChoice(asked) ? await takePrefetched('goods') : undefined
    const answer = ready ?? await goodsApi.getTypeProductList(feedQuery(asked, page, size))
    track(page, size)
    if (!signal.aborted) {
      if (page === 1)
        showsBanners.value = hasBanners(asked)
      if (page === 3)
        whenBrowsed()
    }
    return answer
  }, { refresh: 'hourly', first })
  watch(choice, () => void list.reload({ changed: true }))

  return { list, choice, showsBanners }
}

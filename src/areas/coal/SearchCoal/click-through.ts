import { readSearchContext, trackSecondaryPageView } from '@/analytics/useSearchSensors'
import type { Page } from '@/platform'

export type DetailQuery = 'coaltype' | 'id' | 'search' | 'producer_id' | 'search_session_id' | 'source_result_id'

/** Records in the analytics that the page was opened from a search result. */
export function trackClickThrough({ route, query }: Pick<Page<DetailQuery>, 'route' | 'query'>): void {
  if (query.search_session_id) {
    void trackSecondaryPageView({
      ...readSearchContext(query),
      target_page: `/${route}`,
      target_object_id: query.id || query.source_result_id,
      jump_status: 'success',
    })
  }
}

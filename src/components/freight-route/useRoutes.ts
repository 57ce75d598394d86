import { quotationApi } from '@/api/quotation'
import type { FreightRoute, RouteType } from '@/api/records/quotations'
import type { ApiResponse, FilterEntry, Id, PageQuery } from '@/api/types'
import { useRecord } from '@/blocks/records/useRecord'
import { useRemoteToggle } from '@/composables/useRemoteToggle'
import { userId } from '@/composables/useUser'
import { toast, withLoadingBar } from '@/platform'
import { unwrapOkList } from '@/utils/request-guards'

/** The query for a list of routes: "1" for long routes, "0" for short ones. */
export const routeQuery = (route_type: '0' | '1', filters: FilterEntry[]): PageQuery => ({
  page: 1,
  size: 10,
  param: [{ field: 'buyer_id', value: userId() ?? '' }, { field: 'route_type', value: route_type }, ...filters],
})

/** The id of the record that makes the user follow this route. Each time the user follows a route, a new record is created. */
async function findRouteFollow({ id, route_type }: Pick<FreightRoute, 'id' | 'route_type'>): Promise<Id | undefined> {
  const routes = unwrapOkList(await quotationApi.getFetchLineFollow({ buyer_id: userId() ?? '', route_type }))
  return routes.find(route => String(route.id) === String(id))?.follow_id
}

export const useRouteFollow = () => useRemoteToggle<FreightRoute>({
  on: ({ id, route_type }) => quotationApi.addQuoteFollow({ type: 3, follow_target_id: id, buyer_id: userId() ?? '', other: route_type }),
  off: async route => quotationApi.deleteQuoteFollow({ id: route.follow_id ?? await findRouteFollow(route) ?? '' }),
  isOn: async route => Boolean(await findRouteFollow(route)),
  texts: ['关注成功', '已取消关注'],
})

interface RouteListQuery { buyer_id?: Id; route_type: RouteType; show_quote?: boolean }

/** The routes that the user follows, the popular routes, and a function for following and unfollowing one. */
export function useRoutes(queryOf: () => RouteListQuery) {
  /** If the back end refuses the request, the list is empty. */
  const list = (ask: (query: RouteListQuery) => Promise<ApiResponse<FreightRoute[]>>) => useRecord(async () => {
    const { ok, data } = await ask(queryOf())
    return ok && data || []
  }, { watch: () => queryOf().route_type })

  const setFollow = useRouteFollow()

  return {
    followed: list(quotationApi.getFetchLineFollow),
    popular: list(quotationApi.getHotLines),
    follow: async (route: FreightRoute, wanted: boolean) => toast((await withLoadingBar(setFollow(route, wanted))).msg),
  }
}

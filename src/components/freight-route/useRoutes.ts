import { reactive } from 'vue'
import { quotationApi } from '@/api/quotation'
import type { FreightRoute, RouteType } from '@/api/records/quotations'
import type { ApiResponse, FilterEntry, Id, PageQuery } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import { useSending } from '@/composables/useSending'
import { readStored, toast, useTimers } from '@/platform'
import { createRequestSequence } from '@/utils/request-guards'

export const currentUserId = () => readStored('userInfo')?.id ?? ''

/** The list of one kind of route, "1" for long and "0" for short ones. */
export const routeQuery = (route_type: '0' | '1', filters: FilterEntry[]): PageQuery => ({
  page: 1,
  size: 10,
  param: [{ field: 'buyer_id', value: currentUserId() }, { field: 'route_type', value: route_type }, ...filters],
})

interface RouteListQuery { buyer_id?: Id; route_type: RouteType; show_quote?: boolean }

/**
 * The routes that the user follows, those that many ask for, and what following one does.
 * `changed` runs once the user has read the answer.
 */
export function useRoutes(queryOf: () => RouteListQuery, changed: () => void) {
  const { run } = useBusy()
  const { after } = useTimers()

  /** The latest question counts; a refusal empties the list. */
  function list(ask: (query: RouteListQuery) => Promise<ApiResponse<FreightRoute[]>>) {
    const turns = createRequestSequence()
    const shown = reactive({
      rows: [] as FreightRoute[],
      async load() {
        const turn = turns.next()
        const answer = await ask(queryOf())
        if (turns.current(turn))
          shown.rows = answer.ok ? answer.data ?? [] : []
      },
    })
    return shown
  }

  const tell = (answer: ApiResponse) => {
    toast(answer.msg, { mask: true })
    if (answer.ok)
      after(1500, changed)
  }

  const isFollowed = async ({ id, route_type }: FreightRoute) => {
    const { ok, msg, data } = await quotationApi.getFetchLineFollow({ ...queryOf(), route_type })
    if (!ok)
      throw new Error(msg)
    return (data ?? []).some(route => String(route.id) === String(id))
  }
  const begin = useSending({
    send: ({ id, route_type }: FreightRoute) => quotationApi.addQuoteFollow({ type: 3, follow_target_id: id, buyer_id: currentUserId(), other: route_type }),
    look: isFollowed,
    done: '关注成功',
  })
  const end = useSending({
    send: ({ follow_id }: FreightRoute) => quotationApi.deleteQuoteFollow({ id: follow_id! }),
    look: async (route: FreightRoute) => !await isFollowed(route),
    done: '已取消关注',
  })

  return {
    followed: list(quotationApi.getFetchLineFollow),
    popular: list(quotationApi.getHotLines),
    follow: (route: FreightRoute, wanted: boolean) => run(async () => tell(await (wanted ? begin : end)(route))),
  }
}

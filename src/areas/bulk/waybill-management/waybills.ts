/*
 * Builds the paged list of loads for the sending or the receiving side. The side decides the tabs,
 * the searched organisation, the status field and the refresh event. Unlike a list with counts, it
 * gives `useStatusList` no counter.
 */
import { bulkTradeApi } from '@/api/bulk-trade'
import { keywordFilter, newestFirst } from '@/api/query'
import type { Side } from '@/utils/bulk/own-side'
import { readOwnFilter } from '@/utils/bulk/own-side'
import { useStatusList } from '@/components/status-list/useStatusList'

declare module '@/platform/events' {
  interface AppEvents {
    'waybill-management-refresh': void
    /** The buyer has entered the weight of an unloaded truck. */
    'waybill-management-buyer-refresh': void
  }
}

/** The loads that the user's shop sends, or that their company receives. */
export function useWaybills(side: Side) {
  // The tab's text is also the value sent as the status filter, so these words must match the
  // stored statuses. 全部 is the exception and adds no filter.
  return useStatusList({
    tabs: side === 'seller' ? ['全部', '待卸货', '已卸货'] : ['全部', '待卸货', '已收货'],
    load: async ({ page, size, tab, text }) => bulkTradeApi.getBulkPurchaseDetailedPage({
      page,
      size,
      param: [
        ...await readOwnFilter(side),
        ...keywordFilter(text, [side === 'seller' ? 'buyer_org' : 'seller_org', 'order_num', 'plan_num', 'contract_num'], 'searchValue'),
        ...tab === '全部' ? [] : [{ field: `${side}_order_status`, operation: '=' as const, value: tab }],
      ],
      sort: newestFirst,
    }),
    refreshOn: side === 'seller' ? 'waybill-management-refresh' : 'waybill-management-buyer-refresh',
  })
}

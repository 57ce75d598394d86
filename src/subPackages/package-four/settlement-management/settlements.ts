/*
 * Supplies the tabbed settlement lists of a seller and of a buyer. Both hand `useStatusList` their
 * tabs, a loader and the name of an event that refreshes the list. On each load the loader reads
 * the user's own side again, then adds the tab and the search text as filters. Code that changes a
 * settlement has to emit the event of the side whose list should follow.
 */
import { bulkTradeApi } from '@/api/bulk-trade'
import { newestFirst } from '@/api/query'
import type { BulkSettlement, SellerSettlementGroup } from '@/api/records/bulk-trade'
import { readOwnFilter, readOwnSide } from '@/components/bulk-trade/own-side'
import { useStatusList } from '@/components/status-list/useStatusList'

declare module '@/platform/events' {
  interface AppEvents {
    /** The seller has sent a settlement. */
    'settlement-management-seller-list-refresh': void
    /** The buyer has answered one. */
    'settlement-management-buyer-list-refresh': void
  }
}

/**
 * An empty search gives no filter at all, so it can be spread into `param` without a condition.
 */
const named = (text: string) => text ? [{ field: 'org_name', operation: '%' as const, value: text }] : []

/** What each buyer has open or settled with the user's shop. */
export function useSoldSettlements() {
  // There is no 全部 here, so the tab can go out as `confirm_status` unchanged.
  return useStatusList<SellerSettlementGroup, '不可结算' | '待结算' | '待确认' | '已结算'>({
    tabs: ['不可结算', '待结算', '待确认', '已结算'],
    async load({ page, size, tab, text }) {
      const { seller_org_id, price_type } = await readOwnSide('seller')
      return bulkTradeApi.getSellerSettlementPage({
        page,
        size,
        param: [
          { field: 'org_id', value: seller_org_id },
          { field: 'confirm_status', value: tab },
          { field: 'price_type', value: price_type },
          ...named(text),
        ],
        sort: newestFirst,
      })
    },
    refreshOn: 'settlement-management-seller-list-refresh',
  })
}

/** The settlements that the user's company has to pay. */
export function useBoughtSettlements() {
  return useStatusList<BulkSettlement, '全部' | '待确认' | '已确认' | '已驳回'>({
    tabs: ['全部', '待确认', '已确认', '已驳回'],
    // 全部 is not a status of the back end, so that tab leaves the status filter out. The others
    // filter by `buyer_confirm_status`, not by the `confirm_status` of the seller's list.
    load: async ({ page, size, tab, text }) => bulkTradeApi.getBuyerSettlementPage({
      page,
      size,
      param: [...await readOwnFilter('buyer'), ...named(text), ...tab === '全部' ? [] : [{ field: 'buyer_confirm_status', value: tab }]],
      sort: newestFirst,
    }),
    refreshOn: 'settlement-management-buyer-list-refresh',
  })
}

import { bulkTradeApi } from '@/api/bulk-trade'
import type { BulkSettlement, SellerSettlementGroup } from '@/api/records/bulk-trade'
import { readOwnFilter, readOwnSide } from '@/utils/bulk/own-side'
import { useStatusList } from '@/components/status-list/useStatusList'
import { boughtQuery, boughtTabs, soldQuery, soldTabs } from './query'

declare module '@/platform/events' {
  interface AppEvents {
    /** The seller has sent a settlement. */
    'settlement-management-seller-list-refresh': void
    /** The buyer has confirmed or rejected a settlement. */
    'settlement-management-buyer-list-refresh': void
  }
}

/** The loads and settlements of the user's shop, grouped by buyer. */
export function useSoldSettlements() {
  return useStatusList<SellerSettlementGroup, typeof soldTabs[number]>({
    tabs: soldTabs,
    load: async query => bulkTradeApi.getSellerSettlementPage(soldQuery(query, await readOwnSide('seller'))),
    refreshOn: 'settlement-management-seller-list-refresh',
  })
}

/** The settlements that the user's company has received. */
export function useBoughtSettlements() {
  return useStatusList<BulkSettlement, typeof boughtTabs[number]>({
    tabs: boughtTabs,
    load: async query => bulkTradeApi.getBuyerSettlementPage(boughtQuery(query, await readOwnFilter('buyer'))),
    refreshOn: 'settlement-management-buyer-list-refresh',
  })
}

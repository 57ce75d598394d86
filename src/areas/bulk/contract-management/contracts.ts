/*
 * Builds the paged list of contracts for either side of a trade. `useContracts` gives
 * `useStatusList` a loader, a counter and the event that refreshes the list. The side decides
 * which count request, status field and event are used.
 */
import { bulkTradeApi } from '@/api/bulk-trade'
import { keywordFilter, newestFirst } from '@/api/query'
import type { BulkContract } from '@/api/records/bulk-trade'
import type { Side } from '@/utils/bulk/own-side'
import { readOwnFilter, readOwnSide } from '@/utils/bulk/own-side'
import { useStatusList } from '@/components/status-list/useStatusList'
import { contractTabs, countsOf } from '@/utils/bulk/lists'

declare module '@/platform/events' {
  interface AppEvents {
    /** The seller has signed a contract. */
    'contract-management-list-refresh': void
    /** The buyer has created a contract. */
    'contract-management-list-buyer-refresh': void
  }
}

/**
 * The search matches the other party's name: a seller searches in `buyer_org`, a buyer in
 * `seller_org`.
 */
export const otherSide = { seller: 'buyer', buyer: 'seller' } as const

export const statusOf = (contract: BulkContract, side: Side) => contract[`${side}_contract_status`]

/** The contracts of the user's shop or company. */
export function useContracts(side: Side) {
  // The method is detached from `bulkTradeApi` here, so it is called without that object as
  // `this`.
  const count = side === 'seller' ? bulkTradeApi.getSellerBulkContractSubscript : bulkTradeApi.getBuyerBulkContractSubscript
  return useStatusList({
    tabs: Object.keys(contractTabs) as (keyof typeof contractTabs)[],
    load: async ({ page, size, tab, text }) => bulkTradeApi.getBulkContractPage({
      page,
      size,
      param: [
        ...await readOwnFilter(side),
        ...tab === '全部' ? [] : [{ field: `${side}_contract_status`, operation: '=' as const, value: tab }],
        ...keywordFilter(text, ['contract_num', `${otherSide[side]}_org`], 'searchValue'),
      ],
      sort: newestFirst,
    }),
    // A shorthand method doesn't bind its own name, so `count` inside is the request chosen above,
    // not a recursion.
    async count(text) {
      const { ok, data } = await count({ ...await readOwnSide(side), key_word: text })
      return ok ? countsOf(contractTabs, data) : undefined
    },
    refreshOn: side === 'seller' ? 'contract-management-list-refresh' : 'contract-management-list-buyer-refresh',
  })
}

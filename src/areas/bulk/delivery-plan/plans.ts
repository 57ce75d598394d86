import { bulkTradeApi } from '@/api/bulk-trade'
import { keywordFilter, newestFirst } from '@/api/query'
import type { Side } from '@/utils/bulk/own-side'
import { readOwnFilter, readOwnSide } from '@/utils/bulk/own-side'
import { useStatusList } from '@/components/status-list/useStatusList'
import { countsOf, planTabs } from '@/utils/bulk/lists'

declare module '@/platform/events' {
  interface AppEvents {
    /** A plan was changed or confirmed, or a truck has left. */
    'delivery-plan-list-refresh': void
  }
}

/** The delivery plans of the user's shop or company. The contract number is only the initial search text. */
export function usePlans(side: Side, contract_num = '') {
  const count = side === 'seller' ? bulkTradeApi.getSellerBulkPurchasePlanSubscript : bulkTradeApi.getBuyerBulkPurchasePlanSubscript
  return useStatusList({
    tabs: Object.keys(planTabs) as (keyof typeof planTabs)[],
    text: contract_num,
    load: async ({ page, size, tab, text }) => bulkTradeApi.getBulkPurchasePlanPage({
      page,
      size,
      param: [
        ...await readOwnFilter(side),
        ...keywordFilter(text, [side === 'seller' ? 'buyer_org' : 'seller_org', 'goods_name', 'plan_num', 'contract_num'], 'searchValue'),
        ...tab === '全部' ? [] : [{ field: `${side}_plan_status`, value: tab }],
      ],
      sort: newestFirst,
    }),
    async count(text) {
      const { ok, data } = await count({ ...await readOwnSide(side), key_word: text })
      return ok ? countsOf(planTabs, data) : undefined
    },
    refreshOn: 'delivery-plan-list-refresh',
  })
}

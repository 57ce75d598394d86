import { newestFirst } from '@/api/query'
import type { CountQuery } from '@/api/records/bulk-trade'
import type { FilterEntry, PageQuery } from '@/api/types'
import type { StatusQuery } from '@/components/status-list/useStatusList'

export const soldTabs = ['不可结算', '待结算', '待确认', '已结算'] as const
export const boughtTabs = ['全部', '待确认', '已确认', '已驳回'] as const

const named = (text: string): FilterEntry[] => text ? [{ field: 'org_name', operation: '%', value: text }] : []

/** Query for the loads and settlements of the user's shop. */
export const soldQuery = ({ page, size, tab, text }: StatusQuery<typeof soldTabs[number]>, { seller_org_id, price_type }: Omit<CountQuery, 'key_word'>): PageQuery => ({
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

/** Query for the settlements that a company has received. The filter `own` names the company. */
export const boughtQuery = ({ page, size, tab, text }: StatusQuery<typeof boughtTabs[number]>, own: readonly FilterEntry[]): PageQuery => ({
  page,
  size,
  param: [...own, ...named(text), ...tab === '全部' ? [] : [{ field: 'buyer_confirm_status', value: tab }]],
  sort: newestFirst,
})

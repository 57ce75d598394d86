import type { PriceType } from '@/api/records/bulk-trade'
import type { BuyerCompany } from '@/api/records/user'

/** Personal businesses trade without tax (一票), all others with tax (两票). */
export const priceTypeOf = (company: Pick<BuyerCompany, 'main_business'> | null | undefined): PriceType =>
  company?.main_business === '主营个人业务' ? '一票' : '两票'

/** The tabs of the contracts and delivery plans, with the key of their count in the back end's response. 全部 has no count. */
export const contractTabs = { 全部: '', 待签约: 'PendingSign', 进行中: 'InProgress', 已完成: 'Completed', 已取消: 'Cancelled' } as const
export const planTabs = { 全部: '', 待确认: 'PendingConfirm', 进行中: 'InProgress', 已完成: 'Completed' } as const

/** The count of each tab, from a response that has them by key. Missing ones are 0. */
export const countsOf = <Tab extends string>(tabs: Readonly<Record<Tab, string>>, data: Record<string, number> | null | undefined) =>
  Object.fromEntries(Object.entries<string>(tabs).map(([tab, key]) => [tab, Number(data?.[key] ?? 0)])) as Record<Tab, number>

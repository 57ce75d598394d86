import type { CommerceType, SaleOrderCounts } from '@/api/records/orders'

/** A tab with the orders at one step. */
export interface OrderTabConfig {
  name: string
  /** How many orders or bills are at this step. Missing for completed orders. */
  badge?: { count: number }
  queryApi: 'buySaleOrderPage' | 'saleOrderDetailedPage'
  /** Whole orders, or their bills. */
  cardType: '订单' | '明细单'
  /** Shows the trucks of each order, too. */
  showDetailed: boolean
  statusField: 'buy_order_status' | 'buyer_order_status'
  statusValue: string
}

const orders = { queryApi: 'buySaleOrderPage', cardType: '订单', statusField: 'buy_order_status' } as const
const bills = { queryApi: 'saleOrderDetailedPage', cardType: '明细单', statusField: 'buyer_order_status' } as const

const steps: readonly (Pick<OrderTabConfig, 'name' | 'queryApi' | 'cardType' | 'statusField'> & { count?: keyof SaleOrderCounts })[] = [
  { name: '备货中', ...orders, count: 'onStock' },
  { name: '待付款', ...bills, count: 'toPaid' },
  { name: '待发货', ...bills, count: 'waitSend' },
  { name: '待收货', ...bills, count: 'waitCollect' },
  { name: '待评价', ...bills, count: 'waitEvaluate' },
  { name: '已完成', ...orders },
]

/** Map reports have no tabs for these steps: they need no preparation, and are usually paid as soon as they are ordered. */
const coalOnly = ['备货中', '待付款']

export const orderTabs = (commerceType: CommerceType, counts: SaleOrderCounts = {}): OrderTabConfig[] => steps
  .filter(({ name }) => commerceType !== '地图' || !coalOnly.includes(name))
  .map(({ count, ...step }) => ({
    ...step,
    badge: count && { count: counts[count] ?? 0 },
    showDetailed: step.name === '已完成',
    statusValue: step.name,
  }))

/** Links count all steps of coal orders, even if fewer tabs are shown. Returns the index among the tabs that are shown. */
export function tabIndexOf(commerceType: CommerceType, step: number): number {
  const wanted = steps[Math.min(steps.length - 1, Math.max(0, Math.trunc(step) || 0))]!
  return Math.max(0, orderTabs(commerceType).findIndex(({ name }) => name === wanted.name))
}

/** The number on each tab, by the tab's name; 0 if it has none. */
export const waiting = (tabs: readonly OrderTabConfig[]): Record<string, number> =>
  Object.fromEntries(tabs.map(({ name, badge }) => [name, badge?.count ?? 0]))

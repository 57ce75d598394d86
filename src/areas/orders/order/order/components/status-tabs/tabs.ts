import type { CommerceType, SaleOrderCounts } from '@/api/records/orders'

/** The lists of orders: one for each step that a buyer follows. */
export interface OrderTabConfig {
  name: string
  /** How many wait there; what is done isn't counted. */
  badge?: { count: number }
  queryApi: 'buySaleOrderPage' | 'saleOrderDetailedPage'
  /** Whole orders, or the bills of their lorries. */
  cardType: '订单' | '明细单'
  /** Each order with its lorries. */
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

/** Maps are paid at once and lie ready. */
const coalOnly = ['备货中', '待付款']

export const orderTabs = (commerceType: CommerceType, counts: SaleOrderCounts = {}): OrderTabConfig[] => steps
  .filter(({ name }) => commerceType !== '地图' || !coalOnly.includes(name))
  .map(({ count, ...step }) => ({
    ...step,
    badge: count && { count: counts[count] ?? 0 },
    showDetailed: step.name === '已完成',
    statusValue: step.name,
  }))

/** Addresses number the steps of coal, whatever is shown. Gives the place among the tabs that are. */
export function placeOfTab(commerceType: CommerceType, step: number): number {
  const wanted = steps[Math.min(steps.length - 1, Math.max(0, Math.trunc(step) || 0))]!
  return Math.max(0, orderTabs(commerceType).findIndex(({ name }) => name === wanted.name))
}

/** How many wait at each step, by its name. */
export const waiting = (tabs: readonly OrderTabConfig[]): Record<string, number> =>
  Object.fromEntries(tabs.map(({ name, badge }) => [name, badge?.count ?? 0]))

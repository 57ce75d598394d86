import type { DetailBill, SaleOrder } from '@/api/records/orders'

/** The states of orders and of their trucks' bills, as buyers read them. */

declare module '@/platform/events' {
  interface AppEvents {
    /** An order or a bill has changed: the order lists reload. Some community pages emit this event, too. */
    refresh: void
  }
}

/** For buyers, the statuses of one group are the same step. The first status of each group is the step's name. */
const steps: readonly (readonly string[])[] = [
  ['备货中', '待调车', '待确认'],
  ['待付款'],
  ['待发货', '待采购', '待盯装'],
  ['待收货'],
  ['待评价'],
]

export const stepOf = (status: string | null | undefined): string =>
  steps.find(step => step.includes(status ?? ''))?.[0] ?? status ?? ''

/** Map reports need no truck, no deposit and no weighbridge. */
export const isMapOrder = ({ order_type }: Pick<SaleOrder | DetailBill, 'order_type'>): boolean => order_type === 'MAP'

/** Whether the money due has been paid: the price of a map, or the deposits of all trucks assigned so far. */
export function isPaid(order: Pick<SaleOrder, 'order_type' | 'buy_order_status' | 'saleOrderDetailedList'>): boolean {
  const states = isMapOrder(order) ? [order.buy_order_status] : order.saleOrderDetailedList?.map(bill => bill.buyer_order_status) ?? []
  return states.some(state => state && state !== '已取消') && !states.includes('待付款')
}

export const isReceived = ({ buyer_order_status: status }: Pick<DetailBill, 'buyer_order_status'>): boolean => status === '待评价' || status === '已完成'

/** If the order is settled by the loaded weight, the buyer only confirms that the coal has arrived. */
export const needsReceivedWeight = (bill: Pick<DetailBill, 'order_type' | 'goods_order_settlement_type'>): boolean =>
  !isMapOrder(bill) && bill.goods_order_settlement_type !== '按实发'

/** A lone decimal point is no weight yet. */
export const isWeight = (text: string): boolean => text.trim() !== '' && Number.isFinite(Number(text))

import type { DetailBill } from '@/api/records/orders'

declare module '@/platform/events' {
  interface AppEvents {
    /** The buyer has confirmed that a truck's load has arrived. */
    'refresh-order': void
  }
}

/** The order whose bills are listed, as it is described in the link to the list. */
export type BillListQuery = Readonly<Partial<Record<'id' | 'order_type' | 'trade_type' | 'buy_order_status' | 'commerce_type', string>>>

export const isOnRoad = ({ order_status }: DetailBill): boolean => order_status === '运输中'

/** On this list, buyers can't confirm coal that a seller delivers to an enterprise, nor bulk coal from stock. */
export function canConfirmReceipt(order: BillListQuery, bill: DetailBill): boolean {
  const isFromStock = order.commerce_type === '大宗' && bill.purchase_way === '库存发货'
  const isDelivered = order.order_type === 'B2B' && order.trade_type === '一票到厂'
  const isReceived = bill.order_status === '已完成' || bill.order_status === '待评价'
  return order.buy_order_status === '待收货' && !isReceived && !isFromStock && !isDelivered
}

import { now } from '../../records'
import type { Bill, Order, Settlement, SettlementPayment } from './records'

const day = 24 * 3_600_000

/** Sellers settle an order some days after its last truck. */
export const pastSettlements = (orders: Order[], billsOf: (order: Order) => Bill[]): Settlement[] => orders.flatMap((order) => {
  const bills = billsOf(order)
  const last = Math.max(...bills.map(({ goods_receive_time }) => goods_receive_time ?? Infinity))
  return bills.length && last < now().getTime() - 7 * day
    ? [{ id: order.id + 1000, sale_order_id: order.id, bill_ids: bills.map(({ id }) => id), create_time: last + 3 * day }]
    : []
})

/** Buyers pay about a week later, sometimes a part first. */
export const pastPayments = (settlements: Settlement[], orderOf: (settlement: Settlement) => Order, dueOf: (settlement: Settlement) => number): SettlementPayment[] =>
  settlements.filter(({ create_time }) => create_time < now().getTime() - 8 * day).map((settlement) => {
    const { buyer_org, buyer_org_id } = orderOf(settlement)
    const create_time = settlement.create_time + 7 * day
    const due = dueOf(settlement)
    const yuan = create_time > now().getTime() - 4 * day ? Math.floor(due / 20_000) * 10_000 : due
    return {
      id: settlement.id + 1000,
      buyer_org,
      buyer_org_id: buyer_org_id!,
      commerce_type: '块煤',
      payment_amount: yuan,
      payment_method: settlement.id % 3 ? '微信支付' : '银行转账',
      create_time,
      parts: [{ settlement_id: settlement.id, yuan }],
    }
  })

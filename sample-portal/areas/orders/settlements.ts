import type { SaleSettlementOrder, SettlementLine } from '@/api/records/settlements'
import { timeOf } from '../../clock'
import { control } from '../../control'
import { sum, toCents } from '../../money'
import { payable, payableInMiniProgram, paymentData } from '../../payments'
import { answer, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { collection, now } from '../../records'
import { accountOf, book, bookPast, give, hasMovedMoney, take } from '../funds/accounts'
import { closingObstacles } from '../accounts/users'
import { pastPayments, pastSettlements } from './past-settlements'
import { bills, billsOf, orderOf } from './detail-bills'
import type { Bill } from './detail-bills'
import type { Settlement, SettlementPayment } from './records'
import { orders } from './sale-orders'
import type { Order } from './sale-orders'

export const settlements = collection<Settlement>('settlements', () => pastSettlements(orders.where(({ commerce_type }) => commerce_type === '块煤'), billsOf))

const payments = collection<SettlementPayment>('sale payment records', () => {
  const past = pastPayments(settlements.all(), orderOfSettlement, dueOf)
  for (const { id, create_time, parts, payment_amount, payment_method } of past)
    bookPast(`settlement payment ${id}`, timeOf(new Date(create_time)), ...moneyFor(settlements.get(parts[0]!.settlement_id)!, payment_amount, payment_method))
  return past
})
hasMovedMoney(() => payments.all())

/** Bank transfers go through the buyer's funds account, if there is one. Money from WeChat doesn't. */
const isFromAccount = ({ buyer_org_id }: Order, payment_method: string) => payment_method === '银行转账' && accountOf(buyer_org_id) !== undefined

function moneyFor(settlement: Settlement, yuan: number, payment_method: string) {
  const order = orderOfSettlement(settlement)
  return [
    ...isFromAccount(order, payment_method) ? [take(order.buyer_org_id!, yuan, `支付煤款 ${order.order_num}`)] : [],
    ...accountOf(order.seller_org_id) ? [give(order.seller_org_id, yuan, `收到煤款 ${order.order_num}`)] : [],
  ]
}

const settlementOf = (bill: Bill) => settlements.find(one => one.bill_ids.includes(bill.id))

/** The amount that is paid for. `goods_receive_amount` already follows the order's terms. */
const settledTons = (bill: Bill) => bill.goods_receive_amount ?? 0

const priceOf = (bill: Bill) => toCents(settledTons(bill), orderOf(bill).order_price)

const linesOf = (settlement: Settlement) => settlement.bill_ids.map(id => bills.get(id)!)

/** The whole sum to pay in yuan, minus the deposits. */
export const dueOf = (settlement: Settlement) => sum(linesOf(settlement), bill => priceOf(bill) - bill.platform_deposit)

const paidOf = ({ id }: Settlement) =>
  sum(payments.all().flatMap(({ parts }) => parts).filter(part => part.settlement_id === id), ({ yuan }) => yuan)

const leftToPay = (settlement: Settlement) => toCents(dueOf(settlement) - paidOf(settlement))

export function settlementStateOf(bill: Bill) {
  const settlement = settlementOf(bill)
  return {
    settle_status: settlement ? leftToPay(settlement) > 0 ? '待付款' : '已付款' : bill.goods_receive_time ? '待结算' : '',
    goods_settle_amount: bill.goods_receive_time && bill.goods_receive_amount,
  }
}

const isUnsettled = (bill: Bill) => Boolean(bill.goods_receive_time) && !settlementOf(bill) && orderOf(bill).commerce_type === '块煤'

/** Settlements are between companies, so only those of the current company are shown. */
const ordersOf = ({ company }: UserCall) => orders.where(order => company !== undefined && order.buyer_org_id === company.id)

interface Row extends SaleSettlementOrder {
  commerce_type: string
  create_time: number
}

/** One row for each seller, with everything that is still open. */
function bySeller<Item extends { create_time: number }>(items: Item[], orderOfItem: (item: Item) => Order, left: (item: Item) => number, line: (item: Item) => SettlementLine): Row[] {
  const sellers = new Map<number, Item[]>()
  for (const item of items) {
    const seller = orderOfItem(item).seller_org_id
    sellers.set(seller, [...sellers.get(seller) ?? [], item])
  }
  return [...sellers].map(([seller_org_id, own]) => {
    const { seller_org, buyer_org_id, commerce_type } = orderOfItem(own[0]!)
    return {
      id: seller_org_id,
      org_name: seller_org,
      order_price: sum(own, left),
      buyer_org_id: buyer_org_id!,
      seller_org_id,
      commerce_type,
      create_time: Math.max(...own.map(item => item.create_time)),
      sale_detailed: own.map(line),
    }
  })
}

post('/sale_settlement_order/get_buy_sale_settlement_stay_page', (call) => {
  const waiting = ordersOf(call).flatMap(billsOf).filter(isUnsettled)
  return pageOf(bySeller(waiting, orderOf, bill => priceOf(bill) - bill.platform_deposit, (bill) => {
    const { order_num, goods_name, order_price } = orderOf(bill)
    return {
      create_time: bill.goods_receive_time!,
      order_num: order_num!,
      goods_name,
      vehicle_plate_num: bill.vehicle_plate_num,
      order_price,
      goods_settle_amount: settledTons(bill),
      service_price: bill.platform_deposit,
    }
  }), call.body)
})

const unpaidOf = (call: UserCall) => {
  const own = new Set(ordersOf(call).map(({ id }) => id))
  return settlements.where(one => own.has(one.sale_order_id) && leftToPay(one) > 0)
}

const orderOfSettlement = (settlement: Settlement) => orders.get(settlement.sale_order_id)!

post('/sale_settlement_order/get_buy_sale_settlement_page', call =>
  pageOf(bySeller(unpaidOf(call), orderOfSettlement, leftToPay, settlement => ({
    create_time: settlement.create_time,
    order_num: orderOfSettlement(settlement).order_num!,
    platform_deposit: sum(linesOf(settlement), bill => bill.platform_deposit),
    settle_amount: settlement.bill_ids.length,
    trade_amount: sum(linesOf(settlement), settledTons),
    trade_actual_price: sum(linesOf(settlement), priceOf),
    paid_price: paidOf(settlement),
  })), call.body))

post('/sale_payment_records/get_sale_payment_records_page', ({ company, body }) =>
  pageOf(payments.where(one => one.buyer_org_id === company?.id), body, { show: ({ parts, ...record }) => record }))

/** Pays one settlement after the other. Returns how much of the money was still due and was taken. */
function pay(settled: Settlement[], offered: number, payment_method: string): number {
  const open = settled.filter(one => leftToPay(one) > 0)
  const yuan = toCents(Math.min(offered, sum(open, leftToPay)))
  if (!(yuan > 0))
    return 0
  const { buyer_org, buyer_org_id } = orderOfSettlement(open[0]!)
  const recharge = isFromAccount(orderOfSettlement(open[0]!), payment_method) ? [give(buyer_org_id!, offered, '银行转账充值')] : []
  const problem = book(...recharge, ...moneyFor(open[0]!, yuan, payment_method))
  if (problem)
    throw new Error(problem)
  let left = yuan
  const parts = open.map((settlement, i) => {
    const part = i === open.length - 1 ? left : Math.min(left, leftToPay(settlement))
    left = toCents(left - part)
    return { settlement_id: settlement.id, yuan: part }
  })
  payments.add({ buyer_org, buyer_org_id: buyer_org_id!, commerce_type: '块煤', payment_amount: yuan, payment_method, create_time: now().getTime(), parts })
  return yuan
}

/** The WeChat cashier: any amount up to what is open between the two companies. */
post('/sale_settlement_order/get_small_program_refund_hf', (call) => {
  const { buyer_org_id, seller_org_id, paymentAmount } = call.body
  if (String(buyer_org_id) !== String(call.company?.id))
    return refuse('只能支付当前企业的结算单')
  const open = unpaidOf(call).filter(one => String(orderOfSettlement(one).seller_org_id) === String(seller_org_id))
  const due = sum(open, leftToPay)
  const yuan = toCents(Number(paymentAmount))
  if (!(yuan >= 0.01))
    return refuse('请输入正确的金额')
  return yuan > due
    ? refuse(due ? `付款金额不能大于待支付的￥${due}` : '没有待支付的结算单')
    : answer(paymentData('煤款结算', open.map(({ id }) => id).join(','), yuan))
})

payable('煤款结算', (ids, yuan) => pay(String(ids).split(',').map(id => settlements.get(id)!), yuan, '微信支付'))

payableInMiniProgram('/subPackages/mine-package/cashier-desk-wx/cashier-desk-wx', (query) => {
  const open = settlements.where(one => leftToPay(one) > 0 && ['buyer_org_id', 'seller_org_id'].every(side =>
    String(orderOfSettlement(one)[side as 'seller_org_id']) === query.get(side)))
  pay(open, Number(query.get('price')), '微信支付')
})

const unsettledOf = (order: Order) => billsOf(order).filter(isUnsettled)

closingObstacles.set('coal to be paid', (_, own) => {
  const isTheirs = ({ buyer_org_id, seller_org_id }: Order) => own.includes(buyer_org_id) || own.includes(seller_org_id)
  const isDue = orders.where(isTheirs).some(order => unsettledOf(order).length > 0) || settlements.where(one => isTheirs(orderOfSettlement(one))).some(one => leftToPay(one) > 0)
  return isDue ? '您还有未结清的煤款，暂时不能注销' : undefined
})

control('待结算订单', {
  rows: () => orders.where(order => unsettledOf(order).length > 0),
  title: order => `${order.order_num} ${order.buyer_org}`,
  state: order => `${unsettledOf(order).length}车待结算`,
  actions: {
    生成结算单: { run: order => settlements.add({ sale_order_id: order.id, bill_ids: unsettledOf(order).map(({ id }) => id), create_time: now().getTime() }) },
  },
})

control('结算单', {
  rows: () => settlements.all(),
  title: one => `${orderOfSettlement(one).order_num} ${orderOfSettlement(one).buyer_org}`,
  state: one => leftToPay(one) > 0 ? `待支付￥${leftToPay(one)}` : '已付清',
  actions: {
    银行转账到账: {
      when: one => leftToPay(one) > 0,
      question: '到账金额（元），留空为全部',
      run: (one, text) => pay([one], Number(text) || leftToPay(one), '银行转账'),
    },
  },
})

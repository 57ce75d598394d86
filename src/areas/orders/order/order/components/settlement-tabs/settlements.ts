import type { SettlementLine } from '@/api/records/settlements'
import type { DetailRow } from '@/blocks/records/detail-rows/detail-rows'
import { sumText } from '@/utils/format-money'
import { preciseDecimal } from '@/utils/money'

declare module '@/platform/events' {
  interface AppEvents {
    /** A payment for a settlement has arrived. */
    'uncleared-list-refresh': void
  }
}

/** One line of a settlement, as it is shown. */
export interface LineText {
  title: string
  facts: DetailRow[]
  total: { label: string; yuan: string }
}

/** Missing values count as 0. */
const exact = (value: unknown) => preciseDecimal(Number(value) || 0)

/** A truck that was delivered and is still to be settled. */
export const describeUnsettled = (line: SettlementLine): LineText => ({
  title: line.goods_name ?? '',
  facts: [
    { label: '订单号：', text: line.order_num, long: true },
    { label: '车牌号：', text: line.vehicle_plate_num },
    { label: '结算重量：', text: `${line.goods_settle_amount ?? 0}吨` },
    { label: '结算单价：', text: `¥${line.order_price ?? 0}` },
    { label: '定金金额：', text: sumText(line.service_price ?? 0) },
  ],
  total: {
    label: '待结算金额：',
    yuan: exact(line.goods_settle_amount).times(exact(line.order_price)).minus(exact(line.service_price)).toFixed(2),
  },
})

/** The trucks of one order, settled and not yet paid in full. The first line has the number 0. */
export const describeUnpaid = (line: SettlementLine, index: number): LineText => ({
  title: `结算单${index}`,
  facts: [
    { label: '订单号：', text: line.order_num, long: true },
    { label: '结算车数：', text: `${line.settle_amount ?? 0}车` },
    { label: '结算重量：', text: `${line.trade_amount ?? 0}吨` },
    { label: '结算金额：', text: sumText(line.trade_actual_price ?? 0) },
    ...Number(line.platform_deposit) ? [{ label: '已付定金：', text: sumText(line.platform_deposit) }] : [],
  ],
  total: { label: '已支付：', yuan: exact(line.paid_price).plus(exact(line.platform_deposit)).round(2).toString() },
})

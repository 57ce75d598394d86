import type { DetailBill } from '@/api/records/orders'
import { preciseDecimal } from '@/utils/money'
import { splitList } from '@/utils/text'
import { formatTimeByMode } from '@/utils/time'
import type { DetailRow, Value } from '@/blocks/records/detail-rows/detail-rows'
import { detailRow, sumRow } from '@/blocks/records/detail-rows/detail-rows'
import { isMissing, numberOrZero } from '@/utils/numbers'

/** What the page of one truck's bill shows. */

const none = '—'

/** The price of the settled tons after any reduction, in yuan. Undefined while weight or price are unknown. */
export function settlementAmount({ goods_settle_amount: tons, order_price: price, settlement_reduce_price: reduction }: DetailBill): string | undefined {
  if (isMissing(tons) || isMissing(price))
    return undefined
  if (!Number(tons) || !Number(price))
    return '0'
  return preciseDecimal(tons).times(price).minus(reduction || 0).round(2).toString()
}

/** The amount at the top of the page. Until the bill is paid, the deposit is deducted, since it was paid before. */
export function headAmount(bill: DetailBill): string | undefined {
  const amount = settlementAmount(bill)
  const isOpen = ['待结算', '待付款'].includes(bill.settle_status ?? '')
  return Number(amount) && isOpen ? preciseDecimal(amount!).minus(bill.platform_deposit || 0).toString() : amount
}

// ---- Rows

export const goodsRows = (bill: DetailBill): DetailRow[] => [
  detailRow('优惠：', numberOrZero(bill.goods_discount_price) || '', { unit: '元/吨', none }),
  detailRow('供应商：', bill.supplier_name, { none }),
  detailRow('生产洗选厂家：', bill.mine_factory_name, { none }),
]

export const orderRows = (bill: DetailBill): DetailRow[] => [
  detailRow('订单号', bill.order_num, { none: '' }),
  detailRow('客户名称', bill.buyer_org, { none: '' }),
  detailRow('业务负责人', bill.sales_persons_json, { none }),
]

export const documentRows = ({ transportTrafficOrder, inspectionOrder }: DetailBill): DetailRow[] => [
  detailRow('运单号', transportTrafficOrder?.traffic_order_num, { none }),
  detailRow('盯装单号', inspectionOrder?.inspection_num, { none }),
]

export const settlementRows = (bill: DetailBill): DetailRow[] => [
  detailRow('加工方式', bill.screening_type, { none }),
  detailRow('结算方式', bill.goods_order_settlement_type, { none }),
  detailRow('付款方式', bill.pay_type, { none }),
  detailRow('运单状态', bill.traffic_status, { none }),
  sumRow('补运费', bill.transportTrafficOrder?.fill_transport_price, none),
  detailRow('结算状态', bill.settle_status, { none }),
  detailRow('结算重量', bill.goods_settle_amount, { unit: '吨', none }),
  { ...sumRow('结算金额', settlementAmount(bill), none), main: true },
]

// ---- Loading and unloading: coal that the platform sells itself is weighed by its own inspectors

export interface Weighing {
  rows: DetailRow[]
  /** Media paths. */
  tickets: string[]
}

const weighingRows = (place: '装货' | '卸货', tons: Value, time: Value): DetailRow[] => {
  const weighedAt = formatTimeByMode(time)
  return [
    { ...detailRow(`${place}重量`, tons || '', { unit: '吨', none }), main: true },
    { label: `${place}时间`, text: weighedAt, copy: time ? weighedAt : undefined },
  ]
}

/** For bulk coal, the loaded weight is in the bill, even if the platform sells the coal. */
export function loadingOf(bill: DetailBill): Weighing & { videos: string[] } {
  const { inspectionOrder } = bill
  const source = bill.self_business && bill.commerce_type !== '大宗' ? inspectionOrder : bill
  return {
    rows: weighingRows('装货', source?.goods_deliver_amount, source?.goods_deliver_time),
    tickets: splitList(bill.goods_deliver_pound_image_uri || inspectionOrder?.goods_deliver_pound_image_uri),
    videos: splitList(inspectionOrder?.goods_deliver_video_uri),
  }
}

export function unloadingOf(bill: DetailBill): Weighing {
  const source = bill.self_business ? bill.inspectionOrder : bill
  return {
    rows: weighingRows('卸货', source?.goods_receive_amount, source?.goods_receive_time),
    tickets: splitList(source?.goods_receive_pound_image_uri),
  }
}

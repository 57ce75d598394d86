import type { DetailBill } from '@/api/records/orders'
import type { DetailRow } from '@/blocks/records/detail-rows/detail-rows'
import { detailRow, priceRow } from '@/blocks/records/detail-rows/detail-rows'

/** The facts by which a buyer recognizes a delivery, such as the truck for coal, or the receiver for a map report. */
export function factsOf(bill: DetailBill): DetailRow[] {
  if (bill.order_type !== 'MAP') {
    return [
      priceRow('优惠', bill.goods_discount_price),
      priceRow('成交单价', bill.order_price),
      { ...detailRow('供应商', bill.supplier_name), long: true },
      detailRow('业务负责人', bill.sales_persons_json),
      detailRow('车牌号', bill.vehicle_plate_num),
      detailRow('付款方式', bill.pay_type),
    ]
  }
  if (!bill.goods?.physical_virtual)
    return [detailRow('微信手机号', bill.receive_phone)]
  return [
    detailRow('收货人', bill.receive_person),
    detailRow('手机号', bill.receive_phone),
    { ...detailRow('收货地址', bill.receive_address), long: true },
    ...bill.transport_id ? [{ ...detailRow('快递单号', bill.transport_id), copyable: true }] : [],
  ]
}

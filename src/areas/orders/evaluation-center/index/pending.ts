import type { DetailBill } from '@/api/records/orders'
import type { Fact } from '@/blocks/records/fact-list/facts'
import { known } from '@/utils/text'

const fact = (label: string, value: unknown, more: Partial<Fact> = {}): Fact => ({ label, value: String(value || '-'), ...more })

/** What a buyer knows a delivery by: the lorry of coal, the receiver of a map. */
export function factsOf(bill: DetailBill): Fact[] {
  if (bill.order_type !== 'MAP') {
    return [
      fact('优惠', known`¥${bill.goods_discount_price}/吨`),
      fact('成交单价', known`¥${bill.order_price}/吨`),
      fact('供应商', bill.supplier_name, { long: true }),
      fact('业务负责人', bill.sales_persons_json),
      fact('车牌号', bill.vehicle_plate_num),
      fact('付款方式', bill.pay_type),
    ]
  }
  if (!bill.goods?.physical_virtual)
    return [fact('微信手机号', bill.receive_phone)]
  return [
    fact('收货人', bill.receive_person),
    fact('手机号', bill.receive_phone),
    fact('收货地址', bill.receive_address, { long: true }),
    ...bill.transport_id ? [fact('快递单号', bill.transport_id, { copies: true })] : [],
  ]
}

import type { TransportOrder } from '@/api/records/trucking'

export interface RequestFact {
  label: string
  text: string
  /** A number to call. */
  isPhone?: boolean
}

const facts: [label: string, field: keyof TransportOrder, isPhone?: true][] = [
  ['装货地', 'start_address_details'],
  ['卸货地', 'end_address_details'],
  ['发货人名称', 'seller_org_name'],
  ['发货人电话', 'seller_org_phone', true],
  ['收货人名称', 'buyer_org_name'],
  ['收货人电话', 'buyer_org_phone', true],
  ['商品名称', 'goods_name'],
  ['装车费（元）', 'load_price'],
  ['卸车费（元）', 'unload_price'],
  ['装卸排队情况', 'load_unload'],
  ['运费结算方式', 'settlement_type'],
  ['运费结算时间', 'settlement_time'],
  ['货损让', 'allowable_loss'],
  ['共需车辆', 'require_vehicle_num'],
  ['运价（元/吨）', 'transport_price'],
]

/** The known details of a request. Only empty ones are left out, not 0. */
export const factsOf = (order: TransportOrder, isCancelled: boolean): RequestFact[] =>
  [...facts, ...isCancelled ? [['取消原因', 'cancel_reason'] as typeof facts[number]] : []]
    .filter(([, field]) => ![undefined, null, ''].includes(order[field] as string))
    .map(([label, field, isPhone]) => ({ label, text: String(order[field]), isPhone }))

/** How many trucks are needed, how many have accepted and, while the request is open, how many are missing. */
export function countsOf({ require_vehicle_num: wanted = 0, remain_vehicle_num: open = 0 }: TransportOrder, isOver: boolean) {
  const counts = [{ label: '共需车辆', count: wanted }, { label: '已抢车辆', count: wanted - open }, { label: '待抢车辆', count: open }]
  return isOver ? counts.slice(0, 2) : counts
}

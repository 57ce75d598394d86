import type { Receipt } from '@/api/records/orders'
import { saleOrderApi } from '@/api/sale-order'
import { useChanging } from '@/composables/useChanging'
import { unwrapOkList } from '@/utils/request-guards'

/** Confirms that a lorry's load has arrived. */
export const useReceiving = () => useChanging({
  send: (receipt: Receipt) => saleOrderApi.updateInspectionReceive(receipt),
  async look({ sale_order_detailed_id: id }) {
    const [bill] = unwrapOkList(await saleOrderApi.getSaleOrderDetailedById({ id }))
    return bill?.buyer_order_status === '待评价' || bill?.buyer_order_status === '已完成'
  },
  done: '收货成功',
})

/*
 * Confirms a delivery and checks the result by reading the bill again.
 */
import type { Receipt } from '@/api/records/orders'
import { saleOrderApi } from '@/api/sale-order'
import { useChanging } from '@/composables/useChanging'
import { unwrapOkList } from '@/utils/request-guards'
import { isReceived } from '../rules/states'

/** Confirms that a delivery has arrived. */
export const useReceiving = () => useChanging({
  send: (receipt: Receipt) => saleOrderApi.updateInspectionReceive(receipt),
  // The lookup uses the bill's id, not the receipt's own id. An empty list leaves bill undefined,
  // so the check doesn't pass.
  async verify({ sale_order_detailed_id: id }) {
    const [bill] = unwrapOkList(await saleOrderApi.getSaleOrderDetailedById({ id }))
    return bill && isReceived(bill)
  },
  done: '收货成功',
})

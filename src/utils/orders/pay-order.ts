import { paymentApi } from '@/api/payment'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { pay } from '../payment'
import { unwrapOkData } from '../request-guards'

/** Pays an order that waits for its whole price. */
export const payOrder = (id: Id): Promise<void> => pay({
  matter: `order ${id}`,
  prepare: () => paymentApi.getSaleOrderPaymentInfo(id),
  async isPaid() {
    const { buy_order_status: status } = unwrapOkData(await saleOrderApi.getSaleOrderById({ id }))
    return status !== '待付款' && status !== '已取消'
  },
})

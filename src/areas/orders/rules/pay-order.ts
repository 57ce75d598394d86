import { paymentApi } from '@/api/payment'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { withMask } from '@/platform'
import type { Payment } from '@/utils/payment'
import { pay } from '@/utils/payment'
import { unwrapOkData } from '@/utils/request-guards'

export const orderPayment = (id: Id): Payment => ({
  matter: `order ${id}`,
  prepare: () => paymentApi.getSaleOrderPaymentInfo(id),
  async isPaid() {
    const { buy_order_status: status } = unwrapOkData(await saleOrderApi.getSaleOrderById({ id }))
    return status !== '待付款' && status !== '已取消'
  },
})

/** Pays an order that waits for its whole price. */
export function payOrder(id: Id): Promise<void> {
  const payment = orderPayment(id)
  return pay({ ...payment, prepare: () => withMask('支付中', payment.prepare) })
}

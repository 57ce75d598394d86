import { paymentApi } from '@/api/payment'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { withMask } from '@/platform'
import type { Payment } from '@/utils/payment'
import { pay } from '@/utils/payment'
import { unwrapOkData } from '@/utils/request-guards'
import { isPaid } from './states'

export const orderPayment = (id: Id): Payment => ({
  matter: `order ${id}`,
  prepare: () => paymentApi.getSaleOrderPaymentInfo(id),
  isPaid: async () => isPaid(unwrapOkData(await saleOrderApi.getSaleOrderById({ id }))),
})

/** Pays an order that waits for its whole price. */
export function payOrder(id: Id): Promise<void> {
  const payment = orderPayment(id)
  return pay({ ...payment, prepare: () => withMask('支付中', payment.prepare) })
}

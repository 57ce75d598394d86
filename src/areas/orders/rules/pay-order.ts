import { paymentApi } from '@/api/payment'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { withMask } from '@/platform'
import type { Payment } from '@/utils/payment'
import { pay } from '@/utils/payment'
import { unwrapOkData } from '@/utils/request-guards'
import { isPaid } from './states'

const readOrder = async (id: Id) => unwrapOkData(await saleOrderApi.getSaleOrderById({ id }))

export const orderPayment = (id: Id): Payment => ({
  matter: `order ${id}`,
  prepare: () => paymentApi.getSaleOrderPaymentInfo(id),
  isPaid: async () => isPaid(await readOrder(id)),
  isCancelled: async () => (await readOrder(id)).buy_order_status === '已取消',
})

/** Pays what is due for an order: the price of a map report, or the deposits of its trucks. */
export async function payOrder(id: Id): Promise<void> {
  const payment = orderPayment(id)
  await pay({ ...payment, prepare: () => withMask('支付中', payment.prepare) })
}

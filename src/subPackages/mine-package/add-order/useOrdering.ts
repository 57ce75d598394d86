import { goodsApi } from '@/api/goods'
import { paymentApi } from '@/api/payment'
import type { NewSaleOrder } from '@/api/records/orders'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { phone, toast, usePage, withMask } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

/** Both ways end on the goods' page, from which the buyer came. After a refusal or a failure the order page stays as it is. */
export function useOrdering() {
  const page = usePage()

  /** Ordered now and paid once the seller has confirmed. */
  async function order(wish: NewSaleOrder, activityId: Id): Promise<void> {
    const answer = await withMask('提交中', () => saleOrderApi.addSaleOrder(wish)).catch(() => undefined)
    if (!answer)
      return
    const tell = () => toast(answer.msg, { mask: true })
    tell()
    if (!answer.ok)
      return
    // If only the activity's count fails, the buyer must not take it for the order.
    goodsApi.updatePurchaseAmount({ id: activityId, purchase_amount: wish.buy_number_cars }).catch(tell)
    await leaveOrGoHome(page, 1500)
  }

  /** Stands and waits for its money: as long as nothing else is wished, a new tap pays it. */
  let unpaid: { wish: string; id: Id } | undefined

  async function findPayment(wish: NewSaleOrder) {
    const text = JSON.stringify(wish)
    if (unpaid?.wish !== text) {
      const placed = await saleOrderApi.addSkuOrder(wish)
      if (!placed.ok)
        return placed
      unpaid = { wish: text, id: placed.data.id }
    }
    return paymentApi.getSaleOrderPaymentInfo(unpaid.id)
  }

  /** Ordered and paid at once. */
  async function buy(wish: NewSaleOrder): Promise<void> {
    const payment = await withMask('提交中', () => findPayment(wish)).catch(() => undefined)
    if (!payment)
      return
    if (!payment.ok)
      return toast(payment.msg, { mask: true })
    if (await phone.wechat?.pay(payment.data) !== 'done')
      return toast('支付失败')
    toast('下单成功')
    await leaveOrGoHome(page, 1500)
  }

  return { order, buy }
}

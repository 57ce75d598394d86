import { goodsApi } from '@/api/goods'
import { newestFirst } from '@/api/query'
import type { NewSaleOrder, SaleOrder } from '@/api/records/orders'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { useCreating } from '@/composables/useCreating'
import { refetchUserIfRefused, userId } from '@/composables/useUser'
import { abortIfPageLeft, ask, HandledError, toast, usePage, withMask } from '@/platform'
import { preciseDecimal } from '@/utils/money'
import { leaveOrGoHome } from '@/utils/navigation'
import { payOrder } from '../rules/pay-order'
import { pageRows } from '@/utils/page-rows'
import { unwrapOkData } from '@/utils/request-guards'

/**
 * The buyer's latest orders, to be compared with the one that was sent. The fields that the back end stores differently are left
 * out: the address, the price (stored before the group discount) and the picture.
 */
const readNewestOrders = async () => (await pageRows(saleOrderApi.getBuySaleOrderPage({
  page: 1,
  size: 10,
  param: [{ field: 'buyer_user_id', value: userId() }],
  sort: newestFirst,
}))).map(({ receive_address, goods_price, goods_pic_url, ...order }) => order)

const askForAnother = ({ goods_name, buy_number_cars }: Pick<SaleOrder, 'goods_name' | 'buy_number_cars'>) => `您上次提交的订单已下单成功：\n${goods_name} ×${buy_number_cars}\n还要再下一单吗？`

/**
 * After success, both functions close the order page. After a refusal or a failure, it stays open.
 */
export function useOrdering() {
  const page = usePage()

  const place = useCreating({
    send: (payload: NewSaleOrder) => refetchUserIfRefused(saleOrderApi.addSaleOrder(payload)),
    newest: readNewestOrders,
    done: '下单成功，请等待商家确认',
    again: askForAnother,
    keepAs: 'order',
  })
  const placeMap = useCreating({
    send: (payload: NewSaleOrder) => refetchUserIfRefused(saleOrderApi.addSkuOrder(payload)),
    newest: readNewestOrders,
    again: askForAnother,
    keepAs: 'map order',
  })

  /** Places an order that is paid after the seller has confirmed it. */
  async function order(payload: NewSaleOrder, activityId: Id): Promise<void> {
    const answer = await place(payload)
    const showMessage = () => toast(answer.msg, { mask: answer.ok && 1500 })
    showMessage()
    if (!answer.ok)
      return
    // An error here would look like a failed order, so the success message is shown again instead.
    goodsApi.updatePurchaseAmount({ id: activityId, purchase_amount: payload.buy_number_cars }).catch(showMessage)
    await leaveOrGoHome(page, 1500)
  }

  /** An order that was placed but not paid. Submitting the same order again pays this one instead of placing another. */
  let unpaid: { payload: string; coupon?: Id; id: Id } | undefined

  /**
   * The unpaid order, if it is the same as the one submitted now. If its amount differs because the buyer has chosen another
   * coupon, a new order is placed instead. If it differs for another reason, such as an expired coupon, the buyer is asked first.
   */
  async function findUnpaid(payload: string, coupon: Id | undefined, yuan: number) {
    if (unpaid?.payload !== payload)
      return undefined
    const { order_price, buy_number_cars, coupon_discount_amount } = unwrapOkData(await abortIfPageLeft(withMask('加载中', () => saleOrderApi.getSaleOrderById({ id: unpaid!.id }))))
    const due = preciseDecimal(order_price ?? 0).times(buy_number_cars ?? 1).minus(coupon_discount_amount ?? 0).toNumber()
    if (due === yuan)
      return unpaid
    if (coupon && coupon !== unpaid.coupon)
      return undefined
    if (await ask({ text: `订单金额已变为￥${due}，是否继续支付？`, yes: '继续支付', no: '暂不支付' }) !== 'yes')
      throw new HandledError('暂不支付')
    return unpaid
  }

  /** Places an order and pays it at once. `yuan` is the amount shown on the page. */
  async function buy({ coupon_id, ...payload }: NewSaleOrder, yuan: number): Promise<void> {
    const text = JSON.stringify(payload)
    unpaid = await findUnpaid(text, coupon_id, yuan)
    if (!unpaid) {
      const { ok, msg } = await abortIfPageLeft(placeMap({ ...payload, coupon_id }).then((answer) => {
        // Also for buyers who have opened another page meanwhile and may come back.
        if (answer.ok)
          unpaid = { payload: text, coupon: coupon_id, id: answer.data.id }
        return answer
      }))
      if (!ok)
        return toast(msg)
    }
    await payOrder(unpaid!.id)
    toast('下单成功')
    await leaveOrGoHome(page, 1500)
  }

  return { order, buy }
}

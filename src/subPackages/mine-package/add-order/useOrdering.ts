import { goodsApi } from '@/api/goods'
import type { NewSaleOrder, SaleOrder } from '@/api/records/orders'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { useSending } from '@/composables/useSending'
import { readStored, toast, usePage } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'
import { payOrder } from '@/utils/orders/pay-order'
import { pageRows } from '@/utils/page-rows'

/** Without the address, which the back end writes in its own way. */
const readNewestOrders = async () => (await pageRows(saleOrderApi.getBuySaleOrderPage({
  page: 1,
  size: 10,
  param: [{ field: 'buyer_user_id', value: readStored('userInfo')?.id }],
  sort: [{ field: 'create_time', order: 'DESC' }],
}))).map(({ receive_address, ...order }) => order)

const askForAnother = ({ goods_name, buy_number_cars }: Pick<SaleOrder, 'goods_name' | 'buy_number_cars'>) => `您上次提交的订单已下单成功：\n${goods_name} ×${buy_number_cars}\n还要再下一单吗？`

/** Both ways end on the goods' page, from which the buyer came. After a refusal or a failure the order page stays as it is. */
export function useOrdering() {
  const page = usePage()

  const place = useSending({
    send: saleOrderApi.addSaleOrder,
    newest: readNewestOrders,
    done: '下单成功，请等待商家确认',
    again: askForAnother,
    keepAs: 'order',
  })
  const placeMap = useSending({
    send: saleOrderApi.addSkuOrder,
    newest: readNewestOrders,
    again: askForAnother,
    keepAs: 'map order',
  })

  /** Ordered now and paid once the seller has confirmed. */
  async function order(wish: NewSaleOrder, activityId: Id): Promise<void> {
    const answer = await place(wish)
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

  /** Ordered and paid at once. */
  async function buy(wish: NewSaleOrder): Promise<void> {
    const text = JSON.stringify(wish)
    if (unpaid?.wish !== text) {
      const placed = await placeMap(wish)
      if (!placed.ok)
        return toast(placed.msg, { mask: true })
      unpaid = { wish: text, id: placed.data.id }
    }
    await payOrder(unpaid.id)
    toast('下单成功')
    await leaveOrGoHome(page, 1500)
  }

  return { order, buy }
}

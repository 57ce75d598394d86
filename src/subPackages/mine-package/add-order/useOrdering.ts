import { goodsApi } from '@/api/goods'
import type { NewSaleOrder } from '@/api/records/orders'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { useSending } from '@/composables/useSending'
import { readStored, toast, usePage } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'
import { payOrder } from '@/utils/orders/pay-order'
import { pageRows } from '@/utils/page-rows'

const readNewestOrders = () => pageRows(saleOrderApi.getBuySaleOrderPage({
  page: 1,
  size: 10,
  param: [{ field: 'buyer_user_id', value: readStored('userInfo')?.id }],
  sort: [{ field: 'create_time', order: 'DESC' }],
}))

interface Wish {
  order: NewSaleOrder
  /** The buyer's orders from before, since the same may be ordered every day. Missing when they could not be read. */
  before?: Id[]
}

async function findOrder({ order, before }: Wish) {
  if (!before)
    throw new Error('Nobody knows which orders are new')
  return (await readNewestOrders()).find(({ id, goods_id, buy_number_cars }) =>
    !before.includes(id) && String(goods_id) === String(order.goods_id) && Number(buy_number_cars) === Number(order.buy_number_cars))
}

const askForAnother = ({ order }: Wish) => `您上次提交的订单已下单成功：\n${order.goods_name} ×${order.buy_number_cars}\n还要再下一单吗？`

/** Both ways end on the goods' page, from which the buyer came. After a refusal or a failure the order page stays as it is. */
export function useOrdering() {
  const page = usePage()
  const before = readNewestOrders().then(orders => orders.map(({ id }) => id), () => undefined)

  const place = useSending({
    send: ({ order }: Wish) => saleOrderApi.addSaleOrder(order),
    look: findOrder,
    done: '下单成功，请等待商家确认',
    again: askForAnother,
    keepAs: 'order',
  })
  const placeMap = useSending({
    send: ({ order }: Wish) => saleOrderApi.addSkuOrder(order),
    look: findOrder,
    again: askForAnother,
    keepAs: 'map order',
  })

  /** Ordered now and paid once the seller has confirmed. */
  async function order(wish: NewSaleOrder, activityId: Id): Promise<void> {
    const answer = await place({ order: wish, before: await before })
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
      const placed = await placeMap({ order: wish, before: await before })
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

import type { ShallowRef } from 'vue'
import { ref } from 'vue'
import { goodsApi } from '@/api/goods'
import type { GoodsItem } from '@/api/records/goods'
import type { Id } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import { readStored, toast } from '@/platform'
import { throttleCall } from '@/utils/debounce'
import { createRequestSequence } from '@/utils/request-guards'

/** Whether the user has collected the goods. */
export function useCollection(goods: Readonly<ShallowRef<GoodsItem | undefined>>) {
  const isFollowed = ref(false)
  /** The entry in the collection. */
  let followRecordId: Id | undefined

  const loads = createRequestSequence()

  async function load() {
    const userId = readStored('userInfo')?.id
    if (!goods.value || !userId)
      return
    const number = loads.next()
    const { results } = await goodsApi.selectBuyerFollowSellerGoodsPage({
      page: 1,
      size: 10,
      param: [{ field: 'goods_id', operation: '=', value: goods.value.id }, { field: 'buyer_user_id', operation: '=', value: userId }],
    })
    if (!results || !loads.current(number))
      return
    isFollowed.value = results.length > 0
    followRecordId = results[0]?.id
  }

  async function collect({ id, product_id }: GoodsItem) {
    const user = readStored('userInfo')
    const { ok, msg } = await goodsApi.insertBuyerFollowSellerGoods({
      goods_id: id,
      buyer_user_id: user?.id,
      buyer_current_company_id: user?.buyerCompany?.id,
      buyer_current_company_name: user?.buyerCompany?.company_name,
      product_id,
    })
    if (msg)
      toast(msg)
    if (!ok)
      return
    isFollowed.value = true
    await load()
  }

  async function uncollect() {
    if (!followRecordId)
      await load()
    if (!followRecordId)
      return
    const { ok, msg } = await goodsApi.delBuyerFollowSellerGoods({ id: followRecordId })
    if (msg)
      toast(msg)
    if (!ok)
      return
    loads.invalidate()
    isFollowed.value = false
    followRecordId = undefined
  }

  const { run } = useBusy()
  /** A double tap counts once. */
  const toggle = throttleCall(() =>
    run(() => isFollowed.value ? uncollect() : collect(goods.value!)).catch(error => console.warn('The collection did not change', error)), 300)

  return { isFollowed, load, toggle }
}

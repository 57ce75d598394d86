import type { ShallowRef } from 'vue'
import { ref } from 'vue'
import { goodsApi } from '@/api/goods'
import type { GoodsFollow, GoodsItem } from '@/api/records/goods'
import type { Id } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import { useSending } from '@/composables/useSending'
import { readStored, toast } from '@/platform'
import { throttleCall } from '@/utils/debounce'
import { pageRows } from '@/utils/page-rows'
import { createRequestSequence } from '@/utils/request-guards'

/** Whether the user has collected the goods. */
export function useCollection(goods: Readonly<ShallowRef<GoodsItem | undefined>>) {
  const isFollowed = ref(false)
  /** The entry in the collection. */
  let followRecordId: Id | undefined

  const findEntry = async (): Promise<GoodsFollow | undefined> => (await pageRows(goodsApi.selectBuyerFollowSellerGoodsPage({
    page: 1,
    size: 10,
    param: [
      { field: 'goods_id', operation: '=', value: goods.value?.id },
      { field: 'buyer_user_id', operation: '=', value: readStored('userInfo')?.id },
    ],
  })))[0]

  const loads = createRequestSequence()

  async function load() {
    if (!goods.value || !readStored('userInfo')?.id)
      return
    const number = loads.next()
    const entry = await findEntry()
    if (!loads.current(number))
      return
    isFollowed.value = entry !== undefined
    followRecordId = entry?.id
  }

  const sendEntry = useSending({ send: goodsApi.insertBuyerFollowSellerGoods, look: findEntry, done: '收藏成功' })
  const sendRemoval = useSending({ send: goodsApi.delBuyerFollowSellerGoods, look: async () => !await findEntry(), done: '已取消收藏' })

  async function collect({ id, product_id }: GoodsItem) {
    const user = readStored('userInfo')
    const { ok, msg } = await sendEntry({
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
    // The entry is looked up when it is taken out again: until then the button waits for nothing.
    loads.invalidate()
    isFollowed.value = true
  }

  async function uncollect() {
    if (!followRecordId)
      await load()
    if (!followRecordId)
      return
    const { ok, msg } = await sendRemoval({ id: followRecordId })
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
  const toggle = throttleCall(() => run(() => isFollowed.value ? uncollect() : collect(goods.value!)), 300)

  return { isFollowed, load, toggle }
}

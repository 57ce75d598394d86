import type { ShallowRef } from 'vue'
import { ref } from 'vue'
import type { GoodsItem } from '@/api/records/goods'
import { findGoodsMark, useGoodsMark } from '@/composables/useGoodsMark'
import { readStored, toast } from '@/platform'
import { createRequestSequence } from '@/utils/request-guards'

/** Whether the user has collected the goods. */
export function useCollection(goods: Readonly<ShallowRef<GoodsItem | undefined>>) {
  const isFollowed = ref(false)
  const loads = createRequestSequence()

  async function load() {
    if (!goods.value || !readStored('userInfo')?.id)
      return
    const number = loads.next()
    const entry = await findGoodsMark(goods.value.id)
    if (loads.current(number))
      isFollowed.value = entry !== undefined
  }

  const setMark = useGoodsMark()

  async function toggle() {
    const wanted = !isFollowed.value
    const { ok, msg } = await setMark(goods.value!, wanted)
    if (msg)
      toast(msg)
    if (!ok)
      return
    loads.invalidate()
    isFollowed.value = wanted
  }

  return { isFollowed, load, toggle }
}

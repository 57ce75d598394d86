import type { ShallowRef } from 'vue'
import type { GoodsItem } from '@/api/records/goods'
import { findGoodsMark, useGoodsMark } from '@/composables/useGoodsMark'
import { useLatest } from '@/composables/useLatest'
import { readStored, toast } from '@/platform'

/** Whether the user has collected the goods. */
export function useCollection(goods: Readonly<ShallowRef<GoodsItem | undefined>>) {
  const { value: isFollowed, load: ask, set } = useLatest<boolean>()

  async function load() {
    const id = readStored('userInfo')?.id && goods.value?.id
    if (id)
      await ask(async () => await findGoodsMark(id) !== undefined)
  }

  const setMark = useGoodsMark()

  async function toggle() {
    const wanted = !isFollowed.value
    const { ok, msg } = await setMark(goods.value!, wanted)
    if (msg)
      toast(msg)
    if (ok)
      set(wanted)
  }

  return { isFollowed, load, toggle }
}

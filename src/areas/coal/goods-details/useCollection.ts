import type { ShallowRef } from 'vue'
import type { GoodsItem } from '@/api/records/goods'
import { findGoodsFavorite, useGoodsFavorite } from '@/composables/useGoodsFavorite'
import { useLatest } from '@/composables/useLatest'
import { userId } from '@/composables/useUser'
import { toast } from '@/platform'

/** Whether the goods are among the user's favourites, and how to change that. */
export function useCollection(goods: Readonly<ShallowRef<GoodsItem | undefined>>) {
  const { value: isFollowed, load: ask, set } = useLatest<boolean>()

  async function load() {
    const id = userId() && goods.value?.id
    if (id)
      await ask(async () => await findGoodsFavorite(id) !== undefined)
  }

  const setFavorite = useGoodsFavorite()

  async function toggle() {
    const { msg } = await setFavorite(goods.value!, !isFollowed.value, set)
    toast(msg)
  }

  return { isFollowed, load, toggle }
}

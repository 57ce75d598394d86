import { reactive } from 'vue'
import { analystApi } from '@/api/analyst'
import type { Analyst } from '@/api/records/analysts'
import type { Id } from '@/api/types'
import { useRemoteToggle } from '@/composables/useRemoteToggle'
import { toast, withLoadingBar } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'

export const useAnalystFollow = () => useRemoteToggle<Pick<Analyst, 'id'>>({
  on: analystApi.getCollectAnalyst,
  off: analystApi.getCancelAnalyst,
  isOn: async ({ id }) => Boolean(unwrapOkData(await analystApi.getAnalystById({ id })).give_id),
  texts: ['关注成功', '已取消关注'],
})

/** Loads an analyst for `useFollowing`. */
export async function readAnalyst(id: Id) {
  const answer = await analystApi.getAnalystById({ id })
  return { ...answer, data: answer.data && reactive(answer.data) }
}

/** Returns a function that follows or unfollows an analyst. On success it calls `followed`, so that the page can reload. */
export function useFollowing(followed = () => {}) {
  const setFollow = useAnalystFollow()
  return async (analyst: Analyst) => {
    const { id, give_id } = analyst
    const { ok, msg } = await withLoadingBar(setFollow({ id }, !give_id))
    if (!ok)
      return toast(msg)
    analyst.give_id = give_id ? '' : id // the button shows the result even if the page doesn't reload
    followed()
  }
}

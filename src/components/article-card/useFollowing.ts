import { analystApi } from '@/api/analyst'
import type { Analyst } from '@/api/records/analysts'
import { useRemoteToggle } from '@/composables/useRemoteToggle'
import { toast, withLoadingBar } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'

export const useAnalystFollow = () => useRemoteToggle<Pick<Analyst, 'id'>>({
  on: analystApi.getCollectAnalyst,
  off: analystApi.getCancelAnalyst,
  isOn: async ({ id }) => Boolean(unwrapOkData(await analystApi.getAnalystById({ id })).give_id),
  texts: ['关注成功', '已取消关注'],
})

/** Follows or unfollows an analyst. On success it calls `followed`, so that the page can reload. */
export function useFollowing(followed = () => {}) {
  const setFollow = useAnalystFollow()
  return async ({ id, give_id }: Analyst) => {
    const { ok, msg } = await withLoadingBar(setFollow({ id }, !give_id))
    ok ? followed() : toast(msg)
  }
}

import { analystApi } from '@/api/analyst'
import type { Analyst } from '@/api/records/analysts'
import { useMark } from '@/composables/useMark'
import { showReading, toast } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'

export const useAnalystFollow = () => useMark<Pick<Analyst, 'id'>>({
  on: analystApi.getCollectAnalyst,
  off: analystApi.getCancelAnalyst,
  isOn: async ({ id }) => Boolean(unwrapOkData(await analystApi.getAnalystById({ id })).give_id),
  texts: ['关注成功', '已取消关注'],
})

/** Follows an analyst, or ends it, and then reads again what is shown. */
export function useFollowing(read: () => unknown) {
  const setFollow = useAnalystFollow()
  return async ({ id, give_id }: Analyst) => {
    const { ok, msg } = await showReading(setFollow({ id }, !give_id))
    await (ok ? read() : toast(msg))
  }
}

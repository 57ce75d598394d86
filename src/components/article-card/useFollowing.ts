import { analystApi } from '@/api/analyst'
import type { Analyst } from '@/api/records/analysts'
import { useBusy } from '@/composables/useBusy'

/** Follows an analyst, or ends it, and then reads again what is shown. */
export function useFollowing(read: () => unknown) {
  const { run } = useBusy()
  return ({ id, give_id }: Analyst) => run(async () => {
    const { ok } = await (give_id ? analystApi.getCancelAnalyst : analystApi.getCollectAnalyst)({ id })
    if (ok)
      await read()
  })
}

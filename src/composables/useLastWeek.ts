import type { ShallowRef } from 'vue'
import { shallowRef } from 'vue'
import { whenOutdated } from '@/platform'
import { formatDateByPattern } from '@/utils/time'

const dayBack = (days: number) => formatDateByPattern(new Date(Date.now() - days * 86_400_000), 'YYYY-MM-DD')
const lastWeek = () => ({ start: dayBack(6), end: dayBack(0) })

/** The last seven days, updated when the page is shown again on another day. A period that the user has chosen stays. */
export function useLastWeek(): ShallowRef<{ start: string; end: string }> {
  let offered = lastWeek()
  const range = shallowRef(offered)
  whenOutdated(() => {
    if (range.value === offered && offered.end !== dayBack(0))
      range.value = offered = lastWeek()
  })
  return range
}

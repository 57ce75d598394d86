import { computed, shallowRef } from 'vue'
import type { ChartRecord } from '@/utils/chart-data'
import { hasChartData } from '@/utils/chart-data'
import type { Found } from '@/utils/request-guards'
import { findFirstWithData } from '@/utils/request-guards'
import { useChart } from '../components/useChart'

/** A chart with a choice: until the user has chosen, the first choice that has data opens, and stays. */
export function useFirstWithData<Choice>(choices: readonly [Choice, ...Choice[]], read: (choice: Choice) => Promise<ChartRecord>) {
  const wished = shallowRef<readonly [Choice, ...Choice[]]>(choices)
  const hasData = (chart: ChartRecord) => hasChartData(chart, true)
  let shown: Choice | undefined
  const { content: found, ...chart } = useChart<Found<Choice, ChartRecord>>(async (signal) => {
    const found = await findFirstWithData(shown === undefined ? wished.value : [shown], read, hasData, signal)
    if (!signal.aborted)
      shown = found?.candidate
    return found
  }, ({ data }) => hasData(data), { of: wished })
  const chosen = computed((): Choice => found.value?.candidate ?? wished.value[0])
  return {
    ...chart,
    content: computed(() => found.value?.data),
    chosen,
    choose(choice: Choice) {
      shown = choice
      wished.value = [choice]
    },
  }
}

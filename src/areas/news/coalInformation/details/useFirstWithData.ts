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
  const { content: found, ...chart } = useChart<Found<Choice, ChartRecord>>(
    (signal): Promise<Found<Choice, ChartRecord> | undefined> => findFirstWithData(found.value ? [chosen.value] : wished.value, read, hasData, signal),
    ({ data }) => hasData(data),
    { of: wished },
  )
  const chosen = computed((): Choice => found.value?.candidate ?? wished.value[0])
  return {
    ...chart,
    content: computed(() => found.value?.data),
    chosen,
    choose: (choice: Choice) => void (wished.value = [choice]),
  }
}

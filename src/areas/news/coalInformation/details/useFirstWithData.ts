import { shallowRef } from 'vue'
import type { ChartRecord } from '@/utils/chart-data'
import { hasChartData } from '@/utils/chart-data'
import { findFirstWithData } from '@/utils/request-guards'
import { useChart } from '../components/useChart'

/** A chart with a choice: until the user has chosen or one was shown, the first choice that has data opens. */
export function useFirstWithData<Choice>(choices: readonly [Choice, ...Choice[]], read: (choice: Choice) => Promise<ChartRecord>) {
  const chosen = shallowRef(choices[0])
  let isSettled = false

  const chart = useChart(async (isLatest) => {
    const found = await findFirstWithData(isSettled ? [chosen.value] : choices, read, data => hasChartData(data, true), isLatest)
    if (found && isLatest()) {
      chosen.value = found.candidate
      isSettled = true
    }
    return found?.data
  }, data => hasChartData(data, true))

  return {
    ...chart,
    chosen,
    choose(choice: Choice) {
      chosen.value = choice
      isSettled = true
      void chart.load()
    },
  }
}

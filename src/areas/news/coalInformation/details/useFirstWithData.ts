/*
 * Extends useChart with choices that are tried until one has data. `shown` remembers the choice
 * that was found or tapped, so later loads read only that one. `candidates` is what the record
 * watches, and choose() replaces it to have the new choice loaded.
 */
import { computed, shallowRef } from 'vue'
import type { ChartRecord } from '@/utils/chart-data'
import { hasChartData } from '@/utils/chart-data'
import type { Found } from '@/utils/request-guards'
import { findFirstWithData } from '@/utils/request-guards'
import { useChart } from '../components/useChart'

/** A chart with several choices. Until the user chooses, it shows the first one that has data, and keeps it when reloading. */
export function useFirstWithData<Choice>(choices: readonly [Choice, ...Choice[]], read: (choice: Choice) => Promise<ChartRecord>) {
  const candidates = shallowRef<readonly [Choice, ...Choice[]]>(choices)
  const hasData = (chart: ChartRecord) => hasChartData(chart, true)
  let shown: Choice | undefined
  const { content: found, ...chart } = useChart<Found<Choice, ChartRecord>>(async (signal) => {
    const found = await findFirstWithData(shown === undefined ? candidates.value : [shown], read, hasData, signal)
    // The late result of an aborted load must not overwrite a choice that the user has made
    // meanwhile. If nothing was found, `shown` is undefined again and the next load tries all
    // candidates.
    if (!signal.aborted)
      shown = found?.candidate
    return found
  }, ({ data }) => hasData(data), { watch: candidates })
  // As long as there is no result, the first candidate counts as chosen.
  const chosen = computed((): Choice => found.value?.candidate ?? candidates.value[0])
  return {
    ...chart,
    content: computed(() => found.value?.data),
    chosen,
    choose(choice: Choice) {
      // `shown` takes precedence over `candidates` in the load, so with the old value left here
      // the previous choice would be read again.
      shown = choice
      candidates.value = [choice]
    },
  }
}

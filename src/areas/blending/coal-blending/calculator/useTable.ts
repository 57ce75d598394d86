import { computed, reactive, ref } from 'vue'
import { toast } from '@/platform'
import type { CalculatorIndicator, SourceRow } from './means'
import { calculatorIndicators } from './means'

/** The coals as they are typed: a column for each, a row for each indicator that is shown. */
export function useTable() {
  const indicators = reactive(calculatorIndicators())
  const shown = computed(() => indicators.filter(({ shown }) => shown))
  const hidden = computed(() => indicators.filter(({ shown }) => !shown))

  let lastKey = 0
  const newColumn = () => ({ key: ++lastKey, row: {} as SourceRow })
  const columns = ref([newColumn(), newColumn()])
  const rows = computed(() => columns.value.map(({ row }) => row))

  return {
    shown,
    hidden,
    columns,
    rows,
    addColumn: () => void columns.value.push(newColumn()),
    removeColumn(index: number) {
      if (columns.value.length <= 2)
        return toast('至少保留两条数据')
      columns.value.splice(index, 1)
    },
    /** Also deletes the values that were typed for the indicator. */
    hide(indicator: CalculatorIndicator) {
      indicator.shown = false
      rows.value.forEach(row => delete row[indicator.key])
    },
  }
}

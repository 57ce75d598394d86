/*
 * Wraps useRecord for charts: the loaded value and the state of the record are reduced to one of
 * four statuses, next to the content, an error message and the function that loads again.
 */
import { computed } from 'vue'
import type { LoadRecord, RecordOptions } from '@/blocks/records/useRecord'
import { useRecord } from '@/blocks/records/useRecord'

export type ChartStatus = 'loading' | 'success' | 'empty' | 'error'

/** Loads the data of a chart, and provides its status. */
export function useChart<Content>(read: LoadRecord<Content | undefined>, hasData: (content: Content) => boolean, options?: RecordOptions) {
  const record = useRecord(read, options)
  return {
    content: computed(() => record.value),
    status: computed((): ChartStatus => {
      // A value that is present decides before the state does, so content stays visible whatever
      // the state of the record is.
      if (record.value)
        return hasData(record.value) ? 'success' : 'empty'
      // Without a value, every state other than loading and failed counts as empty.
      return ({ loading: 'loading', failed: 'error' } as const)[record.state as string] ?? 'empty'
    }),
    message: computed(() => record.reason || '数据加载失败，请稍后重试'),
    load: record.load,
  }
}

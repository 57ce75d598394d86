import { onUnmounted } from 'vue'
import { whenShown } from '@/platform'
import type { AskForRecord, LoadedRecord } from './record'
import { createRecord } from './record'

export type { LoadedRecord } from './record'

/**
 * The one record of a detail page, which `<RecordView :record>` shows. It loads at once, and again, quietly, each time
 * its page comes back into view; a form that copies the record sets `again: false`.
 */
export function useRecord<T>(ask: AskForRecord<T>, { again = true } = {}): LoadedRecord<T> {
  const record = createRecord(ask)
  void record.load()
  let isFirst = true
  whenShown(() => {
    if (again && !isFirst)
      void record.refresh()
    isFirst = false
  })
  onUnmounted(record.stop)
  return record
}

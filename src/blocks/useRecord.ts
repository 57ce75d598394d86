import { onUnmounted } from 'vue'
import { whenOutdated } from '@/platform'
import type { AskForRecord, LoadedRecord } from './record'
import { createRecord } from './record'

export type { LoadedRecord } from './record'

/**
 * The one record of a detail page, which `<RecordView :record>` shows. It loads at once, and again, quietly, when it may
 * be out of date; a form that copies the record sets `again: false`.
 */
export function useRecord<T>(ask: AskForRecord<T>, { again = true } = {}): LoadedRecord<T> {
  const record = createRecord(ask)
  void record.load()
  if (again)
    whenOutdated(() => void record.refresh())
  onUnmounted(record.stop)
  return record
}

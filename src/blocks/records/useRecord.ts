import { onUnmounted } from 'vue'
import type { ApiResponse } from '@/api/types'
import { whenOutdated } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'
import type { AskForRecord, LoadedRecord } from './record'
import { createRecord } from './record'

export type { LoadedRecord } from './record'

interface RecordOptions {
  /** False for a form that copies the record. */
  again?: boolean
  /** For a tab, a card, a list: nothing that can be gone. A refusal may be tried again, and takes away nothing; no data is an empty record, so a list needs `withRows`. */
  lasting?: boolean
}

/** The one record of a detail page, which `<RecordView :record>` shows. It loads at once, and again, quietly, when it may be out of date. */
export function useRecord<T>(ask: AskForRecord<T>, { again = true, lasting = false }: RecordOptions = {}): LoadedRecord<T> {
  const record = createRecord<T>(lasting ? async () => ({ ok: true, msg: '', data: unwrapOkData(await ask() as ApiResponse<object>) as T }) : ask)
  void record.load()
  // What hasn't come yet spoils no form: its user may have signed in meanwhile.
  whenOutdated(() => (again || record.state === 'failed') && void record.refresh())
  onUnmounted(record.stop)
  return record
}

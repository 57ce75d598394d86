import type { WatchSource } from 'vue'
import { onScopeDispose, watch } from 'vue'
import { startLoadingBar, whenOutdated } from '@/platform'
import type { LoadedRecord, LoadRecord } from './record'
import { createRecord } from './record'

export type { LoadedRecord, LoadRecord } from './record'

export interface RecordOptions {
  /** Values on which the record depends, such as the user's choices. A change loads it again; earlier responses are ignored. */
  watch?: WatchSource | WatchSource[]
  /** After such a change, the old value stays until the new one has loaded, also if that fails. */
  keepPrevious?: boolean
  /** Shows the loading bar while the record loads. Screen readers read this text. */
  mask?: string
  /** False for data that rarely change: after loading, they refresh automatically only after a login or a change of company. */
  refresh?: boolean
  /** For a record that fills in a form: once loaded, it isn't refreshed, because that could overwrite what the user has typed. */
  loadOnce?: boolean
}

/**
 * The record of a page or a component, which `<RecordView :record>` can show. It loads at once, and by default again in the
 * background when it may be out of date.
 */
export function useRecord<T>(ask: LoadRecord<T>, { watch: sources, keepPrevious = false, mask, refresh = true, loadOnce = false }: RecordOptions = {}): LoadedRecord<T> {
  const record = createRecord(ask)
  void record.load()
  if (mask)
    watch(() => record.isFetching, (isFetching, _, onCleanup) => isFetching && onCleanup(startLoadingBar(mask)), { immediate: true })
  if (sources)
    watch(sources, () => void record.choose(keepPrevious))
  whenOutdated(({ accountChanged, changedHere }) => {
    if (loadOnce)
      return record.value === undefined && void record.load() // a request that is still pending may have been sent before the login
    if (!refresh && !accountChanged && record.state !== 'failed')
      return
    const reading = record.refresh()
    if (changedHere)
      reading.catch(() => {}) // a message now would look as if the user's own action had failed
  })
  onScopeDispose(record.stop)
  return record
}

import type { WatchSource } from 'vue'
import { onScopeDispose, watch } from 'vue'
import { startLoadingBar, whenOutdated } from '@/platform'
import type { AskForRecord, LoadedRecord } from './record'
import { createRecord } from './record'

export type { AskForRecord, LoadedRecord } from './record'

export interface RecordOptions {
  /** What the user can choose, as far as the answer depends on it. After another choice only its own answer counts. */
  of?: WatchSource | WatchSource[]
  /** What was shown stays until that has come, also when it fails to. */
  stays?: boolean
  /** What the title bar says while an answer is on its way. */
  mask?: string
  /** False for what everybody sees: it is read again only after a login or a change of company. */
  again?: boolean
  /** A form is filled in with it: once it is there, it isn't read again, or what the user has typed would be lost. */
  copied?: boolean
}

/** The one record of a page, or of a part, which `<RecordView :record>` shows. It loads at once, and again, quietly, when it may be out of date. */
export function useRecord<T>(ask: AskForRecord<T>, { of, stays = false, mask, again = true, copied = false }: RecordOptions = {}): LoadedRecord<T> {
  const record = createRecord(ask)
  void record.load()
  if (mask)
    watch(() => record.isFetching, (isFetching, _, onCleanup) => isFetching && onCleanup(startLoadingBar(mask)), { immediate: true })
  if (of)
    watch(of, () => void record.choose(stays))
  whenOutdated((isOther, isOwn) => {
    if (copied)
      return record.value === undefined && void record.load() // an answer that is still on its way may be a guest's
    if (!again && !isOther && record.state !== 'failed')
      return
    const reading = record.refresh()
    if (isOwn)
      reading.catch(() => {}) // told now, it would be taken for a failure of what the user has just done
  })
  onScopeDispose(record.stop)
  return record
}

import { shallowReactive } from 'vue'
import type { ApiResponse } from '@/api/types'
import { RefusalError } from '@/platform/told'

/** Nothing in `data` means that the record is gone, a refusal says why it can't be seen. */
export type AskForRecord<T> = () => Promise<ApiResponse<T | null | undefined>>

export interface LoadedRecord<T> {
  readonly value: T | undefined
  readonly state: 'coming' | 'there' | 'failed' | 'gone'
  /** Why there is nothing to see, where the back end gave a reason. */
  readonly reason: string
  /** From the beginning: what was shown goes. */
  load(): Promise<void>
  /** What is shown stays until the new one has come, also when it doesn't come. */
  refresh(): Promise<void>
}

export function createRecord<T>(ask: AskForRecord<T>): LoadedRecord<T> & { stop(): void } {
  let asked = 0
  let shown = 0

  /** An answer counts unless one to a later question is shown already. */
  async function read() {
    if (shown === Infinity)
      return
    const own = ++asked
    try {
      const { ok, msg, data } = await ask()
      if (own < shown)
        return
      shown = own
      record.value = ok && data ? data : undefined
      record.state = record.value ? 'there' : 'gone'
      record.reason = ok ? '' : msg
    }
    catch (error) {
      if (own === asked && record.state === 'coming') {
        record.state = 'failed'
        record.reason = error instanceof RefusalError ? error.message : ''
      }
      throw error
    }
  }

  const record = shallowReactive({
    value: undefined as T | undefined,
    state: 'coming' as LoadedRecord<T>['state'],
    reason: '',
    load() {
      record.value = undefined
      record.state = 'coming'
      return read()
    },
    refresh: read,
    stop: () => void (shown = Infinity),
  })
  return record
}

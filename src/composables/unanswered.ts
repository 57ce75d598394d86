import type { Id } from '@/api/types'
import type { StoredValues } from '@/platform'
import { persistStored, readStored } from '@/platform'
import type { Hashes } from '@/utils/sent-values'

declare module '@/platform/storage' {
  interface StoredValues {
    /**
     * Requests of one kind that this user has sent without getting a response. They stay when another user signs in; otherwise
     * the same could be done twice.
     */
    [key: `unanswered:${string}`]: Sent[]
  }
}

export interface Sent {
  id: string
  hashes: Hashes
  /** For a request that creates a record: the ids of the records that existed before, if they could be loaded. */
  before?: Id[]
  /** The payload itself, encrypted, if it may have to be sent again unchanged. */
  sealed?: string
}

/** The storage keys that hold a list of such requests. */
export type GuardKey = { [Key in keyof StoredValues]: StoredValues[Key] extends Sent[] ? Key : never }[keyof StoredValues]

/**
 * In ms. A gateway gives up earlier than the back end, so for a while a request may still take effect, although nothing of it can
 * be found.
 */
const mayComeFor = 60_000

/** When each request was found to have no response, as given by `performance.now()`, which doesn't depend on the phone's clock. */
const unansweredSince = new Map<string, number>()

export const markUnanswered = ({ id }: Sent): void => void unansweredSince.set(id, performance.now())

/**
 * Whether a request without a response may still take effect. For one that was sent before the app was last started, the time
 * counts from the start.
 */
export const mayStillCome = ({ id }: Sent): boolean => performance.now() - (unansweredSince.get(id) ?? 0) < mayComeFor

export type Unanswered = ReturnType<ReturnType<typeof useUnanswered>>

/** The requests of one kind and user whose outcome isn't known yet. */
export function useUnanswered(keepAs: string | { key: GuardKey } | undefined) {
  let inMemory: Sent[] = []
  return (user: string) => {
    const key = typeof keepAs === 'object' ? keepAs.key : `unanswered:${keepAs}:${user}` as const
    const read = () => keepAs ? readStored(key) ?? [] : inMemory
    const write = (list: Sent[]) => keepAs ? persistStored(key, list.length ? list : undefined) : Boolean(inMemory = list)
    const without = ({ id }: Sent) => read().filter(sent => sent.id !== id)
    return {
      read,
      /** For a request whose outcome is known. An earlier attempt with the same id that is `stillOpen` stays recorded. */
      settle: (sent: Sent, stillOpen?: Sent) => void write([...without(sent), ...stillOpen ? [stillOpen] : []]),
      /** False when the phone refuses to store it. */
      note: (sent: Sent) => write([...without(sent), sent]),
    }
  }
}

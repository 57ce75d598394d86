import type { Id } from '@/api/types'
import type { StoredValues } from '@/platform'
import { persistStored, readStored } from '@/platform'
import type { Hashes } from '@/utils/sent-values'

declare module '@/platform/storage' {
  interface StoredValues {
    /** What this user has sent of one kind and heard nothing of. It outlives another user's visit, or it would be done twice. */
    [key: `unanswered:${string}`]: Sent[]
  }
}

export interface Sent {
  id: string
  hashes: Hashes
  /** The records that were there before. Missing when they could not be read. */
  before?: Id[]
  /** The payload itself, for what may have to be sent again as it was. */
  sealed?: string
}

/** Where lists of them may lie. */
export type GuardKey = { [Key in keyof StoredValues]: StoredValues[Key] extends Sent[] ? Key : never }[keyof StoredValues]

/** A gateway gives up earlier than the back end: for a while, what can't be found may still come. */
const mayComeFor = 60_000

/** Since when nobody has heard of a payload, in the time since the app began: no setting of the phone's clock changes that. */
const since = new Map<string, number>()

export const markUnanswered = ({ id }: Sent): void => void since.set(id, performance.now())

/** What an earlier run of the app has sent is older than this one. */
export const mayStillCome = ({ id }: Sent): boolean => performance.now() - (since.get(id) ?? 0) < mayComeFor

export type Unanswered = ReturnType<ReturnType<typeof useUnanswered>>

/** The payloads of one kind and user that are not settled. */
export function useUnanswered(keepAs: string | { key: GuardKey } | undefined) {
  let unkept: Sent[] = []
  return (user: string) => {
    const key = typeof keepAs === 'object' ? keepAs.key : `unanswered:${keepAs}:${user}` as const
    const read = () => keepAs ? readStored(key) ?? [] : unkept
    const write = (list: Sent[]) => keepAs ? persistStored(key, list.length ? list : undefined) : Boolean(unkept = list)
    return {
      read,
      settle: ({ id }: Sent) => void write(read().filter(sent => sent.id !== id)),
      /** False when the phone refuses to remember it. */
      note: (sent: Sent) => write([...read().filter(({ id }) => id !== sent.id), sent]),
    }
  }
}

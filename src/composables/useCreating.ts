import { OfflineError, RequestError } from '@/api/request-transport'
import type { Id } from '@/api/types'
import { withTimeout } from '@/utils/with-timeout'
import { matchesHashes } from '@/utils/sent-values'
import type { Send, Sending } from './sending'
import { useVerifiedSend } from './sending'

interface Creating<Payload, Data, Secret, Row> extends Sending<Payload, Data, Secret> {
  /**
   * Loads the newest records of this kind, whatever the payload is. They may have fewer fields than the payload. Rename fields
   * that have another name there, and leave out those that the back end writes in its own way.
   */
  newest: () => Promise<readonly Row[]>
  /** A name for the kind of record. If each order or article has records of its own, add its id. */
  keepAs: string
  /** The question whether to create another record, when it turns out that the last one was created. */
  again?: (made: Row) => string
}

const againText = '您上次提交的已经成功。\n还要再提交一次吗？'

/**
 * Creates a new record, even if it is the same as an earlier one. When no response comes, it counts as created if a matching
 * record has appeared since, also if the app was closed meanwhile.
 *
 *   const withdraw = useCreating({
 *     send: (payload: { card: Id; amount: string }, password: string) => fundsApi.withdraw({ ...payload, password }),
 *     newest: () => pageRows(fundsApi.withdrawals({ page: 1, size: 10 })),
 *     keepAs: 'withdrawal',
 *   })
 *   const { ok, msg } = await withdraw({ card: card.id, amount: '600.0' }, password)
 */
export function useCreating<Payload, Data = unknown, Secret = void, Row extends { id?: Id } = { id?: Id }>(
  { newest, keepAs, again = () => againText, ...sending }: Creating<Payload, Data, Secret, Row>,
): Send<Payload, Data, Secret> {
  /** Without a connection this throws, so that nothing is sent. If only the list fails, the payload is still sent. */
  async function readBefore(): Promise<Id[] | undefined> {
    try {
      return (await withTimeout(newest())).map(({ id }) => id!)
    }
    catch (error) {
      if (error instanceof RequestError && error.status === undefined)
        throw new OfflineError('', undefined, { cause: error })
    }
  }

  return useVerifiedSend(sending, {
    keepAs,
    creation: { readBefore, again },
    async find(_, { hashes, before }) {
      if (!before)
        throw new Error('Nobody knows which records are new')
      const fresh = (await newest()).filter(row => !before.includes(row.id!))
      const made = fresh.find(row => matchesHashes(row, hashes))
      if (!made && fresh.length)
        throw new Error('It may have become another record than expected')
      return made
    },
  })
}

import { OfflineError, RequestError } from '@/api/request-transport'
import type { Id } from '@/api/types'
import { withTimeout } from '@/utils/with-timeout'
import { matchesHashes } from '@/utils/sent-values'
import type { Send, Sending } from './sending'
import { useVerifiedSend } from './sending'

interface Creating<Payload, Data, Secret, Row> extends Sending<Payload, Data, Secret> {
  /**
   * Lists the latest of its kind, whatever is wished. It may tell less than the payload; fields that have another name there are
   * renamed, and those that the back end writes in its own way left out.
   */
  newest: () => Promise<readonly Row[]>
  /** Names the kind. Where every order or article has its own, with its id. */
  keepAs: string
  /** Asks whether one more is to be made, since the last one turns out to be done. */
  again?: (made: Row) => string
}

const againText = '您上次提交的已经成功。\n还要再提交一次吗？'

/**
 * Makes something new, even if it equals what was made yesterday. When no answer comes, it is done if a record like it has come
 * in since, also when the app was closed meanwhile.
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
  /** On a dead line nothing is sent; a list that only fails keeps nobody from ordering. */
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
    makes: { readBefore, again },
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

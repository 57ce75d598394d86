import { isRefused, OfflineError } from '@/api/request-transport'
import type { ResponseWithMessage } from '@/api/types'
import { signedInUser } from '@/platform'
import { randomHex32 } from '@/platform/random'
import { seal, unseal } from '@/platform/seal'
import { hashFields } from '@/utils/sent-values'
import type { Sending } from './sending'
import { failRefused, failUnanswered, guardSend, recordAndSend, withMessage } from './sending'
import type { GuardKey, Sent } from './unanswered'
import { useUnanswered } from './unanswered'

interface IdempotentSend<Payload, Data> extends Omit<Sending<Payload, Data, string>, 'confirmChanges' | 'page'> {
  /** A name for the kind of request, or a storage key of its own. */
  keepAs: string | { key: GuardKey }
  newId?: () => string
  /**
   * Decides what to send under an id that is still open: the earlier payload or the new one. Not needed if the back end refuses a
   * different payload under an id that it knows.
   */
  resume?: (earlier: Payload, payload: Payload) => Promise<Payload>
}

/**
 * For requests that the back end carries out once for each request id. A request that may have arrived keeps its id until a
 * response with `ok` (true or false) comes, however often it is sent or corrected, and even if the app was closed. So the next
 * attempt shows what became of the last one.
 *
 *   const offer = useIdempotentSend({
 *     send: (load: Load, id) => loadApi.add({ ...load, number: id }),
 *     keepAs: 'load',
 *   })
 *   const { ok, msg } = await offer(load)
 */
export function useIdempotentSend<Payload, Data = unknown>(
  { send, keepAs, newId = randomHex32, resume, loading, done = '提交成功', failureText, unclear }: IdempotentSend<Payload, Data>,
): (payload: Payload) => Promise<ResponseWithMessage<Data>> {
  const unansweredOf = useUnanswered(keepAs)

  return guardSend(async (payload) => {
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const [last] = unanswered.read()
    const earlier = resume && last && await unseal<Payload>(last.sealed)
    const outgoing = earlier === undefined ? payload : await resume!(earlier, payload)

    const sent: Sent = { id: newId(), ...last, hashes: hashFields(outgoing), ...resume && { sealed: await seal(outgoing) } }
    try {
      const answer = await recordAndSend({ sent, unanswered, loading, send: () => send(outgoing, sent.id) })
      unanswered.settle(sent)
      return withMessage(answer, done, failureText)
    }
    catch (error) {
      if (signedInUser() !== user)
        throw error
      if (!isRefused(error))
        return failUnanswered(error, unclear)
      if (error instanceof OfflineError) // after any other refusal the back end may know the id already
        unanswered.settle(sent, last)
      return failRefused(error, failureText)
    }
  })
}

import { isRefused, OfflineError } from '@/api/request-transport'
import type { ResponseWithMessage } from '@/api/types'
import { signedInUser } from '@/platform'
import { randomHex32 } from '@/platform/random'
import { seal, unseal } from '@/platform/seal'
import { hashFields } from '@/utils/sent-values'
import type { Sending } from './sending'
import { failRefused, failUnanswered, recordAndSend, sends, withMessage } from './sending'
import type { GuardKey, Sent } from './unanswered'
import { useUnanswered } from './unanswered'

interface IdempotentSend<Payload, Data> extends Omit<Sending<Payload, Data, string>, 'agree' | 'page'> {
  /** Names the kind, or is a key of its own. */
  keepAs: string | { key: GuardKey }
  newId?: () => string
  /**
   * Gives what goes under the id that is still open: what was sent before, or what is wished now. Not needed when the back end
   * refuses anything else under an id that it knows.
   */
  resume?: (earlier: Payload, payload: Payload) => Promise<Payload>
}

/**
 * Sends what the back end does once for each request id. It keeps its id until the back end has decided, however often it is
 * sent or corrected, also when the app was closed: the next try tells what became of the last one.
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

  return sends(async (payload) => {
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const [last] = unanswered.read()
    const earlier = resume && last && await unseal<Payload>(last.sealed)
    const wished = earlier === undefined ? payload : await resume!(earlier, payload)

    const sent: Sent = { id: newId(), ...last, hashes: hashFields(wished), ...resume && { sealed: await seal(wished) } }
    try {
      const answer = await recordAndSend({ sent, unanswered, loading, send: () => send(wished, sent.id) })
      unanswered.settle(sent)
      return withMessage(answer, done, failureText)
    }
    catch (error) {
      if (signedInUser() !== user)
        throw error
      if (!isRefused(error))
        return failUnanswered(error, unclear)
      if (error instanceof OfflineError) // after any other refusal the id may be known all the same
        last ? unanswered.note(last) : unanswered.settle(sent)
      return failRefused(error, failureText)
    }
  })
}

import { isRefused, UnsentError } from '@/api/request-transport'
import type { ToldResponse } from '@/api/types'
import { signedInUser } from '@/platform'
import { randomHex32 } from '@/platform/random'
import { seal, unseal } from '@/platform/seal'
import { marksOf } from '@/utils/sent-values'
import type { Sending } from './sending'
import { deliver, failRefused, failUnanswered, sends, withWord } from './sending'
import type { GuardKey, Sent } from './unanswered'
import { useUnanswered } from './unanswered'

interface Repeating<Wish, Data> extends Omit<Sending<Wish, Data, string>, 'agree' | 'page'> {
  /** Names the kind, or is a key of its own. */
  keepAs: string | { key: GuardKey }
  newId?: () => string
  /**
   * Gives what goes under the id that is still open: what was sent before, or what is wished now. Not needed when the back end
   * refuses anything else under an id that it knows.
   */
  resume?: (earlier: Wish, wish: Wish) => Promise<Wish>
}

/**
 * Sends what the back end does once for each request id. It keeps its id until the back end has decided, however often it is
 * sent or corrected, also when the app was closed: the next try tells what became of the last one.
 *
 *   const offer = useRepeating({
 *     send: (load: Load, id) => loadApi.add({ ...load, number: id }),
 *     keepAs: 'load',
 *   })
 *   const { ok, msg } = await offer(load)
 */
export function useRepeating<Wish, Data = unknown>(
  { send, keepAs, newId = randomHex32, resume, loading, done = '提交成功', undone, unclear }: Repeating<Wish, Data>,
): (wish: Wish) => Promise<ToldResponse<Data>> {
  const unansweredOf = useUnanswered(keepAs)

  return sends(async (wish) => {
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const [last] = unanswered.read()
    const earlier = resume && last && await unseal<Wish>(last.sealed)
    const wished = earlier === undefined ? wish : await resume!(earlier, wish)

    const sent: Sent = { id: newId(), ...last, marks: marksOf(wished), ...resume && { sealed: await seal(wished) } }
    try {
      const answer = await deliver({ sent, unanswered, loading, send: () => send(wished, sent.id) })
      unanswered.settle(sent)
      return withWord(answer, done, undone)
    }
    catch (error) {
      if (signedInUser() !== user)
        throw error
      if (!isRefused(error))
        return failUnanswered(error, unclear)
      if (error instanceof UnsentError) // after any other refusal the id may be known all the same
        last ? unanswered.note(last) : unanswered.settle(sent)
      return failRefused(error, undone)
    }
  })
}

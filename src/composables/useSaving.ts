import type { ApiResponse } from '@/api/types'
import { holds } from '@/utils/sent-values'
import type { Send, Sending } from './sending'
import { useVerifiedSend } from './sending'

interface Saving<Payload, Data, Secret, Saved> extends Sending<Payload, Data, Secret> {
  /** Reads the record. Nobody compares it but this: "600.0" is 600. */
  read: (payload: Payload) => Promise<Saved | null | undefined>
  /** Where `send` adds the record and there can be only one: changes the one that an earlier try has added, though nobody heard of it. */
  correct?: (payload: Payload, added: Saved) => Promise<ApiResponse<Data>>
}

/**
 * Saves a record that is there. When no answer comes, it is saved if it holds the whole payload; what the record doesn't hold, as
 * who sends it, is added in `send`.
 *
 *   const save = useSaving({
 *     send: (company: CompanyForm) => companyApi.save({ ...company, owner_id: signedInUser() }),
 *     read: async ({ id }) => unwrapOkData(await companyApi.read(id)),
 *   })
 *   const { ok, msg } = await save(form.value)
 */
export function useSaving<Payload extends object, Data = unknown, Secret = void, Saved extends object = object>(
  { read, send, correct, ...sending }: Saving<Payload, Data, Secret, Saved>,
): Send<Payload, Data, Secret> {
  /** What may have been added although no answer came. */
  const unheard: Payload[] = []

  async function sendOrCorrect(payload: Payload, secret: Secret) {
    const found = correct && unheard.length ? await read(payload) : undefined
    const isOwn = unheard.some(earlier => holds(found, earlier))
    unheard.push(payload)
    const answer = await (isOwn ? correct!(payload, found!) : send(payload, secret))
    if (answer?.ok === false)
      unheard.pop()
    return answer
  }

  return useVerifiedSend({ ...sending, send: sendOrCorrect }, {
    async find(payload) {
      const record = await read(payload)
      return holds(record, payload) && record
    },
  })
}

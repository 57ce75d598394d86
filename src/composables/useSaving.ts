import type { ApiResponse } from '@/api/types'
import { holds } from '@/utils/sent-values'
import type { Send, Sending } from './sending'
import { useVerifiedSend } from './sending'

interface Saving<Payload, Data, Secret, Saved> extends Sending<Payload, Data, Secret> {
  /** Loads the record, which is then compared with the payload. "600.0" equals 600, for instance. */
  read: (payload: Payload) => Promise<Saved | null | undefined>
  /** If `send` adds the record and there can be only one: changes the record that an earlier attempt has added. */
  correct?: (payload: Payload, added: Saved) => Promise<ApiResponse<Data>>
}

/**
 * Saves a record. When no response comes, it counts as saved if the record contains the whole payload. What the record
 * doesn't contain, such as the id of the sender, is added in `send`.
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
  /** Payloads that earlier attempts may have saved. */
  const unanswered: Payload[] = []

  async function sendOrCorrect(payload: Payload, secret: Secret) {
    const found = correct && unanswered.length ? await read(payload) : undefined
    const isOwn = unanswered.some(earlier => holds(found, earlier))
    unanswered.push(payload)
    const answer = await (isOwn ? correct!(payload, found!) : send(payload, secret))
    if (answer?.ok === false)
      unanswered.pop()
    return answer
  }

  return useVerifiedSend({ ...sending, send: sendOrCorrect }, {
    async find(payload) {
      const record = await read(payload)
      return holds(record, payload) && record
    },
  })
}

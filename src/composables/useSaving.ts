import type { ApiResponse } from '@/api/types'
import { holds } from '@/utils/sent-values'
import type { Send, Sending } from './sending'
import { useProof } from './sending'

interface Saving<Wish, Data, Secret, Saved> extends Sending<Wish, Data, Secret> {
  /** Reads the record. Nobody compares it but this: "600.0" is 600. */
  read: (wish: Wish) => Promise<Saved | null | undefined>
  /** Where `send` adds the record and there can be only one: changes the one that an earlier try has added, though nobody heard of it. */
  correct?: (wish: Wish, added: Saved) => Promise<ApiResponse<Data>>
}

/**
 * Saves a record that is there. When no answer comes, it is saved if it holds the whole wish; what the record doesn't hold, as
 * who sends it, is added in `send`.
 *
 *   const save = useSaving({
 *     send: (company: CompanyForm) => companyApi.save({ ...company, owner_id: signedInUser() }),
 *     read: async ({ id }) => unwrapOkData(await companyApi.read(id)),
 *   })
 *   const { ok, msg } = await save(form.value)
 */
export function useSaving<Wish extends object, Data = unknown, Secret = void, Saved extends object = object>(
  { read, send, correct, ...sending }: Saving<Wish, Data, Secret, Saved>,
): Send<Wish, Data, Secret> {
  /** What may have been added although no answer came. */
  const unheard: Wish[] = []

  async function sendOrCorrect(wish: Wish, secret: Secret) {
    const found = correct && unheard.length ? await read(wish) : undefined
    const isOwn = unheard.some(earlier => holds(found, earlier))
    unheard.push(wish)
    const answer = await (isOwn ? correct!(wish, found!) : send(wish, secret))
    if (answer?.ok === false)
      unheard.pop()
    return answer
  }

  return useProof({ ...sending, send: sendOrCorrect }, {
    async find(wish) {
      const record = await read(wish)
      return holds(record, wish) && record
    },
  })
}

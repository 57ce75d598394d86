import { holds } from '@/utils/sent-values'
import type { Send, Sending } from './sending'
import { useProof } from './sending'

interface Saving<Wish, Data, Secret> extends Sending<Wish, Data, Secret> {
  /** Reads the record. Nobody compares it but this: "600.0" is 600. */
  read: (wish: Wish) => Promise<object | null | undefined>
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
export const useSaving = <Wish extends object, Data = unknown, Secret = void>({ read, ...sending }: Saving<Wish, Data, Secret>): Send<Wish, Data, Secret> =>
  useProof(sending, {
    async find(wish) {
      const record = await read(wish)
      return holds(record, wish) && record
    },
  })

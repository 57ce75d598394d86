import type { ApiResponse } from '@/api/types'
import { ToldError } from '@/platform'
import { errorText } from '@/utils/wallet'

/** What an answer brings. A refusal and an empty answer fail, with the reason for the user. */
export function readAnswer<Data>({ ok, msg, data }: ApiResponse<Data | null | undefined>, otherwise: string): Data {
  if (ok !== true || data === null || data === undefined)
    throw new Error(msg && ok !== true ? msg : otherwise)
  return data
}

/** For a record whose page says itself why it can't be read, in the words of `errorText`. */
export const withReason = <Data>(read: () => Promise<Data>) => () => read().catch((failure) => {
  throw new ToldError(errorText(failure))
})

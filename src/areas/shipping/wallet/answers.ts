import type { ApiResponse } from '@/api/types'
import { HandledError } from '@/platform'
import { errorText } from '@/utils/wallet'

/** The data of an answer. Other than for `unwrapOkData`, none at all is a failure too: an unknown balance is not nothing. */
export function requireData<Data>({ ok, msg, data }: ApiResponse<Data | null | undefined>, otherwise: string): Data {
  if (ok !== true || data === null || data === undefined)
    throw new Error(msg && ok !== true ? msg : otherwise)
  return data
}

/** For a record whose page says itself why it can't be read, in the words of `errorText`. */
export const withReason = <Data>(read: () => Promise<Data>) => () => read().catch((failure) => {
  throw new HandledError(errorText(failure))
})

import type { ApiResponse } from '@/api/types'
import { HandledError } from '@/platform'
import { errorText } from '@/utils/wallet'

/** The data of a response. Unlike `unwrapOkData`, it also fails if there is no data: an unknown balance must not look like 0. */
export function requireData<Data>({ ok, msg, data }: ApiResponse<Data | null | undefined>, otherwise: string): Data {
  if (ok !== true || data === null || data === undefined)
    throw new Error(msg && ok !== true ? msg : otherwise)
  return data
}

/** For pages that show the reason themselves when a record can't be read. The error gets its text from `errorText`. */
export const withReason = <Data>(read: () => Promise<Data>) => () => read().catch((failure) => {
  throw new HandledError(errorText(failure))
})

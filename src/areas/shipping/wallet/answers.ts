import type { ApiResponse } from '@/api/types'

/** What an answer brings. A refusal and an empty answer fail, with the reason for the user. */
export function readAnswer<Data>({ ok, msg, data }: ApiResponse<Data | null | undefined>, otherwise: string): Data {
  if (ok !== true || data === null || data === undefined)
    throw new Error(msg && ok !== true ? msg : otherwise)
  return data
}

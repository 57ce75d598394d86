import type { PageResult } from '@/api/types'
import { RefusalError } from '@/platform/errors'

/** The rows of a page, none when the back end left them out. A refusal is a failure, not an empty list. */
export async function pageRows<Row>(answer: Promise<PageResult<Row>>): Promise<Row[]> {
  const { ok, msg, results } = await answer
  if (!ok)
    throw new RefusalError(msg)
  return results ?? []
}

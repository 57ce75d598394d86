import type { PageResult } from '@/api/types'
import { RefusalError } from '@/platform/errors'

/** The rows of a page; empty if the back end has left them out. Throws if the request was refused. */
export async function pageRows<Row>(answer: Promise<PageResult<Row>>): Promise<Row[]> {
  const { ok, msg, results } = await answer
  if (!ok)
    throw new RefusalError(msg)
  return results ?? []
}

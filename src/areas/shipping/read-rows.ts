import type { PageResult } from '@/api/types'

/**
 * Returns a page of rows, for a list with two error messages: `failed` for a refusal without a reason, and "`failed`，请重试" if
 * there was no response. For a list with a single message, return the response and set the option `failed` of `usePagingList`.
 */
export async function readRows<Row>(answer: Promise<PageResult<Row>>, failed: string): Promise<PageResult<Row>> {
  const page = await answer.catch(() => undefined)
  if (!page)
    throw new Error(`${failed}，请重试`)
  if (!page.ok || !Array.isArray(page.results))
    throw new Error(page.msg || failed)
  return page
}

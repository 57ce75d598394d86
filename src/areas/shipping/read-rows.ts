import type { PageResult } from '@/api/types'

/** Returns a page of a list, or throws an error. Without a reason from the back end, its message is `failed`. */
export async function readRows<Row>(answer: Promise<PageResult<Row>>, failed: string): Promise<PageResult<Row>> {
  const page = await answer.catch(() => undefined)
  if (!page)
    throw new Error(`${failed}，请重试`)
  if (!page.ok || !Array.isArray(page.results))
    throw new Error(page.msg || failed)
  return page
}

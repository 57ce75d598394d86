import type { ApiResponse, PageResult } from '@/api/types'
import { notLoaded } from '../pages/failure-text'

/**
 * What a loader may return: a response of the back end with a page or a whole list; the rows of a page, where fewer than requested
 * end the list; or rows with the total number, or with whether there are more.
 */
export type PageAnswer<T> = PageResult<T> | ApiResponse<readonly T[] | null | undefined> | readonly T[] | { rows: readonly T[]; total?: number; more?: boolean }

/** Loads a page. The first one is 1. Once `signal` is aborted the result is ignored, so don't update anything else with it either. */
export type LoadPage<T> = (page: number, size: number, signal: AbortSignal) => Promise<PageAnswer<T>>

/** Loads `count` pages from `page` on, all at once, and returns their rows up to the end of the list. */
export async function readPages<T>(load: LoadPage<T>, { page: first, size, count = 1 }: { page: number; size: number; count?: number }, signal: AbortSignal, failed?: string) {
  const pages = await Promise.all(Array.from({ length: count }, async (_, index) => {
    const page = first + index
    return readAnswer(await load(page, size, signal), page, size, failed)
  }))
  const end = pages.findIndex(({ more }) => !more) + 1
  const kept = end ? pages.slice(0, end) : pages
  return { rows: kept.flatMap(({ rows }) => rows), total: pages[0]!.total, more: !end, lastPage: first + kept.length - 1 }
}

function readAnswer<T>(answer: PageAnswer<T> | null | undefined, page: number, size: number, failed = notLoaded): { rows: readonly T[]; total?: number; more: boolean } {
  // The back end sometimes leaves out an empty list.
  if (!answer)
    return { rows: [], more: false }
  if ('rows' in answer) {
    const { rows, total, more } = answer
    return { rows, total, more: more ?? (total === undefined ? rows.length >= size : rows.length > 0 && page * size < total) }
  }
  if (!('ok' in answer))
    return { rows: answer, more: answer.length >= size }
  if (!answer.ok)
    throw new Error(answer.msg || failed)
  const { results, count, total_page } = answer as PageResult<T>
  if (!results && 'data' in answer && Array.isArray(answer.data))
    return { rows: answer.data, more: false }
  const rows = results ?? []
  return { rows, total: count, more: total_page ? page < total_page : rows.length >= size }
}

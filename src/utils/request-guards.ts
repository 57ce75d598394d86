import type { ApiResponse } from '@/api/types'
import { RefusalError } from '@/platform/errors'

/** Rejects lists at compile time, because `unwrapOkData` returns an empty object for missing data. */
type NoList<Data> = Extract<Data, readonly unknown[]> extends never ? unknown : 'Lists have unwrapOkList'

/**
 * The data of a response; an empty object if there are none. Throws if the request was refused, with the back end's message or
 * `otherwise`.
 */
export function unwrapOkData<Data>(answer: ApiResponse<Data> & NoList<Data> | null | undefined, otherwise = '数据加载失败'): NonNullable<Data> {
  if (answer?.ok !== true)
    throw new RefusalError(answer?.msg || otherwise)
  return answer.data ?? {} as NonNullable<Data>
}

/** The rows of a response; empty if there are no data. */
export function unwrapOkList<Row>(answer: ApiResponse<readonly Row[] | null | undefined>, otherwise?: string): Row[] {
  const rows: unknown = unwrapOkData(answer as ApiResponse<object>, otherwise)
  return Array.isArray(rows) ? rows : []
}

export interface Found<Candidate, Data> { candidate: Candidate; data: Data; found: boolean }

/** Loads one candidate after the other until one has data. If none has, returns the first; undefined once `signal` is aborted. */
export async function findFirstWithData<Candidate, Data>(
  candidates: readonly Candidate[],
  load: (candidate: Candidate) => Promise<Data> | Data,
  hasData: (data: Data) => boolean,
  signal?: AbortSignal,
): Promise<Found<Candidate, Data> | undefined> {
  let first: Found<Candidate, Data> | undefined
  for (const candidate of candidates) {
    if (signal?.aborted)
      return undefined
    const data = await load(candidate)
    if (signal?.aborted)
      return undefined
    const result = { candidate, data, found: hasData(data) }
    if (result.found)
      return result
    first ??= result
  }
  return first
}

/**
 * Finds the same in less time: up to `concurrency` requests are sent at once. As if they were sent one after the other, a failure
 * counts only if no candidate before it has data.
 */
export function findFirstInParallel<Candidate, Data>(
  candidates: readonly Candidate[],
  load: (candidate: Candidate) => Promise<Data>,
  hasData: (data: Data) => boolean,
  signal?: AbortSignal,
  concurrency = candidates.length,
): Promise<Found<Candidate, Data> | undefined> {
  const left = [...candidates]
  let asked: Promise<Data>[] = []
  return findFirstWithData(candidates, () => {
    if (!asked.length) {
      asked = left.splice(0, concurrency).map(candidate => load(candidate))
      asked.forEach(answer => answer.catch(() => {}))
    }
    return asked.shift()!
  }, hasData, signal)
}

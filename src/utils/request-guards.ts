import type { ApiResponse } from '@/api/types'
import { RefusalError } from '@/platform/errors'

/** An empty record is no empty list. */
type NoList<Data> = Extract<Data, readonly unknown[]> extends never ? unknown : 'Lists have unwrapOkList'

/** The data of an answer, an empty record for none. A refusal fails with its own text, or with `otherwise`. */
export function unwrapOkData<Data>(answer: ApiResponse<Data> & NoList<Data> | null | undefined, otherwise = '数据加载失败'): NonNullable<Data> {
  if (answer?.ok !== true)
    throw new RefusalError(answer?.msg || otherwise)
  return answer.data ?? {} as NonNullable<Data>
}

/** The rows of an answer, none for no data. */
export function unwrapOkList<Row>(answer: ApiResponse<readonly Row[] | null | undefined>, otherwise?: string): Row[] {
  const rows: unknown = unwrapOkData(answer as ApiResponse<object>, otherwise)
  return Array.isArray(rows) ? rows : []
}

export interface Found<Candidate, Data> { candidate: Candidate; data: Data; found: boolean }

/** Loads one candidate after the other until one has data, else gives the first. Nothing once `signal` is aborted. */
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
 * Finds the same for a user who waits: the questions leave at once, or as many of them as `concurrency` says. A failure counts only where no
 * candidate before it has data, as it would have one after the other.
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

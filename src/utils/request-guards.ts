import type { ApiResponse } from '@/api/types'
import { RefusalError } from '@/platform/told'

/** The data of an answer, an empty record for none. A refusal fails with its own text. */
export function unwrapOkData<Data>(answer: ApiResponse<Data> | null | undefined): NonNullable<Data> {
  if (answer?.ok !== true)
    throw new RefusalError(answer?.msg || '数据加载失败')
  return answer.data ?? {} as NonNullable<Data>
}

/** The rows of an answer, none for no data. */
export const unwrapOkList = <Row>(answer: ApiResponse<readonly Row[] | null | undefined>): readonly Row[] => {
  const rows: unknown = unwrapOkData(answer)
  return Array.isArray(rows) ? rows : []
}

/** Numbers the loads of a screen, so that only the latest one may show its result. */
export function createRequestSequence() {
  let latest = 0
  return {
    next: () => ++latest,
    current: (number: number) => number === latest,
    /** Makes every load stale, for a screen that goes. */
    invalidate: () => void latest++,
  }
}

export interface Found<Candidate, Data> { candidate: Candidate; data: Data; found: boolean }

/** Loads one candidate after the other until one has data, else gives the first. Nothing once `isActive` turns false. */
export async function findFirstWithData<Candidate, Data>(
  candidates: readonly Candidate[],
  load: (candidate: Candidate) => Promise<Data> | Data,
  hasData: (data: Data) => boolean,
  isActive: () => boolean = () => true,
): Promise<Found<Candidate, Data> | undefined> {
  let first: Found<Candidate, Data> | undefined
  for (const candidate of candidates) {
    if (!isActive())
      return undefined
    const data = await load(candidate)
    if (!isActive())
      return undefined
    const result = { candidate, data, found: hasData(data) }
    if (result.found)
      return result
    first ??= result
  }
  return first
}

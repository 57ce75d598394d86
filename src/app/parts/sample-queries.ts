import { addQuery } from '@/utils/url'

/**
 * The exports of a page's `name.queries.ts`, which lies next to its `name.vue`: the queries with which the page is opened
 * by #/parts and by journeys. Objects and lists are passed as JSON.
 *
 *   export default [{ id: 1001 }, { id: 1002, type: '籽煤' }]
 *   export const phone = '13800000004' // the user of the journeys, if not the buyer 13800000003
 *
 * Pages that need neither need no such file.
 */
export interface SampleQueries {
  default: Record<string, unknown>[]
  phone?: string
}

export const sampleAddresses = (route: string, samples?: SampleQueries): string[] =>
  (samples?.default ?? [{}]).map(query => addQuery(route, query))

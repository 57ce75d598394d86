import { addQuery } from '@/utils/url'

/**
 * What a page's `name.queries.ts` gives, beside its `name.vue`: the queries with which it is opened for a look,
 * by #/parts and by the journey through every page. A record or a list travels as JSON.
 *
 *   export default [{ id: 1001 }, { id: 1002, type: '籽煤' }]
 *   export const phone = '13800000004' // who looks, when it isn't the buyer 13800000003
 *
 * A page that needs no query needs no such file.
 */
export interface SampleQueries {
  default: Record<string, unknown>[]
  phone?: string
}

export const sampleAddresses = (route: string, samples?: SampleQueries): string[] =>
  (samples?.default ?? [{}]).map(query => addQuery(route, query))

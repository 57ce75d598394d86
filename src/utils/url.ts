import { decodeText } from '@/platform/address'

export { addQuery, decodeText } from '@/platform/address'

/** For queries from other sources: a page's own query is already decoded. */
export function decodeQueryValues(query: Readonly<Record<string, unknown>> = {}): Record<string, unknown> {
  return Object.fromEntries(Object.entries(query)
    .map(([name, value]) => [name, value === undefined || value === null ? value : decodeText(String(value))]))
}

export const isHttpUrl = (text: unknown): text is `http${string}` => typeof text === 'string' && /^https?:\/\//i.test(text)

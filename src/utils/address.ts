/** The text without its percent encoding; one that cannot be decoded stays as it is. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}

/** Adds an entry for each field that has a value; 0, false and an empty text are values. */
export function addQuery(address: string, query: object): string {
  const entries = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  return entries.length ? `${address}${address.includes('?') ? '&' : '?'}${entries.join('&')}` : address
}

/** For queries from elsewhere: what a page finds in its own query is decoded already. */
export function decodeQueryValues(query: Readonly<Record<string, unknown>> = {}): Record<string, unknown> {
  return Object.fromEntries(Object.entries(query)
    .map(([name, value]) => [name, value === undefined || value === null ? value : decodeText(String(value))]))
}

export const isWebAddress = (text: unknown): text is string => typeof text === 'string' && /^https?:\/\//i.test(text)

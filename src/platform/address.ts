import { withoutBidiControls } from './bidi-controls'

/** Removes the percent encoding. A text that can't be decoded stays as it is. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}

/** Undefined when the text isn't a valid address. */
export function readUrl(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base)
  }
  catch {}
}

/** Splits a page address, with or without a leading "/", into its route and its query. Each value is decoded once. */
export function readAddress(address: string): { route: string; query: Record<string, string> } {
  const [path = '', ...rest] = address.replace(/^\//, '').split('?')
  const query: Record<string, string> = {}
  for (const pair of rest.join('?').split('&')) {
    const [name = '', ...value] = pair.split('=')
    if (name)
      query[decodeText(name)] = withoutBidiControls(decodeText(value.join('=')))
  }
  return { route: path, query }
}

/** Adds a query entry for each field that isn't undefined or null. Objects are written as JSON. */
export function addQuery(address: string, query: object): string {
  const entries = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : value)}`)
  return entries.length ? `${address}${address.includes('?') ? '&' : '?'}${entries.join('&')}` : address
}

// ---- Records in a query

/** Parses a JSON text, which some callers have encoded twice. Undefined when it can't be read. */
export function readJson(text: string | undefined): unknown {
  if (!text)
    return undefined
  for (const candidate of [text, decodeText(text)]) {
    try {
      return JSON.parse(candidate)
    }
    catch {}
  }
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

/** The record that a JSON text holds, or nothing. Its fields may come from outside, so they may be missing or hostile. */
export function readJsonQuery<T extends object>(text: string | undefined): Partial<T> | undefined {
  const value = readJson(text)
  return isRecord(value) ? value as Partial<T> : undefined
}

/** The records of the list that a JSON text holds, or none. */
export function readJsonList<T extends object>(text: string | undefined): Partial<T>[] {
  const value = readJson(text)
  return Array.isArray(value) ? value.filter(isRecord) as Partial<T>[] : []
}

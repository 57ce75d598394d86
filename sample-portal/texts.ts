/** What callers send is anything. Whatever is kept of it has to be of use to all who read the record later. */

/** The named fields that hold something plain, or null; a list or a record in the place of a text is left out. */
export const plainFields = <Name extends string>(body: Record<string, unknown>, names: readonly Name[]): { [name in Name]?: any } =>
  Object.fromEntries(names.filter(name => body[name] === null || ['string', 'number', 'boolean'].includes(typeof body[name])).map(name => [name, body[name]])) as { [name in Name]?: any }

const texts = /(?:name|title|content|phone|reason|remark|account|addressDetail|addressSimple)$/i
const figures = /(?:price|amount|debase)$/
const lists = /(?:^ids|Ids|items|_list|Comments)$/

/** For `JSON.parse`: gives each value of a body the kind that its name promises. What can't be that, and null, counts as not sent. */
export function readField(name: string, value: unknown): unknown {
  if (name in {})
    return undefined // a record with a `toString` of its own couldn't be looked for
  const isPlain = typeof value !== 'object'
  if (texts.test(name))
    return isPlain ? String(value) : undefined
  if (figures.test(name))
    return isPlain && Number.isFinite(Number(value)) && typeof value !== 'boolean' ? value : undefined
  if (Array.isArray(value))
    return value.filter(part => part !== undefined)
  return lists.test(name) ? undefined : value ?? undefined
}

/** The record in a JSON text, empty when there is none. */
export function readRecord(text: unknown): Record<string, any> {
  try {
    const value = JSON.parse(String(text))
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? value : {}
  }
  catch {
    return {}
  }
}

/** More than any form of the app takes. Names stand in lists, where everybody would have to carry them. */
const longest = (field: string) => /name|title|phone/i.test(field) ? 200 : 20_000

export const isTooLong = (value: unknown, field = ''): boolean => typeof value === 'object' && value !== null
  ? Object.entries(value).some(([name, part]) => isTooLong(part, Array.isArray(value) ? field : name))
  : typeof value === 'string' && value.length > longest(field)

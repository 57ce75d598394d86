/** Callers may send anything. What is stored has to be valid for everybody who reads the record later. */

/** The named fields that contain a text, a number, a boolean or null. Lists and objects are left out. */
export const plainFields = <Name extends string>(body: Record<string, unknown>, names: readonly Name[]): { [name in Name]?: any } =>
  Object.fromEntries(names.filter(name => body[name] === null || ['string', 'number', 'boolean'].includes(typeof body[name])).map(name => [name, body[name]])) as { [name in Name]?: any }

const texts = /(?:name|title|content|phone|reason|remark|account|addressDetail|addressSimple)$/i
const figures = /(?:price|amount|debase)$/
const lists = /(?:^ids|Ids|items|_list|Comments)$/

/** For `JSON.parse`: makes names and similar fields strings, and leaves out null and values of a type that can't be right. */
export function readField(name: string, value: unknown): unknown {
  if (name in {})
    return undefined // an object with its own `toString` would break `String(…)`
  const isPlain = typeof value !== 'object'
  if (texts.test(name))
    return isPlain ? String(value) : undefined
  if (figures.test(name))
    return isPlain && Number.isFinite(Number(value)) && typeof value !== 'boolean' ? value : undefined
  if (Array.isArray(value))
    return value.filter(part => part !== undefined)
  return lists.test(name) ? undefined : value ?? undefined
}

/** The object in a JSON text; an empty one when there is none. */
export function readRecord(text: unknown): Record<string, any> {
  try {
    const value = JSON.parse(String(text))
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? value : {}
  }
  catch {
    return {}
  }
}

/** The greatest length that is accepted for a text. Names and titles have to be shorter, since lists contain many of them. */
const longest = (field: string) => /name|title|phone/i.test(field) ? 200 : 20_000

export const isTooLong = (value: unknown, field = ''): boolean => typeof value === 'object' && value !== null
  ? Object.entries(value).some(([name, part]) => isTooLong(part, Array.isArray(value) ? field : name))
  : typeof value === 'string' && value.length > longest(field)

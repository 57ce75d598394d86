/** Parses a JSON text. Any other text is returned as it is. */
export function readJsonOrText(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return text
  }
}

const isRecord = (one: unknown) => typeof one === 'object' && one !== null && 'id' in one

/**
 * The names of a record's fields that arrived as null. As a symbol, this list is copied with the record (`{ ...record }`,
 * `Object.assign`), but isn't written to JSON.
 */
const nulls = Symbol('nulls')

interface Json { [nulls]?: string[]; [name: string]: unknown }

/**
 * Replaces null, which the back end writes for missing values, by undefined, so that default values apply. In a list of records
 * with ids, null is removed; in any other list, such as the points of a chart, it keeps its place.
 */
export function dropNulls(value: unknown): void {
  if (Array.isArray(value)) {
    if (value.includes(null) && value.some(isRecord))
      value.splice(0, value.length, ...value.filter(one => one !== null))
    value.forEach(dropNulls)
  }
  else if (typeof value === 'object' && value !== null) {
    const record = value as Json
    for (const [name, member] of Object.entries(record)) {
      if (member === null) {
        record[name] = undefined
        ;(record[nulls] ??= []).push(name)
      }
      else {
        dropNulls(member)
      }
    }
  }
}

/** Writes null again for the fields of a record that arrived as null, unless they have been filled in meanwhile. */
export const writeJson = (value: unknown): string | undefined =>
  JSON.stringify(value, function (this: Json, name, member) {
    return member === undefined && this[nulls]?.includes(name) ? null : member
  })

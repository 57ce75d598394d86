/** The value of a JSON text; any other text stays itself. */
export function readJsonOrText(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return text
  }
}

const isRecord = (one: unknown) => typeof one === 'object' && one !== null && 'id' in one

/** The members of a record that came as null. Copies carry it along (`{ ...record }`, `Object.assign`), and nobody else sees it. */
const nulls = Symbol('nulls')

interface Json { [nulls]?: string[]; [name: string]: unknown }

/**
 * The back end writes null for what is missing. In the app that is undefined, as its types say: a default takes its place,
 * and nobody shows it. A missing record leaves its list; what has no id, as the points of a chart, keeps its place there.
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

/** A record that is sent back has null again where it came with null, unless it was filled in meanwhile. */
export const writeJson = (value: unknown): string | undefined =>
  JSON.stringify(value, function (this: Json, name, member) {
    return member === undefined && this[nulls]?.includes(name) ? null : member
  })

import { withoutBidiControls } from '@/platform/bidi-controls'
import { preciseDecimal } from './money'

/** Every single value of a record with its path, such as ".place.city" or ".tags.0". */
const leaves = (value: unknown, path = ''): [path: string, value: string][] =>
  typeof value === 'object' && value
    ? [
        ...Object.entries(value).flatMap(([key, inner]) => inner === undefined ? [] : leaves(inner, `${path}.${key}`)),
        ...Array.isArray(value) ? leaves(value.length, `${path}.length`) : [],
      ]
    : [[path, plain(value)]]

/**
 * A text for comparing values. The back end may return a value in another form than it was sent, so "600.0" gives the same text
 * as 600, and 0, false and an empty text give the same as a missing value.
 */
function plain(value: unknown): string {
  const text = withoutBidiControls(String(value || '')).trim()
  const number = /^-?\d+(?:\.\d+)?$/.test(text) ? preciseDecimal(text).toFixed() : text
  return number === '0' ? '' : number.replace(/^true$/, '1')
}

/** Whether a record contains everything that was sent, including emptied fields. False for an empty record. */
export function holds(record: object | null | undefined, sent: object): boolean {
  const held = new Map(leaves(record ?? {}))
  return held.size > 0 && leaves(sent).every(([path, value]) => (held.get(path) ?? '') === value)
}

/**
 * A hash of each value that was sent, by its path: enough to recognise the values, but not to read them. So they can be stored on
 * the phone, even for names, addresses and phone numbers. Empty values are left out, since the back end may fill them in.
 */
export type Hashes = Record<string, number>

export const hashFields = (sent: unknown): Hashes =>
  Object.fromEntries(leaves(sent).filter(([, value]) => value).map(([path, value]) => [path, hashText(value)]))

/** A hash of only 16 bits, so that many phone numbers have the same one. */
function hashText(text: string): number {
  let hash = 0x811C9DC5
  for (const character of text)
    hash = Math.imul(hash ^ character.codePointAt(0)!, 0x01000193)
  return (hash ^ hash >>> 16) & 0xFFFF
}

/**
 * Whether a new record was created from what was sent. Its id is ignored, and so are fields that it lacks, because lists contain
 * fewer fields. Throws if there is nothing to compare.
 */
export function matchesHashes(record: object, hashes: Hashes): boolean {
  const known = Object.entries(hashFields(record)).filter(([path]) => path in hashes && path !== '.id')
  if (!known.length)
    throw new Error('The record tells nothing of what was sent')
  return known.every(([path, hash]) => hashes[path] === hash)
}

export const isSame = (one: Hashes, other: Hashes): boolean => {
  const paths = Object.keys(one)
  return paths.length === Object.keys(other).length && paths.every(path => one[path] === other[path])
}

import { withoutBidiControls } from '@/platform/bidi-controls'
import { preciseDecimal } from './money'

/** Every single value of a record, by its place in it; the numbers of list entries are places too. */
const leaves = (value: unknown, place = ''): [place: string, value: string][] =>
  typeof value === 'object' && value
    ? [
        ...Object.entries(value).flatMap(([key, inner]) => inner === undefined ? [] : leaves(inner, `${place}.${key}`)),
        ...Array.isArray(value) ? leaves(value.length, `${place}.length`) : [],
      ]
    : [[place, plain(value)]]

/** One text for all that a back end may make of a value: "600.0" is 600, and 0, false or an empty text may be missing. */
function plain(value: unknown): string {
  const text = withoutBidiControls(String(value || '')).trim()
  const number = /^-?\d+(?:\.\d+)?$/.test(text) ? preciseDecimal(text).toFixed() : text
  return number === '0' ? '' : number.replace(/^true$/, '1')
}

/** Whether a record holds everything that was sent, what was emptied included. An empty record is none. */
export function holds(record: object | null | undefined, sent: object): boolean {
  const held = new Map(leaves(record ?? {}))
  return held.size > 0 && leaves(sent).every(([place, value]) => (held.get(place) ?? '') === value)
}

/**
 * What was sent, by place: enough to know it again, and nothing to read. So it may lie on the phone, with whatever names,
 * addresses and telephone numbers it was made of. Empty values are left out, since the back end may fill them in.
 */
export type Hashes = Record<string, number>

export const hashFields = (sent: unknown): Hashes =>
  Object.fromEntries(leaves(sent).filter(([, value]) => value).map(([place, value]) => [place, hashText(value)]))

/** Fowler, Noll and Vo's hash, cut to 16 bits: many telephone numbers have the same one. */
function hashText(text: string): number {
  let mark = 0x811C9DC5
  for (const sign of text)
    mark = Math.imul(mark ^ sign.codePointAt(0)!, 0x01000193)
  return (mark ^ mark >>> 16) & 0xFFFF
}

/**
 * Whether a new record was made of what was sent. Its id is its own, and what it lacks says nothing: lists tell less than
 * was sent. Fails when there is nothing to compare.
 */
export function matchesHashes(record: object, hashes: Hashes): boolean {
  const known = Object.entries(hashFields(record)).filter(([place]) => place in hashes && place !== '.id')
  if (!known.length)
    throw new Error('The record tells nothing of what was sent')
  return known.every(([place, mark]) => hashes[place] === mark)
}

export const isSame = (one: Hashes, other: Hashes): boolean => {
  const places = Object.keys(one)
  return places.length === Object.keys(other).length && places.every(place => one[place] === other[place])
}

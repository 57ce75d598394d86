import { digitsOf } from '../filtered-input/typed-text'

/** Replaces each typed digit in the field, so that the digits themselves are nowhere on the page. */
export const dot = '•'

/** The new entry, read from the text before and after the cursor: dots stand for the old digits, the rest was just typed. */
export function readEntry(entry: string, before: string, after: string, most: number): string {
  const kept = before.lastIndexOf(dot) + 1
  const tail = after ? entry.slice(-after.length) : ''
  const typed = digitsOf(before.slice(kept))
  return entry.slice(0, kept) + typed.slice(0, Math.max(0, most - kept - tail.length)) + tail
}

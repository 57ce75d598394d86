import { digitsOf } from '../filtered-input/typed-text'

/** Stands in the field for each digit that was typed, so that the digits themselves are nowhere on the page. */
export const dot = '•'

/** The new entry, from what the field holds before and after the cursor: dots for the old digits, and what was typed just now. */
export function readEntry(entry: string, before: string, after: string, most: number): string {
  const kept = before.lastIndexOf(dot) + 1
  const tail = after ? entry.slice(-after.length) : ''
  const typed = digitsOf(before.slice(kept))
  return entry.slice(0, kept) + typed.slice(0, Math.max(0, most - kept - tail.length)) + tail
}

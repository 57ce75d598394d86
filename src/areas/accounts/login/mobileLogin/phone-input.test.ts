/*
 * Checks how typed phone numbers are grouped and where the cursor ends up.
 */
import { expect, it } from 'vitest'
import { formatPhoneInput, formatWithCursor } from './phone-input'

// Without a plus sign, the 86 of the last row counts as part of the number, so its last two digits
// are cut off.
it.each([
  ['', ''],
  ['138', '138'],
  ['1380', '138 0'],
  ['138 0000', '138 0000'],
  ['13800000003', '138 0000 0003'],
  ['138-0000-0003 99', '138 0000 0003'],
  ['１３８0', '138 0'],
  ['+86 138 0000 0003', '138 0000 0003'],
  ['8613800000003', '861 3800 0000'],
])('shows %j as %j', (typed, shown) => {
  expect(formatPhoneInput(typed)).toBe(shown)
})

// "|" is the cursor.
it.each([
  ['1380|', '138 0|'],
  ['138 |', '138|'],
  ['1398| 0000 003', '139 8|000 0003'],
  ['138 000|0 0003', '138 000|0 0003'],
])('leaves the cursor where the finger types: %j, %j', (typed, shown) => {
  // The index of the bar is also the cursor's place in the text without it.
  const { text, cursor } = formatWithCursor(typed.replace('|', ''), typed.indexOf('|'))
  expect(`${text.slice(0, cursor)}|${text.slice(cursor)}`).toBe(shown)
})

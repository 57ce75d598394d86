import { expect, it } from 'vitest'
import { typedNumber } from './typed-number'

const price = { most: 4, decimals: false, negative: false }
const rise = { ...price, negative: true }

// "|" is the cursor, "<" the backspace key.
it.each([
  ['a new price', price, '750|', '<<<1050', '1050'],
  ['a price where none was', price, '0|', '680', '680'],
  ['a price in front of the 0', price, '|0', '680', '680'],
  ['a price whose first digit is changed', price, '7|50', '<8', '850'],
  ['a fifth digit', price, '1050|', '5', '1050'],
  ['a point', price, '0|', '68.5', '685'],
  ['a minus in a price', price, '0|', '-680', '680'],
  ['a cut behind the 0', rise, '0|', '-15', '-15'],
  ['a cut in front of the 0', rise, '|0', '-15', '-15'],
  ['a cut in place of a rise', rise, '20|', '<<-15', '-15'],
  ['a rise made a cut', rise, '|20', '-', '-20'],
  ['a cut by four digits', rise, '-105|', '0', '-1050'],
  ['a price with decimals', { ...price, decimals: true }, '0|', '0.5', '0.5'],
])('takes %s', (_, field, stood, keys, result) => {
  let [before, after] = stood.split('|') as [string, string]
  for (const key of keys)
    [before, after] = typedNumber(field, before + after)([key === '<' ? before.slice(0, -1) : before + key, after]) as [string, string]
  expect(before + after).toBe(result)
})

import { cutText } from '@/utils/text'

/** The text of a field before and after the cursor. */
export type Typed = readonly [before: string, after: string]
export type Tidy = (typed: Typed) => Typed

/** Chinese keyboards can type full-width letters, digits and points: "３．５" becomes "3.5". */
export const toHalfWidth = (text: string): string => text.replace(/[\uFF01-\uFF5E]/g, character => String.fromCharCode(character.charCodeAt(0) - 0xFEE0))

const without = (others: RegExp): Tidy => ([before, after]) => [toHalfWidth(before).replace(others, ''), toHalfWidth(after).replace(others, '')]

export const digits = without(/\D/g)

/** All digits of a text. */
export const digitsOf = (text: string): string => digits([text, ''])[0]

/** The digits of a mobile number, without the country code that may have been copied with it. */
export const mobileDigits: Tidy = ([before, after]) => digits([before.replace(/^\s*(?:\+|00)86/, ''), after])

/** Letters, digits and Chinese characters, as plates have them. */
export const plateCharacters: Tidy = typed => without(/[^A-Z0-9\u4E00-\u9FA5]/g)([typed[0].toUpperCase(), typed[1].toUpperCase()])

/**
 * Keeps digits and one decimal point. A second point is ignored, so that 12.5 never becomes 125 by a typing error.
 * The Chinese full stop counts as a point, too.
 */
export const decimal = (places = Infinity): Tidy => (typed) => {
  let [before, after] = without(/[^\d.]/g)([typed[0].replaceAll('。', '.'), typed[1].replaceAll('。', '.')])
  after = onePoint(after)
  before = after.includes('.') ? before.replaceAll('.', '') : onePoint(before)
  const point = (before + after).indexOf('.')
  return point < 0 ? [before, after] : cut([before, after], point + 1 + places)
}

/** Completes a half-typed number when the user leaves the field: "86." becomes "86", and ".5" becomes "0.5". */
export const completeNumber = (text: string): string => text.replace(/\.$/, '').replace(/^-?(?=\.)/, '$&0')

/** Allows a minus at the beginning of a number, and drops it anywhere else. */
export const signed = (tidy: Tidy): Tidy => ([before, after]) => {
  const number = tidy([before, after])
  if (/^[-－]/.test(before))
    return [`-${number[0]}`, number[1]]
  return !before && /^[-－]/.test(after) ? ['', `-${number[1]}`] : number
}

const onePoint = (text: string) => text.replace(/\./g, (point, index: number) => index === text.indexOf('.') ? point : '')

const cut = ([before, after]: Typed, length: number): Typed => [before.slice(0, length), after.slice(0, Math.max(0, length - before.length))]

/** Limits the length. Characters before the cursor, where the user is typing, are dropped first. */
export const atMost = (length: number, [before, after]: Typed): Typed =>
  [cutText(before, Math.max(0, length - after.length)), cutText(after, length)]

/** Cleans up the text of a field after each input, and keeps the cursor where the user is typing. */
export function tidyField(field: HTMLInputElement | HTMLTextAreaElement, tidy: Tidy): string {
  const cursor = field.selectionStart ?? field.value.length
  const [before, after] = tidy([field.value.slice(0, cursor), field.value.slice(cursor)])
  const text = before + after
  if (text !== field.value) {
    field.value = text
    field.setSelectionRange(before.length, before.length)
  }
  return text
}

import { cutText } from '@/utils/text'

/** The text of a field before and after the cursor. */
export type Typed = readonly [before: string, after: string]
export type Tidy = (typed: Typed) => Typed

/** A Chinese keyboard has letters, digits and a point that are twice as wide. */
export const toHalfWidth = (text: string): string => text.replace(/[\uFF01-\uFF5E]/g, sign => String.fromCharCode(sign.charCodeAt(0) - 0xFEE0))

const keep = (others: RegExp): Tidy => ([before, after]) => [toHalfWidth(before).replace(others, ''), toHalfWidth(after).replace(others, '')]

export const digits = keep(/\D/g)

/** All digits of a text. */
export const digitsOf = (text: string): string => digits([text, ''])[0]

/** A number that was copied with the country's code in front. */
export const mobileDigits: Tidy = ([before, after]) => digits([before.replace(/^\s*(?:\+|00)86/, ''), after])

/** Letters, digits and Chinese characters, as plates have them. */
export const plateCharacters: Tidy = typed => keep(/[^A-Z0-9\u4E00-\u9FA5]/g)([typed[0].toUpperCase(), typed[1].toUpperCase()])

/**
 * Digits and one point. A second point changes nothing, so that 12.5 never becomes 125 by a slip;
 * the full stop of a Chinese text is a point too.
 */
export const decimal = (places = Infinity): Tidy => (typed) => {
  let [before, after] = keep(/[^\d.]/g)([typed[0].replaceAll('。', '.'), typed[1].replaceAll('。', '.')])
  after = onePoint(after)
  before = after.includes('.') ? before.replaceAll('.', '') : onePoint(before)
  const point = (before + after).indexOf('.')
  return point < 0 ? [before, after] : cut([before, after], point + 1 + places)
}

/** A number as it is read, once its user has left it: 86. is 86, and .5 is 0.5. */
export const completeNumber = (text: string): string => text.replace(/\.$/, '').replace(/^-?(?=\.)/, '$&0')

/** Lets a number begin with a minus; one in any other place is a slip. */
export const signed = (tidy: Tidy): Tidy => ([before, after]) => {
  const number = tidy([before, after])
  if (/^[-－]/.test(before))
    return [`-${number[0]}`, number[1]]
  return !before && /^[-－]/.test(after) ? ['', `-${number[1]}`] : number
}

const onePoint = (text: string) => text.replace(/\./g, (point, place: number) => place === text.indexOf('.') ? point : '')

const cut = ([before, after]: Typed, length: number): Typed => [before.slice(0, length), after.slice(0, Math.max(0, length - before.length))]

/** What is too much is refused where the user types; the rest of the text stays. */
export const atMost = (length: number, [before, after]: Typed): Typed =>
  [cutText(before, Math.max(0, length - after.length)), cutText(after, length)]

/** Puts right what was just typed and leaves the cursor where the user is typing. */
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

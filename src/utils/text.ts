import { isMissing } from './numbers'

/** Maximum length of short texts in forms, such as a name, an address or a contact. */
export const inputMaxLength = 50

/** "12元/吨", or "未知" for what is missing; 0 is a value. */
export const valueOrUnknown = (value: unknown, suffix = '', fallback = '未知'): string => isMissing(value) ? fallback : `${value}${suffix}`

/** The first characters of a text. Half an emoji at the end is dropped, because it can't be encoded in a URL. */
export const cutText = (text: string, most: number): string => text.slice(0, most).replace(/[\uD800-\uDBFF]$/, '')

/** A text with more than `most` characters is cut to the first `kept` ones and "...". */
export const shorten = (text = '', most: number, kept = most): string => text.length > most ? `${cutText(text, kept)}...` : text

/** A text with values, such as textOrDash`${tons}吨`. A missing value becomes "-"; if all are missing, so does the whole text. */
export function textOrDash(texts: TemplateStringsArray, ...figures: unknown[]): string {
  return figures.every(isMissing) ? '-' : String.raw({ raw: texts }, ...figures.map(figure => isMissing(figure) ? '-' : figure))
}

/** The entries of a text such as "a.png,b.png", as the back end writes some lists. */
export const splitList = (text?: string | null): string[] => String(text ?? '').split(',').map(entry => entry.trim()).filter(Boolean)

export const removeWhitespace = (text: string): string => text.replace(/\s/g, '')

export const isMobileNumber = (text: unknown): boolean => /^1[3-9]\d{9}$/.test(String(text ?? ''))

/** "138****0003" */
export function maskPhoneNumber(phone: string | number | null | undefined): string {
  const text = String(phone ?? '')
  return text && `${text.slice(0, 3)}****${text.slice(7)}`
}

/** "周****" */
export const maskName = (name?: string | null): string => `${[...name ?? ''][0] ?? ''}****`

/** "400-0000-000" */
export const formatHotline = (number: string): string => number.replace(/^(\d{3})(\d{4})(\d{3})$/, '$1-$2-$3')

/** Whether the goods belong to an activity and cost less than their list price, which is then shown crossed out. */
export function isActivityDiscounted(activity: string | null | undefined, listPrice: unknown, goodsPrice: unknown): boolean {
  return !isMissing(activity) && Boolean(listPrice) && Boolean(goodsPrice) && Number(listPrice) > Number(goodsPrice)
}

/** The texts of a list without empty ones and duplicates, each cut to `maxLength` unless that is 0. */
export function dedupeKeywords(list: readonly unknown[], maxLength = 0): string[] {
  const texts = list.filter(entry => typeof entry === 'string').map(entry => cutText(entry.trim(), maxLength > 0 ? maxLength : Infinity))
  return [...new Set(texts.filter(Boolean))]
}

/** Whether a text can use the narrow font. A number plate can't: its Chinese character would look too large. */
export const fitsNumeralFont = (text = ''): boolean => !/^\p{Script=Han}/u.test(text)

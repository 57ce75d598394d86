import { isMissing } from './numbers'

/** The longest short text that a form takes: a name, an address, a contact. */
export const inputMaxLength = 50

/** "12元/吨", or "未知" for what is missing; 0 is a value. */
export const valueOrUnknown = (value: unknown, suffix = '', fallback = '未知'): string => isMissing(value) ? fallback : `${value}${suffix}`

/** The beginning of a text. An emoji counts as two, and goes as a whole: no address takes half of one. */
export const cutText = (text: string, most: number): string => text.slice(0, most).replace(/[\uD800-\uDBFF]$/, '')

/** At most so many signs, or, cut off, the first ones that are `kept`. */
export const shorten = (text = '', most: number, kept = most): string => text.length > most ? `${cutText(text, kept)}...` : text

/** A text around figures, such as known`${tons}吨`: "-" for a missing one, and for the whole where none is known. */
export function known(texts: TemplateStringsArray, ...figures: unknown[]): string {
  return figures.every(isMissing) ? '-' : String.raw({ raw: texts }, ...figures.map(figure => isMissing(figure) ? '-' : figure))
}

/** The entries of a text such as "a.png, b.png", as the back end writes its lists. */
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

/** Whether a price is struck out: the goods belong to an activity and were dearer before. */
export function isActivityDiscounted(activity: string | null | undefined, listPrice: unknown, goodsPrice: unknown): boolean {
  return !isMissing(activity) && Boolean(listPrice) && Boolean(goodsPrice) && Number(listPrice) > Number(goodsPrice)
}

/** The texts of a list without blanks and repetitions, each cut to the length unless that is 0. */
export function dedupeKeywords(list: readonly unknown[], maxLength = 0): string[] {
  const texts = list.filter(entry => typeof entry === 'string').map(entry => cutText(entry.trim(), maxLength > 0 ? maxLength : Infinity))
  return [...new Set(texts.filter(Boolean))]
}

/** Whether it goes into the narrow face, which has figures and letters alone: the first character of a plate would be too large beside them. */
export const isFigure = (text = ''): boolean => !/^\p{Script=Han}/u.test(text)

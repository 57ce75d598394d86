import { isMissing } from './numbers'

/**
 * 12.5 becomes "12.50"; half a cent is rounded to a whole one. A text that isn't a number stays unchanged. A missing sum is "-",
 * unless a page passes another text. It rounds without big.js, so that the home page needn't load that library.
 */
export function twoDecimals(value: unknown, none = '-'): string {
  if (isMissing(value))
    return none
  const text = String(value)
  const [, minus, whole, decimals = ''] = /^(-?)(\d+)(?:\.(\d*))?$/.exec(text) ?? []
  if (!whole)
    return Number.isFinite(Number(text)) ? Number(text).toFixed(2) : text
  const cents = (BigInt(whole + decimals.padEnd(3, '0').slice(0, 3)) + 5n) / 10n
  const digits = String(cents).padStart(3, '0')
  return `${minus}${digits.slice(0, -2)}.${digits.slice(-2)}`
}

/** "1234567" becomes "1,234,567": for whole numbers. */
export const withCommas = (whole: string): string => whole.replace(/\B(?=(?:\d{3})+$)/g, ',')

/** 1234567.5 becomes "1,234,567.50". */
export const formatMoney = (value: unknown, none?: string): string => twoDecimals(value, none).replace(/\d+(?=\.\d\d$)/, withCommas)

/** "¥37015.80" for a sum; `GroupedNumber` adds the commas. Don't use it for a price per ton, which is shown unchanged: textOrDash`¥${price}/吨`. */
export const sumText = (yuan: unknown): string => isMissing(yuan) ? twoDecimals(yuan) : `¥${twoDecimals(yuan)}`

/** "¥-1,234.50", and an empty text for a missing amount. */
export const formatYuan = (value: unknown): string => isMissing(value) ? '' : `¥${formatMoney(value)}`

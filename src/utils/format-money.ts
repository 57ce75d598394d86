import { preciseDecimal } from './money'

const isMissing = (value: unknown) => value === undefined || value === null || value === ''

/** 12.5 becomes "12.50". Nothing counts as zero; a text that is no number stays as it is. */
export function twoDecimals(value: unknown): string {
  try {
    return preciseDecimal(isMissing(value) ? 0 : value as string).toFixed(2)
  }
  catch {
    return String(value)
  }
}

/** 1234567.5 becomes "1,234,567.50". */
export function formatMoney(value: unknown): string {
  const text = twoDecimals(value)
  return Number.isNaN(Number(text)) ? text : text.replace(/\B(?=(?:\d{3})+\.)/g, ',')
}

/** "¥-1,234.50", and an empty text for a missing amount. */
export const formatYuan = (value: unknown): string => isMissing(value) ? '' : `¥${formatMoney(value)}`

import { sumText } from '@/utils/format-money'
import { isMissing } from '@/utils/numbers'

/** A label with its value. In `DetailRows` each has a line of its own, in a `FactList` two share one. */
export interface DetailRow {
  label: string
  /** "-" for what the back end left out. */
  text?: string
  /** Follows the text, less loudly. */
  unit?: string
  /** What a long press copies: the bare value, without sign and unit. */
  copy?: string
  /** What a buyer looks for first. */
  main?: boolean
  /** A tap on the text calls this number. */
  phone?: string
  /** In a `FactList`: needs a line for itself. */
  long?: boolean
  /** In a `FactList`: a tap copies the text. */
  copies?: boolean
}

export type Value = string | number | null | undefined

interface Wording {
  before?: string
  unit?: string
  /** Stands for a missing value. */
  none?: string
}

export const detailRow = (label: string, value: Value, { before = '', unit = '', none = '-' }: Wording = {}): DetailRow =>
  isMissing(value) ? { label, text: none } : { label, text: `${before}${value}`, unit, copy: String(value) }

/** A sum of money, with two decimals. */
export const sumRow = (label: string, yuan: Value, none = '-'): DetailRow =>
  isMissing(yuan) ? { label, text: none } : { label, text: sumText(yuan), copy: String(yuan) }

/** The price of a ton, as it came. */
export const priceRow = (label: string, yuan: Value, none?: string): DetailRow => detailRow(label, yuan, { before: '¥', unit: '/吨', none })

/** A number that counts only when there is something to count: a plain 0 needs no unit. */
export const countRow = (label: string, value: Value, unit: string): DetailRow =>
  detailRow(label, value, { unit: Number(value) === 0 ? '' : unit })

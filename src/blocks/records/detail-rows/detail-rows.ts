import { sumText } from '@/utils/format-money'
import { isMissing } from '@/utils/numbers'

/** A label with its value. In `DetailRows` each has a line of its own, in a `FactList` two can share one. */
export interface DetailRow {
  label: string
  /** Default: "-". */
  text?: string
  /** Shown after the text. */
  unit?: string
  /** In `DetailRows`: what a long press copies, on pages that offer this. Without currency sign and unit. */
  copy?: string
  /** Highlights the most important values. */
  main?: boolean
  /** In `DetailRows`: a tap on the text calls this number. */
  phone?: string
  /** In a `FactList`: needs a line for itself. */
  long?: boolean
  /** In a `FactList`: a tap copies the text. */
  copyable?: boolean
}

export type Value = string | number | null | undefined

interface Wording {
  before?: string
  unit?: string
  /** Shown if the value is missing. */
  none?: string
}

export const detailRow = (label: string, value: Value, { before = '', unit = '', none = '-' }: Wording = {}): DetailRow =>
  isMissing(value) ? { label, text: none } : { label, text: `${before}${value}`, unit, copy: String(value) }

/** A sum of money, with two decimals. */
export const sumRow = (label: string, yuan: Value, none = '-'): DetailRow =>
  isMissing(yuan) ? { label, text: none } : { label, text: sumText(yuan), copy: String(yuan) }

/** A price per ton, unchanged. */
export const priceRow = (label: string, yuan: Value, none?: string): DetailRow => detailRow(label, yuan, { before: '¥', unit: '/吨', none })

/** A number with its unit, except for 0, which has none. */
export const countRow = (label: string, value: Value, unit: string): DetailRow =>
  detailRow(label, value, { unit: Number(value) === 0 ? '' : unit })

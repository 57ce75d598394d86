import { preciseDecimal } from '@/utils/money'
import { numberOrZero } from '@/utils/numbers'
import { toHalfWidth } from '../filtered-input/typed-text'

export interface Limits {
  min: number
  max: number
  /** How many decimals are kept. */
  decimalLength: number
  integer: boolean
}

export const clamp = (value: number, { min, max }: Pick<Limits, 'min' | 'max'>): number => Math.min(Math.max(value, min), max)

function plainText(value: unknown, integer: boolean): string {
  const text = toHalfWidth(String(value ?? '')).replace(/[^\d.-]/g, '')
  return integer ? text.replace(/\..*/, '') : text
}

export function normalize(value: unknown, limits: Limits): number {
  const number = clamp(numberOrZero(plainText(value, limits.integer)), limits)
  return Number(preciseDecimal(number).toFixed(limits.decimalLength))
}

/** One step up or down, without rounding errors: 0.2 + 0.1 is 0.3. */
export const stepFrom = (value: unknown, step: number, limits: Limits): number =>
  normalize(preciseDecimal(normalize(value, { ...limits, min: -Infinity, max: Infinity })).plus(step).toFixed(10), limits)

/** Reads the typed text. Extra decimals are cut off, not rounded. An empty text gives the minimum. */
export function readTyped(typed: string, limits: Limits): number {
  if (!typed)
    return limits.min
  const [whole, decimals] = plainText(typed, limits.integer).split('.')
  return clamp(numberOrZero(decimals === undefined ? whole! : `${whole}.${decimals.slice(0, limits.decimalLength)}`), limits)
}

import type { Big } from 'big.js'
import { withCommas } from '@/utils/format-money'
import { preciseDecimal } from '@/utils/money'

/** The sum as "1,234,567.5": rounded half up to two decimals, without trailing zeros. */
export function formatThousands(...amounts: (number | string | undefined)[]): string {
  const sum = amounts.reduce((sum: Big, amount) => sum.plus(Number(amount) || 0), preciseDecimal(0))
  const [whole, part] = sum.round(2).toFixed().split('.')
  return withCommas(whole!) + (part ? `.${part}` : '')
}

/** Writes 0.3333 as "33.33%". */
export const percentText = (proportion: number | string | undefined): string => `${preciseDecimal(Number(proportion) || 0).times(100).round(2).toFixed()}%`

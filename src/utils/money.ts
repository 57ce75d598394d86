import Big from 'big.js'

/**
 * Exact decimal numbers, above all for money: 0.1 + 0.2 is 0.3.
 * `preciseDecimal('10.10').minus('0.2').toFixed(2)` gives "9.90".
 */
export const preciseDecimal = Big()
preciseDecimal.DP = 64

const plainMoney = /^(?:0|[1-9]\d*)(?:\.\d{1,2})?$/
const typedAmount = /^\d+(?:\.\d*)?$/

/** The exact sum with two decimals. Null if one value is missing or isn't a plain amount, never a partial sum. */
export function sumMoney2(values: readonly unknown[]): string | null {
  const texts = values.map(String)
  if (!texts.every(text => plainMoney.test(text)))
    return null
  return texts.reduce((sum, text) => sum.plus(text), preciseDecimal(0)).toFixed(2)
}

/** True when a typed amount is a plain decimal above the limit. */
export function exceedsAmount(text: string, limit: string | number | null | undefined): boolean {
  const amount = text.trim()
  if (limit === null || limit === undefined || !typedAmount.test(amount))
    return false
  return preciseDecimal(amount).gt(limit)
}

import { preciseDecimal } from '@/utils/money'

/** Money is counted in whole cents, which add up exactly; records hold yuan, as the app reads them. */

type Amount = number | string | null | undefined

/** The product of the factors, rounded to whole cents: `cents(33.5, 615.35)` is the price of 33.5 tonnes at ¥615.35. */
export const cents = (...factors: [Amount, ...Amount[]]): number =>
  factors.reduce((product, factor) => product.times(factor || 0), preciseDecimal(100)).round(0).toNumber()

export const yuan = (inCents: number): number => inCents / 100

/** The product of the factors in yuan, rounded to the cent. */
export const toCents = (...factors: [Amount, ...Amount[]]): number => yuan(cents(...factors))

/** "1234.50", for records whose amounts are texts. */
export const moneyText = (...factors: [Amount, ...Amount[]]): string => toCents(...factors).toFixed(2)

/** The sum in yuan, each amount rounded to the cent. */
export const sum = <Item>(items: readonly Item[], amount: (item: Item) => Amount): number =>
  yuan(items.reduce((total, item) => total + cents(amount(item)), 0))

/** Whether a typed text is an amount: above zero, with two decimals at most. */
export const isAmount = (typed: unknown): boolean => /^\d+(?:\.\d{1,2})?$/.test(String(typed)) && Number(typed) > 0

import type { PendingPrice, QuotePriceItem } from '@/api/records/quotations'
import { parseDateValue } from './time'

/** The two prices of a product on the price boards: "one" is without tax, "two" with tax. */
export type QuoteSide = 'one' | 'two'

type Prices = Partial<QuotePriceItem>

/** The only price that a row has space for: preferably an announced one, and preferably one without tax. */
export function rowQuote({ show_quotation: one, show_quotation_two: two, nextPrice, ...now }: Prices) {
  const [first, second] = [one ? nextPrice?.one : undefined, two ? nextPrice?.two : undefined]
  const announced = first?.goods_price || second?.goods_price
  const withoutTax = announced ? first?.goods_price : one && now.one_vote_price
  const withTax = announced ? second?.goods_price : two && now.two_vote_price
  return {
    price: withoutTax || withTax || undefined,
    isTaxed: !withoutTax && Boolean(withTax),
    change: first?.gains || second?.gains || (one && now.one_vote_gains) || (two && now.two_vote_gains) || 0,
    executeTime: first?.execute_time || second?.execute_time || undefined,
  }
}

export interface SideQuote {
  price: number
  change: number
  /** The next price, until it takes effect. */
  announced?: PendingPrice
  /** When the latest announced price takes effect, or took effect. */
  executeTime?: string
}

/** How much one of a product's two prices rose or fell, even if it isn't published now. */
export const changeOf = ({ one_vote_gains, two_vote_gains }: Prices, side: QuoteSide) => side === 'one' ? one_vote_gains : two_vote_gains

/** One of a product's two prices; undefined if it isn't published. */
export function sideQuote(product: Prices, side: QuoteSide, now = Date.now()): SideQuote | undefined {
  const [isShown, price] = side === 'one'
    ? [product.show_quotation, product.one_vote_price]
    : [product.show_quotation_two, product.two_vote_price]
  if (!isShown || !price)
    return undefined
  const next = product.nextPrice?.[side] ?? undefined
  const quote = { price, change: changeOf(product, side) ?? 0, executeTime: next?.execute_time || undefined }
  return next && now < (parseDateValue(next.execute_time)?.getTime() ?? 0) ? { ...quote, announced: next } : quote
}

/** A grade with the platform's name in front, which the grade may already contain. */
export const gradeText = (grade = ''): string => grade && `Kalvora${grade.replaceAll('Kalvora', '')}`

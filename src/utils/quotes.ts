import type { PendingPrice, QuotePriceItem } from '@/api/records/quotations'
import { parseDateValue } from './time'

/** How the boards read a mine's quotes. "one" is the price without tax, "two" the one with it. */
export type QuoteSide = 'one' | 'two'

type Prices = Partial<QuotePriceItem>

/** What a row has room for: an announced price stands there as soon as it is known, and the price without tax comes first. */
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
  /** Not yet in force. */
  announced?: PendingPrice
  /** Of the adjustment that was announced last, also once it is in force. */
  executeTime?: string
}

/** How much one of a product's two prices rose or fell, also where it isn't quoted now. */
export const changeOf = ({ one_vote_gains, two_vote_gains }: Prices, side: QuoteSide) => side === 'one' ? one_vote_gains : two_vote_gains

/** One of a product's two prices at a moment, nothing when it isn't quoted. */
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

/** The platform's grade, with its name in front once. */
export const gradeText = (grade = ''): string => grade && `Kalvora${grade.replaceAll('Kalvora', '')}`

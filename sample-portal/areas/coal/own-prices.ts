/** What merchants ask for their coal once they set prices themselves. Until then, the market decides. */
import { toCents } from '../../money'
import { Random } from '../../random'
import { collection, now } from '../../records'

export type Screening = '不过筛' | '过筛'

export interface OwnPrice {
  id: number
  goods_id: number
  screening_type: Screening
  /** The merchant's price and its change. */
  product_price: number
  vote_gains: number
  /** When the price becomes valid, in milliseconds. */
  execute_time: number
}

export const ownPrices = collection<OwnPrice>('own prices')

/** What the mall adds to a merchant's price, and what it takes off. */
export function termsOf(goods_id: number, screening: Screening) {
  const random = new Random(`terms ${goods_id} ${screening}`)
  return { add_price: random.pick([0, 10, 15]), social_bargaining: random.pick([0, 0, 5]), reduce_price: random.pick([0, 0, 3]) }
}

const addedTo = (goods_id: number, screening: Screening) => {
  const { add_price, social_bargaining, reduce_price } = termsOf(goods_id, screening)
  return add_price - social_bargaining - reduce_price
}

export const mallPrice = ({ goods_id, screening_type, product_price }: Pick<OwnPrice, 'goods_id' | 'screening_type' | 'product_price'>) =>
  toCents(product_price + addedTo(goods_id, screening_type))

/** The merchant's price that results in this price in the mall. */
export const sellersPrice = (goods_id: number, screening: Screening, inMall: number) => toCents(inMall - addedTo(goods_id, screening))

const pricesOf = (goods_id: number, screening: Screening) =>
  ownPrices.where(one => one.goods_id === goods_id && one.screening_type === screening)

/** The price that is valid now, if the merchant has set one. Once valid, a price replaces all that were set before it, even those that were to become valid later. */
export const priceInForce = (goods_id: number, screening: Screening) =>
  pricesOf(goods_id, screening).filter(({ execute_time }) => execute_time <= now().getTime()).at(-1)

/** The prices that have been valid so far, newest first. */
export function pastPrices(goods_id: number, screening: Screening): OwnPrice[] {
  const past: OwnPrice[] = []
  for (const price of pricesOf(goods_id, screening).filter(({ execute_time }) => execute_time <= now().getTime()).reverse()) {
    if (!past.length || price.execute_time < past.at(-1)!.execute_time)
      past.push(price)
  }
  return past
}

/** The price set last, which may only become valid later. */
export const latestPrice = (goods_id: number, screening: Screening) => pricesOf(goods_id, screening).at(-1)

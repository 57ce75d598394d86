import type { GoodsSku } from '@/api/records/goods'
import type { NewPrices, PricedGoods } from '@/api/records/quotations'
import type { Id } from '@/api/types'
import { preciseDecimal } from '@/utils/money'

/** What the merchant writes for a specification: the new price, and how much more that is. */
export interface PriceEntry { product_price: number; vote_gains: number }

/** By the specification's id. */
export type PriceForm = Record<Id, PriceEntry>

const skusOf = (goods: readonly PricedGoods[]): GoodsSku[] => goods.flatMap(({ skuList }) => skuList ?? [])

/** A rise that was announced stays; one that holds already is over. */
export const priceForm = (goods: readonly PricedGoods[], now: number): PriceForm => Object.fromEntries(goods.flatMap(({ execute_time, skuList }) =>
  (skuList ?? []).map(({ id, product_price = 0, vote_gains = 0 }) => [id, { product_price, vote_gains: execute_time > now ? vote_gains : 0 }])))

const difference = (one: number, other: number | undefined) => preciseDecimal(one).minus(other ?? 0).toNumber()

/** The rise that a new price means. */
export const riseOf = (sku: GoodsSku, price: number): number => difference(price, sku.product_price)

/** The first specification without a new price. */
export const findUnpriced = (form: PriceForm): string | undefined => Object.keys(form).find(id => !form[id]!.product_price)

/** What buyers will pay. */
export const mallPriceOf = ({ add_price = 0, social_bargaining = 0, reduce_price = 0 }: GoodsSku, price: number): number =>
  preciseDecimal(price).plus(add_price).minus(social_bargaining).minus(reduce_price).toNumber()

/** Also what has no field on the screen is sent. */
export const newPrices = (goods: readonly PricedGoods[], form: PriceForm, executeTime: string): NewPrices => ({
  execute_time: `${executeTime}:00`,
  goods_price_list: skusOf(goods).map((sku) => {
    const { product_price, vote_gains } = form[sku.id]!
    return { goods_id: sku.goods_id, screening_type: sku.screening_type, product_price, vote_gains, goods_price: mallPriceOf(sku, product_price) }
  }),
})

/** Whether the back end holds the prices that were sent. */
export const holdsPrices = (goods: readonly PricedGoods[], { goods_price_list }: NewPrices, from: number): boolean => goods_price_list.every((sent) => {
  const one = goods.find(({ goods_id }) => String(goods_id) === String(sent.goods_id))
  const sku = one?.skuList?.find(({ screening_type }) => screening_type === sent.screening_type)
  return one?.execute_time === from && sku?.product_price === sent.product_price && sku.vote_gains === sent.vote_gains
})

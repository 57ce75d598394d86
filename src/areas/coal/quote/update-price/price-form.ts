import type { GoodsSku } from '@/api/records/goods'
import type { NewPrices, PricedGoods } from '@/api/records/quotations'
import type { Id } from '@/api/types'
import { priceRow } from '@/blocks/records/detail-rows/detail-rows'
import type { Figure } from '@/composables/useChangeConfirmation'
import { preciseDecimal } from '@/utils/money'
import { formatDateByPattern, parseDashedDate } from '@/utils/time'

/** The merchant's input for one specification: the new price, and how much higher it is than the old one. */
interface PriceEntry { product_price: number; vote_gains: number }

/** By the specification's id. */
export type PriceForm = Record<Id, PriceEntry>

/** What a merchant has changed on a sheet. `time` ("YYYY-MM-DD HH:mm") is only set if it was changed. */
export interface PriceChanges { prices: Partial<PriceForm>; time?: string }

export const minute = 'YYYY-MM-DD HH:mm'

const clockTolerance = 5 * 60_000

/** When prices begin to apply. A past time counts as "立即" (now), with a tolerance, since the phone's clock may be wrong. */
const startingAt = (time = 0) => time > Date.now() + clockTolerance ? formatDateByPattern(time, minute) : '立即'

const skusOf = (goods: readonly PricedGoods[]): GoodsSku[] => goods.flatMap(({ skuList }) => skuList ?? [])
const skusById = (goods: readonly PricedGoods[]) => new Map(skusOf(goods).map(sku => [String(sku.id), sku]))

/** The initial content of the form. The rise of a price that doesn't apply yet is kept; otherwise the rise starts at 0. */
export const priceForm = (goods: readonly PricedGoods[], now: number): PriceForm => Object.fromEntries(goods.flatMap(({ execute_time, skuList }) =>
  (skuList ?? []).map(({ id, product_price = 0, vote_gains = 0 }) => [id, { product_price, vote_gains: execute_time > now ? vote_gains : 0 }])))

/** How much higher a new price is than the old one. The first price of a coal has a rise of 0. */
export const riseOf = ({ product_price }: GoodsSku, price: number): number => product_price ? preciseDecimal(price).minus(product_price).toNumber() : 0

/**
 * Keeps the user's changes when the sheet is reloaded. A rise that was calculated from the old price is calculated again from the
 * reloaded one.
 */
export function withChanges(form: PriceForm, changed: Partial<PriceForm>, before: readonly PricedGoods[], now: readonly PricedGoods[]): PriceForm {
  const [old, fresh] = [skusById(before), skusById(now)]
  return Object.fromEntries(Object.entries(form).map(([id, untouched]) => {
    const { product_price, vote_gains } = changed[id] ?? untouched
    const follows = changed[id] && old.has(id) && vote_gains === riseOf(old.get(id)!, product_price)
    return [id, { product_price, vote_gains: follows ? riseOf(fresh.get(id)!, product_price) : vote_gains }]
  }))
}

/**
 * The current start time, and the current prices that the changes would overwrite. If somebody else has already set the same
 * value, the one from `before` is returned: there is nothing to confirm.
 */
export function findOverwritten({ prices, time }: PriceChanges, before: readonly PricedGoods[], now: readonly PricedGoods[]): Figure[] {
  const timeOf = ([first]: readonly PricedGoods[]) => startingAt(first?.execute_time)
  const fresh = skusById(now)
  const changed = before.flatMap(one => (one.skuList ?? []).filter(({ id }) => prices[id]).map(sku => ({ ...one, ...sku })))
  return [
    { label: '价格执行时间', text: timeOf(timeOf(now) === time ? before : now) },
    ...changed.map(({ id, product_name, calorific_value, settlement_mode, screening_type, product_price }) => {
      const price = fresh.get(String(id))?.product_price
      const name = `${product_name}-${calorific_value}卡${settlement_mode === '两票' ? '含税' : ''}(${screening_type})`
      return priceRow(name, price === prices[id]!.product_price ? product_price : price)
    }),
  ]
}

/** The id of the first specification without a new price. */
export const findUnpriced = (form: PriceForm): string | undefined => Object.keys(form).find(id => !form[id]!.product_price)

/** The price that the mall will show. */
export const mallPriceOf = ({ add_price = 0, social_bargaining = 0, reduce_price = 0 }: GoodsSku, price: number): number =>
  preciseDecimal(price).plus(add_price).minus(social_bargaining).minus(reduce_price).toNumber()

/** Specifications without a field on the screen are sent, too. */
export const newPrices = (goods: readonly PricedGoods[], form: PriceForm, executeTime: string): NewPrices => ({
  execute_time: `${executeTime}:00`,
  goods_price_list: skusOf(goods).map((sku) => {
    const { product_price, vote_gains } = form[sku.id]!
    return { goods_id: sku.goods_id, screening_type: sku.screening_type, product_price, vote_gains, goods_price: mallPriceOf(sku, product_price) }
  }),
})

/** Whether the back end has saved the changes. All other prices are ignored, since somebody else may have changed them. */
export function areChangesSaved(goods: readonly PricedGoods[], { prices, time }: PriceChanges): boolean {
  const skus = skusById(goods)
  return Object.entries(prices).every(([id, entry]) => skus.get(id)?.product_price === entry!.product_price && skus.get(id)!.vote_gains === entry!.vote_gains)
    && (!time || startingAt(goods[0]?.execute_time) === startingAt(parseDashedDate(time).getTime()))
}

/*
 * Offers the products of one leading mine in each of two areas, and the daily price chart for a
 * product chosen by its id. The list supplies the ids with which the chart is then requested.
 */
import type { ChartInBounds } from '@/api/records/charts'
import type { MineProduct } from '@/api/records/quotations'
import { answer, get, post, refuse, visitor } from '../../portal'
import { mines } from '../coal/mines'
import { dailyPrices } from '../coal/market'
import { products } from '../coal/products'

/** A mine with several products in this area. The app shows the price trends of two such mines. */
const leadingMine = (region: string, area: string) => mines.find(mine =>
  mine.region === region && mine.mining_area === area && products.where(({ mine_id }) => mine_id === mine.id).length > 3)

/**
 * The mine is looked up on each request. If no mine qualifies, the id compared is undefined and
 * the list is empty.
 */
const productsOf = (region: string, area: string) => visitor(() => {
  const mine = leadingMine(region, area)
  return answer(products.where(({ mine_id, product_type }) => mine_id === mine?.id && ['块煤', '籽煤', '原粉煤'].includes(product_type))
    .map(({ id, block_type }): MineProduct => ({ id, value: block_type })))
})

get('/goods_elasticsearch/get_coal_mine_goods_trend_group_elt', productsOf('陕西', '神木'))
get('/goods_elasticsearch/get_coal_mine_goods_trend_group_ct', productsOf('内蒙', '准格尔'))

const days: Record<string, number> = { 近一个月: 30, 近半年: 183, 近一年: 365 }

post('/goods_elasticsearch/get_coal_mine_goods_trend', visitor(({ body }) => {
  const product = products.get(body.id)
  if (!product)
    return refuse('没有找到该产品')
  // An unknown period counts as 30 days.
  const points = dailyPrices(product.quoted, days[body.specify_time] ?? 30)
  const prices = points.map(({ price }) => price)
  // The axis leaves at least 20 on both sides and ends on multiples of 50: prices from 610 to 668
  // give 550 to 700.
  return answer({
    categories: points.map(({ date }) => date),
    series: [{ name: product.block_type, data: prices }],
    minMax: [Math.floor((Math.min(...prices) - 20) / 50) * 50, Math.ceil((Math.max(...prices) + 20) / 50) * 50],
  } satisfies ChartInBounds)
}))

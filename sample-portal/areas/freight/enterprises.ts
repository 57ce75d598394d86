/*
 * Lists coal enterprises with the goods of their mines and draws their logos and price pictures.
 * An enterprise holds the ids of three mines, and goods and products are looked up through these
 * on each request. The picture route answers with a path that contains the enterprise's id, and
 * the functions set on pictures find the enterprise again from such a path.
 */
import type { EnterpriseQuotation } from '@/api/records/enterprises'
import { pictures } from '../../drawings'
import { logo } from '../../drawings/people'
import { brandNames } from '../../names'
import { answer, get, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { dateOf, marketDay } from '../coal/market'
import { goods } from '../coal/goods'
import { mines } from '../coal/mines'
import { products } from '../coal/products'
import { drawSheet } from '../prices/price-sheet'

interface Enterprise extends EnterpriseQuotation {
  id: number
  /** The mines that it sells from. */
  mines: number[]
  /** Whether it has a picture of its prices. */
  quotes: boolean
}

/** The ids start at 11001; the app has a colour for each of the first ten. */
const enterprises = collection<Enterprise>('enterprises', () => brandNames.slice(20, 32).map((brand, i) => {
  const id = 11001 + i
  const random = new Random(`enterprise ${id}`)
  // Three mines in a row for each enterprise: 1001 to 1003 for i = 0, 1034 to 1036 for i = 11. Up
  // to 14 enterprises fit before the ids start over and mines are shared. All these ids must exist
  // in mines, as the intro adds up their capacities.
  const own = [0, 1, 2].map(place => 1001 + (i * 3 + place) % 44)
  return {
    id,
    enterprise_name: `${brand}${random.pick(['能源集团', '煤业集团', '矿业集团'])}`,
    enterprise_logo: `enterprise-logo/${id}.png`,
    enterprise_intro: i === 2
      ? '产销一体的煤炭企业，自有矿井三座。'
      : `${brand}是集煤炭开采、洗选加工和铁路发运于一体的能源企业，旗下矿井${own.length}座，年产能${own.reduce((sum, id) => sum + mines.get(id)!.year_capacity, 0)}万吨。产品以低硫、低灰、高热值的块煤和动力煤为主，每日早八点半在平台发布挂牌价，支持在线下单、到矿装车和铁路直发。`,
    mines: own,
    quotes: i !== 4,
  }
}))

/**
 * Keeps mines and quotes out of the answers.
 */
const shown = ({ id, enterprise_name, enterprise_logo, enterprise_intro }: Enterprise): EnterpriseQuotation =>
  ({ id, enterprise_name, enterprise_logo, enterprise_intro })

get('/enterprise_quotation/get_enterprise_quotation_list', visitor(() => answer(enterprises.all().map(shown))))

get('/enterprise_quotation/get_enterprise_goods', visitor(({ query }) => {
  const enterprise = enterprises.get(query.id)
  if (!enterprise)
    return refuse('企业不存在')
  // A mine with nothing on sale stays in the list, with empty goods.
  return answer({
    ...shown(enterprise),
    detail: enterprise.mines.map((id) => {
      const mine = mines.get(id)!
      return {
        factory_name: mine.short_name,
        factory_id: mine.id,
        mine_factory_id: mine.id,
        goods: goods.where(one => one.goods_state && one.producer_id === id).slice(0, 8)
          .map(({ id, picture_product_urls, goods_price }) => ({ id, picture_product_urls, goods_price })),
      }
    }),
  } satisfies EnterpriseQuotation)
}))

/** The name contains the day, so that phones don't show a cached picture of an earlier one. */
get('/quote_picture/company_index/get_quote_picture', visitor(({ query }) =>
  answer(enterprises.get(query.id)?.quotes ? `enterprise-quote/${query.id}-${marketDay()}.jpg` : null)))

/**
 * The first number in the path must be the id, so it has to stand before the day. Without a known
 * id the first enterprise is used, so there is still something to draw.
 */
const enterpriseIn = (path: string) => enterprises.get(path.match(/\d+/)?.[0]) ?? enterprises.all()[0]!

pictures.set('enterprise-logo', (path, random) => logo(random, enterpriseIn(path).enterprise_name))

// This doesn't look at quotes; the route above withholds the path instead.
pictures.set('enterprise-quote', (path) => {
  const enterprise = enterpriseIn(path)
  return drawSheet({
    title: enterprise.enterprise_name,
    columns: ['热值', '不含税', '含税'],
    groups: enterprise.mines.map(id => ({
      name: mines.get(id)!.short_name,
      rows: products.where(one => one.mine_id === id).map(one => ({
        name: one.product_name,
        cells: [one.calorific_value, one.one_vote_price ?? '-', one.two_vote_price ?? '-'],
        change: one.one_vote_gains,
      })),
    })),
  }, dateOf(marketDay()))
})

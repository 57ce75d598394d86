/*
 * Answers the app's requests for quoted coal, either as single products with freight to the buyer
 * or as mine cards with their products. Both start from productsOf, which turns a board type into
 * a set of products, while the park's coal comes from parkProducts instead. Product lists are
 * filtered, priced, sorted, cut to the rows the user may read and then paged, in that order. Mine
 * lists and followed mines share mineRow. The follow id in the rows comes from quoteFollows, so a
 * row shows whether this user follows the mine on this type of board.
 */
import type { DeliveredQuote, QuotedGoods, QuoteMineRow, QuoteType } from '@/api/records/quotations'
import { answer, get, pageOf, post, visitor } from '../../portal'
import type { FilterEntry } from '../../query'
import { paginate } from '../../query'
import { goods } from '../coal/goods'
import { deliveryRate, findSeat } from '../coal/haulage'
import { mines, sourceOf } from '../coal/mines'
import type { CoalSource } from '../coal/mines'
import { products } from '../coal/products'
import type { Product } from '../coal/products'
import { readableRows } from '../membership/memberships'
import type { User } from '../accounts/users'
import { parkName, parkProducts, quotedProduct } from './park'
import { quoteFollows } from './prices'

/** The coals on each kind of board. Coal from Xinjiang isn't on the boards of the other regions. */
const kinds: Record<Exclude<QuoteType, 3>, { product: string; xinjiang?: true }> = {
  1: { product: '块煤' },
  2: { product: '原粉煤' },
  4: { product: '籽煤' },
  5: { product: '原粉煤', xinjiang: true },
}

/**
 * Type 3 has no entry in kinds, so destructuring would throw; callers pass 1, 2, 4 or 5. The flag
 * is missing for all types but 5, and Boolean makes that false, so types 1, 2 and 4 take only
 * mines outside 新疆 and type 5 only those inside.
 */
export const productsOf = (type: QuoteType): Product[] => {
  const { product, xinjiang } = kinds[type as 1]
  return products.where(one => one.product_type === product && (mines.get(one.mine_id)!.region === '新疆') === Boolean(xinjiang))
}

/**
 * Gives the id of the follow, which is what the unfollow request needs, or undefined. The target
 * is converted because a follow keeps the id as the app sent it, which may be text.
 */
const followOf = (user: User | undefined, type: QuoteType, mine: number) =>
  quoteFollows.find(one => one.buyer_id === user?.id && one.type === type && Number(one.follow_target_id) === mine)?.id

/** The main price on a board: an announced price as soon as it is known, or else the present one. */
const shownPrice = ({ show_quotation, nextPrice, one_vote_price, two_vote_price }: Product) =>
  show_quotation ? nextPrice.one?.goods_price ?? one_vote_price : nextPrice.two?.goods_price ?? two_vote_price

/** The main price of the park's products: the present one, without tax. */
const parkPrice = ({ one_vote_price, two_vote_price }: Product) => one_vote_price || two_vote_price

// ---- Products, with their price including freight to the buyer

const list = (value: unknown) => String(value ?? '').split(',').filter(Boolean)
/**
 * An empty selection means no restriction, not that nothing matches.
 */
const among = (wanted: string[], held: string) => !wanted.length || wanted.includes(held)

/**
 * Both ends count: "5000-5500" accepts 5000 and 5500 but not 5501. Without a range every value
 * passes.
 */
function within(range: unknown, value: number): boolean {
  const [low, high] = String(range ?? '').split('-')
  return !range || (value >= Number(low) && value <= Number(high))
}

function isWanted(product: Product, source: CoalSource, asked: Record<string, unknown>): boolean {
  // The names of whole regions are ignored: the app also sends them for regions in which nothing is chosen.
  const areas = list(asked.miningArea).filter(area => !area.endsWith('矿区') && area !== parkName)
  // 陕煤 also admits every source in the region 陕西, whatever the coal type of the product.
  const coals = list(asked.coalType)
  return among(areas, source.mining_area)
    && (among(coals, product.coal_type) || (coals.includes('陕煤') && source.region === '陕西'))
    && among(list(asked.blockType), product.block_type)
    && among(list(asked.grade), product.grade)
    && among(list(asked.coalGradeQuery), product.coal_grade)
    && within(asked.calorificRange, product.calorific_value)
    && within(asked.sulfurRange, product.sulfur_value)
    && `${source.short_name} ${source.supplier_name}`.includes(String(asked.name ?? '').trim())
}

const grades = ['优等', '一等', '二等']
/**
 * The coal grade weighs ten times as much as the level within it, so 优等 三级 (2) still comes before
 * 一等 一级 (10). Lower is better.
 */
const gradeRank = ({ coal_grade, grade }: Product) => grades.findIndex(one => coal_grade.includes(one)) * 10 + ['一级', '二级', '三级'].indexOf(grade)

post('/lump_price/get_product_list', visitor(({ body, user }) => {
  // The filters arrive as a list of field and value pairs. If a field occurs twice, the later
  // value wins.
  const asked: Record<string, unknown> = Object.fromEntries((body.param ?? []).map(({ field, value }: FilterEntry) => [field, value]))
  const type = Number(asked.type) as QuoteType
  const isPark = asked.miningArea === parkName
  const offered = isPark ? parkProducts.where(one => one.product_type === asked.product_type) : productsOf(type)
  const address = findSeat(String(asked.endAdress ?? ''))
  // The sort keys apply in turn: grade if asked for, then delivered price if asked for, then the
  // price itself. Rows without a delivered price count as Infinity and go last; two of them
  // subtract to NaN, which is falsy, so their own prices decide.
  const rows = offered
    .map(product => ({ product, source: sourceOf(product.mine_id)! }))
    .filter(({ product, source }) => isWanted(product, source, asked))
    .map(({ product, source }) => {
      const freight = address && deliveryRate(source, address)
      const price = isPark ? parkPrice(product) : shownPrice(product)
      // Without a freight rate the delivered price stays undefined, so that the bare price isn't
      // taken for one that includes freight.
      return { product, source, freight, price, delivered: freight ? price + freight : undefined }
    })
    .sort((a, b) => (asked.coalGrade ? gradeRank(a.product) - gradeRank(b.product) : 0)
      || (asked.lowerPrice ? (a.delivered ?? Infinity) - (b.delivered ?? Infinity) || 0 : 0)
      || a.price - b.price)
  // The limit for this user is applied before paging, so asking for a later page can't reach rows
  // beyond it.
  return answer({
    targetList: paginate(rows.slice(0, readableRows(user)), body).map(({ product, source, freight, delivered }): DeliveredQuote => ({
      id: product.id,
      product,
      show_name: source.show_name,
      supplier_name: source.supplier_name,
      supplier_id: source.id,
      mining_area: isPark ? parkName : source.mining_area,
      produce_status: source.produce_status,
      coalGrade: product.coal_grade,
      logisticsRoute: freight,
      lowerPrice: delivered,
      follow: followOf(user, type, source.id),
    })),
  })
}))

/** The mall's goods with a quoted coal or, if nobody sells it, with coal of the same size from the same city. */
post('/lump_price/get_seller_goods_detail', visitor(({ body }) => {
  const product = quotedProduct(body.product_id)
  const source = product && sourceOf(product.mine_id)
  if (!product || !source)
    return answer([])
  const offered = goods.where(one => one.goods_state && one.product_type === product.product_type)
  // The second condition matters for the park: its products have ids of their own, so their goods
  // are found by yard and size.
  const own = offered.filter(one => one.product_id === product.id || (one.mine_factory_id === product.mine_id && one.block_type === product.block_type))
  const near = offered.filter(one => one.block_type === product.block_type && one.city === source.city).slice(0, 6)
  const address = findSeat(String(body.endAdress ?? ''))
  // Freight is worked out from each article's own producer, since nearby goods may come from a
  // different mine than the quoted coal. It stays undefined if the producer or the address isn't
  // found.
  return answer((own.length ? own : near).map((one): QuotedGoods => {
    const start = sourceOf(one.producer_id)
    return {
      id: one.id,
      picture_product_urls: one.picture_product_urls,
      goods_show_name: one.goods_show_name,
      goods_price: one.goods_price,
      settlement_mode: one.settlement_mode,
      gains: one.gains,
      logistics_route: start && address && deliveryRate(start, address),
    }
  }))
}))

// ---- Mines with their products

/** The best grade comes first. */
function byGrade(offered: Product[]): Record<string, Product[]> {
  const groups: Record<string, Product[]> = {}
  // Objects keep text keys in the order they were added, so sorting first puts the groups in order
  // as well as the products within them.
  for (const product of offered.toSorted((a, b) => gradeRank(a) - gradeRank(b)))
    (groups[product.coal_grade] ??= []).push(product)
  return groups
}

/**
 * A mine's card shows the update time of its first product. So that this is the mine's latest update, the product that was
 * updated last comes first or, in a list by grade, all products get its time.
 */
function mineRow(mine: CoalSource, type: QuoteType, user?: User): QuoteMineRow {
  const offered = productsOf(type).filter(({ mine_id }) => mine_id === mine.id)
  // The times are compared as text. The list may be empty for a followed mine; latest[0] is then
  // never read, because the map over offered has nothing to visit.
  const latest = offered.toSorted((a, b) => b.update_time.localeCompare(a.update_time))
  return {
    supplier_id: mine.id,
    supplier_name: mine.supplier_name,
    mine_factory_name: mine.supplier_name,
    show_name: mine.show_name,
    mining_area: mine.mining_area,
    produce_status: mine.produce_status,
    supplier_grade: mine.hot_coal_mine ? '十佳' : '',
    follow: followOf(user, type, mine.id),
    no_product: !offered.length,
    ...type === 1 ? { productList: byGrade(offered.map(product => ({ ...product, update_time: latest[0]!.update_time }))) } : { productAllList: latest },
  }
}

const lumpMines = () => {
  // Collecting the ids first avoids a search through the products for each mine.
  const quoted = new Set(productsOf(1).map(({ mine_id }) => mine_id))
  return mines.where(mine => quoted.has(mine.id))
}

post('/lump_price/get_lump_coal_price_list', visitor(({ body, user }) =>
  pageOf(lumpMines(), { page: body.page, size: body.size }, { show: mine => mineRow(mine, 1, user), most: readableRows(user, 3) })))

get('/lump_price/get_lump_coal_price_hot_list', visitor(({ user }) =>
  answer(lumpMines().filter(mine => mine.hot_coal_mine).slice(0, 6).map(mine => mineRow(mine, 1, user)))))

/** The mine followed last comes first. */
const followedRows = (user: User | undefined, type: QuoteType) =>
  quoteFollows.where(one => one.buyer_id === user?.id && one.type === type)
    .flatMap(({ follow_target_id }) => sourceOf(follow_target_id) ?? [])
    .map(mine => mineRow(mine, type, user))
    .reverse()

get('/lump_price/get_lump_quote_follow_list', visitor(({ user }) => answer(followedRows(user, 1))))

/**
 * A missing or unknown name falls back to type 2 in the handler below.
 */
const typeNamed: Record<string, QuoteType> = { 原粉煤: 2, 籽煤: 4, 疆煤: 5 }
get('/seed_original_price/get_seed_original_quote_follow_list', visitor(({ user, query }) =>
  answer(followedRows(user, typeNamed[query.type ?? ''] ?? 2))))

/*
 * Keeps the goods of the mall and answers the requests that list, group, search and show them. A
 * list request starts from the goods on offer, or from all of them, filters and sorts them with
 * the rules of `goods-search`, and cuts out one page. Mines, yards and merchants are not stored in
 * a goods record but looked up by its ids. The lists send rows through `listed`, while the detail
 * request sends the whole record. That request also raises `views_count`, which ranks the
 * suggestions for typed text.
 */
import type { GoodsSuggestion } from '@/api/records/goods'
import { firstGoods } from './goods-list'
import type { Goods } from './goods-list'
import { goodsFilters, readPanel, searchFor } from './goods-search'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { filterRows, sortRows } from '../../query'
import type { FilterEntry } from '../../query'
import { collection } from '../../records'
import { sourceOf } from './mines'
import { suppliers } from './suppliers'

export type { Goods }

export const goods = collection<Goods>('goods', () => firstGoods())

/** A row of a list, without the specifications. */
export const listed = ({ skuList, ...row }: Goods) => row

/**
 * A function and not a constant, so that each request sees the present `goods_state`.
 */
const offered = () => goods.where(one => one.goods_state)

/**
 * Shared by the flat goods lists, so that they filter by the same rules and leave out `skuList`.
 */
const options = { filters: goodsFilters, show: listed }

post('/goods_elasticsearch/get_type_product_list', visitor(({ body }) => pageOf(offered(), body, options)))

/** Also has goods that are no longer for sale, unless the app filters by `goods_state`. */
post('/seller_goods/get_page_seller_goods', visitor(({ body }) => pageOf(goods.all(), body, options)))

post('/seller_goods/get_seller_goods_page_jingang_district', visitor(({ body }) => {
  // The result of `readPanel` must be spread last: its `param` and `sort` replace those of the
  // body, which still have the names of the panels.
  const { results, count } = pageOf(goods.all(), { ...body, ...readPanel(body.param ?? []) }, options)
  return answer({ targetList: results, total: count }, '查询成功')
}))

interface Group {
  id: number
  mine_factory_id: number
  short_name: string
  type: string
  self_business: boolean
  is_member: boolean
  goodsList: ReturnType<typeof listed>[]
}

/** Groups the goods by mine or coal yard. The groups are in the order of their first goods. */
function grouped(rows: Goods[], by: 'producer_id' | 'mine_factory_id'): Group[] {
  // A Map keeps the order of first insertion, and setting a known id again doesn't move it. So
  // sorted rows give sorted groups.
  const groups = new Map<number, Group>()
  for (const row of rows) {
    const source = sourceOf(row[by])
    // Rows without a known source are left out. A yard list also skips goods whose
    // `mine_factory_id` leads to a mine, such as 1001.
    if (!source || (by === 'mine_factory_id' && source.type !== '煤厂'))
      continue
    const group = groups.get(source.id) ?? {
      id: source.id,
      mine_factory_id: source.mine_factory_id,
      short_name: source.short_name,
      type: source.type,
      self_business: false,
      is_member: false,
      goodsList: [],
    }
    // One matching row is enough for either mark, and later rows can't take it back.
    group.self_business ||= row.goods_type === '自营商家'
    group.is_member ||= row.business_model !== ''
    group.goodsList.push(listed(row))
    groups.set(source.id, group)
  }
  return [...groups.values()]
}

function groupPage(body: any, by: 'producer_id' | 'mine_factory_id') {
  // Filtering and sorting must come before the grouping, because a group takes its place from its
  // first row. The default order only applies if `sort` is missing, not if it is an empty list.
  const rows = sortRows(filterRows(offered(), body.param, goodsFilters), body.sort ?? [{ field: 'total_weight', order: 'DESC' }])
  // Pages count groups, not goods. Only page and size are passed on, as the filters have already
  // been applied to the goods.
  return pageOf(grouped(rows, by), { page: body.page, size: body.size })
}

post('/goods_elasticsearch/get_goods_list_by_mine_factory_page', visitor(({ body }) => groupPage(body, 'producer_id')))
post('/goods_elasticsearch/get_goods_list_by_coal_factory_page', visitor(({ body }) => groupPage(body, 'mine_factory_id')))

/** The search of the home page: one text finds goods, mines or coal yards. */
post('/goods_elasticsearch/get_goods_list_ai', visitor(({ body }) => {
  const sent = (name: string) => (body.param as FilterEntry[] | undefined)?.find(({ field }) => field === name)?.value
  // Only the text and the page are taken over, so other filters of the request have no effect
  // here. Without a text, `searchFor` accepts all goods.
  const query = { page: body.page, size: body.size, param: [{ field: 'name', value: sent('name') }], sort: [{ field: 'total_weight', order: 'DESC' }] }
  switch (sent('source')) {
    case '按煤矿分类':
      return groupPage(query, 'producer_id')
    case '按煤厂分类':
      return groupPage(query, 'mine_factory_id')
    default:
      return pageOf(offered(), query, options)
  }
}))

// Shows each merchant with at most six of its goods, and only those on offer.
post('/supplier/get_seller_company_goods_page', visitor(({ body }) => pageOf(suppliers.all(), body, {
  show: supplier => ({ ...supplier, goods: offered().filter(one => one.supplier_id === supplier.id).slice(0, 6).map(listed) }),
})))

/** A merchant's present prices, grouped by kind of coal. */
post('/supplier/get_supplier_goods_list', visitor(({ body }) => {
  const kinds: Record<string, object[]> = {}
  // Compared as texts, so that 2001 and "2001" both find the merchant.
  for (const one of offered().filter(one => String(one.supplier_id) === String(body.supplier_id))) {
    (kinds[one.product_type] ??= []).push({
      product_name: one.block_type || one.coal_type || one.product_type,
      calorific_value: one.calorific_value,
      sulfur_value: one.sulfur_value,
      goods_price: one.goods_price,
      settlement_mode: one.settlement_mode,
    })
  }
  return answer(kinds)
}))

/**
 * Turns "<" into "&#60;", for example. Both the name and the typed words go through it, so a word
 * with "&" still matches its place in the name.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, character => `&#${character.charCodeAt(0)};`)

/** Suggestions while somebody types, with the typed words marked. */
post('/goods_elasticsearch/get_goods_list_highlight', visitor(({ body }) => {
  // These are the words as typed, while `searchFor` also translates sayings. A search for 面煤 can
  // thus find 粉煤 without marking anything in its name.
  const words = String(body.name ?? '').trim().split(/\s+/).filter(Boolean)
  const seen = new Set<string>()
  // Without this check, an empty text would suggest all goods, since `searchFor` then has nothing
  // to compare.
  const found = words.length ? sortRows(offered().filter(searchFor(body.name)), [{ field: 'views_count', order: 'DESC' }]) : []
  // `seen.add` returns the set, which counts as true, so the first goods of each name pass. After
  // the sorting, those are the most viewed ones.
  return answer(found.filter(({ goods_show_name }) => !seen.has(goods_show_name) && seen.add(goods_show_name)).slice(0, 12).map(({ id, goods_show_name }): GoodsSuggestion => ({
    id,
    goods_show_name,
    highlightFields: words.reduce((text, word) => text.replaceAll(escaped(word), mark => `<em>${mark}</em>`), escaped(goods_show_name)),
  })))
}))

const detailPictures = ({ id, product_type }: Goods) => {
  // Picture ids start again in each group: goods 7 has 70 and 71 in the last one.
  const group = (name: string, ...keys: string[]) => [name, keys.map((picture_address, i) => ({ id: id * 10 + i, picture_address }))]
  return product_type === '地图' || product_type === '其他商品'
    ? undefined
    : Object.fromEntries([
        group('商品主图', `poster/promise-${id}.jpg`),
        group('优势特点图', `poster/strengths-${id}.jpg`),
        group('使用说明图', `poster/steps-${id}.jpg`),
        group('产品数据图', `yard/detail-${id}.jpg`, `truck/detail-${id}.jpg`),
      ])
}

function companyOf({ supplier_id }: Goods) {
  const supplier = suppliers.get(supplier_id)
  if (!supplier)
    return undefined
  const { seller_name, seller_icon, seller_label, quality_assurance } = supplier
  return { name: supplier.supplier_name, seller_name, seller_icon, seller_label, quality_assurance, sellerCompanyManage: { seller_name, seller_icon, seller_label, quality_assurance } }
}

get('/goods_elasticsearch/get_seller_goods_and_detail', visitor(({ query }) => {
  const one = goods.get(query.goodsId)
  if (!one)
    return refuse('商品不存在')
  // Counted before the answer is built, so the answer includes this view.
  one.views_count++
  return answer({ ...one, goods_detail: detailPictures(one), sellerCompany: companyOf(one) })
}))

/** Goods of the same kind, the most similar first: by heat, size and province. Coal of the same mine ranks lower. */
get('/seller_goods/get_similar_seller_goods', visitor(({ query }) => {
  const one = goods.get(query.id)
  if (!one)
    return answer([])
  // A smaller sum is more similar. Goods of another mine that differ by 100 kcal/kg score 2, and
  // goods of the same mine with equal heat score 5, so the former come first, given equal size and
  // province.
  const far = (other: Goods) => Math.abs(other.calorific_value - one.calorific_value) / 50
    + (other.block_type === one.block_type ? 0 : 4) + (other.province === one.province ? 0 : 6) + (other.producer_id === one.producer_id ? 5 : 0)
  return answer(offered()
    .filter(other => other.id !== one.id && other.product_type === one.product_type)
    .sort((a, b) => far(a) - far(b))
    .slice(0, 12)
    .map(listed))
}))

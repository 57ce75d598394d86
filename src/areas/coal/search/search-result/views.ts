import type { FilterEntry } from '@/api/types'

/** The tabs of the result list. The home page's search identifies them by `source`. */
export const views = [
  { name: '所有商品', resultType: 'goods', source: '' },
  { name: '按煤矿分类', resultType: 'coal_mine', source: '按煤矿分类' },
  { name: '按厂家分类', resultType: 'coal_factory', source: '按煤厂分类' },
] as const

export type View = typeof views[number]

const [goods, , factories] = views

export const allProducts = '全部'
export const productTypes: readonly string[] = [allProducts, '块煤', '籽煤', '原粉煤', '焦煤', '煤泥&矸石']

export type ResultQuery = Readonly<Partial<Record<'searchSource' | 'cid' | 'search_session_id' | 'product_type' | 'page_name' | 'coal_type' | 'grade' | 'chooseIndex' | 'name', string>>>

/**
 * Whether the guide to good coal opened the page. The filter panel then preselects a coal type and a grade before the goods are
 * loaded.
 */
export const isFromCoalGuide = ({ searchSource, product_type, page_name }: ResultQuery): boolean =>
  searchSource !== 'home' && product_type === '块煤' && page_name === '好煤'

export function firstView(query: ResultQuery): View {
  const { product_type = '', searchSource, chooseIndex } = query
  const asked = product_type && chooseIndex ? views[Number(chooseIndex)] : undefined
  const showsGoods = searchSource === 'home' || isFromCoalGuide(query) || ['焦煤', '原粉煤', '籽煤', '煤泥'].includes(product_type)
  return asked ?? (showsGoods ? goods : factories)
}

// ---- The filters in the request of each list

export function goodsFilters(words: string, productType: string, chosen: readonly FilterEntry[]): FilterEntry[] {
  return [
    ...chosen.some(({ field }) => field === 'sort') ? [] : [{ field: 'sort', value: 99 }],
    ...productType === allProducts ? [] : [{ field: 'productType', value: productType }],
    ...words ? [{ field: 'name', value: words }] : [],
    ...chosen,
  ]
}

export function groupFilters(words: string, productType: string): FilterEntry[] {
  const type: FilterEntry = { field: 'product_type', value: productType }
  if (!productType.includes('&'))
    type.operation = '=' // not for "煤泥&矸石", which means either of the two
  return [...productType === allProducts ? [] : [type], { field: 'name', value: words }]
}

export const homeFilters = (words: string, { source }: View, cid = ''): FilterEntry[] => [
  { field: 'name', value: words.trim() },
  { field: 'cid', value: cid },
  { field: 'source', value: source },
  { field: 'searchSource', value: 'home' },
]

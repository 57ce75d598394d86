import type { GoodsItem, GoodsSku, GoodsSpecification } from '@/api/records/goods'
import type { Id } from '@/api/types'

type Goods = Partial<GoodsItem>

/** Whether the goods are sold by specification. All others are sold by the truckload, screened or not. */
export const skuGoods = ({ product_type }: Goods): boolean => product_type === '地图' || product_type === '其他商品'

export const skuUnavailable = (sku?: Partial<GoodsSku>): boolean => sku?.sku_state === false

export const skusOf = ({ skuList }: Goods): GoodsSku[] => Array.isArray(skuList) ? skuList : []

// ---- Names

const readText = (value: unknown) => typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''

const firstText = <Field extends string>(record: Partial<Record<Field, unknown>>, fields: readonly Field[]): string =>
  fields.map(field => readText(record[field])).find(Boolean) ?? ''

const nameFields = [
  'spec_display_name',
  'specDisplayName',
  'custom_spec_display_name',
  'customSpecDisplayName',
  'sku_spec_display_name',
  'skuSpecDisplayName',
] as const
const contentFields = ['specification_display_name', 'spec_text', 'spec_content', 'spec_value'] as const
const lastNameFields = ['spec_name', 'specName', 'sku_name'] as const

const describe = (entry: GoodsSpecification): string =>
  [firstText(entry, ['spec_name', 'specName', 'name', 'label']), firstText(entry, ['spec_value', 'specValue', 'value', 'content'])]
    .filter(Boolean)
    .join('：')

/** The name of a specification on the goods page; empty if it has none. */
export function skuDisplayName(sku: Partial<GoodsSku> = {}): string {
  const list = [sku.specList, sku.spec_list].find(entries => Array.isArray(entries) && entries.length) ?? []
  return list.map(describe).filter(Boolean).join('，') || firstText(sku, [...nameFields, ...contentFields, ...lastNameFields])
}

/** The name of a specification on the order page: only a name, never a list of properties. */
export const orderSpecName = (sku: Partial<GoodsSku> = {}): string => firstText(sku, [...nameFields, ...lastNameFields])

// ---- Choosing on the goods page

export const namedSkus = (goods: Goods): GoodsSku[] => skusOf(goods).filter(sku => skuDisplayName(sku))

export const skuCategory = (sku?: Partial<GoodsSku>): string => readText(sku?.sku_category_value)

export const skuCategoryLabel = (sku?: Partial<GoodsSku>): string => readText(sku?.sku_category) || '区域'

export const skuCategories = (goods: Goods): string[] => [...new Set(namedSkus(goods).map(skuCategory).filter(Boolean))]

/** The specification that is chosen at first: if possible, one that is for sale, has a name and belongs to a category. */
export function defaultSku(goods: Goods): GoodsSku | undefined {
  const offered = namedSkus(goods).filter(sku => !skuUnavailable(sku))
  return offered.find(skuCategory) ?? offered[0] ?? skusOf(goods)[0]
}

export function firstSkuOf(goods: Goods, category: string): GoodsSku | undefined {
  const skus = namedSkus(goods).filter(sku => skuCategory(sku) === category)
  return skus.find(sku => !skuUnavailable(sku)) ?? skus[0]
}

/** Whether the buyer of a truckload can choose between 过筛 (screened) and 不过筛. */
export const hasScreeningChoice = (goods: Goods): boolean => !skuGoods(goods) && skusOf(goods).length > 1

// ---- What is ordered

export interface SkuChoice {
  skuCheckedId?: Id
  /** True for 过筛 (screened), false for 不过筛; undefined if there was no choice. */
  filterType?: boolean
}

export function orderSku(goods: Goods, { skuCheckedId, filterType }: SkuChoice): GoodsSku | undefined {
  const skus = skusOf(goods)
  const chosen = skus.find(({ id }) => String(id) === String(skuCheckedId ?? ''))
  if (skuGoods(goods))
    return chosen && !skuUnavailable(chosen) ? chosen : skus.find(sku => !skuUnavailable(sku))
  const screening = filterType === undefined ? undefined : filterType ? '过筛' : '不过筛'
  return (screening && (skus.find(sku => sku.screening_type === screening) ?? skus.find(sku => sku.sku_name === screening)))
    || chosen
    || skus[0]
}

import type { SaleOrder } from '@/api/records/orders'

/** Which specification of the goods was ordered. Orders may have it in several records, under several field names. */

const nameFields = [
  'spec_display_name',
  'specDisplayName',
  'custom_spec_display_name',
  'customSpecDisplayName',
  'sku_spec_display_name',
  'skuSpecDisplayName',
  'goods_sku_name',
  'goodsSkuName',
  'sku_name',
  'skuName',
  'spec_name',
  'specName',
]

export interface Note { label: string; value: string }

function findText(order: SaleOrder, fields: readonly string[]): string | undefined {
  const { sku, goods_sku, goodsSku, sku_info, skuInfo } = order
  const records = [sku, goods_sku, goodsSku, sku_info, skuInfo, order] as (Record<string, unknown> | null | undefined)[]
  return records
    .flatMap(record => fields.map(field => record?.[field]))
    .map(value => typeof value === 'string' ? value.trim() : '')
    .find(Boolean)
}

function findCategory(order: SaleOrder): Note | undefined {
  const value = findText(order, ['sku_category_value', 'skuCategoryValue'])
  return value ? { label: findText(order, ['sku_category', 'skuCategory']) ?? '区域', value } : undefined
}

/** Undefined if the name of the goods or the screening method already says it. */
function findSpecification(order: SaleOrder): Note | undefined {
  const value = findText(order, nameFields)
  const screening = (order.screening_type || order.load_type)?.trim()
  const isSaid = !value || ['过筛', '不过筛', screening].includes(value) || order.goods_name?.trim().includes(value)
  return isSaid ? undefined : { label: '规格', value }
}

export const notesOn = (order: SaleOrder): Note[] => [findCategory(order), findSpecification(order)].filter(note => note !== undefined)

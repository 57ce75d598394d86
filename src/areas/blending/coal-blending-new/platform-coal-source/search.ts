import { lastChangedFirst } from '@/api/query'
import type { FilterEntry, PageQuery } from '@/api/types'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'

/** The search fields as typed. An empty minimum or maximum sets no limit. */
export type GoodsSearch = Record<'name' | 'heat_value_min' | 'heat_value_max' | 'sulfur_content_min' | 'sulfur_content_max', string>

export const emptySearch = (): GoodsSearch => ({ name: '', heat_value_min: '', heat_value_max: '', sulfur_content_min: '', sulfur_content_max: '' })

const isInvertedRange = (min: string, max: string) => min !== '' && max !== '' && Number(min) > Number(max)

export const findSearchProblem = (search: GoodsSearch): Problem | undefined => firstProblem([
  [isInvertedRange(search.heat_value_min, search.heat_value_max), '热值最小值不能大于最大值', '最低热值'],
  [isInvertedRange(search.sulfur_content_min, search.sulfur_content_max), '硫分最小值不能大于最大值', '最低硫分'],
])

/** Raw fine coal (原粉煤) that is for sale, the last changed first. */
export function toGoodsQuery(search: GoodsSearch, page: number, size: number): PageQuery {
  const typed: FilterEntry[] = [
    { field: 'goods_show_name', operation: '%', value: search.name },
    { field: 'calorific_value', operation: '>=', value: search.heat_value_min },
    { field: 'calorific_value', operation: '<=', value: search.heat_value_max },
    { field: 'sulfur_value', operation: '>=', value: search.sulfur_content_min },
    { field: 'sulfur_value', operation: '<=', value: search.sulfur_content_max },
  ]
  return {
    page,
    size,
    param: [{ field: 'product_type', value: '原粉煤' }, { field: 'goods_state', value: 1 }, ...typed.filter(({ value }) => value !== '')],
    sort: lastChangedFirst,
  }
}

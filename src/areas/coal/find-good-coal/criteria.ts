import type { FilterEntry } from '@/api/types'

/** The kinds of coal in each category. */
export const findGoodCoalCategories = {
  动力煤: ['原粉煤', '籽煤'],
  民用煤: ['块煤'],
  焦煤: ['焦煤'],
} as const satisfies Record<string, readonly string[]>

export type Category = keyof typeof findGoodCoalCategories

export const isCategory = (text = ''): text is Category => Object.hasOwn(findGoodCoalCategories, text)

export const findGoodCoalProvinces = ['内蒙', '陕西', '新疆'] as const

/** What was chosen in the filter. */
export interface FilterChoice {
  /** Empty while all kinds of the category are shown. */
  productType: string
  filters: readonly FilterEntry[]
}

export const noFilters: readonly FilterEntry[] = [{ field: 'goodsState', value: true }, { field: 'sort', value: 99 }]
export const emptyFilter: FilterChoice = { productType: '', filters: noFilters }

export interface GoodsCriteria extends FilterChoice {
  category: Category
  province: string
  words: string
}

export function goodsFilters({ category, province, words, productType, filters }: GoodsCriteria): FilterEntry[] {
  return [
    ...filters,
    ...filters.some(({ field }) => field === 'sort') ? [] : [{ field: 'sort', value: 99 }],
    { field: 'productType', value: productType || findGoodCoalCategories[category].join('&') },
    ...words ? [{ field: 'name', value: words }] : [],
    ...province ? [{ field: 'province', value: province }] : [],
  ]
}

/** How many filters the user has chosen. */
export const countFilters = ({ filters }: FilterChoice): number => filters.filter(({ field }) => field !== 'goodsState' && field !== 'sort').length

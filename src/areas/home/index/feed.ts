import { oneOf } from '@/api/query'
import type { PageQuery, SortEntry } from '@/api/types'
import { firstProductType } from '@/app/startup/first-goods'

/** How the user has filtered and sorted the goods on the home page. */
export interface FeedChoice {
  category: string
  /** In the order in which they were switched on. */
  provinces: readonly string[]
  /** 0: by the weight sold, highest first; 1: by the number of sales, highest first; 2: lowest first. */
  sortState: number
}

/** Each category with the kinds of coal that it stands for. */
export const categories: Readonly<Record<string, string>> = {
  动力煤: firstProductType,
  民用煤: '块煤',
  焦煤: '焦煤',
}

export const provinces = ['内蒙', '陕西', '新疆']

const sorts: readonly SortEntry[] = [
  { field: 'total_weight', order: 'DESC' },
  { field: 'sales_count', order: 'DESC' },
  { field: 'sales_count', order: 'ASC' },
]

export const firstChoice: FeedChoice = { category: '动力煤', provinces: [], sortState: 0 }

export const nextSort = ({ sortState }: FeedChoice): number => (sortState + 1) % sorts.length

export const toggled = (chosen: readonly string[], province: string): string[] =>
  chosen.includes(province) ? chosen.filter(one => one !== province) : [...chosen, province]

/** Banners stand above the goods of the first category as long as no province is chosen. */
export const hasBanners = ({ category, provinces }: FeedChoice): boolean => category === firstChoice.category && !provinces.length

/** Whether these are the goods that the start-up page requests. */
export const isFirstChoice = (choice: FeedChoice): boolean => hasBanners(choice) && choice.sortState === firstChoice.sortState

export const feedQuery = ({ category, provinces, sortState }: FeedChoice, page: number, size: number): PageQuery => ({
  page,
  size,
  param: [
    { field: 'product_type', value: categories[category] },
    ...oneOf('province', provinces, '%'),
  ],
  sort: [sorts[sortState]!],
})

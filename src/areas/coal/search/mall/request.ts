import { lastChangedFirst, newestFirst } from '@/api/query'
import type { FilterEntry, PageQuery } from '@/api/types'
import type { Sort, SortButton } from '@/components/filter-panel/sorting'
import { sortButtons } from '@/components/filter-panel/sorting'
import type { MallFilter } from './filter'
import { filterEntries } from './filter'

export type MallQuery = Readonly<Partial<Record<'name' | 'goods_type' | 'product_type' | 'block_type' | 'grade' | 'chooseIndex', string>>>

/**
 * Goods grouped by mine, goods priced without tax, and goods priced with tax. Coking coal (焦煤) has its own view, which only a
 * link can open.
 */
export const views = ['按煤矿分类', '民用', '含税'] as const
export type View = typeof views[number] | '焦煤'

export const firstView = ({ product_type, chooseIndex }: MallQuery): View => product_type === '焦煤' ? '焦煤' : views[Number(chooseIndex)] ?? views[0]

const { newest, price, calorific, sulfur, bond, volatilize } = sortButtons
export const sortsOf: Partial<Record<View, readonly SortButton[]>> = {
  民用: [newest, price, calorific],
  含税: [newest, price, calorific, sulfur],
  焦煤: [newest, price, bond, volatilize],
}
export const firstSort: Sort = { text: newest.text }

const sortFields: Record<string, string> = { 价格: 'goods_price', 热值: 'calorific_value', 硫分: 'sulfur_value', 粘结指数: 'bond_value', 挥发分: 'volatilize_value' }

function sortEntry({ text, step }: Sort): NonNullable<PageQuery['sort']>[number] {
  return step ? { field: sortFields[text]!, order: step.sortValue === 'up' ? 'ASC' : 'DESC' } : lastChangedFirst[0]!
}

const equal = (field: string, value?: string): FilterEntry[] => value ? [{ field, operation: '=', value }] : []

export interface MallCriteria {
  view: View
  /** The query of the link that opened the page, until the user resets the filter. */
  query: MallQuery
  filter: MallFilter
  /** Applying a filter removes it: the goods then come in the order of the back end. */
  sort?: Sort
}

export function mallRequest({ view, query, filter, sort }: MallCriteria): Pick<PageQuery, 'param' | 'sort'> {
  const { name = '', goods_type, product_type, block_type } = query
  const words = { field: 'name', value: name }
  switch (view) {
    case '按煤矿分类':
      return {
        param: [words, ...equal('coal_type', goods_type), ...equal('product_type', product_type), ...equal('block_type', block_type)],
        sort: newestFirst,
      }
    case '焦煤':
      return { param: [words, ...equal('product_type', '焦煤')], ...sort?.step && { sort: [sortEntry(sort)] } }
    default:
      return {
        param: [words, ...equal('product_type', filter.productType ?? product_type), ...filterEntries(filter, view === '民用' ? '一票' : '两票', block_type)],
        ...sort && { sort: [sortEntry(sort)] },
      }
  }
}

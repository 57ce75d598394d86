import type { DictionaryEntry } from '@/api/records/dictionaries'
import type { FilterEntry } from '@/api/types'
import type { Range } from '@/components/filter-panel/choices'

export const categories = ['块煤', '粉煤', '籽煤', '焦煤'] as const
export type Category = typeof categories[number]

/**
 * The dictionary with the options of each filter field, in the order in which the back end returns them. The sizes (`block_type`)
 * don't come from their dictionary, but from `blockTypes`.
 */
export const mallFilterSections = {
  block_type: 'jykx',
  coal_type: 'jymz',
  coal_grade: 'mzdj',
  produce_type: 'scfs',
  calorific_range: 'rzfw',
  sulfur_value: 'qlf',
  volatilize_value: 'hff',
  moisture_value: 'qsf',
  ash_value: 'hf',
  mining_area: 'kq',
} as const

export type SectionField = keyof typeof mallFilterSections
export type Sections = Record<SectionField, DictionaryEntry>

const measuredFields: readonly SectionField[] = ['calorific_range', 'sulfur_value', 'volatilize_value', 'moisture_value', 'ash_value']

/** Ranges of measured values are sent as codes, all other options as names. */
export const sentText = (field: SectionField, entry: DictionaryEntry): string => measuredFields.includes(field) ? entry.dictionary_code : entry.dictionary_name

const sizes = (names: string): DictionaryEntry[] => names.split(' ').map((text) => {
  const [dictionary_name = '', dictionary_code = ''] = text.split(':')
  return { dictionary_name, dictionary_code }
})

/** The standard sizes in which the coal of a category is sold. */
export const blockTypes: Partial<Record<Category, readonly DictionaryEntry[]>> = {
  块煤: sizes('大块:dk 狗头块:gtk 大中块:dzk 中块:zk 小中块:xzk 大八零:dbl 小八零:xbl 六零块:llk 五八块:wbk 四九块:sjk 袋装五八块:dzwbk 袋装六零块:dzllk'),
  籽煤: sizes('一二籽:yez 一三籽:ysz 二五籽:ewz 三六籽:slz'),
}

/** Ranges that the user types, by the field that they filter. */
export const mallRanges = {
  goods_price: { title: '价格区间', unit: '', hints: { min: '最低价', max: '最高价' } },
  bond_value_1: index('粘结指数'),
  volatilize_value_1: index('挥发分'),
  sulfur_value_1: index('硫分'),
  ash_value_1: index('灰分'),
  moisture_value_1: index('全水分'),
}

function index(title: string) {
  return { title, unit: '%', isDecimal: true, hints: { min: '最低指数 %', max: '最高指数 %' } }
}

export type RangeField = keyof typeof mallRanges

/** The filter sections of each category, from top to bottom. */
export const shownSections: Record<Category, readonly (SectionField | RangeField)[]> = {
  块煤: ['block_type', 'coal_type', 'coal_grade', 'produce_type', 'goods_price', 'calorific_range', 'mining_area'],
  粉煤: ['produce_type', 'goods_price', 'calorific_range', 'sulfur_value', 'volatilize_value', 'moisture_value', 'ash_value', 'mining_area'],
  籽煤: ['block_type', 'coal_type', 'coal_grade', 'produce_type', 'goods_price', 'calorific_range', 'sulfur_value', 'mining_area'],
  焦煤: ['produce_type', 'goods_price', 'calorific_range', 'bond_value_1', 'volatilize_value_1', 'sulfur_value_1', 'ash_value_1', 'moisture_value_1', 'mining_area'],
}

export interface MallFilter {
  category: Category
  /** Set when the user chooses a category. Replaces the kind of coal in the link. */
  productType?: string
  /** The chosen options, as they are sent. */
  chosen: Partial<Record<SectionField, readonly string[]>>
  ranges: Record<RangeField, Range>
}

/** Starts with the options that the link preselects, except those that the category doesn't show: no hidden filter may apply. */
export function newFilter(category: Category = '块煤', chosen: MallFilter['chosen'] = {}): MallFilter {
  const open = (): Range => ({ min: '', max: '' })
  return {
    category,
    chosen: Object.fromEntries(Object.entries(chosen).filter(([field]) => shownSections[category].includes(field as SectionField))),
    ranges: { goods_price: open(), bond_value_1: open(), volatilize_value_1: open(), sulfur_value_1: open(), ash_value_1: open(), moisture_value_1: open() },
  }
}

/** The lowest value is above the highest, so nothing would be found. */
export const isInvertedRange = ({ min, max }: Range): boolean => min !== '' && max !== '' && Number(min) > Number(max)

const rangeEntries = (ranges: MallFilter['ranges']) => Object.entries(ranges).flatMap(([field, { min, max }]) => [
  { field, operation: '>=' as const, value: min },
  { field, operation: '<=' as const, value: max },
]).filter(({ value }) => value)

/** `blockType` is the size from the link. If it is 粉煤 and there is no `productType`, it is added to the chosen sizes. */
export function filterEntries({ category, productType, chosen, ranges }: MallFilter, settlement: string, blockType?: string): FilterEntry[] {
  const list = (field: SectionField, texts: readonly string[] = chosen[field] ?? []): FilterEntry[] => texts.length ? [{ field, value: JSON.stringify(texts) }] : []
  const powder = blockType === '粉煤' && !productType ? ['粉煤'] : []
  return [
    ...rangeEntries(ranges),
    ...blockTypes[category] ? list('block_type', [...chosen.block_type ?? [], ...powder]) : [],
    ...category === '粉煤' ? [] : [...list('coal_grade'), ...list('coal_type')],
    ...list('mining_area'),
    { field: 'settlement_mode', operation: '=', value: settlement },
    ...list('produce_type'),
    ...measuredFields.flatMap(field => list(field)),
  ]
}

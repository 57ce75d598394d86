import { anyOf, oneOf } from '@/api/query'
import type { CoalSourceWord } from '@/api/records/coal-sources'
import type { FilterEntry } from '@/api/types'

export type FilterKey = 'mainBusiness' | 'blockType' | 'productionStatus' | 'miningMethod' | 'calorificRange' | 'miningArea'

export interface SourceFilter {
  key: FilterKey
  label: string
  kinds: readonly CoalSourceWord[]
  field: string
  /** The dictionary with its values. Only the mining areas have none: they are loaded separately, as a tree. */
  dictionary?: string
  /** The field may hold several values in one text. */
  isList?: boolean
}

const both = ['煤矿', '煤厂'] as const

/** In the order of their buttons. */
export const sourceFilters: readonly SourceFilter[] = [
  { key: 'mainBusiness', label: '主要经营', kinds: ['煤厂'], field: 'main_operate', dictionary: 'zyjy', isList: true },
  { key: 'blockType', label: '经营块型', kinds: ['煤厂'], field: 'operate_block_type', dictionary: 'jykx', isList: true },
  { key: 'productionStatus', label: '生产状态', kinds: both, field: 'produce_status', dictionary: 'sczt' },
  { key: 'miningMethod', label: '开采方式', kinds: ['煤矿'], field: 'exploit_method', dictionary: 'kcfs' },
  { key: 'calorificRange', label: '热值范围', kinds: both, field: 'calorific_range', dictionary: 'rzfw', isList: true },
  { key: 'miningArea', label: '矿区', kinds: both, field: 'mining_area' },
]

/** The chosen names of each filter. */
export type Choices = Partial<Record<FilterKey, readonly string[]>>

/** A source has to match every filter, but only one of the names chosen in it. */
export function filterEntries(kind: CoalSourceWord, choices: Choices): FilterEntry[] {
  return sourceFilters.flatMap(({ key, field, isList }) =>
    oneOf(field, choices[key] ?? [], isList || key === 'miningArea' && kind === '煤厂' ? '%' : '='))
}

/** The label of a filter's button. */
export function filterLabel(label: string, chosen: readonly string[] = []): string {
  return chosen.length > 1 ? `${chosen.length}项筛选` : chosen[0] ?? label
}

/** Mines and yards are found by any of their names. */
export const nameEntries = (words: string): FilterEntry[] =>
  anyOf('search', (words ? ['short_name', 'name', 'show_name'] : ['short_name']).map(field => ({ field, value: words, operation: '%' })))

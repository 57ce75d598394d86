import type { FilterEntry } from '@/api/types'
import type { FilterPanel, OptionList, RangeSection, Section } from './sections'
import type { Sort } from './sorting'
import { sortCode } from './sorting'

export interface Option { text: string; checked: boolean }
/** As typed. */
export interface Range { min: string; max: string }

/** The options of a panel, and what the user has chosen from them. */
export interface Choices {
  sort?: Sort
  lists: Record<OptionList['name'], Option[]>
  ranges: Record<RangeSection['name'], Range>
  /**
   * Set after a reset. Lists in which one option has to stay chosen keep their choices then, but these aren't sent until the
   * user taps an option there.
   */
  isReset?: boolean
}

export function noChoices(): Choices {
  const open = (): Range => ({ min: '', max: '' })
  return {
    lists: { coalList: [], blockList: [], klvQualityLevel: [], levelList: [], shengChanGongYiList: [], neimengList: [], shanxiList: [], xinjiangList: [] },
    ranges: { price: open(), calorific: open(), sulfur: open(), volatilize: open(), moisture: open(), ash: open(), bond: open() },
  }
}

export const chosenTexts = (options: readonly Option[]): string[] => options.filter(option => option.checked).map(option => option.text)

export function chooseOnly(options: readonly Option[], text?: string): void {
  options.forEach(option => option.checked = option.text === text)
}

/** A second tap on an option deselects it, even if only one can be chosen. */
export function tapOption(options: readonly Option[], tapped: Option, isSingle = false): void {
  const { checked } = tapped
  if (isSingle)
    chooseOnly(options)
  tapped.checked = !checked
}

/** The range as "500-9999". A missing end becomes 0 or the highest possible value. Empty if both are missing. */
export function rangeText({ min, max }: Range, isDecimal = false, highest = 9999): string {
  const end = (typed: string, open: number) => (isDecimal ? Number.parseFloat(typed) : typed) || open
  return min || max ? `${end(min, 0)}-${end(max, highest)}` : ''
}

function sectionText(section: Section, { lists, ranges }: Choices): string {
  if (section.kind === 'range')
    return rangeText(ranges[section.name], section.isDecimal)
  const texts = section.lists.flatMap(({ name, prefix = '' }) => chosenTexts(lists[name]).map(text => prefix + text))
  return [...new Set(texts)].join(',')
}

/** The filters of all sections in which something is chosen. */
export const chosenFilters = (sections: readonly Section[], choices: Choices) => sections
  .map(section => ({ field: section.field, value: sectionText(section, choices) }))
  .filter(({ value }) => value)

/** All filters that the goods list needs from a panel. */
export function filterList({ sections, moreSections, filterOrder }: FilterPanel, choices: Choices): FilterEntry[] {
  const filters = chosenFilters([...sections, ...moreSections], choices)
    .sort((a, b) => filterOrder.indexOf(a.field) - filterOrder.indexOf(b.field))
  return [{ field: 'goodsState', value: true }, { field: 'sort', value: sortCode(choices.sort) }, ...filters]
}

/**
 * Restores the choices from the filters of an earlier panel. Options from a dictionary may still be loading. Until they arrive,
 * the lists contain only the chosen ones, so that no choice is lost if the user continues at once.
 */
export function restoreChoices(sections: readonly Section[], { lists, ranges }: Choices, filters: readonly FilterEntry[]): void {
  for (const section of sections) {
    const value = String(filters.find(({ field }) => field === section.field)?.value ?? '')
    if (section.kind === 'range') {
      const [min = '', max = ''] = value.split('-')
      ranges[section.name] = { min: min === '0' ? '' : min, max: max === '9999' ? '' : max }
      continue
    }
    for (const { name, prefix = '', options } of section.lists) {
      const chosen = value ? value.split(',').map(text => text.replace(prefix, '')) : []
      lists[name] = (options ?? chosen).map(text => ({ text, checked: chosen.includes(text) }))
    }
  }
}

import type { FilterEntry, Id, PageQuery } from '@/api/types'
import type { Choices } from '@/components/filter-panel/choices'
import { chosenTexts, rangeText } from '@/components/filter-panel/choices'
import type { OptionList, OptionSection, Preset, Section } from '@/components/filter-panel/sections'
import type { Board, SortChoice } from './boards'

/** The search text, filters, delivery address and sorting of a price board. */
export interface BoardCriteria {
  choices: Pick<Choices, 'lists' | 'ranges' | 'isReset'>
  /** The search text. Undefined at first, and empty after it was deleted or the board was reset. */
  name?: string
  /** Province, city and district in one text, empty while no address is known. */
  endAdress: string
  sort: SortChoice
}

/**
 * A region is sent by its own name (`placeholder`) while none of its areas is chosen. On boards with several regions, no filter
 * is sent if that is so for all of them. On the board for Xinjiang all areas are chosen at first; this is sent as the region's
 * name, too.
 */
function areaText(section: OptionSection, { lists, isReset }: BoardCriteria['choices']): string | undefined {
  const texts = section.lists.map(({ name, allChosen, placeholder }) => {
    const chosen = chosenTexts(lists[name])
    const isWhole = allChosen && (isReset || chosen.length === lists[name].length)
    return isWhole || !chosen.length ? placeholder : chosen.join(',')
  })
  const isOpen = section.kind === 'areas' && section.lists.every(({ placeholder }, i) => texts[i] === placeholder)
  return isOpen ? undefined : texts.join(',')
}

/** What is chosen in one list, as it is reported to the analytics. */
export const reportedText = ({ name, placeholder = '' }: OptionList, { lists }: Pick<Choices, 'lists'>): string =>
  chosenTexts(lists[name]).map(text => name === 'klvQualityLevel' ? `Kalvora${text}` : text).join(',') || placeholder

function sectionText(section: Section, choices: BoardCriteria['choices']): string | undefined {
  if (section.kind === 'range')
    return rangeText(choices.ranges[section.name], section.isDecimal, section.isDecimal ? 100 : 9999) || undefined
  if (section.field === 'miningArea')
    return areaText(section, choices)
  const prefix = section.field === 'coalGradeQuery' ? 'Kalvora' : ''
  return section.lists.flatMap(({ name }) => chosenTexts(choices.lists[name])).map(text => prefix + text).join(',') || undefined
}

const sortFlags: Partial<Record<SortChoice, string>> = { 预估到手最低: 'lowerPrice', 等级高优先: 'coalGrade' }

/** The lowest price comes first, unless a flag says otherwise. */
export function sortEntries(sort: SortChoice): FilterEntry[] {
  const field = sortFlags[sort]
  return field ? [{ field, value: true }] : []
}

const entries = (values: Record<string, unknown>) =>
  Object.entries(values).flatMap(([field, value]) => value === undefined ? [] : { field, value })

/** The order in which the filters are sent. Only the board for lump coal sends `endAdress` before all others. */
const fields = ['coalType', 'coalGradeQuery', 'grade', 'blockType', 'miningArea', 'name', 'endAdress', 'calorificRange', 'sulfurRange']

/** The request for one page of a board's products. */
export function boardQuery({ sections, productType, type, kind }: Pick<Board, 'sections' | 'productType' | 'type' | 'kind'>, { choices, name, endAdress, sort }: BoardCriteria, user: Id | undefined, page: number, size: number): PageQuery {
  const chosen: Record<string, unknown> = { name, endAdress, ...Object.fromEntries(sections.map(section => [section.field, sectionText(section, choices)])) }
  // This board has no list of areas in Xinjiang, so the name of the region is added to every choice of areas.
  if (kind === '原粉煤' && chosen.miningArea)
    chosen.miningArea = `${chosen.miningArea},新疆矿区`
  return {
    page,
    size,
    sort: [],
    param: [...entries({
      product_type: productType,
      buyerUserId: user,
      type,
      ...kind === '块煤' && { endAdress },
      ...Object.fromEntries(fields.map(field => [field, chosen[field]])),
    }), ...sortEntries(sort)],
  }
}

/** The filters that a link to a board can preset. */
export interface BoardPreset {
  miningArea: string | string[]
  coalType: string
  blockType: string
  coal_grade: string
  grade: string
  /** "5000-6000" */
  calorificRange: string
}

/** An area may be in Inner Mongolia or in Shaanxi, so it is preset in both lists. */
export const presetLists = ({ miningArea, coalType, blockType, coal_grade, grade }: Partial<BoardPreset>): Preset =>
  ({ neimengList: miningArea, shanxiList: miningArea, coalList: coalType, blockList: blockType, klvQualityLevel: coal_grade, levelList: grade })

export function presetHeat({ calorificRange }: Partial<BoardPreset>) {
  const [min, max, ...rest] = String(calorificRange ?? '').split('-')
  return min !== undefined && max !== undefined && !rest.length ? { min, max } : undefined
}

import type { FilterEntry, Id, PageQuery } from '@/api/types'
import type { Choices } from '@/components/filter-panel/choices'
import { chosenTexts, rangeText } from '@/components/filter-panel/choices'
import type { OptionList, OptionSection, Preset, Section } from '@/components/filter-panel/sections'
import type { Board, SortChoice } from './boards'

/** What a user asked of a board. */
export interface BoardCriteria {
  choices: Pick<Choices, 'lists' | 'ranges' | 'isReset'>
  /** Once something was typed, even if it is gone again. */
  name?: string
  /** Province, city and district run together, empty while no address is known. */
  endAdress: string
  sort: SortChoice
}

/** A region stands by its own name while none of its areas is chosen. When that is so everywhere, nothing is narrowed. */
function areaText(section: OptionSection, { lists, isReset }: BoardCriteria['choices']): string | undefined {
  const texts = section.lists.map(({ name, allChosen, placeholder }) => {
    const chosen = chosenTexts(lists[name])
    const isWhole = allChosen && (isReset || chosen.length === lists[name].length)
    return isWhole || !chosen.length ? placeholder : chosen.join(',')
  })
  const isOpen = section.kind === 'areas' && section.lists.every(({ placeholder }, i) => texts[i] === placeholder)
  return isOpen ? undefined : texts.join(',')
}

/** What is chosen in one list, as the back end is told. */
export const sentText = ({ name, placeholder = '' }: OptionList, { lists }: Pick<Choices, 'lists'>): string =>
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

/** The order in which the filters are sent. */
const fields = ['coalType', 'coalGradeQuery', 'grade', 'blockType', 'miningArea', 'name', 'endAdress', 'calorificRange', 'sulfurRange']

/** The question for one page of a board's products. */
export function boardQuery({ sections, productType, type, kind }: Pick<Board, 'sections' | 'productType' | 'type' | 'kind'>, { choices, name, endAdress, sort }: BoardCriteria, user: Id | undefined, page: number, size: number): PageQuery {
  const chosen: Record<string, unknown> = { name, endAdress, ...Object.fromEntries(sections.map(section => [section.field, sectionText(section, choices)])) }
  // The board of the eastern regions names Xinjiang beside them.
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

/** What a link to a board can choose in it. */
export interface BoardPreset {
  miningArea: string | string[]
  coalType: string
  blockType: string
  coal_grade: string
  grade: string
  /** "5000-6000" */
  calorificRange: string
}

/** Areas are looked for in every region. */
export const presetLists = ({ miningArea, coalType, blockType, coal_grade, grade }: Partial<BoardPreset>): Preset =>
  ({ neimengList: miningArea, shanxiList: miningArea, coalList: coalType, blockList: blockType, klvQualityLevel: coal_grade, levelList: grade })

export function presetHeat({ calorificRange }: Partial<BoardPreset>) {
  const [min, max, ...rest] = String(calorificRange ?? '').split('-')
  return min !== undefined && max !== undefined && !rest.length ? { min, max } : undefined
}

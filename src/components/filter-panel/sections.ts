import type { SortButton } from './sorting'

/** The sort buttons and filters for one kind of coal. Each section has its own field in the query of the goods list. */
export interface FilterPanel {
  sortList: readonly SortButton[]
  /** From top to bottom. */
  sections: readonly Section[]
  /** Shown below the others. The user can hide them. */
  moreSections: readonly Section[]
  /** Whether opening the areas of a region hides `moreSections`. */
  areasFoldMore?: boolean
  /** The order in which the filters are sent. */
  filterOrder: readonly Section['field'][]
  /** The analytics event for choices in the panel. */
  clickEvent?: string
  /** Reads the initial choices from the query of the page. */
  preset?(query: Readonly<Record<string, string>>): Preset | undefined
}

/** The initial choices in each list. */
export type Preset = Partial<Record<OptionList['name'], string | readonly string[]>>

export type Section = OptionSection | RangeSection

/** "choice" shows options in the section itself, "areas" shows a button for each region, which opens a sheet. */
export interface OptionSection {
  kind: 'choice' | 'areas'
  field: 'coalType' | 'blockType' | 'coalGrade' | 'coalGradeQuery' | 'grade' | 'produceType' | 'miningArea'
  title: string
  lists: readonly [OptionList, ...OptionList[]]
  isSingle?: boolean
  /** One option has to stay chosen. This message is shown when the user tries to deselect the last one. */
  atLeastOneMessage?: string
  /** Outside a popup, the section shows only this many options, and a sheet shows all of them. */
  shown?: number
  /** The number of lines for which space is reserved while the options are loading. */
  lines?: number
}

/** A list with fixed options, or with those of a dictionary from the back end. */
export interface OptionList {
  name: 'coalList' | 'blockList' | 'klvQualityLevel' | 'levelList' | 'shengChanGongYiList' | 'neimengList' | 'shanxiList' | 'xinjiangList'
  /** The title of its sheet. */
  title: string
  options?: readonly string[]
  /** Whether all options are chosen at first. */
  allChosen?: boolean
  dictionary?: string
  /** The node of the dictionary that contains the options, by its position or its code. */
  child?: number | string
  /** The beginning of every name in the dictionary. It isn't shown. */
  prefix?: string
  /** The text for the list while nothing is chosen. */
  placeholder?: string
  /** The name of the analytics property that records taps in this list. */
  clickProperty?: string
}

export interface RangeSection {
  kind: 'range'
  field: 'goodsPriceRange' | 'calorificRange' | 'calorificRangeMG' | 'sulfurRange' | 'volatilizeRange' | 'moistureRange' | 'ashRange' | 'bondRange'
  title: string
  name: 'price' | 'calorific' | 'sulfur' | 'volatilize' | 'moisture' | 'ash' | 'bond'
  unit: string
  /** Whether decimals can be typed, as for percentages. */
  isDecimal?: boolean
}

// ---- Sections that several kinds of coal share. The first three get the name of the dictionary for their kind.

export const coalTypes = (dictionary: string): OptionSection =>
  ({ kind: 'choice', field: 'coalType', title: '煤种', lists: [{ name: 'coalList', title: '煤种', dictionary, child: 1 }] })

export const blockTypes = (dictionary: string): OptionSection =>
  ({ kind: 'choice', field: 'blockType', title: '块型', shown: 3, lists: [{ name: 'blockList', title: '块型', dictionary, child: 0 }] })

export const processes = (dictionary: string, child: number | string = 2): OptionSection =>
  ({ kind: 'choice', field: 'produceType', title: '生产工艺', lists: [{ name: 'shengChanGongYiList', title: '生产工艺', dictionary, child }] })

export const qualityGrades: OptionSection = {
  kind: 'choice',
  field: 'coalGrade',
  title: 'Kalvora质量等级',
  shown: 1,
  lists: [{ name: 'klvQualityLevel', title: '质量等级', dictionary: 'mzdj', prefix: 'Kalvora' }],
}

export const qualityLevels: OptionSection = {
  kind: 'choice',
  field: 'grade',
  title: '质量级别',
  lists: [{ name: 'levelList', title: '质量级别', options: ['一级', '二级', '三级'] }],
}

export const powderOrRaw: OptionSection = {
  kind: 'choice',
  field: 'blockType',
  title: '煤种',
  isSingle: true,
  lists: [{ name: 'blockList', title: '煤种', options: ['原煤', '粉煤'] }],
}

export const miningAreas: OptionSection = {
  kind: 'areas',
  field: 'miningArea',
  title: '矿区',
  lists: [
    { name: 'neimengList', title: '内蒙煤矿', dictionary: 'kq_mm', placeholder: '内蒙矿区', clickProperty: 'neimeng_select' },
    { name: 'shanxiList', title: '陕西煤矿', dictionary: 'kq_sm', placeholder: '陕西矿区', clickProperty: 'shanxi_select' },
  ],
}

const share = { kind: 'range', unit: '%', isDecimal: true } as const

export const ranges = {
  price: { kind: 'range', field: 'goodsPriceRange', title: '价格', name: 'price', unit: '元/吨' },
  calorific: { kind: 'range', field: 'calorificRange', title: '热值', name: 'calorific', unit: 'kCal/kg' },
  calorificOfSlime: { kind: 'range', field: 'calorificRangeMG', title: '热值', name: 'calorific', unit: 'kCal/kg' },
  sulfur: { ...share, field: 'sulfurRange', title: '全硫分', name: 'sulfur' },
  volatilize: { ...share, field: 'volatilizeRange', title: '挥发分', name: 'volatilize' },
  moisture: { ...share, field: 'moistureRange', title: '全水分', name: 'moisture' },
  ash: { ...share, field: 'ashRange', title: '灰分', name: 'ash' },
  bond: { ...share, field: 'bondRange', title: '粘结指数', name: 'bond' },
} satisfies Record<string, RangeSection>

import type { SortButton } from './sorting'

/** What one kind of coal is sorted and narrowed by. The goods list has a field of its own for each section. */
export interface FilterPanel {
  sortList: readonly SortButton[]
  /** From top to bottom. */
  sections: readonly Section[]
  /** Below them, once the user asks for more. */
  moreSections: readonly Section[]
  /** Whoever looks at the areas of a region has done with the sections below. */
  areasFoldMore?: boolean
  /** The order in which the filters are sent. */
  filterOrder: readonly Section['field'][]
  /** Taps are recorded under this name. */
  clickEvent?: string
  /** What is chosen from the start for somebody who comes with a wish. */
  preset?(wish: Readonly<Record<string, string>>): Preset | undefined
}

/** What is chosen in each list. */
export type Preset = Partial<Record<OptionList['name'], string | readonly string[]>>

export type Section = OptionSection | RangeSection

/** Its options stand in the section itself, or as the areas of each region in a sheet. */
export interface OptionSection {
  kind: 'choice' | 'areas'
  field: 'coalType' | 'blockType' | 'coalGrade' | 'coalGradeQuery' | 'grade' | 'produceType' | 'miningArea'
  title: string
  lists: readonly [OptionList, ...OptionList[]]
  isSingle?: boolean
  /** Says that the last choice stays. */
  atLeastOneMessage?: string
  /** So many options stand in the section, and all of them in a sheet. */
  shown?: number
  /** So many lines they take, where a dictionary names them and they need more than one: the place is kept. */
  lines?: number
}

/** Options of its own, or those that a dictionary of the trade gives. */
export interface OptionList {
  name: 'coalList' | 'blockList' | 'klvQualityLevel' | 'levelList' | 'shengChanGongYiList' | 'neimengList' | 'shanxiList' | 'xinjiangList'
  /** Of its sheet. */
  title: string
  options?: readonly string[]
  /** All of them, from the start. */
  allChosen?: boolean
  dictionary?: string
  /** They stand below this child of the dictionary, by its place or its code. */
  child?: number | string
  /** Stands before every name in the dictionary, and is not shown. */
  prefix?: string
  /** Stands in place of the chosen ones while there are none. */
  placeholder?: string
  /** Taps are recorded by this property of their own. */
  clickProperty?: string
}

export interface RangeSection {
  kind: 'range'
  field: 'goodsPriceRange' | 'calorificRange' | 'calorificRangeMG' | 'sulfurRange' | 'volatilizeRange' | 'moistureRange' | 'ashRange' | 'bondRange'
  title: string
  name: 'price' | 'calorific' | 'sulfur' | 'volatilize' | 'moisture' | 'ash' | 'bond'
  unit: string
  /** Shares have decimals; prices and heat are up to four digits. */
  isDecimal?: boolean
}

// ---- The sections that the kinds of coal share. The first three name the dictionary of their kind.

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

import type { Id } from '../types'

/** One day of a series; which of the values it has depends on the series. */
export interface DatedPrice {
  /** Begins "YYYY-MM-DD". */
  date: string
  price?: number | null
  current_price?: number | null
  price_cap?: number | null
  price_floor?: number | null
  [field: string]: unknown
}

/** Lists of days by the key of their series. */
export type PriceSeries = Record<string, DatedPrice[]>

/** What coal of one grade costs at the northern ports, from one publication to the next. */
export interface PortIntervalRow {
  id: Id
  cycle_time: string
  port_name: string
  calorific_value: string
  price_floor: number
  price_cap: number
  adjustment_range?: number | null
}

/** One grade of a published index. */
export interface PortIndexRow {
  current_price?: number | null
  /** The change since the previous publication, the same day last year, and the first day of the year. */
  dod_change_value?: number | null
  yoy_change_value?: number | null
  ytd_change_value?: number | null
}

/** For each index, its grades in a fixed order. `portCoalPrice4CCICCD.vue` knows their names. */
export type PortIndexMap = Partial<Record<'CCI' | 'CCTD' | 'CECI' | 'YM', PortIndexRow[]>>

export interface PortIndices {
  cycle_time: string
  quotePortCCMap: PortIndexMap
  cycTimeList: string[]
}

export interface OutsourcePriceRow {
  coal_type: string
  current_price: number
  adjustment_range?: number | null
}

/** The purchase prices at one port from a certain time on. */
export interface OutsourcePrices {
  quoteOutsource?: OutsourcePriceRow[]
  remark?: string
}

export interface LandedPriceSummary {
  closing_date: string
  /** The price of Indonesian coal on arrival, and how much cheaper it is than Chinese coal; then the same for Australian coal. */
  one_price: number
  two_price: number
  three_price: number
  four_price: number
}

export interface LandedPriceRow {
  coal_type: string
  port_name: string
  price_type: string
  current_price: number
  adjustment_range?: number | null
  sulphur?: string
  calorific_value?: string
  cycle_time?: string
}

export interface MongolianPriceRow {
  coal_type_name: string
  port_name: string
  /** The brand. */
  coal_type: string
  current_price: number
  adjustment_range?: number | null
  bond_value?: string
  volatilize_value?: string
  sulphur?: string
  ash_value?: string
  /** Moisture. */
  shuifen?: string
  reaction_intensity?: string
  recovery_rate?: string
  remarks?: string
  cycle_time?: string
}

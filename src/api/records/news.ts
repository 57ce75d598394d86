import type { Id } from '../types'

export interface ConsultInfo {
  id: Id
  title: string
  cover_picture?: string
  push_time?: string
  create_time?: string
  read_num?: number
  /** Added to the counted reads. */
  false_reading_num?: number
  /** Pinned above the others. */
  show_top?: boolean
  labels?: string
}

export interface ConsultDayGroup {
  /** "YYYY-MM-DD" */
  date?: string
  items?: ConsultInfo[]
}

export interface CciPrice {
  /** In yuan a ton. */
  current_price: number
  /** The change since the previous publication. */
  adjustment_range?: number
  coal_type: string
}

export interface CciDayCell {
  /** "2025-6-9". Missing for cells outside the month. */
  day?: string
  /** Prices were published. */
  flag?: boolean
  cciList?: CciPrice[]
}

/** By month ("2025-6", the newest first): its weeks, which begin on Monday. */
export type CciCalendar = Record<string, CciDayCell[][]>

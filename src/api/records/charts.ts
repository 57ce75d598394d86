/** Lines over common x labels; a null is a gap. The back end may leave out the lines. */
export interface Chart {
  categories: string[]
  series?: { name: string; data: (number | string | null)[] }[]
}

export interface ChartInBounds extends Chart {
  /** The range that the back end suggests for the y axis. */
  minMax: [number, number]
}

export interface PriceTrendChart extends Chart {
  max: number
  min: number
}

/** The market's heat on one day. */
export interface HeatIndexPoint {
  /** The day. */
  axis_x: string
  axis_y: number | string
  /** The change since the previous day that has an index. */
  memo: number | string
  /** 1 to 5, explained by `thermometerMeanings`. */
  thermometer: number
}

export interface HeatCalendarDay {
  /** The day of the month. Empty for cells outside the month. */
  day: number | ''
  /** The day has data. */
  flag: boolean
  /** The index of that day. */
  buyCDhart?: HeatIndexPoint
}

/** Weeks of each month "YYYY-MM", Monday first. */
export type HeatCalendar = Record<string, HeatCalendarDay[][]>

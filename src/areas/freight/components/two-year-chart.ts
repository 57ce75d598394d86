import type { FreightTrendData, FreightTrendPoint } from '@/api/records/freight'
import type { ChartRecord } from '@/utils/chart-data'
import { normalizeChartValue } from '@/utils/chart-data'

export interface FreightChart extends ChartRecord {
  title: string
  /** Whether this year has a rate at all. */
  isKnown: boolean
}

/** The options of the charts that compare two years. */
export const FreightTrendChartOptions = {
  kind: 'area',
  colors: ['#1890FF', '#91CB74', '#FAC858', '#EE6666', '#73C0DE', '#3CA272', '#FC8452', '#9A60B4', '#ea7ccc'],
  min: 0,
  max: 350,
  labels: 12,
  fontSize: 10,
  unit: '元/吨',
} as const

/** The number 0 means that there is no rate. Only the string "0" is a real rate of 0. */
const rateOf = (point: FreightTrendPoint | null) => normalizeChartValue(point?.avg_fare, typeof point?.avg_fare === 'string')

/**
 * Compares this year's rates with last year's. Each chart shows one destination. Points at the same position belong to the same
 * day of the year.
 */
export function buildTwoYearCharts({ thisYearPriceTrenMap, lastYearPriceTrenMap }: FreightTrendData): FreightChart[] {
  const [now, before] = [thisYearPriceTrenMap, lastYearPriceTrenMap].map(year => Object.keys(year ?? {})) as [string[], string[]]
  return (before.length > now.length ? before : now).map((title) => {
    const thisYear = thisYearPriceTrenMap?.[title] ?? []
    const lastYear = lastYearPriceTrenMap?.[title] ?? []
    // The axis shows last year's dates, or this year's where last year has none.
    const axis = Array.from({ length: Math.max(lastYear.length, thisYear.length) }, (_, i) => lastYear[i] ?? thisYear[i])
    const [yearNow, yearBefore] = [thisYear, lastYear].map(points => points.find(Boolean)?.create_year)
    const year = Number(yearNow ?? Number(yearBefore) + 1) || new Date().getFullYear()
    const rates = thisYear.map(rateOf)
    return {
      title,
      categories: axis.map(point => (point?.create_dt ?? '').slice(5)),
      series: [
        { name: `${year}运价`, data: rates },
        { name: `${yearBefore ?? year - 1}运价`, data: lastYear.map(rateOf) },
      ],
      isKnown: rates.some(rate => rate !== null),
    }
  })
}

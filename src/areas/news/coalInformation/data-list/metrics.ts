import type { ChartData } from '@/blocks/charts/chart'
import type { Chart } from '@/api/records/charts'
import type { DayValue, DistributionGroup, FiveYearData, IndustryMetricView } from '@/api/records/industry'
import { normalizeChartValue } from '@/utils/chart-data'
import { formatTimeByMode } from '@/utils/time'

export interface PieGroup { title: string; available?: boolean; data: { name: string; value?: number | string | null; percentage?: number | string | null }[] }

/** Replaces "当月" in a title with the month of the data. */
export function cardTitle(title: string, month = ''): string {
  const [, number] = /^\d{4}-(\d{1,2})$/.exec(month.trim()) ?? []
  return number ? title.replace('当月', `${Number(number)}月`) : title
}

const dayText = (category: unknown): string => {
  const text = String(category ?? '').trim()
  if (!text)
    return '暂无'
  if (!Number.isNaN(Number(text)))
    return formatTimeByMode(Number(text), 5)
  const [, month, day] = /^\d{4}-(\d{1,2})(?:-(\d{1,2}))?/.exec(text) ?? []
  return month ? [month, day].filter(Boolean).map(part => part!.padStart(2, '0')).join('-') : text
}

/** One line for each year, the latest year last. Years without values are left out. */
export function indexLines({ categories = [], series = [] }: Partial<Chart> = {}): ChartData {
  return {
    categories: categories.map(dayText),
    series: series
      .map(line => ({ name: String(line.name ?? ''), data: categories.map((_, i) => normalizeChartValue(line.data?.[i], true)) }))
      .filter(line => line.data.some(value => value !== null))
      .sort((a, b) => a.name.localeCompare(b.name, 'zh', { numeric: true })),
  }
}

const yearKeys = ['fourYear', 'thressYears', 'twoYears', 'oneYear', 'thisYear'] as const
const monthDay = ({ date }: DayValue) => date.slice(5, 10)

/**
 * One line for each year. Its values are placed on the same days of last year. Years without values, such as one that has just
 * begun, are left out.
 */
export function fiveYearLines(data: FiveYearData | undefined, valueOf: (entry: DayValue) => number | string | null): ChartData {
  const days = (data?.oneYear ?? []).map(monthDay)
  return {
    categories: days,
    series: yearKeys.map(key => data?.[key] ?? []).filter(entries => entries.length).map((entries) => {
      const values = new Map(entries.map(entry => [monthDay(entry), valueOf(entry)]))
      return { name: entries[0]!.date.split('-')[0]!, data: days.map(day => values.get(day) ?? null) }
    }),
  }
}

export const viewLines = (view?: IndustryMetricView): ChartData => ({
  categories: view?.categories ?? [],
  series: (view?.series ?? []).map(({ seriesName, seriesCode, data }) => ({ name: seriesName || seriesCode || '数据', data: data ?? [] })),
})

export const pieGroups = (groups: DistributionGroup[] = [], nameOf = (name: string) => name): PieGroup[] => groups.map(({ year, available, shares }) => ({
  title: `${year ?? ''}年`,
  available,
  data: (shares ?? []).map(({ regionName = '', metricValue, percentage }) => ({ name: nameOf(regionName), value: metricValue ?? percentage, percentage })),
}))

/** The short name of a province: 山西 for 山西省, 新疆 for 新疆维吾尔自治区. */
export const provinceName = (name: string): string => name.replace(/省$|(?:(?:维吾尔|回族|壮族)?自治)?区$/, '')

/** "--" if the value is missing or isn't a number. */
export function fixed(value: unknown, decimals: number): string {
  const number = normalizeChartValue(value, true)
  return number === null ? '--' : number.toFixed(decimals)
}

/** What a chart draws. Each value belongs to the category at the same position; null is a gap. */
export interface ChartRecord {
  categories: string[]
  series: ChartSeries[]
}
interface ChartSeries { name: string; data: (number | null)[] }

/** A row from the back end. `date` begins with the day, such as "2024-05-06"; the other fields are values. */
interface DatedEntry { date?: string | null; [field: string]: unknown }
type DatedLists = Readonly<Record<string, unknown>> | null | undefined

/** The number to plot. A missing or unreadable value is a gap, and so is zero unless it is allowed. */
export function normalizeChartValue(value: unknown, allowZero = false): number | null {
  const isEmpty = typeof value === 'string' ? !value.trim() : typeof value !== 'number'
  const number = isEmpty ? Number.NaN : Number(value)
  return Number.isFinite(number) && (allowZero || number !== 0) ? number : null
}
export { normalizeChartValue as toChartValue }

const datedEntries = (list: unknown): (DatedEntry & { date: string })[] =>
  Array.isArray(list) ? list.filter(entry => entry?.date) : []
const distinct = (texts: string[]): string[] => [...new Set(texts)].sort()
const monthDay = (entry: { date: string }): string => entry.date.slice(5, 10)

/** One series for each list and value: "港口", or "港口上限" and "港口下限" if the price is a range. */
export function buildKeyedPriceSeries(data: DatedLists, valueKeys: readonly string[], formatCategory: (date: string) => string): ChartRecord {
  const keys = Object.keys(data ?? {}).filter(key => Array.isArray(data![key])).sort((a, b) => b.localeCompare(a))
  const lists = keys.map(key => ({ key, entries: datedEntries(data![key]) }))
  const dates = distinct(lists.flatMap(({ entries }) => entries.map(entry => entry.date)))
  const nameOf = (key: string, valueKey: string) =>
    valueKeys.length === 1 ? key : `${key.split('_')[1] ?? ''}${valueKey === 'price_cap' ? '上限' : '下限'}`
  return {
    categories: dates.map(formatCategory),
    series: lists.flatMap(({ key, entries }) => valueKeys.map(valueKey => ({
      name: nameOf(key, valueKey),
      data: dates.map(date => normalizeChartValue(entries.find(entry => entry.date === date)?.[valueKey])),
    }))),
  }
}

/** One series for each year, with the days of the year as categories, to compare the years. */
export function buildYearOverlaySeries(data: DatedLists, yearKeys: readonly string[], valueKey: string): ChartRecord {
  // A new year has no data in its first days.
  const years = yearKeys.map(key => datedEntries(data?.[key])).filter(entries => entries.length)
  const valueOf = (entry?: DatedEntry) => normalizeChartValue(entry?.[valueKey], true)
  const categories = distinct(years.flat().filter(entry => valueOf(entry) !== null).map(monthDay))
  return {
    categories,
    series: years.map(entries => ({
      name: entries[0]!.date.slice(0, 4),
      data: categories.map(day => valueOf(entries.find(entry => monthDay(entry) === day))),
    })),
  }
}

/** The charts of the last week, month and year. */
export function buildPeriodSeries(data: DatedLists, valueKey: string): ChartRecord[] {
  return ['week', 'month', 'year'].map((period) => {
    const byDate = new Map(datedEntries(data?.[period]).map(entry => [entry.date, normalizeChartValue(entry[valueKey])]))
    const points = [...byDate].filter(([, value]) => value !== null)
    return { categories: points.map(([date]) => date.slice(5)), series: [{ name: '', data: points.map(([, value]) => value) }] }
  })
}

/** The latest `count` prices of this year and of last year, to compare them. */
export function buildTwoYearTrendSeries(data: DatedLists, count: number, year: number): ChartRecord {
  const priceOf = (entry?: DatedEntry) => normalizeChartValue(entry?.current_price)
  const years = [data?.currentYear, data?.lastYear].map(list =>
    datedEntries(list).filter(entry => priceOf(entry) !== null).sort((a, b) => a.date < b.date ? -1 : 1).slice(-count))
  const categories = distinct(years.flat().map(monthDay))
  return {
    categories,
    series: years.map((entries, yearsAgo) => ({
      name: `${year - yearsAgo}年走势`,
      data: categories.map(day => priceOf(entries.find(entry => monthDay(entry) === day))),
    })),
  }
}

/** A point of a line is either the value itself or an object that contains it. */
export const pointValue = (point: unknown): unknown => typeof point === 'object' && point !== null && 'value' in point ? point.value : point

/** Whether there is at least one point to draw. */
export function hasChartData(chart: { categories?: readonly unknown[]; series?: unknown } | null | undefined, allowZero = false): boolean {
  const series = [chart?.series].flat() as ({ data?: unknown } | null | undefined)[]
  return series.some(line => Array.isArray(line?.data)
    && line.data.some((value, i) => Boolean(chart?.categories?.[i]) && normalizeChartValue(pointValue(value), allowZero) !== null))
}

const roundUp = (value: number, step: number) => Math.ceil(value / step) * step
const roundDownToPositive = (value: number) => Math.max(0, Math.floor(value / 100) * 100)

/** The bounds of a value axis, the upper one first: round numbers, usually with some space above and below the line. */
export function chartAxisRange(max: number, min: number): [max: number, min: number] {
  if (max === 0 && min === 0)
    return [100, 0]
  if (max === min) {
    const half = Math.max(Math.abs(max) / 10, 100)
    const bottom = roundDownToPositive(max - half)
    return [bottom + 2 * roundUp(half, 100), bottom]
  }
  const span = Math.max(400, roundUp(1.5 * (max - min), 400))
  const bottom = roundDownToPositive((max + min) / 2 - span / 2)
  return [Math.max(bottom + span, roundUp(max, 100)), bottom]
}

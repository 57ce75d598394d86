import type { EChartsCoreOption } from 'echarts/core'
import { normalizeChartValue, pointValue } from '@/utils/chart-data'

export interface ChartSeries {
  name?: string
  /** One value for each category: a number, its text or a record with a `value`. Anything else leaves the point empty. */
  data: readonly unknown[]
  /** 1 counts along the right axis. */
  index?: number | string
  lineType?: string
  /** It has no value for the days of the other lines alone, such as last year's Sundays: that is no gap. */
  joined?: boolean
}

/** The x labels with one or more lines; for a pie the names of its slices with their values. */
export interface ChartData {
  categories: readonly string[]
  series: readonly ChartSeries[]
}

export interface ChartLook {
  kind: 'line' | 'area' | 'pie'
  colors: readonly string[]
  /** One bound, or one for each axis. */
  min?: number | readonly (number | undefined)[]
  max?: number | readonly (number | undefined)[]
  labels: number
  fontSize: number
  unit: string
  curved: boolean
  /** Of the page around the chart. */
  text: { color: string; fontFamily: string }
}

/** `--brand` of look.css, whose variables a canvas doesn't know. */
export const brandColor = '#D81F06'

/** For a screen that will soon have something to draw. */
export const preloadCharts = (): void => void import('./chart-engine').catch(() => {}) // the chart itself says so

export const plotValue = (point: unknown): number | null => normalizeChartValue(pointValue(point), true)

/** The stated range while the data fit it; else the bound moves out to the next multiple of 100. */
export function fitRange(values: readonly number[], min?: number, max?: number): { min?: number; max?: number } {
  const low = Math.min(...values)
  const high = Math.max(...values)
  return {
    min: min !== undefined && low < min ? Math.floor(low / 100) * 100 : min,
    max: max !== undefined && high > max ? Math.ceil(high / 100) * 100 : max,
  }
}

/** Which categories are written out: at most so many, in equal steps back from the last one. */
export function labelPlaces(count: number, most: number): Set<number> {
  const step = Math.max(1, Math.ceil((count - 1) / Math.max(1, most - 1)))
  return new Set(Array.from({ length: Math.ceil(count / step) }, (_, back) => count - 1 - back * step))
}

/** What the chart library is to draw, without the series that the user has switched off. */
export function buildChartOption(data: ChartData, hidden: ReadonlySet<number>, look: ChartLook): EChartsCoreOption {
  const shared = { animation: false, textStyle: { fontFamily: look.text.fontFamily }, color: [...look.colors] }
  return { ...shared, ...look.kind === 'pie' ? buildPieOption(data, hidden, look) : buildLineOption(data, hidden, look) }
}

const tip = { confine: true, padding: [8, 12], borderWidth: 0, textStyle: { color: '#333', fontSize: 12 }, extraCssText: 'border-radius: 8px; box-shadow: 0 4px 20px rgb(0 0 0 / 16%)' }
const withUnit = (unit: string) => (value: unknown) => value === null || value === undefined ? '--' : `${value}${unit}`

function buildPieOption({ categories, series }: ChartData, hidden: ReadonlySet<number>, { colors, unit }: ChartLook): EChartsCoreOption {
  const slices = categories.map((name, place) => ({
    name,
    value: Math.max(0, plotValue(series[0]?.data?.[place]) ?? 0),
    itemStyle: { color: colors[place % colors.length] },
  }))
  return {
    tooltip: { ...tip, trigger: 'item', valueFormatter: withUnit(unit) },
    series: [{ type: 'pie', radius: '92%', label: { show: false }, emphasis: { scaleSize: 4 }, data: slices.filter((_, place) => !hidden.has(place)) }],
  }
}

function buildLineOption({ categories, series }: ChartData, hidden: ReadonlySet<number>, look: ChartLook): EChartsCoreOption {
  const { colors, kind, unit, fontSize } = look
  const faint = { color: look.text.color, opacity: 0.15 }
  const lines = series.map(({ name = '', data = [], index, lineType, joined = false }, place) => ({
    name,
    values: categories.map((_, category) => plotValue(data[category])),
    axis: Number(index) === 1 ? 1 : 0,
    joined,
    isDashed: lineType === 'dash' || lineType === 'dashed',
    color: colors[place % colors.length]!,
    isHidden: hidden.has(place),
  }))
  const shownLabels = labelPlaces(categories.length, look.labels)

  const yAxis = [0, 1].filter(axis => axis === 0 || lines.some(line => line.axis === 1)).map((axis) => {
    const values = lines.filter(line => line.axis === axis).flatMap(line => line.values).filter(value => value !== null)
    const range = fitRange(values, boundOf(look.min, axis), boundOf(look.max, axis))
    return {
      type: 'value',
      scale: true,
      ...range,
      ...evenSteps(range),
      name: axis === 0 ? unit : '',
      nameTextStyle: { color: look.text.color, align: 'left', fontSize: 11 },
      nameGap: 12,
      axisLine: { show: false },
      axisTick: { show: false },
      axisLabel: { color: look.text.color, fontSize: 11, ...evenSteps(range)?.axisLabel },
      splitLine: { show: axis === 0, lineStyle: { type: [4, 4], ...faint } },
    }
  })

  return {
    grid: { top: unit ? 34 : 15, right: 14, bottom: 6, left: 8, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    tooltip: { ...tip, trigger: 'axis', valueFormatter: withUnit(''), axisPointer: { lineStyle: { type: 'dashed', color: look.text.color, opacity: 0.4 } } },
    xAxis: {
      type: 'category',
      data: [...categories],
      boundaryGap: false,
      axisTick: { show: false },
      axisLine: { lineStyle: faint },
      axisLabel: { color: look.text.color, fontSize, rotate: 40, margin: 10, hideOverlap: true, interval: (place: number) => shownLabels.has(place) },
    },
    yAxis,
    series: lines.filter(line => !line.isHidden).flatMap((line) => {
      const course = {
        type: 'line',
        data: line.values,
        yAxisIndex: line.axis,
        color: line.color,
        smooth: (look.curved || kind === 'area') && 0.35,
        smoothMonotone: 'x',
        connectNulls: line.joined,
      }
      const drawn = {
        ...course,
        name: line.name,
        symbol: 'circle',
        symbolSize: 8,
        showSymbol: false,
        lineStyle: { width: kind === 'area' ? 1.5 : 2, type: line.isDashed ? 'dashed' : 'solid' },
      }
      const below = { ...course, silent: true, z: 1, tooltip: { show: false }, lineStyle: { width: 0 } }
      // A gap in the line says enough: here it would be a white strip through all areas.
      const area = { ...below, connectNulls: true, symbol: 'none', areaStyle: { opacity: 0.5, color: fadingDown(line.color) } }
      const dots = { ...below, data: lonePoints(line.values, line.joined), symbol: 'circle', symbolSize: 6, showAllSymbol: true }
      return [...kind === 'area' ? [area] : [], ...dots.data.some(value => value !== null) ? [dots] : [], drawn]
    }),
  }
}

function boundOf(bound: ChartLook['min'], axis: number): number | undefined {
  return typeof bound === 'object' ? bound[axis] : axis === 0 ? bound : undefined
}

/** Five equal steps between two given bounds, with as many decimals as they need. */
function evenSteps({ min, max }: { min?: number; max?: number }) {
  if (min === undefined || max === undefined || max <= min)
    return undefined
  const interval = (max - min) / 5
  const decimals = Math.min(10, Math.max(0, 2 - Math.floor(Math.log10(interval))))
  return { interval, axisLabel: { formatter: (value: number) => String(Number(value.toFixed(decimals))) } }
}

/** A value between two gaps has no line to show it, and in a joined line the only one. */
function lonePoints(values: readonly (number | null)[], joined: boolean) {
  const isOnly = values.filter(value => value !== null).length === 1
  return values.map((value, i) => (joined ? isOnly : (values[i - 1] ?? values[i + 1] ?? null) === null) ? value : null)
}

function fadingDown(color: string) {
  const clear = /^#[\da-f]{6}$/i.test(color) ? `${color}00` : 'transparent'
  return { type: 'linear', x: 0, y: 0, x2: 0, y2: 1, colorStops: [{ offset: 0, color }, { offset: 1, color: clear }] }
}

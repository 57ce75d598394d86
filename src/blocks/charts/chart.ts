import type { EChartsCoreOption } from 'echarts/core'
import { normalizeChartValue, pointValue } from '@/utils/chart-data'

export interface ChartSeries {
  name?: string
  /** Values in the order of the categories: numbers, numeric strings or objects with a `value`. Others count as missing. */
  data: readonly unknown[]
  /** 1 for the right y axis; the left one otherwise. */
  index?: number | string
  lineType?: string
  /** Connects the line across its gaps, for instance on days on which only another line has a value. */
  connectGaps?: boolean
}

/** The x labels and the lines; for a pie the names of its slices and their values. */
export interface ChartData {
  categories: readonly string[]
  series: readonly ChartSeries[]
}

export interface ChartStyle {
  kind: 'line' | 'area' | 'pie'
  colors: readonly string[]
  /** A bound of the left axis, or one for each axis. */
  min?: number | readonly (number | undefined)[]
  max?: number | readonly (number | undefined)[]
  labels: number
  fontSize: number
  unit: string
  curved: boolean
  /** Colour and font of the chart's labels. */
  text: { color: string; fontFamily: string }
}

/** The same as `--brand` in theme.css: a canvas can't read CSS variables. */
export const brandColor = '#D81F06'

/** Loads the chart library in advance, on a page that will soon show a chart. */
export const preloadCharts = (): void => void import('./chart-engine').catch(() => {}) // the chart itself reports the failure

export const plotValue = (point: unknown): number | null => normalizeChartValue(pointValue(point), true)

/** The given range. A bound that values exceed is moved outwards to the next multiple of 100. */
export function fitRange(values: readonly number[], min?: number, max?: number): { min?: number; max?: number } {
  const low = Math.min(...values)
  const high = Math.max(...values)
  return {
    min: min !== undefined && low < min ? Math.floor(low / 100) * 100 : min,
    max: max !== undefined && high > max ? Math.ceil(high / 100) * 100 : max,
  }
}

/** The indexes of the categories that get a label: at most `most` (two or more), in equal steps back from the last one. */
export function labelIndexes(count: number, most: number): Set<number> {
  const step = Math.max(1, Math.ceil((count - 1) / Math.max(1, most - 1)))
  return new Set(Array.from({ length: Math.ceil(count / step) }, (_, back) => count - 1 - back * step))
}

/** The options for the chart library, without the lines or slices that the user has hidden. */
export function buildChartOption(data: ChartData, hidden: ReadonlySet<number>, style: ChartStyle): EChartsCoreOption {
  const shared = { animation: false, textStyle: { fontFamily: style.text.fontFamily }, color: [...style.colors] }
  return { ...shared, ...style.kind === 'pie' ? buildPieOption(data, hidden, style) : buildLineOption(data, hidden, style) }
}

const tooltipStyle = { confine: true, padding: [8, 12], borderWidth: 0, textStyle: { color: '#333', fontSize: 12 }, extraCssText: 'border-radius: 8px; box-shadow: 0 4px 20px rgb(0 0 0 / 16%)' }
const withUnit = (unit: string) => (value: unknown) => value === null || value === undefined ? '--' : `${value}${unit}`

function buildPieOption({ categories, series }: ChartData, hidden: ReadonlySet<number>, { colors, unit }: ChartStyle): EChartsCoreOption {
  const slices = categories.map((name, i) => ({
    name,
    value: Math.max(0, plotValue(series[0]?.data?.[i]) ?? 0),
    itemStyle: { color: colors[i % colors.length] },
  }))
  return {
    tooltip: { ...tooltipStyle, trigger: 'item', valueFormatter: withUnit(unit) },
    series: [{ type: 'pie', radius: '92%', label: { show: false }, emphasis: { scaleSize: 4 }, data: slices.filter((_, i) => !hidden.has(i)) }],
  }
}

function buildLineOption({ categories, series }: ChartData, hidden: ReadonlySet<number>, style: ChartStyle): EChartsCoreOption {
  const { colors, kind, unit, fontSize } = style
  const faint = { color: style.text.color, opacity: 0.15 }
  const lines = series.map(({ name = '', data = [], index, lineType, connectGaps = false }, i) => ({
    name,
    values: categories.map((_, category) => plotValue(data[category])),
    axis: Number(index) === 1 ? 1 : 0,
    connectGaps,
    isDashed: lineType === 'dash' || lineType === 'dashed',
    color: colors[i % colors.length]!,
    isHidden: hidden.has(i),
  }))
  const shownLabels = labelIndexes(categories.length, style.labels)

  const yAxis = [0, 1].filter(axis => axis === 0 || lines.some(line => line.axis === 1)).map((axis) => {
    const values = lines.filter(line => line.axis === axis).flatMap(line => line.values).filter(value => value !== null)
    const range = fitRange(values, boundOf(style.min, axis), boundOf(style.max, axis))
    return {
      type: 'value',
      scale: true,
      ...range,
      ...evenSteps(range),
      name: axis === 0 ? unit : '',
      nameTextStyle: { color: style.text.color, align: 'left', fontSize: 11 },
      nameGap: 12,
      axisLine: { show: false },
      axisTick: { show: false },
      axisLabel: { color: style.text.color, fontSize: 11, ...evenSteps(range)?.axisLabel },
      splitLine: { show: axis === 0, lineStyle: { type: [4, 4], ...faint } },
    }
  })

  return {
    grid: { top: unit ? 34 : 15, right: 14, bottom: 6, left: 8, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    tooltip: { ...tooltipStyle, trigger: 'axis', valueFormatter: withUnit(''), axisPointer: { lineStyle: { type: 'dashed', color: style.text.color, opacity: 0.4 } } },
    xAxis: {
      type: 'category',
      data: [...categories],
      boundaryGap: false,
      axisTick: { show: false },
      axisLine: { lineStyle: faint },
      axisLabel: { color: style.text.color, fontSize, rotate: 40, margin: 10, hideOverlap: true, interval: (i: number) => shownLabels.has(i) },
    },
    yAxis,
    series: lines.filter(line => !line.isHidden).flatMap((line) => {
      const lineOptions = {
        type: 'line',
        data: line.values,
        yAxisIndex: line.axis,
        color: line.color,
        smooth: (style.curved || kind === 'area') && 0.35,
        smoothMonotone: 'x',
        connectNulls: line.connectGaps,
      }
      const drawn = {
        ...lineOptions,
        name: line.name,
        symbol: 'circle',
        symbolSize: 8,
        showSymbol: false,
        lineStyle: { width: kind === 'area' ? 1.5 : 2, type: line.isDashed ? 'dashed' : 'solid' },
      }
      const withoutLine = { ...lineOptions, silent: true, z: 1, tooltip: { show: false }, lineStyle: { width: 0 } }
      // The line already shows the gap. In the filled areas it would be a white strip.
      const area = { ...withoutLine, connectNulls: true, symbol: 'none', areaStyle: { opacity: 0.5, color: fadeOutDownwards(line.color) } }
      const dots = { ...withoutLine, data: lonePoints(line.values, line.connectGaps), symbol: 'circle', symbolSize: 6, showAllSymbol: true }
      return [...kind === 'area' ? [area] : [], ...dots.data.some(value => value !== null) ? [dots] : [], drawn]
    }),
  }
}

function boundOf(bound: ChartStyle['min'], axis: number): number | undefined {
  return typeof bound === 'object' ? bound[axis] : axis === 0 ? bound : undefined
}

/** Five equal steps between two given bounds, and labels for them without needless decimals. */
function evenSteps({ min, max }: { min?: number; max?: number }) {
  if (min === undefined || max === undefined || max <= min)
    return undefined
  const interval = (max - min) / 5
  const decimals = Math.min(10, Math.max(0, 2 - Math.floor(Math.log10(interval))))
  return { interval, axisLabel: { formatter: (value: number) => String(Number(value.toFixed(decimals))) } }
}

/** The values that need a dot because no line shows them: those without a neighbour or, with `connectGaps`, the only value. */
function lonePoints(values: readonly (number | null)[], connectGaps: boolean) {
  const isOnly = values.filter(value => value !== null).length === 1
  return values.map((value, i) => (connectGaps ? isOnly : (values[i - 1] ?? values[i + 1] ?? null) === null) ? value : null)
}

function fadeOutDownwards(color: string) {
  const clear = /^#[\da-f]{6}$/i.test(color) ? `${color}00` : 'transparent'
  return { type: 'linear', x: 0, y: 0, x2: 0, y2: 1, colorStops: [{ offset: 0, color }, { offset: 1, color: clear }] }
}

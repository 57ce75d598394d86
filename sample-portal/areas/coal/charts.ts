import type { ChartInBounds } from '@/api/records/charts'
import { post, visitor } from '../../portal'

interface ChartQuery { range?: number[]; start?: string; end?: string; selectKey?: string }

/** The app's charts by their titles. An area adds its own: `charts.set('用煤总量', ({ selectKey }) => …)`. */
export const charts = new Map<string, (query: ChartQuery) => Required<ChartInBounds>>()

/** One chart for each range that was asked for, without the usual envelope. */
post('/d_chart/get_d_chart_base', visitor(({ body }) => {
  const chart = charts.get(body.title)?.(body)
  return Object.fromEntries((body.range ?? [1]).map((range: number) => [range, chart ?? { categories: [], series: [], minMax: [0, 100] }]))
}))

import { quotationApi } from '@/api/quotation'
import type { ChartData } from '@/blocks/charts/chart'
import { brandColor } from '@/blocks/charts/chart'
import { buildKeyedPriceSeries } from '@/utils/chart-data'
import { unwrapOkData } from '@/utils/request-guards'

/** The back end counts the periods from 1. */
export const portPeriods = [
  { label: '7日', value: 1 },
  { label: '30日', value: 2 },
  { label: '近一年', value: 3 },
  { label: '近两年', value: 4 },
]

/** The prices of the northern ports are ranges. All other series have single prices. */
export const northernPorts = '北港'

/** "2024-05-07" → "5月7日"; periods of a year or more keep the full date. */
function formatPortDate(date: string, period: number): string {
  return period >= 3 ? date : `${Number(date.slice(5, 7))}月${Number(date.slice(-2))}日`
}

export async function loadPortTrend(series: string, period: number): Promise<ChartData> {
  const write = (date: string) => formatPortDate(date, period)
  const chart = series === northernPorts
    ? buildKeyedPriceSeries(unwrapOkData(await quotationApi.getQuotePortCcInterval({ type: period })), ['price_cap', 'price_floor'], write)
    : buildKeyedPriceSeries(unwrapOkData(await quotationApi.getQuotePortCcNew({ port_name: series, type: period })), ['price'], write)
  // The lines may have prices on different days, so each line is joined across the days that only the others have.
  return { ...chart, series: chart.series.map(line => ({ ...line, lineType: line.name.endsWith('下限') ? 'dash' : 'solid', connectGaps: true })) }
}

/** The upper and lower limit of a price range have the same hue. */
export const portTrendStyle = (series: string) => series === northernPorts
  ? { min: 400, max: 1000, colors: [brandColor, '#F08A7B', '#1677FF', '#7FB6FF', '#00864A', '#62C394'] }
  : { min: 400, max: 1100, colors: [brandColor, '#1677FF', '#00864A'] }

import { quotationApi } from '@/api/quotation'
import type { Chart } from '@/api/records/charts'
import { hasChartData } from '@/utils/chart-data'
import { findFirstInParallel, findFirstWithData, unwrapOkData, unwrapOkList } from '@/utils/request-guards'
import { formatTimeByMode } from '@/utils/time'

export const landedPeriods = [
  { label: '近一周', value: '7' },
  { label: '近一月', value: '30' },
  { label: '近一年', value: '365' },
]

export interface Choices { country?: string; port?: string; type?: string; period?: string }

export interface LandedTrend {
  country: string
  ports: string[]
  port?: string
  types: string[]
  type?: string
  period: string
  chart?: Chart
}

async function loadChart(country_name: string, port_name: string, price_type: string, time_type: string): Promise<Chart> {
  const { categories = [], series = [] } = unwrapOkData(await quotationApi.getQuoteCountryChart({ country_name, port_name, price_type, time_type }))
  return { categories: categories.map(day => formatTimeByMode(day, 5)), series }
}

/**
 * Finds the first chart with a price among the countries, ports, price types and periods; `fixed` has those that may not
 * change. If there is no such chart, the first of each is chosen. Undefined without countries, and if the search was aborted.
 */
export async function findLandedTrend(countries: readonly string[], fixed: Choices, signal: AbortSignal): Promise<LandedTrend | undefined> {
  const keep = (list: readonly string[], wanted?: string) => wanted === undefined ? list : list.filter(one => one === wanted)
  const periods = keep(landedPeriods.map(({ value }) => value), fixed.period)

  const found = await findFirstWithData(keep(countries, fixed.country), async (country) => {
    const ports = unwrapOkList(await quotationApi.getQuoteCountryPortNameGroup({ country_name: country }))
    const port = await findFirstInParallel(keep(ports, fixed.port), async (port) => {
      const types = unwrapOkList(await quotationApi.getQuoteCountryPriceTypeGroup({ country_name: country, port_name: port }))
      const type = await findFirstInParallel(keep(types, fixed.type), type =>
        findFirstInParallel(periods, period => loadChart(country, port, type, period), hasChartData, signal), period => Boolean(period?.found), signal)
      return { types, type }
    }, ({ type }) => Boolean(type?.found), signal, 2)
    return { ports, port }
  }, ({ port }) => Boolean(port?.found), signal)

  if (!found || signal.aborted)
    return undefined
  const { ports, port } = found.data
  const type = port?.data.type
  return {
    country: found.candidate,
    ports,
    port: port?.candidate,
    types: port?.data.types ?? [],
    type: type?.candidate,
    period: type?.data?.candidate ?? periods[0]!,
    chart: type?.data?.data,
  }
}

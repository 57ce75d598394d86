import type { FreightTrendData, FreightTrendPoint, LatestFreightRate } from '@/api/records/freight'
import { answer, post, visitor } from '../../portal'
import { now } from '../../records'
import { dayNumber, marketDay, priceOn } from '../coal/market'

/** Average rates from the platform's own park, in yuan per ton. */
const fares = {
  石家庄: 148,
  保定: 152,
  唐山: 176,
  邯郸: 172,
  沧州: 186,
  天津: 190,
  济南: 204,
  德州: 198,
  临沂: 252,
  郑州: 196,
  太原: 96,
  西安: 142,
  银川: 88,
}

/** Nobody has driven there this year. */
const quiet = '临沂'

const isOffered = (destination: string, day: number) =>
  !(destination === quiet && new Date(day * 86_400_000).getUTCFullYear() === now().getFullYear())

const fareOn = (destination: string, base: number, day: number) =>
  isOffered(destination, day) ? priceOn({ seed: `fare ${destination}`, base, step: 1 }, day) : null

/** The rates are collected six times a month, on the same days every year. */
function pointsOf(destination: string, base: number, year: number): FreightTrendPoint[] {
  const points: FreightTrendPoint[] = []
  const last = Math.min(marketDay(), dayNumber(new Date(year, 11, 31)))
  for (let day = dayNumber(new Date(year, 0, 1)); day <= last; day++) {
    const create_dt = new Date(day * 86_400_000).toISOString().slice(0, 10)
    if (!['01', '06', '11', '16', '21', '26'].includes(create_dt.slice(8)))
      continue
    // In some weeks nobody could be asked.
    const isGap = (day + destination.length * 7 + base) % 37 === 0
    points.push({ create_dt, create_year: year, avg_fare: isGap ? null : fareOn(destination, base, day) })
  }
  return points
}

function trendsTo(names: string[] = []) {
  const wanted = Object.entries(fares).filter(([name]) => !names.length || names.includes(name))
  const year = now().getFullYear()
  const mapOf = (year: number) => Object.fromEntries(wanted.map(([name, base]) => [name, pointsOf(name, base, year)]))
  const today = marketDay()
  const latest = wanted.map(([destination, base], i) => {
    const fare = fareOn(destination, base, today)
    const since = (days: number) => fare === null ? null : fare - priceOn({ seed: `fare ${destination}`, base, step: 1 }, today - days)
    return { id: i + 1, destination, avg_fare: fare, create_dt: new Date(today * 86_400_000).toISOString().slice(0, 10), sinceLast: since(5), sinceLastYear: since(365) }
  })
  return { latest, thisYearPriceTrenMap: mapOf(year), lastYearPriceTrenMap: mapOf(year - 1) }
}

/** The two boards read the two changes the other way round, so each gets them as it shows them. */
const answerWith = ({ latest, ...maps }: ReturnType<typeof trendsTo>, looksBackAYear: 'avg_fare_t_r' | 'avg_fare_y_r') => answer({
  ...maps,
  latestPriceTren: latest.map(({ sinceLast, sinceLastYear, ...rate }): LatestFreightRate => ({
    ...rate,
    avg_fare_t_r: looksBackAYear === 'avg_fare_t_r' ? sinceLastYear : sinceLast,
    avg_fare_y_r: looksBackAYear === 'avg_fare_y_r' ? sinceLastYear : sinceLast,
  })),
} satisfies FreightTrendData)

post('/quote_route/get_price_tren_data', visitor(() => answerWith(trendsTo(), 'avg_fare_y_r')))

/** The body is a bare list of destinations; an empty one asks for all. */
post('/quote_route/get_price_tren_data_new', visitor(({ body }) => answerWith(trendsTo(Array.isArray(body) ? body : []), 'avg_fare_t_r')))

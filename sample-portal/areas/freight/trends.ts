import type { FreightTrendData, FreightTrendPoint, LatestFreightRate } from '@/api/records/freight'
import { answer, post, visitor } from '../../portal'
import { marketDay } from '../coal/market'
import { dateOf, daysOfYear, isGap, thisYear, valueOn } from './series'
import type { Series } from './series'

/** Average rates by destination, all from the same place, in yuan per ton. */
const fares: Record<string, number> = { 石家庄: 148, 保定: 152, 唐山: 176, 邯郸: 172, 沧州: 186, 天津: 190, 济南: 204, 德州: 198, 临沂: 252, 郑州: 196, 太原: 96, 西安: 142, 银川: 88 }

const fareTo = (destination: string): Series => ({ seed: `fare ${destination}`, base: fares[destination]! })

/** Nobody has driven there this year. */
const quiet = '临沂'

/** The charts show these days of each month, the same ones every year. */
const collectedOn = ['01', '06', '11', '16', '21', '26']

const pointsOf = (destination: string, year: number): FreightTrendPoint[] => {
  const fare = fareTo(destination)
  const isQuiet = destination === quiet && year === thisYear()
  return daysOfYear(year).filter(day => collectedOn.includes(dateOf(day).slice(8))).map(day => ({
    create_dt: dateOf(day),
    create_year: year,
    avg_fare: isQuiet || isGap(fare, day) ? null : valueOn(fare, day),
  }))
}

/** The two boards read the two changes from opposite fields; `sinceLastYear` is the field for the change since last year. */
function trendsTo(names: string[], sinceLastYear: 'avg_fare_t_r' | 'avg_fare_y_r'): FreightTrendData {
  const destinations = Object.keys(fares).filter(name => !names.length || names.includes(name))
  const year = thisYear()
  const mapOf = (year: number) => Object.fromEntries(destinations.map(name => [name, pointsOf(name, year)]))
  const today = marketDay()
  const latest = destinations.map((destination, i): LatestFreightRate => {
    const fare = valueOn(fareTo(destination), today)
    const since = (days: number) => fare - valueOn(fareTo(destination), today - days)
    const changes = sinceLastYear === 'avg_fare_t_r'
      ? { avg_fare_t_r: since(365), avg_fare_y_r: since(5) }
      : { avg_fare_t_r: since(5), avg_fare_y_r: since(365) }
    return { id: i + 1, destination, create_dt: dateOf(today), ...destination === quiet ? { avg_fare: null } : { avg_fare: fare, ...changes } }
  })
  return { latestPriceTren: latest, thisYearPriceTrenMap: mapOf(year), lastYearPriceTrenMap: mapOf(year - 1) }
}

post('/quote_route/get_price_tren_data', visitor(() => answer(trendsTo([], 'avg_fare_y_r'))))

/** The body is a bare list of destinations; an empty one asks for all. */
post('/quote_route/get_price_tren_data_new', visitor(({ body }) => answer(trendsTo(Array.isArray(body) ? body : [], 'avg_fare_t_r'))))

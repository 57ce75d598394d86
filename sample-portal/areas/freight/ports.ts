/*
 * Answers with two kinds of port prices: weekly ranges for the northern ports, and the indices of
 * several publishers on working days. Days are whole numbers inside; publication turns them into
 * text for the answers, and dayIn reads such a text back when a certain day is asked for. cycles
 * and publicationDays list the days that exist, newest first, and a request for another day gets
 * no rows or null. Both kinds of price use a Series with the same seed and differ in base and
 * weekdays.
 */
import type { DatedPrice, PortIndexMap, PortIndexRow, PortIndices, PortIntervalRow, PriceSeries } from '@/api/records/indices'
import { answer, get, post, visitor } from '../../portal'
import { dayNumber, marketDay } from '../coal/market'
import { dateOf, isGap, isPublishedOn, lastDays, thisYear, valueOn } from './series'
import type { Series } from './series'

/** How many days the charts look back, by their `type`. */
const periods: Record<string, number> = { 1: 7, 2: 30, 3: 365, 4: 730 }

const publication = (day: number) => `${dateOf(day)} 00:00:00`
/**
 * Reads the first ten characters as a UTC date: 2025-01-01 gives 20089. A missing time gives NaN,
 * which is in no list of days, so callers find nothing for it.
 */
const dayIn = (time: unknown) => Math.floor(Date.parse(`${String(time ?? '').slice(0, 10)}T00:00:00Z`) / 86_400_000)

// ---- Price ranges at the northern ports, published once a week

const grades = { 5500: 775, 5000: 690, 4500: 605 }
const gradeOf = (grade: string): Series => ({ seed: 'port', base: grades[grade as unknown as keyof typeof grades], weekdays: [1] })

/**
 * The grades share their weekdays, so 5500 can stand for all of them here.
 */
export const cycles = () => lastDays(70).filter(day => isPublishedOn(gradeOf('5500'), day)).toReversed()

/**
 * Keys that are whole numbers come in ascending order however they are written, so they are
 * reversed to start with 5500.
 */
export const intervalsOn = (day: number): PortIntervalRow[] => cycles().includes(day)
  ? Object.keys(grades).toReversed().map((grade, i) => {
      // The change is measured against the week before. The range is 8 either way, so a price of
      // 775 becomes 767 to 783.
      const [price, before] = [day, day - 7].map(day => valueOn(gradeOf(grade), day)) as [number, number]
      return {
        id: day * 10 + i,
        cycle_time: publication(day),
        port_name: '北方港',
        calorific_value: `${grade}大卡`,
        price_floor: price - 8,
        price_cap: price + 8,
        // In some weeks, the change of the lowest grade is missing.
        adjustment_range: grade === '4500' && day % 2 ? null : price - before,
      }
    })
  : []

get('/quoted_price_trend/get_quote_port_last_data_cc_interval', visitor(() =>
  answer({ portCCInterval: intervalsOn(cycles()[0]!), cycleTime: cycles().map(publication) })))

get('/quoted_price_trend/select_quote_port_cc_interval_by_cycle_time', visitor(({ query }) => answer(intervalsOn(dayIn(query.cycleTime)))))

// The keys look like 5500_5500K. An unknown type gives 7 days.
post('/quoted_price_trend/get_quote_port_cc_interval', visitor(({ body }) => answer(Object.fromEntries(
  Object.keys(grades).map(grade => [`${grade}_${grade}K`, lastDays(periods[body.type] ?? 7).filter(day => !isGap(gradeOf(grade), day)).map((day): DatedPrice => {
    const price = valueOn(gradeOf(grade), day)
    return { date: dateOf(day), price_floor: price - 8, price_cap: price + 8 }
  })]),
) satisfies PriceSeries)))

// ---- The indices of four publishers, on working days

export const publishers = { CCI: [5500, 5000, 4500], CCTD: [5500, 5000, 4500], CECI: [5500, 5000, 4500], YM: ['长江口5500', '长江口5000', '北方港5500', '北方港5000'] }
export type Publisher = keyof typeof publishers

/** All publishers report on the same market, with slightly different results. */
export const portIndex = (publisher: Publisher, grade: number | string): Series => {
  // The last four characters are the calories, so 长江口5500 counts as 5500.
  const calories = Number(String(grade).slice(-4))
  // Each publisher adds 2 more than the one before it, so their order in publishers is part of the
  // price. CCTD at 5000 has a base of 312 + 374 + 2 = 688, and YM at 长江口5500 has 312 + 459 + 6 +
  // 45 = 822.
  const more = Object.keys(publishers).indexOf(publisher) * 2 + (String(grade).startsWith('长江') ? 45 : 0)
  return { seed: 'port', base: 312 + (calories - 2800) * 0.17 + more, weekdays: [1, 2, 3, 4, 5] }
}

/** One publisher is ten days late. */
const isPublished = (publisher: Publisher, day: number) => publisher !== 'CECI' || day <= marketDay() - 10

export const publicationDays = () => lastDays(30).filter(day => isPublishedOn(portIndex('CCI', 5500), day)).toReversed()

export function indicesOn(day: number): PortIndexMap {
  const firstOfYear = dayNumber(new Date(thisYear(), 0, 1))
  return Object.fromEntries(Object.entries(publishers).map(([name, grades]) => {
    const publisher = name as Publisher
    const rows = grades.map((grade): PortIndexRow => {
      const price = valueOn(portIndex(publisher, grade), day)
      const since = (earlier: number) => price - valueOn(portIndex(publisher, grade), earlier)
      // On the first of January there is no earlier day of the year to compare with, so that
      // change is null.
      return { current_price: price, dod_change_value: since(day - 1), yoy_change_value: since(day - 365), ytd_change_value: day > firstOfYear ? since(firstOfYear) : null }
    })
    // A publisher without results keeps its key, with an empty list.
    return [publisher, isPublished(publisher, day) ? rows : []]
  }))
}

get('/quoted_price_trend/get_quote_port_last_data_cc', visitor(() => {
  const days = publicationDays()
  return answer({ cycle_time: publication(days[0]!), quotePortCCMap: indicesOn(days[0]!), cycTimeList: days.map(publication) } satisfies PortIndices)
}))

/** `data` is an object with all publishers, not a list of rows. */
post('/quoted_price_trend/get_quote_port_page_cc', visitor(({ body }) => {
  // Without a start_date among the entries the day is NaN, and the answer is null.
  const day = dayIn(body.param?.find((entry: { field: string }) => entry.field === 'start_date')?.value)
  return answer(publicationDays().includes(day) ? indicesOn(day) : null)
}))

post('/quoted_price_trend/get_quote_port_cc_new', visitor(({ body }) => {
  // YM is not among these names, so it gets an empty object, like an unknown one.
  const publisher = (['CCI', 'CCTD', 'CECI'] as const).find(name => String(body.port_name).startsWith(name))
  if (!publisher)
    return answer({})
  return answer(Object.fromEntries(publishers[publisher].map((grade) => {
    const index = portIndex(publisher, grade)
    // Days without a value are left out, so a late publisher has a shorter series, or an empty one
    // for 7 days.
    const days = lastDays(periods[body.type] ?? 7).filter(day => isPublished(publisher, day) && !isGap(index, day))
    return [`${publisher}${grade}`, days.map((day): DatedPrice => ({ date: dateOf(day), price: valueOn(index, day) }))]
  })) satisfies PriceSeries)
}))

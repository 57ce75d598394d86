/*
 * Checks how the rates of two years are combined into one chart per destination, including days,
 * destinations and whole years without data.
 */
import { expect, it } from 'vitest'
import { buildTwoYearCharts } from './two-year-chart'

/**
 * Dates the fares from January 1 on. The day gets a fixed leading zero, so nine fares are the
 * limit.
 */
const points = (year: number, ...fares: (number | string | null)[]) =>
  fares.map((avg_fare, i) => ({ create_dt: `${year}-01-0${i + 1}`, create_year: year, avg_fare }))

it('shows this year on the dates of last year, with gaps on days without a rate', () => {
  // This year's number 0 becomes a gap, but last year's string '0' stays a rate of 0. The longer
  // year sets the number of dates.
  const [chart] = buildTwoYearCharts({
    thisYearPriceTrenMap: { 唐山: points(2026, 180, 0) },
    lastYearPriceTrenMap: { 唐山: points(2025, '170', null, '', '0') },
  })
  expect(chart).toEqual({
    title: '唐山',
    categories: ['01-01', '01-02', '01-03', '01-04'],
    series: [{ name: '2026运价', data: [180, null] }, { name: '2025运价', data: [170, null, null, 0] }],
    isKnown: true,
  })
})

it('keeps the date of a missing point', () => {
  const [first, , third] = points(2026, 180, 185, 190)
  // The null keeps its place, so 190 stays on the third day.
  const [chart] = buildTwoYearCharts({ thisYearPriceTrenMap: { 唐山: [first!, null, third!] }, lastYearPriceTrenMap: { 唐山: points(2025, 170, 171, 172) } })
  expect(chart?.series[0]?.data).toEqual([180, null, 190])
})

// The titles come from the year with more destinations. A year without points is derived from the
// other: 2025 + 1 or 2026 - 1.
it.each([
  ['this year', { thisYearPriceTrenMap: { 天津: [] }, lastYearPriceTrenMap: { 天津: points(2025, 190), 临沂: points(2025, 250) } }, ['天津', '临沂'], false],
  ['last year', { thisYearPriceTrenMap: { 天津: points(2026, 190) }, lastYearPriceTrenMap: null }, ['天津'], true],
])('draws a destination without %s', (_, data, titles, isKnown) => {
  const charts = buildTwoYearCharts(data)
  expect(charts.map(({ title }) => title)).toEqual(titles)
  expect(charts[0]).toMatchObject({ categories: ['01-01'], series: [{ name: '2026运价' }, { name: '2025运价' }], isKnown })
})

it('draws nothing for an empty response', () => expect(buildTwoYearCharts({})).toEqual([]))

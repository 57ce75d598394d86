/*
 * Answers requests for coal industry statistics with generated figures. Apart from the CCI prices
 * and the shares, the numbers come from valueAt, which turns a name, an average and a day into a
 * value. valuesOf gathers one year of them, fiveYears and yearLines put five years side by side,
 * and monthly takes one value per month. Importing the module registers the requests, and the
 * charts under their titles. Answers are computed anew for each request from the current market
 * day, so no figures are stored here.
 */
import type { DayValue, DistributionGroup, FiveYearData, IndustryMetricView } from '@/api/records/industry'
import { answer, get, post, visitor } from '../../portal'
import { Random } from '../../random'
import { charts } from '../coal/charts'
import { dayNumber, marketDay } from '../coal/market'
import { portIndex } from '../freight/ports'
import { dateOf, thisYear, valueOn } from '../freight/series'

/**
 * Monthly statistics, and five years of stocks and consumption, with the seasons of the trade: in winter, stocks are low and
 * consumption is high.
 */

/** 1 in mid-January, -1 in mid-July. */
const winter = (dayOfYear: number) => Math.cos((dayOfYear - 15) / 365 * 2 * Math.PI)

/** A value around `middle`, which changes with the season (by `swing`), with good and bad years and with the weather. */
function valueAt(name: string, middle: number, swing: number, day: number) {
  // The random parts are seeded with the name, so a figure shown in two places needs the same name
  // in both. The first part holds for a whole year, the second for seven days. With a middle of
  // 2400 and a swing of -0.14, mid-January gives 2400 * 0.86 = 2064 before the two are added.
  const year = new Date(day * 86_400_000).getUTCFullYear()
  const ofYear = day - dayNumber(new Date(year, 0, 1))
  const good = new Random(`${name} ${year}`).number(-0.06, 0.06)
  const weather = new Random(`${name} ${Math.floor(day / 7)}`).number(-0.03, 0.03)
  return middle * (1 + swing * winter(ofYear) + good + weather)
}

/** The days with a value: four a month, the same in every year, without future ones. */
const daysOf = (year: number) =>
  Array.from({ length: 48 }, (_, i) => dayNumber(new Date(year, Math.floor(i / 4), 1 + i % 4 * 7))).filter(day => day <= marketDay())

/**
 * Rounds to one decimal. The current year gives a shorter list than the past ones, because daysOf
 * leaves out the days to come.
 */
const valuesOf = (year: number, value: (day: number) => number, field: 'inventory_num' | 'consumption'): DayValue[] =>
  daysOf(year).map(day => ({ date: dateOf(day), [field]: Math.round(value(day) * 10) / 10 }))

/**
 * The names must run from the oldest year to the current one, since the position alone decides the
 * year: the first name gets four years ago, the fifth this year.
 */
function fiveYears(names: readonly (keyof FiveYearData)[], value: (day: number) => number, field: 'inventory_num' | 'consumption'): FiveYearData {
  return Object.fromEntries(names.map((name, i) => [name, valuesOf(thisYear() - 4 + i, value, field)]))
}

/**
 * These keys are part of the answer's format and differ from those in regionYears, so the two
 * lists can't be merged.
 */
const years = ['fourYear', 'thressYears', 'twoYears', 'oneYear', 'thisYear'] as const

/** Average stocks in ten thousand tons. One port in the app's list doesn't publish them. */
const ports: Record<string, number> = { 秦皇岛港: 560, 华能曹妃甸: 310, 华电曹妃甸: 260, 曹妃甸: 420, 曹妃甸二期: 290, 黄骅港: 240, 国投京唐: 180, 京唐港: 150 }

// Without a port, or with port 0, the answer is for all ports together, around 2400. A port
// without an average gets an empty object instead of an error.
get('/five_data/get_northern_ports_five_years', visitor(({ query }) => {
  const port = query.northernPorts ?? '0'
  const middle = port === '0' ? 2400 : ports[port]
  return answer({ NORTHERN_PORTS: middle ? fiveYears(years, day => valueAt(`port ${port}`, middle, -0.14, day), 'inventory_num') : {} })
}))

get('/five_data/get_electricity_generating_station_five_year', visitor(() =>
  answer({ ELECTRICITY_GENERATING: fiveYears(years, day => valueAt('power', 560, 0.12, day), 'consumption') })))

const regionYears = ['fourYear', 'thressYear', 'twoYear', 'oneYear', 'thisYear'] as const
get('/five_data/get_electricity_station_coastal_inland_areas_five_year', visitor(() => answer({
  COASTAL_CONSUMPTION: fiveYears(regionYears, day => valueAt('coast', 205, 0.1, day), 'consumption'),
  LANDLOCKED_CONSUMPTION: fiveYears(regionYears, day => valueAt('inland', 355, 0.14, day), 'consumption'),
})))

// ---- Monthly statistics, published in the middle of the following month

function lastMonth(): { year: number; month: number } {
  // Until the 15th, the figures of the previous month aren't out yet, so it goes back two months:
  // 10 March gives January, 16 March gives February, and 10 January gives November of the year
  // before. Setting the day to 1 in the same call keeps 31 March from overflowing a shorter month.
  // The returned month counts from 1.
  const date = new Date(marketDay() * 86_400_000)
  date.setUTCMonth(date.getUTCMonth() - (date.getUTCDate() < 16 ? 2 : 1), 1)
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1 }
}

/**
 * The 15th stands for the whole month.
 */
const monthly = (name: string, middle: number, swing: number, year: number, month: number) =>
  valueAt(name, middle, swing, dayNumber(new Date(year, month - 1, 15)))

const round = (value: number, decimals = 0) => Number(value.toFixed(decimals))

/** Three years as separate lines, month by month. */
function monthlyLines(name: string, middle: number, swing: number): Pick<IndustryMetricView, 'categories' | 'series'> {
  // The two earlier years have all twelve months. The latest one stops at the last published month
  // and is filled up with null, so that its data stay aligned with the twelve categories.
  const last = lastMonth()
  return {
    categories: Array.from({ length: 12 }, (_, i) => `${i + 1}月`),
    series: [2, 1, 0].map(back => ({
      seriesName: `${last.year - back}年`,
      data: Array.from({ length: 12 }, (_, i) => back || i < last.month ? round(monthly(name, middle, swing, last.year - back, i + 1)) : null),
    })),
  }
}

/**
 * The change against the year before is taken from the unrounded values, so it can differ slightly
 * from one worked out from the shown numbers. The oldest row needs a fourth year, which valueAt
 * can produce like any other.
 */
function summary<Key extends string>(name: string, key: Key, middle: number, decimals: number) {
  const { year, month } = lastMonth()
  const value = (of: number) => monthly(name, middle, 0.05, of, month)
  return [2, 1, 0].map(back => ({
    year: year - back,
    [key]: round(value(year - back), decimals),
    yoy: round((value(year - back) / value(year - back - 1) - 1) * 100, 1),
  })) as ({ year: number; yoy: number } & Record<Key, number>)[]
}

/**
 * Expects five parts that add up to 100: a year earlier the first has 0.8 more and the four others
 * 0.2 less each, so the sum stays 100. For example, 27.4 becomes 28.2, and of a total of 39,800
 * that is 11,223.6. Both years use the same total.
 */
function shares(parts: Record<string, number>, total: number): DistributionGroup[] {
  const { year } = lastMonth()
  return [1, 0].map(back => ({
    year: year - back,
    available: true,
    shares: Object.entries(parts).map(([regionName, now], i) => {
      const percentage = round(now + back * (i ? -0.2 : 0.8), 1) // a year earlier, the first of the five had 0.8 more, the others 0.2 less
      return { regionName, percentage, metricValue: round(total * percentage / 100, 2) }
    }),
  }))
}

/**
 * The entries are functions, so that the month is worked out at each request. They also call
 * monthText, which is defined further down and couldn't be used yet while this table is being
 * built.
 */
const views: Record<string, () => IndustryMetricView> = {
  '规模以上企业原煤产量（月）': () => ({
    unit: '万吨',
    summaryMonth: monthText(),
    coalProductionSummary: summary('production', 'production', 39_800, 2),
    provinceDistributionMonth: monthText(),
    coalProvinceProductionDistributions: shares({ 内蒙古自治区: 27.4, 山西省: 27.1, 陕西省: 16.6, 新疆维吾尔自治区: 11.9, 其他省: 17 }, 39_800),
  }),
  '商品煤消费量（月）': () => ({
    unit: '亿吨',
    summaryMonth: monthText(),
    commercialCoalConsumptionSummary: summary('consumption', 'consumption', 4.1, 2),
    industryDistributionMonth: monthText(),
    commercialCoalIndustryDistributions: shares({ 电力: 59.2, 钢铁: 15.4, 建材: 10.8, 化工: 7.9, 其他: 6.7 }, 4.1),
  }),
  '煤及褐煤当月进口量': () => monthlyLines('import', 4300, 0.08),
  '大秦线发运量': () => monthlyLines('railway', 3350, 0.05),
  '全社会用电量（月）': () => monthlyLines('electricity', 8200, 0.07),
  '火电发电量（月）': () => monthlyLines('thermal', 5300, 0.12),
}

/**
 * The month has no leading zero, as in 2024-3.
 */
const monthText = () => `${lastMonth().year}-${lastMonth().month}`

// Unknown names are left out of the answer, and the others keep the order in which they were asked
// for.
post('/industry_data/get_metric_charts', visitor(({ body }) =>
  answer((body.viewNames ?? []).flatMap((viewName: string) => views[viewName] ? { viewName, ...views[viewName]() } : []))))

// ---- Charts by their titles

const lastYears = () => [4, 3, 2, 1, 0].map(back => thisYear() - back)

/**
 * The oldest year is complete, so it supplies the categories, and the other years are matched to
 * it by position. Days to come are null in the current year and are left out of the minimum and
 * maximum. The field consumption is only a carrier here, whatever the chart shows.
 */
function yearLines(value: (day: number) => number) {
  const all = lastYears().map(year => ({ year, values: valuesOf(year, value, 'consumption') }))
  const known = all.flatMap(({ values }) => values.map(one => Number(one.consumption)))
  return {
    categories: all[0]!.values.map(one => one.date.slice(5)),
    series: all.map(({ year, values }) => ({ name: String(year), data: all[0]!.values.map((_, i) => values[i]?.consumption ?? null) })),
    minMax: [Math.min(...known), Math.max(...known)] as [number, number],
  }
}

charts.set('CCI 5500K指数变化', () => yearLines(day => valueOn(portIndex('CCI', 5500), day)))

// Sixty points, six days apart, the last one on the market day. The stocks use the same name,
// average and swing as the request for all ports, so both show the same figures apart from
// rounding. At their highest they reach 2400 * 1.23 = 2952, which fits below the fixed maximum of
// 3000.
charts.set('北方港口煤炭价格及库存价格', () => {
  const days = Array.from({ length: 60 }, (_, i) => marketDay() - (59 - i) * 6)
  return {
    categories: days.map(day => dateOf(day).slice(2)),
    series: [
      { name: 'CCI 5500K', data: days.map(day => valueOn(portIndex('CCI', 5500), day)) },
      { name: '北方港库存', data: days.map(day => round(valueAt('port 0', 2400, -0.14, day))) },
    ],
    minMax: [0, 3000],
  }
})

const uses: Record<string, number> = { 电力: 2240, 建材: 420, 化工: 310, 冶金: 590, 供热: 330, 其他: 260 }
// The key only has to start with the name of a use. Without a match the averages are added up,
// which gives 4150. Heating has by far the strongest season: around 528 in mid-January and 132 in
// mid-July, before the random parts.
charts.set('用煤总量', ({ selectKey = '' }) => {
  const use = Object.keys(uses).find(name => selectKey.startsWith(name))
  const middle = use ? uses[use]! : Object.values(uses).reduce((sum, one) => sum + one)
  return yearLines(day => valueAt(`use ${use}`, middle, use === '供热' ? 0.6 : 0.1, day))
})
charts.set('有效供应量', () => yearLines(day => valueAt('supply', 4100, 0.06, day)))
charts.set('净进口量', () => yearLines(day => valueAt('net import', 420, 0.1, day)))

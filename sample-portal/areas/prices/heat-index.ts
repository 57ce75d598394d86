/*
 * Computes a daily heat index for two groups of buyers and serves it as single points, a chart, a
 * six-month calendar and a picture. Nothing is stored: heatOn derives a value from the series name
 * and the day number, so all these views agree on a day. Days are whole numbers counted from
 * 1970-01-01, and hasHeat decides which of them have an index. The picture takes its lines from
 * the chart registered here and its two cards from pointOf.
 */
import type { HeatCalendar, HeatIndexPoint } from '@/api/records/charts'
import { dayOf } from '../../clock'
import { pictures } from '../../drawings'
import type { Drawing } from '../../drawings/svg'
import { fade, path as line, rect, words } from '../../drawings/svg'
import { answer, get, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { now } from '../../records'
import { charts } from '../coal/charts'
import { dayNumber } from '../coal/market'

/** How actively traders and end users buy coal in the producing area. A day's index is published at nine o'clock; Sundays have none. */
export const heatSeries = ['贸易商采购热度', '下游终端采购热度'] as const
const opening = 9

const dateOf = (day: number) => new Date(day * 86_400_000).toISOString().slice(0, 10)
/**
 * A date without a time is parsed as UTC, and dateOf formats in UTC too, so the two are exact
 * inverses in any time zone.
 */
const numberOf = (date: string) => Math.round(Date.parse(date) / 86_400_000)
/**
 * Day 0 was a Thursday. Day 3, 1970-01-04, gives 7 % 7 = 0 and is the first Sunday.
 */
const isSunday = (day: number) => (day + 4) % 7 === 0

/**
 * Moving the clock back by nine hours makes the day change at opening time: at 08:59 the last day
 * is still yesterday.
 */
const lastDay = () => dayNumber(new Date(now().getTime() - opening * 3_600_000))
const daysBack = 200
const hasHeat = (day: number) => !isSunday(day) && day <= lastDay() && day > lastDay() - daysBack
/**
 * On a Monday this goes back two days to Saturday, so changes are never measured against a Sunday.
 */
const dayBefore = (day: number) => isSunday(day - 1) ? day - 2 : day - 1

function heatOn(series: string, day: number): number {
  const random = new Random(`${series} ${day}`)
  // The length of the name shifts the wave, so the two series, with names of 7 and 8 characters,
  // don't rise and fall together.
  const wave = (length: number, height: number) => Math.sin(day / length * 2 * Math.PI + series.length) * height
  return Math.round((62 + wave(83, 14) + wave(19, 8) + random.number(-5, 5)) * 10) / 10
}

function pointOf(series: string, day: number): HeatIndexPoint {
  // The difference is rounded again because subtracting decimals leaves tails such as
  // 0.30000000000000004.
  const change = (at: number) => Math.round((heatOn(series, at) - heatOn(series, dayBefore(at))) * 10) / 10
  const [today, before] = [change(day), change(dayBefore(day))]
  // 1 is a second rise in a row, 2 a second fall, 3 a rise after a fall and 4 a fall after a rise.
  // If either change is zero, the result is 5.
  const thermometer = today > 0 && before > 0 ? 1 : today < 0 && before < 0 ? 2 : today > 0 && before < 0 ? 3 : today < 0 && before > 0 ? 4 : 5
  return { axis_x: dateOf(day), axis_y: heatOn(series, day), memo: today, thermometer }
}

post('/d_chart/get_last_chart_base', visitor(({ body }) => {
  const day = numberOf(body.start)
  return Object.fromEntries(heatSeries.map(series => [series, hasHeat(day) ? [pointOf(series, day)] : []]))
}))

charts.set('市场热度指数', ({ start, end }) => {
  const last = numberOf(end ?? dayOf(now()))
  // The default is seven calendar days including the last. A start further back is cut to 400 days
  // before the end, which bounds the array below.
  const first = Math.max(numberOf(start ?? dateOf(last - 6)), last - 400)
  const days = Array.from({ length: Math.max(0, last - first + 1) }, (_, i) => first + i).filter(hasHeat)
  const series = heatSeries.map(name => ({ name, data: days.map(day => heatOn(name, day)) }))
  const values = series.flatMap(({ data }) => data)
  // The axis is widened to full tens: values from 47.3 to 68.1 give 40 to 70. Without values it is
  // 0 to 100, as the minimum of nothing would be Infinity.
  return {
    categories: days.map(dateOf),
    series,
    minMax: values.length ? [Math.floor(Math.min(...values) / 10) * 10, Math.ceil(Math.max(...values) / 10) * 10] : [0, 100],
  }
})

/** Six months, the newest first; weeks begin on Monday. */
get('/d_chart/get_d_chart_base_data', visitor(() => {
  const today = now()
  const months: HeatCalendar = {}
  for (let back = 0; back < 6; back++) {
    // A negative month rolls over into the previous year, so two months back from January is
    // November.
    const first = new Date(today.getFullYear(), today.getMonth() - back, 1)
    const length = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
    // getDay counts from Sunday as 0. This makes Monday 0 and Sunday 6, the number of blank cells
    // before the first.
    const lead = (first.getDay() + 6) % 7
    // A month of 31 days that begins on a Sunday needs 6 + 31 = 37 places, rounded up to 42, or
    // six full weeks.
    const cells = Array.from({ length: Math.ceil((lead + length) / 7) * 7 }, (_, place) => {
      const day = place - lead + 1
      if (day < 1 || day > length)
        return { day: '' as const, flag: false }
      const number = dayNumber(new Date(first.getFullYear(), first.getMonth(), day))
      return { day, flag: hasHeat(number), ...hasHeat(number) && { buyCDhart: pointOf(heatSeries[0], number) } }
    })
    months[dayOf(first).slice(0, 7)] = Array.from({ length: cells.length / 7 }, (_, week) => cells.slice(week * 7, week * 7 + 7))
  }
  return answer(months)
}))

/** The name of the picture contains its day, and the first and last day of its chart: "heat-index/2026-12-30/2026-12-24/2026-12-30.jpg". */
get('/quote_picture/heat_index/get_quote_picture', visitor(({ query: { date, start, end } }) =>
  [date, start, end].every(text => /^\d{4}-\d\d-\d\d$/.test(text ?? '')) ? answer(`heat-index/${date}/${start}/${end}.jpg`) : refuse('日期有误')))

pictures.set('heat-index', (path) => {
  const [, date = '', start, end] = path.replace('.jpg', '').split('/')
  const { categories, series } = charts.get('市场热度指数')!({ start, end })
  return drawHeatIndex(date, heatSeries.map(name => ({ name, point: pointOf(name, numberOf(date)) })), categories, series.map(({ data }) => data as number[]))
})

function drawHeatIndex(date: string, cards: { name: string; point: HeatIndexPoint }[], days: string[], lines: number[][]): Drawing {
  const colours = ['#d81f06', '#3051e1']
  // A single day would otherwise divide by zero; it is drawn at 70, the left end.
  const x = (place: number) => 70 + place * 610 / Math.max(1, days.length - 1)
  // SVG counts downwards, so 0 lies at 780 and 100 at 480.
  const y = (value: number) => 780 - value * 3
  return {
    width: 750,
    height: 900,
    defs: fade('head', ['#d85706', '#c01804'], 'x2="1" y2="0"'),
    body: rect(0, 0, 750, 900, '#fff') + rect(0, 0, 750, 150, 'url(#head)')
      + words('鄂尔多斯产地交易热度指数', 375, 74, 42, '#fff', 'text-anchor="middle" font-weight="700"')
      + words(`${date} · Kalvora`, 375, 118, 24, '#ffe3d3', 'text-anchor="middle"')
      + cards.map(({ name, point }, i) => rect(30 + i * 355, 180, 335, 190, i ? '#eef2ff' : '#fff0ee', 'rx="16"')
        + words(name, 54 + i * 355, 226, 26, '#333') + words(String(point.axis_y), 54 + i * 355, 300, 60, colours[i]!, 'font-weight="700"')
        + words(`较昨日 ${Number(point.memo) > 0 ? '+' : ''}${point.memo}`, 54 + i * 355, 344, 24, '#666')).join('')
      + [0, 25, 50, 75, 100].map(value => line(`M60 ${y(value)}h630`, 'none', 'stroke="#eee"') + words(String(value), 50, y(value) + 7, 20, '#999', 'text-anchor="end"')).join('')
      + lines.map((values, i) => line(values.map((value, place) => `${place ? 'L' : 'M'}${x(place)} ${y(value)}`).join(''), 'none', `stroke="${colours[i]}" stroke-width="4"`)).join('')
      + days.filter((_, place) => place % Math.ceil(days.length / 7) === 0).map(date => words(date.slice(5), x(days.indexOf(date)), 820, 20, '#999', 'text-anchor="middle"')).join(''),
  }
}

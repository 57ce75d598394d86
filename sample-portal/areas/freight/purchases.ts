import type { DatedPrice, OutsourcePriceRow, OutsourcePrices } from '@/api/records/indices'
import { answer, get, post, visitor } from '../../portal'
import { dateOf, daysOfYear, isGap, isPublishedOn, lastDays, thisYear, valueOn } from './series'
import type { Series } from './series'

/** What a large buyer pays for coal from other producers, and how much more at each port. */
export const coals: Record<string, number> = { 神优2号: 742, 外购5500卡: 708, 外购5000卡: 622, 外购4500卡: 540 }
export const ports: Record<string, number> = { 曹妃甸港: 4, 黄骅港: 0, 京唐港: 6, 天津港: 8, 日照港: 14, 广州港: 62 }

/** New prices are valid from eight o'clock on Friday morning. */
export const priceOf = (port: string, coal: string): Series => ({ seed: 'port', base: coals[coal]! + ports[port]!, weekdays: [5] })

/** The southern port has a chart, but no price lists. */
export const openings = (port: string) => port in ports && port !== '广州港'
  ? lastDays(60).filter(day => isPublishedOn(priceOf(port, '神优2号'), day)).toReversed().map(day => ({ day, exec_time: `${dateOf(day)} 08:00:00` }))
  : []

get('/quoted_price_trend/get_quote_outsource_data_time', visitor(({ query }) =>
  answer(openings(query.port_name ?? '').map(({ exec_time }) => ({ exec_time })))))

post('/quoted_price_trend/get_quote_outsource_page', visitor(({ body }) => {
  const wanted = (field: string) => body.param?.find((entry: { field: string }) => entry.field === field)?.value
  const port = String(wanted('port_name'))
  const opening = openings(port).find(({ exec_time }) => exec_time === wanted('start_time'))
  const results: OutsourcePrices[] = opening
    ? [{
        quoteOutsource: Object.keys(coals).map((coal_type, i): OutsourcePriceRow => {
          const price = valueOn(priceOf(port, coal_type), opening.day)
          return { coal_type, current_price: price, adjustment_range: i === 3 ? null : price - valueOn(priceOf(port, coal_type), opening.day - 7) }
        }),
        remark: `以上为${port}平仓含税价，硫分1%以内；热值每低100大卡扣减12元/吨。`,
      }]
    : []
  return { ok: true, msg: '查询成功', results, count: results.length }
}))

/**
 * 秦皇岛港, the first port of the dictionary "shwgj", has no such prices. Last year's prices end on the same day of the year as
 * this year's, but cover at least a week.
 */
post('/quoted_price_trend/get_quote_outsource', visitor(({ body: { port_name, coal_type } }) => {
  const pointsOn = (days: number[]): DatedPrice[] => port_name in ports && coal_type in coals
    ? days.filter(day => !isGap(priceOf(port_name, coal_type), day)).map(day => ({ date: dateOf(day), current_price: valueOn(priceOf(port_name, coal_type), day) }))
    : []
  const now = daysOfYear(thisYear())
  return answer({ currentYear: pointsOn(now), lastYear: pointsOn(daysOfYear(thisYear() - 1).slice(0, Math.max(7, now.length))) })
}))

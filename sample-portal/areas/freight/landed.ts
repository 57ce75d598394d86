/*
 * Gives prices of imported coal as charts, as rows for a country and as a short summary. Prices
 * are not stored: offerOf turns a country, port, kind of price and coal into a Series, and valueOn
 * reads its value for a day, so charts and lists agree. The trade table decides which combinations
 * exist, and isReported takes some Indonesian ones out again. Mongolian coal has no entry in coals
 * and gets its base prices from brands.
 */
import type { Chart } from '@/api/records/charts'
import type { LandedPriceRow, LandedPriceSummary, MongolianPriceRow } from '@/api/records/indices'
import { answer, get, post, visitor } from '../../portal'
import { marketDay } from '../coal/market'
import { dateOf, isGap, lastDays, valueOn } from './series'
import type { Series } from './series'

interface Offer { coal: string; base: number; sulphur: string; calories: string }

/** Imported coal by country: the ports, the kinds of price and the coals. */
const trade: Record<string, { ports: string[]; types: string[]; coals: Offer[] }> = {
  印度尼西亚: {
    ports: ['南通港', '广州港', '防城港'],
    types: ['离岸价', '到岸价'],
    coals: [{ coal: '印尼3800大卡', base: 498, sulphur: '0.6%', calories: '3800' }, { coal: '印尼4700大卡', base: 612, sulphur: '0.8%', calories: '4700' }],
  },
  俄罗斯: { ports: ['曹妃甸港', '日照港'], types: ['到岸价'], coals: [{ coal: '俄罗斯5500大卡', base: 742, sulphur: '0.4%', calories: '5500' }] },
  澳大利亚: { ports: ['广州港', '南通港'], types: ['到岸价', '完税价'], coals: [{ coal: '澳洲5500大卡', base: 788, sulphur: '0.7%', calories: '5500' }] },
  蒙古: { ports: ['甘其毛都口岸', '策克口岸'], types: ['蒙5', '蒙3'], coals: [] },
  南非: { ports: ['防城港'], types: ['到岸价'], coals: [{ coal: '南非RB3', base: 731, sulphur: '1.0%', calories: '5500' }] },
  哥伦比亚: { ports: [], types: [], coals: [] },
}

/**
 * The first port adds 0 and each further one 9: 印尼3800大卡 at 广州港 has a base of 498 + 9 = 507 as 到岸价
 * and 421 as 离岸价. A port outside the country's list would count as -1, so callers must pass one
 * that is in it.
 */
const offerOf = (country: string, port: string, type: string, { base }: Offer): Series => ({
  seed: country,
  base: base + trade[country]!.ports.indexOf(port) * 9 + (type === '离岸价' ? -86 : type === '完税价' ? 92 : 0),
})

/** Indonesia's first port and its first kind of price have no data yet, although they come first in the lists. */
const isReported = (country: string, port: string, type: string) =>
  country !== '印度尼西亚' || (port !== '南通港' && type !== '离岸价')

const changeOf = (series: Series) => valueOn(series) - valueOn(series, marketDay() - 7)

const cycleTime = () => `${dateOf(marketDay())} 00:00:00`

post('/quoted_price_trend/get_quote_country_port_name_group', visitor(({ body }) => answer(trade[body.country_name]?.ports ?? [])))

post('/quoted_price_trend/get_quote_country_price_type_group', visitor(({ body }) => {
  const from = trade[body.country_name]
  // An unknown country, or a port that isn't in its list, gives no types.
  return answer(from?.ports.includes(body.port_name) ? from.types : [])
}))

/**
 * The keys must match the types of 蒙古, since the chart looks up the base price by type.
 */
const brands: Record<string, number> = { 蒙5: 1240, 蒙3: 980 }

post('/quoted_price_trend/get_quote_country_chart', visitor(({ body: { country_name: country, port_name: port, price_type: type, time_type } }) => {
  const from = trade[country]
  // Past this check country, port and type fit together, which offerOf needs. It also stops 哥伦比亚,
  // whose lists are empty.
  if (!from?.ports.includes(port) || !from.types.includes(type) || !isReported(country, port, type))
    return answer({ categories: [], series: [] } satisfies Chart)
  const days = lastDays(Number(time_type) || 7)
  // A country without coals gets one offer named after the type, such as 蒙5原煤 at 1240.
  const offers = from.coals.length ? from.coals : [{ coal: `${type}原煤`, base: brands[type]!, sulphur: '', calories: '' }]
  return answer({
    categories: days.map(dateOf),
    series: offers.map((offer) => {
      const series = offerOf(country, port, type, offer)
      // A gap becomes null instead of being left out, so that the points stay in line with the
      // categories.
      return { name: offer.coal, data: days.map(day => isGap(series, day) ? null : valueOn(series, day)) }
    }),
  } satisfies Chart)
}))

post('/quoted_price_trend/get_word_current', visitor(({ body: { country_name: country } }) => {
  const { ports = [], types = [], coals = [] } = trade[country] ?? {}
  // One row for each coal, port and reported type: 印度尼西亚 gives 2 * 2 * 1 = 4 rows, and 蒙古 none, as
  // it has no coals.
  return answer(coals.flatMap(offer => ports.flatMap(port => types.filter(type => isReported(country, port, type)).map((type): LandedPriceRow => {
    const series = offerOf(country, port, type, offer)
    return {
      coal_type: offer.coal,
      port_name: port,
      price_type: type,
      current_price: valueOn(series),
      adjustment_range: changeOf(series),
      sulphur: offer.sulphur,
      calorific_value: offer.calories,
      cycle_time: cycleTime(),
    }
  }))))
}))

// i is 0 for 蒙5 and 1 for 蒙3, so the order of brands decides which quality values a row gets.
get('/quoted_price_trend/select_quote_word_mg_new_data', visitor(() => answer(trade.蒙古!.ports.flatMap(port => Object.entries(brands).map(([brand, base], i): MongolianPriceRow => {
  const series = offerOf('蒙古', port, brand, { coal: `${brand}原煤`, base, sulphur: '', calories: '' })
  return {
    coal_type_name: `${brand}原煤`,
    port_name: port,
    coal_type: brand,
    current_price: valueOn(series),
    adjustment_range: i ? 0 : changeOf(series),
    bond_value: i ? '72' : '85',
    volatilize_value: i ? '33%' : '28%',
    sulphur: i ? '1.0%' : '0.7%',
    ash_value: i ? '14%' : '11%',
    shuifen: '8%',
    reaction_intensity: i ? '' : '62',
    recovery_rate: i ? '68%' : '75%',
    remarks: port === '策克口岸' ? '含税，场地自提' : '',
    cycle_time: cycleTime(),
  }
})))))

/** What imported coal costs in the south, and how much cheaper it is than domestic coal. */
post('/quoted_price_trend/select_quote_country_summarize_newest', visitor(() => {
  const indonesian = valueOn(offerOf('印度尼西亚', '广州港', '到岸价', trade.印度尼西亚!.coals[0]!))
  const australian = valueOn(offerOf('澳大利亚', '广州港', '到岸价', trade.澳大利亚!.coals[0]!))
  // Number drops leading zeros, so 2025-03-07 becomes 3月7日.
  const [, month, day] = dateOf(marketDay()).split('-').map(Number)
  return answer({ closing_date: `${month}月${day}日`, one_price: indonesian, two_price: 46, three_price: australian, four_price: 31 } satisfies LandedPriceSummary)
}))

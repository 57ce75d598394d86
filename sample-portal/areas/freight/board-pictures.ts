/** The freight and port boards as pictures, with the same prices as in their lists. */
import { quotedRoads } from '../coal/haulage'
import { lastChange } from '../coal/market'
import { boardSheets } from '../prices/board-pictures'
import type { SheetRow } from '../prices/price-sheet'
import type { Publisher } from './ports'
import { cycles, indicesOn, intervalsOn, publicationDays, publishers } from './ports'
import { coals, openings, ports, priceOf } from './purchases'
import { quoted, truckRoutes } from './routes'
import { valueOn } from './series'

/**
 * Leaves out routes with a type at either end. The rate below and the freight sheet both choose
 * from these.
 */
const plainRoutes = () => truckRoutes.where(({ start_address_type, end_address_type }) => !start_address_type && !end_address_type)

// Loading this module puts the lookup into the imported object. It goes by direction, from
// s_district to district, and gives undefined when no plain route joins the two.
quotedRoads.rate = (from, to) => {
  const route = plainRoutes().find(({ s_district, district }) => s_district === from && district === to)
  return route && lastChange(quoted(route)).price
}

// Destinations keep the order of their first route, and those after the twelfth are left out.
boardSheets.set('freight', () => {
  const routes = plainRoutes().filter(({ route_type }) => route_type === 1)
  return {
    title: '汽运运价',
    columns: ['运价'],
    groups: [...new Set(routes.map(({ end_address }) => end_address))].slice(0, 12).map(end => ({
      name: `到 ${end}`,
      rows: routes.filter(({ end_address }) => end_address === end).map((route): SheetRow => {
        const { price, gains } = lastChange(quoted(route))
        return { name: route.s_district, cells: [price], change: gains }
      }),
    })),
  }
})

// Both lists of days start with the newest, so [0] is the latest publication. Index rows carry no
// grade and get it by position from publishers, so both must keep the same order. A publisher with
// no rows for that day is dropped from the sheet.
boardSheets.set('port', () => ({
  title: '港口煤价',
  columns: ['价格'],
  groups: [
    {
      name: '北方港',
      rows: intervalsOn(cycles()[0]!).map(({ calorific_value, price_floor, price_cap, adjustment_range }): SheetRow =>
        ({ name: String(calorific_value), cells: [`${price_floor}-${price_cap}`], change: adjustment_range ?? 0 })),
    },
    ...Object.entries(indicesOn(publicationDays()[0]!)).map(([name, rows]) => ({
      name: `${name} 指数`,
      rows: (rows ?? []).map(({ current_price, dod_change_value }, i): SheetRow =>
        ({ name: `${publishers[name as Publisher][i]}大卡`, cells: [current_price ?? '-'], change: dod_change_value ?? 0 })),
    })).filter(({ rows }) => rows.length),
  ],
}))

boardSheets.set('shenhua', () => ({
  title: '神华外购价',
  columns: ['价格'],
  groups: Object.keys(ports).flatMap((port) => {
    // A port without an opening, such as 广州港, gives an empty list, which flatMap removes.
    const day = openings(port)[0]?.day
    return day === undefined
      ? []
      : {
          name: port,
          rows: Object.keys(coals).map((coal): SheetRow => {
            // Openings are a week apart, so the change is measured against the price seven days
            // before.
            const price = valueOn(priceOf(port, coal), day)
            return { name: coal, cells: [price], change: price - valueOn(priceOf(port, coal), day - 7) }
          }),
        }
  }),
}))

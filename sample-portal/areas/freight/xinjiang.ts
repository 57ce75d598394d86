/*
 * Serves the freight boards for coal that leaves Xinjiang by truck or by train, with the place
 * lists and searches for both. Each collection pairs fixed origins with fixed destinations and
 * bases its rates on distance plus a small seeded spread. Road rates then move with the market
 * when a page is shown, while train rates stay as they were created. The place requests reduce
 * either collection to pairs of paths, which the tree and search functions work on.
 */
import type { TrainFreightRoute } from '@/api/records/freight'
import { kilometres, seatOf } from '../../map/geography'
import { answer, get, pageOf, post, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { lastChange, openingOf } from '../coal/market'
import { readableRows } from '../membership/memberships'
import { routeNumber, searchPlaces, treeOf } from './places'
import type { PlacePath } from './places'

/** The cities to which trucks transport coal from Xinjiang. */
const destinations = ['甘肃省 酒泉市', '甘肃省 嘉峪关市', '甘肃省 张掖市', '甘肃省 武威市', '甘肃省 兰州市', '甘肃省 白银市', '青海省 西宁市', '宁夏回族自治区 中卫市', '宁夏回族自治区 银川市', '四川省 广元市']
const xinjiang = '新疆维吾尔自治区'

/**
 * Two origins and ten destinations make 20 roads. `roadEnds` splits the addresses at the hyphen
 * again, so no province or city name may contain one.
 */
const roads = collection('roads-out-of-xinjiang', () =>
  ['哈密市', '昌吉回族自治州'].flatMap(s_city => destinations.map((text) => {
    const [province, city] = text.split(' ') as [string, string]
    const way = kilometres(seatOf(xinjiang, s_city, '')!, seatOf(province, city, '')!) * 1.25
    // For a way of 1000 km this is 30 + 240 = 270 yuan, give or take 6. Rounding comes last, so
    // the base is a whole number.
    return { s_city, province, city, base: Math.round(30 + way * 0.24 + new Random(`${s_city} ${city}`).number(-6, 6)) }
  })).map(({ base, s_city, province, city }) => ({
    id: routeNumber(s_city, city),
    route_type: 1,
    show_quote: 0,
    s_province: xinjiang,
    start_address: `${xinjiang}-${s_city}`,
    start_address_type: '自定义',
    end_address: `${province}-${city}`,
    end_address_type: '自定义',
    base,
  })))

// The row limit is asked for signed-in users too, unlike on the board in routes.ts, which limits
// only visitors.
post('/quote_route/get_route_xj_page', visitor(({ body, user }) => pageOf(roads.all(), body, {
  most: readableRows(user),
  show: (road) => {
    const { day, price, gains } = lastChange({ seed: `road ${road.id}`, base: road.base })
    return { ...road, freight_rate: price, rate_gains: gains, update_time: openingOf(day) }
  },
})))

/** Stations by railway bureau, with their distance from Hami in kilometres. */
const loading = { 乌鲁木齐局: { 将军庙: 610, 五彩湾: 680, 淖毛湖: 240, 三塘湖: 280, 哈密东: 0 } }
const unloading = {
  兰州局: { 玉门: 420, 嘉峪关: 490, 武威南: 970, 兰州北: 1250 },
  西安局: { 宝鸡东: 1750, 新丰镇: 1950 },
  成都局: { 广元南: 2100, 成都北: 2380, 重庆西: 2700 },
  武汉局: { 襄阳北: 2500, 武汉北: 2850 },
  郑州局: { 洛阳东: 2300, 郑州北: 2420 },
}

const rails = collection<TrainFreightRoute & { id: number }>('trains-out-of-xinjiang', () => {
  const stationsOf = (bureaus: Record<string, Record<string, number>>) =>
    Object.entries(bureaus).flatMap(([bureau, stations]) => Object.entries(stations).map(([station, way]) => ({ bureau, station, way })))
  return stationsOf(loading).flatMap(start => stationsOf(unloading).map((end) => {
    // Both distances count from Hami, so the sum is the way through it: 将军庙 to 玉门 is 610 + 420 =
    // 1030 km, which gives 24 + 128.75 = 152.75 before the spread.
    const rate = 24 + (start.way + end.way) * 0.125 + new Random(`${start.station} ${end.station}`).number(-4, 4)
    // Each factor applies to the unrounded rate, so rounding errors don't add up. `toFixed`
    // returns text, hence `Number`.
    const withTax = (factor: number) => Number((rate * factor).toFixed(1))
    return {
      start_railways_bureau: start.bureau,
      start_station: start.station,
      end_railways_bureau: end.bureau,
      end_station: end.station,
      freight_rate_open9: withTax(1),
      freight_rate_open13: withTax(1.13 / 1.09),
      // Not every station can unload containers.
      freight_rate_close9: end.station === '玉门' ? 0 : withTax(0.94),
      freight_rate_close13: end.station === '玉门' ? null : withTax(0.94 * 1.13 / 1.09),
    }
  })).map(route => ({ id: routeNumber(route.start_station, route.end_station), ...route }))
})

post('/train_quote_route/get_train_route_page', visitor(({ body, user }) => pageOf(rails.all(), body, { most: readableRows(user) })))

/**
 * Functions rather than lists, so the collections are read when a request comes in, not when the
 * module loads.
 */
type Ends = () => { start: PlacePath; end: PlacePath }[]
const roadEnds: Ends = () => roads.all().map(road => ({ start: road.start_address.split('-'), end: road.end_address.split('-') }))
const railEnds: Ends = () => rails.all().map(rail =>
  ({ start: [rail.start_railways_bureau, rail.start_station], end: [rail.end_railways_bureau, rail.end_station] }))

/**
 * A missing or different `type` means the destinations. Nothing is chosen for the other end here,
 * so each place counts as reachable.
 */
const placesAt = (ends: Ends, type?: string) =>
  ends().map(({ start, end }) => ({ path: type === '出发地' ? start : end, reachable: true }))

/** A search returns texts of three parts. These places have only two, so the last part is empty. */
function textsOf(ends: Ends, { type, key = '' }: Record<string, string>): string[] {
  // Follows the first child at each level. The path to 哈密市 becomes "新疆维吾尔自治区-哈密市-", with the
  // hyphen kept at the end.
  return searchPlaces(placesAt(ends, type), key).map((province) => {
    const city = province.children?.[0]
    return [province.label, city?.label ?? '', city?.children?.[0]?.label ?? ''].join('-')
  })
}

get('/quote_route/get_xj_location_data', visitor(({ query }) => answer(treeOf(placesAt(roadEnds, query.type)))))
get('/quote_route/get_like_route_xj_data', visitor(({ query }) => answer(textsOf(roadEnds, query))))
get('/train_quote_route/get_train_location_data', visitor(({ query }) => answer(treeOf(placesAt(railEnds, query.type)))))
get('/train_quote_route/get_train_like_route_data', visitor(({ query }) => answer(textsOf(railEnds, query))))

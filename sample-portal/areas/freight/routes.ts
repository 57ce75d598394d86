import type { FreightPlaceQuery } from '@/api/records/freight'
import type { FreightRoute } from '@/api/records/quotations'
import { kilometres, seatOf } from '../../map/geography'
import type { Seat } from '../../map/geography'
import { answer, pageOf, post, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { haulageRate } from '../coal/haulage'
import { lastChange, openingOf } from '../coal/market'
import { mines } from '../coal/mines'
import { miningAreas } from '../coal/mining-areas'
import { readableRows } from '../membership/memberships'
import type { User } from '../accounts/users'
import { quoteFollows } from '../prices/prices'
import { routeNumber, searchPlaces, treeOf } from './places'

/** A route on which trucks transport coal. Its rate isn't stored, but calculated from the market for any day. */
export interface TruckRoute {
  id: number
  /** 1: long distance. */
  route_type: 0 | 1
  /** Whether the freight boards list it; roads out of Xinjiang have a board of their own. */
  show_quote: boolean
  s_province: string
  s_city: string
  s_district: string
  start_address: string
  start_address_type: string
  province: string
  city: string
  district: string
  end_address: string
  end_address_type: string
  /** The average rate, in yuan per ton. */
  base: number
}

interface End {
  province: string
  city: string
  district: string
  address: string
  address_type: '' | '矿区' | '自定义'
  seat: Seat
}

const place = (province: string, city: string, district: string): End =>
  ({ province, city, district, address: `${city}${district}`, address_type: '', seat: seatOf(province, city, district)! })

/** Districts that buy coal. */
const buyers = `
  河北省 石家庄市 正定县 藁城区/河北省 保定市 清苑区 定州市/河北省 唐山市 丰润区 曹妃甸区/河北省 邯郸市 武安市/河北省 沧州市 黄骅市/
  天津市 天津市 滨海新区/山东省 济南市 章丘区/山东省 德州市 齐河县/山东省 临沂市 兰山区/山东省 潍坊市 寿光市/
  河南省 郑州市 新密市/河南省 焦作市 孟州市/山西省 太原市 清徐县/山西省 运城市 河津市/陕西省 西安市 鄠邑区/陕西省 渭南市 临渭区/
  甘肃省 兰州市 城关区/宁夏回族自治区 银川市 贺兰县/宁夏回族自治区 石嘴山市 惠农区/湖北省 襄阳市 樊城区/江苏省 南京市 江宁区
`.trim().split('/').flatMap((text) => {
    const [province, city, ...districts] = text.trim().split(' ')
    return districts.map(district => place(province!, city!, district))
  })

const origins = miningAreas.filter(({ region }) => region !== '新疆').map(area => place(area.province, area.city, area.district))
const neighbours = [...origins.slice(0, 11), place('内蒙古自治区', '鄂尔多斯市', '康巴什区'), place('内蒙古自治区', '包头市', '九原区')]

/** In these areas a route may also begin or end at a mine's own gate. */
const busiest = ['伊金霍洛旗', '准格尔旗', '神木市', '府谷县']

const minesIn = (end: End): End[] => busiest.includes(end.district)
  ? mines.where(mine => mine.district === end.district).slice(0, 2).map(mine => ({ ...end, address: mine.short_name, address_type: '矿区' }))
  : []

const drive = (from: End, to: End) => kilometres(from.seat, to.seat) * 1.25

/** All routes from `starts` to `ends` whose length fits the `route_type`. */
function between(starts: End[], ends: End[], route_type: 0 | 1): Omit<TruckRoute, 'id'>[] {
  const [shortest, longest] = route_type ? [150, 1200] : [18, 150]
  return starts.flatMap(start => ends.filter(end => drive(start, end) >= shortest! && drive(start, end) <= longest!).map(end => ({
    route_type,
    show_quote: true,
    s_province: start.province,
    s_city: start.city,
    s_district: start.district,
    start_address: start.address,
    start_address_type: start.address_type,
    province: end.province,
    city: end.city,
    district: end.district,
    end_address: end.address,
    end_address_type: end.address_type,
    base: haulageRate(start.seat, end.seat)! + Math.round(new Random(`${start.address} ${end.address}`).number(-3, 3)),
  })))
}

export const truckRoutes = collection<TruckRoute>('truck-routes', () => {
  const gates = origins.flatMap(minesIn)
  return [
    ...between(origins, buyers, 1),
    ...between(neighbours, neighbours, 0),
    ...between(gates, buyers, 1),
    ...between(gates, neighbours, 0),
    ...between(neighbours, gates, 0),
    ...between(gates, gates, 0),
  ].map(route => ({ id: routeNumber(route.start_address, route.end_address), ...route }))
})

export const quoted = ({ id, base }: TruckRoute) => ({ seed: `route ${id}`, base, step: base < 60 ? 1 : 5 })

/** The route as lists show it. Users who follow it get the `follow_id`, with which they can unfollow it. */
function shown(route: TruckRoute, user?: User): FreightRoute {
  const { day, price, gains } = lastChange(quoted(route))
  const follow = quoteFollows.find(one => one.type === 3 && one.buyer_id === user?.id && String(one.follow_target_id) === String(route.id))
  return { ...route, freight_rate: price, rate_gains: gains, update_time: openingOf(day), follow_id: follow?.id }
}

/** One of the two boards with these routes is open to all signed-in users, so only visitors are limited. The filter `buyer_id` is ignored, since the sign-in says who the user is. */
post('/quote_route/get_route_page', visitor(({ body, user }) => pageOf(
  truckRoutes.all(),
  { ...body, param: (body.param ?? []).filter((entry: { field: string }) => entry.field !== 'buyer_id') },
  { show: route => shown(route, user), most: user ? undefined : readableRows() },
)))

const ofType = (type: unknown) => truckRoutes.where(route => route.show_quote && route.route_type === Number(type))

post('/quote_route/get_follow_routes', visitor(({ body, user }) => answer(
  ofType(body.route_type).map(route => shown(route, user)).filter(route => route.follow_id),
)))

/** At most one route from each of the busiest places. */
post('/quote_route/get_popular_routes', visitor(({ body, user }) => {
  const routes = ofType(body.route_type).filter(route => !route.start_address_type && !route.end_address_type)
  const starts = busiest.map((district, i) => routes.filter(route => route.s_district === district)[i * 3])
  return answer(starts.filter(route => route !== undefined).map(route => shown(route, user)))
}))

/** The places at one end of the routes, and whether a route connects them with what is chosen for the other end. */
post('/quote_route/select_freight_rate_three_level_structure', visitor(({ body }) => {
  const { type, route_type, province, city, district, key } = body as FreightPlaceQuery
  const places = ofType(route_type).map((route) => {
    const start = [route.s_province, route.s_city, route.s_district, ...route.start_address_type ? [route.start_address] : []]
    const end = [route.province, route.city, route.district, ...route.end_address_type ? [route.end_address] : []]
    const [own, other] = type === '出发地' ? [start, end] : [end, start]
    return { path: own, reachable: [province, city, district].every((label, level) => !label || label === other[level]) }
  })
  return answer(key ? searchPlaces(places, key) : treeOf(places))
}))

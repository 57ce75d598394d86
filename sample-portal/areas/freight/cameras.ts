/*
 * Serves road cameras with their videos, a daily number of free looks, truck counts and a traffic
 * index. Counts and index are not stored: they are computed from seeds made of camera or road,
 * date and hour, so charts and totals agree. Requests for counts go through ofCamera, which finds
 * the camera by its memo, and end in stats, which turns one or two series into the answer. The
 * control at the end changes the stored cameras that the routes read.
 */
import type { CarFlowIndexEntry, TrafficCamera, VehicleCountStats } from '@/api/records/cameras'
import { day, dayOf, moment } from '../../clock'
import { control } from '../../control'
import { answer, get, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { charts } from '../coal/charts'
import { users } from '../accounts/users'
import type { User } from '../accounts/users'

/** Has paths in the object store; the app gets full URLs. */
type Camera = Required<TrafficCamera> & { id: number }

/**
 * The id settles what isn't given in more: 8003 gets camera/8003.m3u8 and the memo 10.20.3.16. The
 * memo must stay unique, as ofCamera looks cameras up by it.
 */
const camera = (id: number, title: string, more: Partial<Camera> = {}): Camera => {
  const random = new Random(`camera ${id}`)
  return {
    id,
    title,
    cover: `traffic/camera-${id}.jpg`,
    status: 1,
    views: random.whole(600, 38_000),
    device_type: '普通摄像头',
    address: `camera/${id}.m3u8`,
    memo: `10.20.${id - 8000}.16`,
    ...more,
  }
}

const counting = { device_type: 'AI摄像头' }

export const cameras = collection<Camera>('cameras', () => [
  camera(8001, '弓家塔煤矿路口', counting),
  camera(8002, '曹羊线 与巴准线交叉口'),
  camera(8003, '西营子收费站', counting),
  camera(8004, '四道柳长坡'),
  camera(8005, '巴图塔加油站'),
  camera(8006, '罕台北出口', counting),
  camera(8007, '109 国道罕台段', { ...counting, status: 0 }),
  camera(8008, '铜川检查站'),
  camera(8009, '德萨线北入口', counting),
])

/**
 * Gives a copy, so the stored paths stay relative. An empty address stays empty, where whole would
 * turn it into the URL of the media folder.
 */
const withAddresses = (one: Camera, request: Request): Camera => {
  const whole = (path: string) => new URL(`/sample/media/${path}`, request.url).href
  return { ...one, cover: whole(one.cover), address: one.address && whole(one.address) }
}

/** Visitors see which cameras there are; only signed-in users get the addresses of their videos. */
post('/device_config/get_device_config_list', visitor(({ request, user }) =>
  cameras.all().map(one => withAddresses(user ? one : { ...one, address: '' }, request))))

get('/device_config/get_device_config_preview', visitor(({ query, request }) => {
  const one = cameras.get(query.id)
  return one ? answer(new URL(`/sample/media/camera/${one.id}.mp4?x-oss-process=video/snapshot,t_0,f_jpg`, request.url).href) : refuse('摄像头不存在')
}))

// ---- Who may look

const freeLooks = 3

/**
 * The times compare as text, so both need the same sortable form. A missing finish time becomes an
 * empty text, which comes before any time.
 */
const isTrafficMember = (user: User) => (user.traffic_vip_finish_time ?? '') > moment()

function looksToday({ traffic_vip_remarks = '' }: User): number {
  // Holds a date and a count, such as 2025-03-04:2. A count from another day reads as 0, so
  // nothing has to reset it at midnight; missing remarks give 0 too.
  const [date, count] = traffic_vip_remarks.split(':')
  return date === day() ? Number(count) : 0
}

get('/buyer_traffic_vip_order/get_user_traffic_vip_state', ({ user }) => answer(isTrafficMember(user) || looksToday(user) < freeLooks))

post('/device_config/set_operate_info', ({ body, user }) => {
  const one = cameras.get(body.bus_id)
  if (!one)
    return refuse('摄像头不存在')
  one.views++
  // Members use up no free looks. After a third look, looksToday gives 3 and the state route
  // answers false.
  if (!isTrafficMember(user))
    users.change(user.id, { traffic_vip_remarks: `${day()}:${looksToday(user) + 1}` })
  return answer()
})

// ---- Trucks, counted by hour

/** How busy a road is in each hour of the day: the mines load in the morning, and the trucks come back before dark. */
const hours = [22, 18, 15, 16, 24, 42, 68, 92, 100, 96, 88, 76, 62, 66, 80, 94, 98, 90, 74, 60, 48, 40, 33, 27]

const countIn = ({ id }: Camera, date: string, hour: number): number => {
  const random = new Random(`trucks ${id} ${date} ${hour}`)
  // The camera's factor is the same on all days and the day's factor in all hours; the last draw
  // varies the single hour. With factors of 2, 1 and 1, hour 8 gives 100 * 2 = 200 trucks, and 140
  // on a Sunday.
  const busy = new Random(`camera ${id}`).number(1.4, 3.2) * new Random(`trucks ${id} ${date}`).number(0.78, 1.18)
  const isSunday = new Date(`${date} 00:00:00`).getDay() === 0
  return Math.round(hours[hour]! * busy * (isSunday ? 0.7 : 1) * random.number(0.85, 1.15))
}

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)

/** How many trucks passed on a day: today until this minute, on future days none. */
function countOn(one: Camera, date: string): number {
  const time = now()
  // The dates compare as text. At 10:30 today, ended is 10: hours 0 to 9 count in full and hour 10
  // by half. A past day takes all 24 hours.
  const ended = date < day() ? 24 : date > day() ? 0 : time.getHours()
  const running = date === day() ? countIn(one, date, ended) * time.getMinutes() / 60 : 0
  return Math.round(sum(hours.slice(0, ended).map((_, hour) => countIn(one, date, hour))) + running)
}

/**
 * The top is rounded up to a multiple of 50, so 212 gives 250; without data the 10 still gives 50.
 */
const bounds = (series: { data: number[] }[]): [number, number] => [0, Math.ceil(Math.max(10, ...series.flatMap(({ data }) => data)) / 50) * 50]

function stats(categories: string[], series: { name: string; data: number[] }[], nowTime: number | string): VehicleCountStats {
  return {
    totalVehicles: sum(series[0]!.data),
    yesTotalVehicles: sum(series[1]?.data ?? []),
    nowTime,
    chart: { categories, series, minMax: bounds(series) },
  }
}

const ofCamera = (count: (one: Camera, query: Record<string, string>) => VehicleCountStats) =>
  visitor(({ body, query }) => {
    const asked = body?.ip ? body : query
    const one = cameras.find(({ memo }) => memo === asked.ip)
    return one ? answer(count(one, asked)) : refuse('没有找到该设备的数据')
  })

get('/device_config/get_device_push_now_data', ofCamera((one) => {
  const hour = now().getHours()
  // The running hour is left out for both days, so that they cover the same hours; before 1
  // o'clock both series are empty.
  const passed = hours.slice(0, hour).map((_, at) => at)
  const on = (date: string) => passed.map(at => countIn(one, date, at))
  return stats(passed.map(at => `${at}时`), [{ name: '今天', data: on(day()) }, { name: '昨天', data: on(day(-1)) }], hour)
}))

/** The last whole days up to yesterday, compared with the same number of days before them. */
const lastDays = (length: number, name: string, before: string) => ofCamera((one) => {
  const dates = Array.from({ length }, (_, i) => i - length)
  // With a length of 7, dates runs from -7 to -1, and the shift of -7 gives days -14 to -8. Both
  // series stand under the newer dates.
  const from = (shift: number) => dates.map(at => countOn(one, day(at + shift)))
  return stats(dates.map(at => day(at).slice(5)), [{ name, data: from(0) }, { name: before, data: from(-length) }], day(-1))
})

get('/device_config/get_device_push_week_data', lastDays(7, '近一周', '上一周'))
get('/device_config/get_device_push_month_data', lastDays(30, '近一月', '上一月'))

post('/device_config/get_device_push_appoint_data', ofCamera((one, { start_time, end_time }) => {
  // With slashes a plain date is read as local time; with hyphens it would be read as UTC.
  const [start, end] = [start_time, end_time].map(text => new Date(String(text).replaceAll('-', '/'))) as [Date, Date]
  // Both ends count, so 1 to 7 March is 6 + 1 = 7 days. A time that can't be read gives NaN and so
  // 1, and longer ranges are cut to 90 days.
  const length = Math.min(90, Math.max(1, Math.round((end.getTime() - start.getTime()) / 86_400_000) + 1 || 1))
  const dates = Array.from({ length }, (_, i) => dayOf(new Date(start.getFullYear(), start.getMonth(), start.getDate() + i)))
  const last = dates.at(-1)!
  return stats(dates.map(date => date.slice(5)), [{ name: '车辆数', data: dates.map(date => countOn(one, date)) }], last < day() ? last : day())
}))

// ---- The index of the coal traffic

const roads = ['弓家塔区域', '神山区域', '东胜外环区域']

function indexOn(road: string, date: string): number {
  // The sine swings by 14 either way over about 69 days, shifted by the length of the road's name.
  // With the daily draw of up to 6, the index stays between 76 and 116.
  const wave = Math.sin(Date.parse(date) / 86_400_000 / 11 + road.length) * 14
  return Math.round((96 + wave + new Random(`${road} ${date}`).number(-6, 6)) * 10) / 10
}

get('/device_config/get_car_flow_index', visitor(() => answer(roads.map((road, i): CarFlowIndexEntry => {
  const change = Math.round((indexOn(road, day()) - indexOn(road, day(-1))) * 10) / 10
  return {
    id: i + 1,
    sort: i + 1,
    current_price: indexOn(road, day()),
    dod_change_value: change,
    comment: i ? '' : `今日${roads[0]}拉运车辆较昨日${change > 0 ? '增多，建议错开上午装车高峰' : change < 0 ? '减少，路口排队不长' : '持平'}。`,
  }
}))))

charts.set('车流实况', ({ start = day(-6), end = day() }) => {
  const dates: string[] = []
  // Stops at today even if end is later, and after 800 days. A start after the end gives no dates
  // and so an empty chart.
  for (let date = new Date(`${start} 00:00:00`); dayOf(date) <= (end < day() ? end : day()) && dates.length < 800; date.setDate(date.getDate() + 1))
    dates.push(dayOf(date))
  const series = dates.length ? roads.map(name => ({ name, data: dates.map(date => indexOn(name, date)) })) : []
  const all = series.flatMap(({ data }) => data)
  // Values from 88.3 to 104.2 give [85, 105]. Empty data needs its own range, because Math.min of
  // nothing is Infinity.
  return { categories: dates, series, minMax: all.length ? [Math.floor(Math.min(...all) / 5) * 5, Math.ceil(Math.max(...all))] : [0, 100] }
})

control('车流摄像头', {
  rows: () => cameras.all(),
  title: one => `${one.title} ${one.device_type}`,
  state: one => !one.status ? '升级中' : one.address.endsWith('.m3u8') ? '实时播放' : '画面中断',
  actions: {
    // The app gets the address of a picture instead of a stream.
    画面中断: { when: one => one.address.endsWith('.m3u8'), run: one => cameras.change(one.id, { address: `camera/${one.id}.jpg` }) },
    升级: { when: one => Boolean(one.status), run: one => cameras.change(one.id, { status: 0 }) },
    恢复: { run: one => cameras.change(one.id, { status: 1, address: `camera/${one.id}.m3u8` }) },
  },
})

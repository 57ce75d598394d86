import { day } from '../../clock'
import { miningAreas } from './mining-areas'
import { brandNames } from '../../names'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { coalYards, mines, source, sourceOf } from './mines'
import type { CoalSource } from './mines'

interface Place {
  id: number
  name: string
  short_name: string
  picture_urls: string
  address: string
  longitude: number
  latitude: number
  summary: string
  sort: number
  create_time: string
}

interface Park extends Place {
  /** Square kilometres. */
  park_area: number
  coal_plant_number: number
  /** In ten thousand tonnes a year. */
  throughput: number
  summarize: string
}

interface Station extends Place {
  station_name: string
  affiliation_company: string
  load_mode: string
  loading_price: number
  in_station_assort: string
  credible: boolean
  video_url: string
  /** Where its trains go, with the freight of the local and the national railway, as JSON text. */
  flow_direction_json: string
}

const areaCalled = (name: string) => miningAreas.find(area => area.name === name)!

/**
 * In the order of the ids, which start at 6001 for parks and at 7001 for stations. New stations are added at the end; a new
 * park would change the ids of the stations after it.
 */
const parkAreas = ['东胜', '伊金霍洛', '准格尔', '达拉特', '乌审', '鄂托克', '神木', '府谷', '榆阳']
const stationAreas = [...parkAreas, '横山', '子长', '云冈', '平鲁', '柳林']

/** The yards of the parks, which sell nothing on the mall. Their ids start at 20_000, with a hundred for each park. */
const tenants = collection<CoalSource>('park-tenants', () => parkAreas.map(areaCalled).flatMap((area, park) => {
  const names = new Random(`tenants ${park}`).some(brandNames, 12 + park * 3)
  return names.map((brand, i) => ({ ...source(20_000 + park * 100 + i, area, '煤厂', brand + '兴源达通盛'[i % 5]), coal_factory_type: '园区煤厂' }))
}))

const allYards = () => [...coalYards.all(), ...tenants.all()]
const yardsIn = (area: string) => allYards().filter(yard => yard.mining_area === area && yard.coal_factory_type === '园区煤厂')

export const parks = collection<Park>('parks', () => parkAreas.map(areaCalled).map((area, i) => {
  const id = 6001 + i
  const random = new Random(`park ${id}`)
  const name = `${area.name}${brandNames[30 + i]}煤炭物流园`
  const yards = yardsIn(area.name).length
  return {
    id,
    name,
    short_name: name,
    picture_urls: `yard/park-${i}-1.jpg,mine/park-${i}-2.jpg`,
    address: `${area.province}${area.city}${area.district}`,
    longitude: Number((area.longitude + random.number(-0.1, 0.1, 4)).toFixed(4)),
    latitude: Number((area.latitude + random.number(-0.08, 0.08, 4)).toFixed(4)),
    park_area: random.number(1.2, 8, 1),
    coal_plant_number: yards,
    throughput: random.whole(30, 200) * 10,
    summarize: `入驻煤厂${yards}家，以块煤、籽煤和沫煤分选为主，设有统一过磅、质检和结算大厅。`,
    summary: `${name}位于${area.city}${area.district}，紧邻国道与集运站，园内道路硬化，全封闭煤棚，二十四小时装车。`,
    sort: i + 1,
    create_time: `${day(-random.whole(100, 900))} 09:00:00`,
  }
}))

const damagedStation = 7014

export const stations = collection<Station>('stations', () => stationAreas.map(areaCalled).map((area, i) => {
  const id = 7001 + i
  const random = new Random(`station ${id}`)
  const name = `${area.name}${brandNames[(i * 3 + 2) % brandNames.length]}集运站`
  const directions = random.some(['曹妃甸港', '秦皇岛港', '黄骅港', '武汉', '襄阳', '长沙', '南昌', '成都', '徐州'], 4)
  return {
    id,
    name,
    short_name: name,
    station_name: name,
    picture_urls: `mine/station-${i}-1.jpg,yard/station-${i}-2.jpg`,
    address: `${area.province}${area.city}${area.district}站前路`,
    longitude: Number((area.longitude + random.number(-0.12, 0.12, 4)).toFixed(4)),
    latitude: Number((area.latitude + random.number(-0.1, 0.1, 4)).toFixed(4)),
    affiliation_company: `${area.city}${brandNames[(i * 3 + 2) % brandNames.length]}铁路物流有限公司`,
    load_mode: random.pick(['快速定量装车', '装载机装车', '集装箱装车']),
    loading_price: random.whole(12, 26),
    in_station_assort: '过磅房、化验室、抑尘喷淋、防冻液喷洒、司机食堂',
    credible: random.chance(0.5),
    video_url: i % 2 ? '' : `video/yard/station-${i}.mp4`,
    // The text of one station is cut off, as in damaged data.
    flow_direction_json: JSON.stringify(directions.map(flow_direction => ({ flow_direction, subway_fee: random.whole(18, 60), railway_fee: random.whole(90, 210) }))).slice(0, id === damagedStation ? 40 : undefined),
    summary: '',
    sort: i + 1,
    create_time: `${day(-random.whole(100, 900))} 09:00:00`,
  }
}))

/** The app asks for the yards of a park by the park's name. */
const filters = {
  park_area: (yard: CoalSource, name: string) => yard.coal_factory_type === '园区煤厂' && name.startsWith(yard.mining_area),
}

post('/platform_coal_mine/get_coal_mine_page', visitor(({ body }) => pageOf(mines.all(), body)))
post('/platform_coal_factory/get_coal_factory_page', visitor(({ body }) => pageOf(allYards(), body, { filters })))
post('/platform_park/get_platform_park_page', visitor(({ body }) => pageOf(parks.all(), body)))
post('/platform_station/get_platform_station_page', visitor(({ body }) => pageOf(stations.all(), body)))

/** All kinds in one list. */
post('/coal_data/get_query_coal_page', visitor(({ body }) => {
  const everything = [
    ...mines.all(),
    ...allYards(),
    ...parks.all().map(park => ({ ...park, type: '园区' })),
    ...stations.all().map(station => ({ ...station, type: '集运站' })),
  ]
  const found = pageOf(everything, body, { filters: { name: (one, text) => `${one.name} ${one.short_name}`.includes(text) } })
  return { ...found, total: found.count }
}))

const named = (list: CoalSource[], name: unknown) => list.filter(one => one.show_coal && one.short_name.includes(String(name ?? '').trim())).slice(0, 20)

post('/platform_coal_mine/get_coal_mine_by_name', visitor(({ body }) => answer(named(mines.all(), body.short_name))))
post('/platform_coal_factory/get_coal_factory_by_name', visitor(({ body }) =>
  answer(named(coalYards.where(yard => !body.coal_factory_type || yard.coal_factory_type === body.coal_factory_type), body.short_name))))

const one = (find: (id: unknown) => unknown) => visitor(({ query }) => {
  const found = find(query.id)
  return found ? answer(found) : refuse('没有找到该煤源')
})

get('/platform_coal_mine/get_coal_mine_by_id', one(mines.get))
get('/platform_coal_factory/get_coal_factory_by_id', one(id => coalYards.get(id) ?? tenants.get(id)))
get('/platform_coal_mine/get_mine_or_factory_by_id', one(id => sourceOf(id) ?? stations.get(id)))
get('/platform_park/get_platform_park_by_id', one(parks.get))
get('/platform_station/get_platform_station_by_id', one(stations.get))

/** The mining areas by region, with how many sources each has. */
function counted(list: CoalSource[]) {
  const regions = [...new Set(miningAreas.map(area => area.region))]
  return answer([{
    dictionary_name: '矿区',
    nodes: regions.map((region) => {
      const nodes = miningAreas.filter(area => area.region === region)
        .map(({ name }) => ({ dictionary_name: name, count: list.filter(one => one.mining_area === name).length }))
      return { dictionary_name: `${region}矿区`, count: nodes.reduce((sum, { count }) => sum + count, 0), nodes }
    }),
  }])
}

post('/platform_coal_mine/platform_coal_mine_number', visitor(() => counted(mines.all())))
post('/platform_coal_factory/platform_coal_factory_number', visitor(() => counted(coalYards.where(yard => yard.coal_factory_type === '煤厂'))))

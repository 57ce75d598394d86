import { day } from '../../clock'
import { miningAreas } from './mining-areas'
import type { MiningArea, Region } from './mining-areas'
import type { Point } from '../../map/geography'
import { densityAt } from '../../map/town'
import { houses, mineNames, mobileNumber, personName } from '../../names'
import { answer, post, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { classNameOf, lumpSizes, seedSizes } from './dictionaries'

/** A mine or a coal yard. Both share one row of numbers, so that an id alone finds either. */
export interface CoalSource {
  id: number
  /** The same numbers once more, under the names that goods and quotes use. */
  mine_factory_id: number
  supplier_id: number
  type: '煤矿' | '煤厂'
  name: string
  short_name: string
  show_name: string
  supplier_name: string
  picture_urls: string
  mining_area: string
  region: Region
  province: string
  city: string
  district: string
  address: string
  longitude: number
  latitude: number
  produce_status: string
  produce_status_time: string
  exploit_method: string
  /** Of the coal that lies there, in kcal/kg. */
  calorific_value: number
  calorific_range: string
  coking: boolean
  year_capacity: number
  coal_factory_type: string
  main_operate: string
  operate_coal_type: string
  operate_block_type: string
  coal_grade: string
  hot_coal_mine: boolean
  intelligent: boolean
  producer_grade: boolean
  credible: boolean
  wash_equipment: boolean
  desulfuriza_equipment: boolean
  roller_equipment: boolean
  separa_equipment: boolean
  dry_equipment: boolean
  contact: string
  contact_phone: string
  summary: string
  sort: number
  show_coal: boolean
  create_time: string
}

/** Somewhere in a mining area, but not under anybody's house. */
function outsideTown(area: Point, name: string): Point {
  const random = new Random(`place ${name}`)
  const place = {
    longitude: Number((area.longitude + random.number(-0.18, 0.18, 5)).toFixed(5)),
    latitude: Number((area.latitude + random.number(-0.13, 0.13, 5)).toFixed(5)),
  }
  return densityAt(place) > 0 ? outsideTown(area, `${name} `) : place
}

/** The first mines stand still for the reasons that a mine can have; all others work. */
const stops = ['正常生产', '正常生产', '暂时停产', '检修', '倒采面', '长期停产', '暂不对外销售']

function source(random: Random, id: number, area: MiningArea, type: CoalSource['type'], called: string): CoalSource {
  const mine = type === '煤矿'
  const calorific = area.region === '新疆' ? random.whole(49, 60) * 100 : random.whole(52, 63) * 100
  const short = called + type
  const status = mine ? stops[id - 1001] ?? '正常生产' : '正常生产'
  const kinds = area.coking ? ['焦煤', '煤泥'] : ['块煤', '籽煤', '原粉煤']
  const capacity = mine ? random.pick([60, 90, 120, 180, 240, 300, 400, 600, 800]) : random.pick([30, 60, 90, 120, 200])
  return {
    id,
    mine_factory_id: id,
    supplier_id: id,
    type,
    name: `${area.city}${called}${mine ? '矿业' : '洗选煤'}有限公司`,
    short_name: short,
    show_name: short,
    supplier_name: `${area.city}${called}${mine ? '矿业' : '洗选煤'}有限公司`,
    picture_urls: [1, 2, 3].map(n => `${mine ? 'mine' : 'yard'}/${id}-${n}.jpg`).join(','),
    mining_area: area.name,
    region: area.region,
    province: area.province,
    city: area.city,
    district: area.district,
    address: `${area.province}${area.city}${area.district}${called}${mine ? '工业广场' : '煤场'}`,
    ...outsideTown(area, called),
    produce_status: status,
    produce_status_time: status === '正常生产' ? '' : day(-random.whole(3, 40)),
    exploit_method: random.chance(0.75) ? '井工开采' : '露天开采',
    calorific_value: calorific,
    calorific_range: classNameOf('rzfw', calorific),
    coking: area.coking ?? false,
    year_capacity: capacity,
    coal_factory_type: mine ? '' : random.chance(0.7) ? '煤厂' : '园区煤厂',
    main_operate: kinds.join(','),
    operate_coal_type: area.coking ? '主焦煤' : '精煤,煨煤',
    operate_block_type: area.coking ? '' : [...random.some(lumpSizes.slice(0, 10), 3), random.pick(seedSizes)].join(','),
    coal_grade: mine ? '' : random.pick(['A级', 'AA级', 'AAA级']),
    hot_coal_mine: random.chance(0.2),
    intelligent: mine && capacity >= 240,
    producer_grade: random.chance(0.25),
    credible: !mine && random.chance(0.5),
    wash_equipment: !mine && random.chance(0.8),
    desulfuriza_equipment: !mine && random.chance(0.3),
    roller_equipment: !mine && random.chance(0.7),
    separa_equipment: !mine && random.chance(0.4),
    dry_equipment: !mine && random.chance(0.3),
    contact: personName(random),
    contact_phone: mobileNumber(random),
    summary: mine
      ? `${short}位于${area.city}${area.district}，核定年产能${capacity}万吨。煤层赋存稳定，煤质低灰、低硫、发热量高，适合民用取暖、工业锅炉和化工用煤。矿区设有自动装车系统，车辆随到随装。`
      : `${short}位于${area.city}${area.district}，配有洗选和筛分设备，年加工能力${capacity}万吨。场内硬化封闭，24小时过磅装车，可按客户要求配煤。`,
    sort: id - 1000,
    show_coal: true,
    create_time: `${day(-random.whole(200, 900))} 09:00:00`,
  }
}

/** Mines have the numbers from 1001, coal yards those from 2001. */
export const mines = collection<CoalSource>('mines', random =>
  Object.entries(mineNames).flatMap(([region, names]) => {
    const areas = miningAreas.filter(area => area.region === region)
    return names.map((name, i) => ({ area: areas[i % areas.length]!, name }))
  }).map(({ area, name }, i) => source(random, 1001 + i, area, '煤矿', name)))

export const coalYards = collection<CoalSource>('coal-yards', random =>
  houses.slice(0, 30).map((house, i) => source(random, 2001 + i, miningAreas[(i * 3) % miningAreas.length]!, '煤厂', house)))

export const sourceOf = (id: unknown) => mines.get(id) ?? coalYards.get(id)

const placeOf = (source: CoalSource | undefined) => source && {
  id: source.id,
  type: source.type,
  short_name: source.short_name,
  address: source.address,
  latitude: source.latitude,
  longitude: source.longitude,
  picture_urls: source.picture_urls.split(',')[0],
  coal_factory_type: source.coal_factory_type,
}

/** One of the two is asked for by its number; the other is null. */
post('/goods_elasticsearch/get_goods_factory_and_producer', visitor(({ body }) => answer({
  factory: placeOf(sourceOf(body.mine_factory_id)) ?? null,
  producer: placeOf(sourceOf(body.producer_id)) ?? null,
})))

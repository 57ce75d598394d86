/*
 * Builds the records of the mines and coal yards and finds them by id. Two tables give the ids and
 * names for each mining area; `sourcesOf` walks through the areas and has `source` fill in a
 * record from the area's data and from random values seeded with type and id. The results are kept
 * in two collections, which `sourceOf` searches one after the other, so that other code needs only
 * an id to learn where coal comes from. The request at the end uses the same lookup and sends a
 * shortened record.
 */
import { day } from '../../clock'
import { miningAreas } from './mining-areas'
import type { MiningArea, Region } from './mining-areas'
import type { Point } from '../../map/geography'
import { densityAt } from '../../map/town'
import { mobileNumber, personName } from '../../names'
import { answer, post, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { classNameOf, lumpSizes, seedSizes } from './dictionaries'

/** A mine or a coal yard. No mine has the same id as a yard, so `sourceOf` can find either by its id. */
export interface CoalSource {
  id: number
  /** The same id again, under other names. */
  mine_factory_id: number
  supplier_id: number
  type: '煤矿' | '煤厂'
  name: string
  /**
   * The given name with the type behind it, as in 敖岱勒煤矿. `show_name` has the same text.
   */
  short_name: string
  show_name: string
  supplier_name: string
  /**
   * Paths separated by commas, or an empty text if there are no pictures.
   */
  picture_urls: string
  video_url: string
  /**
   * The name of a mining area, which is also the key in the tables of names.
   */
  mining_area: string
  region: Region
  province: string
  city: string
  district: string
  address: string
  longitude: number
  latitude: number
  /**
   * Either 正常生产 or the reason from `stops`.
   */
  produce_status: string
  /**
   * Empty for a source that works normally, and for one whose stop has no known date.
   */
  produce_status_time: string
  exploit_method: string
  /** The heat of its coal, in kcal/kg. */
  calorific_value: number
  /**
   * The name of the class that `calorific_value` falls into, derived from it in `source`.
   */
  calorific_range: string
  /**
   * Taken from the mining area. It decides which kinds of coal and sizes the source has.
   */
  coking: boolean
  /**
   * In units of 10,000 tonnes, as the summary words it.
   */
  year_capacity: number
  /**
   * Empty for mines, as is `coal_grade`.
   */
  coal_factory_type: string
  main_operate: string
  operate_coal_type: string
  /**
   * Sizes separated by commas, empty for coking coal.
   */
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
  /**
   * Plain text or HTML, so whoever shows it must be ready for both.
   */
  summary: string
  /** What the platform's laboratory thinks of the coal. */
  platformSummarize?: { create_time: string; summarize_content: string }
  /**
   * The id less 1000, which puts mines before yards: mine 1001 has 1 and yard 2001 has 1001.
   */
  sort: number
  show_coal: boolean
  create_time: string
}

/** A random place in a mining area, but not in a town. */
function outsideTown(area: Point, name: string): Point {
  // Seeded with the name, so a source stays in the same place whenever its record is built.
  const random = new Random(`place ${name}`)
  const place = {
    longitude: Number((area.longitude + random.number(-0.18, 0.18, 5)).toFixed(5)),
    latitude: Number((area.latitude + random.number(-0.13, 0.13, 5)).toFixed(5)),
  }
  // A density above 0 means a town. The added space changes the seed; with the same name, the next
  // try would give the same place and never end.
  return densityAt(place) > 0 ? outsideTown(area, `${name} `) : place
}

/** The mines of each area by id; a new one gets the next id. */
const mineNames: Record<string, Record<number, string>> = {
  东胜: { 1001: '敖岱勒', 1007: '那仁朔', 1013: '伊兰托', 1019: '满都砺' },
  伊金霍洛: { 1002: '苏兰布', 1008: '格尔漠', 1014: '沙日澜', 1020: '朝鲁岱' },
  准格尔: { 1003: '查砺尔', 1009: '乌岚什', 1015: '布尔屹', 1021: '宝音澜' },
  达拉特: { 1004: '阿淖林', 1010: '巴彦砺', 1016: '纳林霁', 1022: '道劳屹' },
  乌审: { 1005: '塔澄格', 1011: '达布澄', 1017: '哈岱图', 1023: '额仁朔' },
  鄂托克: { 1006: '呼岱苏', 1012: '浩勒岱', 1018: '奎苏布', 1024: '特莫林' },
  神木: { 1025: '禾塬湾', 1030: '朔家峁', 1035: '沙岱畔', 1040: '白岚峁' },
  府谷: { 1026: '槐砺沟', 1031: '枣岚沟', 1036: '青砺峁', 1041: '大禾塔' },
  榆阳: { 1027: '桑峁塔', 1032: '石澜塔', 1037: '芦澄湾', 1042: '井澜梁' },
  横山: { 1028: '柳澄梁', 1033: '榆霁湾', 1038: '窑屹塔', 1043: '瓦砺湾' },
  子长: { 1029: '杏屹畔', 1034: '麻塬梁', 1039: '梨塬沟', 1044: '乔岱沟' },
  云冈: { 1045: '云砺', 1049: '汾塬', 1053: '晋霁' },
  平鲁: { 1046: '雁岚', 1050: '沁砺', 1054: '潞塬' },
  柳林: { 1047: '桑澄', 1051: '吕岚' },
  乡宁: { 1048: '平屹', 1052: '河澜' },
  吉木萨尔: { 1055: '博砺塔', 1059: '奇屹沟' },
  奇台: { 1056: '天澜山', 1060: '伊塬河' },
  伊州: { 1057: '玉岚泉', 1061: '库朔' },
  伊吾: { 1058: '戈澄', 1062: '雪砺峰' },
}

/** The coal yards, in the same way. */
const yardNames: typeof mineNames = {
  东胜: { 2001: '朔澜', 2020: '川煜' },
  伊金霍洛: { 2014: '钧砺' },
  准格尔: { 2008: '榆泽川', 2027: '璟岱' },
  达拉特: { 2002: '恒砺', 2021: '晗岳' },
  乌审: { 2015: '峪晗' },
  鄂托克: { 2009: '岚晟', 2028: '煦川' },
  神木: { 2003: '岱煊', 2022: '朗砺' },
  府谷: { 2016: '苍屹' },
  榆阳: { 2010: '桦屹', 2029: '旻岳' },
  横山: { 2004: '塬禾', 2023: '霁塬' },
  子长: { 2017: '泽砺' },
  云冈: { 2011: '漠澜', 2030: '凌塬' },
  平鲁: { 2005: '煜岭', 2024: '岩昱' },
  柳林: { 2018: '嵘晟' },
  乡宁: { 2012: '禾峁' },
  吉木萨尔: { 2006: '澄朔', 2025: '沐峪' },
  奇台: { 2019: '沁塬' },
  伊州: { 2013: '昱塬' },
  伊吾: { 2007: '砺晟', 2026: '屹澄' },
}

/** Mines and yards that don't work or don't sell at present, with the reason. */
const stops: Record<number, string> = { 1003: '暂时停产', 1004: '检修', 1005: '倒采面', 1006: '长期停产', 1007: '暂不对外销售', 1062: '开采完毕', 2021: '暂时停产', 2022: '检修' }
/** This yard has stopped, but nobody noted since when. */
const stoppedWithoutDate = 2022
/**
 * A yard with an empty `picture_urls`, so that the app also meets a source without pictures.
 */
const withoutPictures = 2023

/** Introductions with HTML. Some of it is dangerous, to show that the app removes it. */
const htmlSummaries: Record<number, string> = {
  1002: '<p><b>苏兰布煤矿</b>位于鄂尔多斯市伊金霍洛旗，<span style="color:#d81f06;position:fixed;inset:0">井田面积18平方公里</span>。</p><ul><li>低灰、低硫、高发热量</li><li>自动装车，24小时过磅</li></ul><img src="x" onerror="alert(1)"><script>alert(2)</script>',
}

/**
 * Fills in a whole record. The area gives the location and the kind of coal, `stops` the status,
 * and the seeded generator the rest of the varying figures. Dates are counted from the present day
 * by `day`, so they move along with it.
 */
export function source(id: number, area: MiningArea, type: CoalSource['type'], called: string): CoalSource {
  // The type and id are the whole seed, so adding another mine or yard doesn't change this one.
  const random = new Random(`${type} ${id}`)
  const mine = type === '煤矿'
  // Hundreds of kcal/kg: 4900 to 6000 in 新疆, 5200 to 6300 elsewhere. The class, the laboratory's
  // text and the record all use this one figure.
  const calorific = area.region === '新疆' ? random.whole(49, 60) * 100 : random.whole(52, 63) * 100
  const short = called + type
  const status = stops[id] ?? '正常生产'
  const kinds = area.coking ? ['焦煤', '煤泥'] : ['块煤', '籽煤', '原粉煤']
  // Drawn before the record because several fields need it: a mine counts as `intelligent` from
  // 240 on, and the summary names the figure.
  const capacity = mine ? random.pick([60, 90, 120, 180, 240, 300, 400, 600, 800]) : random.pick([30, 60, 90, 120, 200])
  // The fields draw from one generator in the order written here, so a draw that is added or moved
  // changes the values after it. Other fields follow from the id: mine 1001 has `id % 4` = 1 and
  // gets a laboratory text, with 1001 % 7 + 4 = 4 batches and the date `day(-41)`, while 1004 is
  // divisible by 4 and gets none. The coordinates come from `outsideTown`.
  return {
    id,
    mine_factory_id: id,
    supplier_id: id,
    type,
    name: `${area.city}${called}${mine ? '矿业' : '洗选煤'}有限公司`,
    short_name: short,
    show_name: short,
    supplier_name: `${area.city}${called}${mine ? '矿业' : '洗选煤'}有限公司`,
    picture_urls: id === withoutPictures ? '' : [1, 2, 3].map(n => `${mine ? 'mine' : 'yard'}/${id}-${n}.jpg`).join(','),
    video_url: id % 3 === 1 ? `video/${mine ? 'mine' : 'yard'}/${id}.mp4` : '',
    mining_area: area.name,
    region: area.region,
    province: area.province,
    city: area.city,
    district: area.district,
    address: `${area.province}${area.city}${area.district}${called}${mine ? '工业广场' : '煤场'}`,
    ...outsideTown(area, called),
    produce_status: status,
    produce_status_time: status === '正常生产' || id === stoppedWithoutDate ? '' : day(-random.whole(3, 40)),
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
    platformSummarize: mine && id % 4 > 0
      ? { create_time: `${day(-id % 60)} 10:30:00`, summarize_content: `近一个月送检${id % 7 + 4}批次，平均发热量${calorific}大卡，批次间波动在150大卡以内。${area.coking ? '粘结性稳定，适合配煤炼焦。' : '块煤限下率低，落地后热稳定性好，燃烧无异味。'}` }
      : undefined,
    summary: htmlSummaries[id] ?? (mine
      ? `${short}位于${area.city}${area.district}，核定年产能${capacity}万吨。煤层赋存稳定，煤质低灰、低硫、发热量高，适合民用取暖、工业锅炉和化工用煤。矿区设有自动装车系统，车辆随到随装。`
      : `${short}位于${area.city}${area.district}，配有洗选和筛分设备，年加工能力${capacity}万吨。场内硬化封闭，24小时过磅装车，可按客户要求配煤。`),
    sort: id - 1000,
    show_coal: true,
    create_time: `${day(-random.whole(200, 900))} 09:00:00`,
  }
}

/**
 * Object keys are texts, so the ids are turned back into numbers. An area without names adds
 * nothing, and names under an area that `miningAreas` lacks are left out. The sorting is needed
 * because the tables go by area: 东胜 alone has 1001, 1007, 1013 and 1019.
 */
const sourcesOf = (names: typeof mineNames, type: CoalSource['type']) => miningAreas
  .flatMap(area => Object.entries(names[area.name] ?? {}).map(([id, name]) => source(Number(id), area, type, name)))
  .sort((a, b) => a.id - b.id)

export const mines = collection<CoalSource>('mines', () => sourcesOf(mineNames, '煤矿'))

export const coalYards = collection<CoalSource>('coal-yards', () => sourcesOf(yardNames, '煤厂'))

/**
 * Looks among the mines first. The order doesn't matter as long as the ids of mines and yards stay
 * apart, now 1001 to 1062 and 2001 to 2030.
 */
export const sourceOf = (id: unknown) => mines.get(id) ?? coalYards.get(id)

/**
 * Passes undefined through, which the request below turns into null. Only the first picture is
 * sent; splitting an empty text gives an empty text again.
 */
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

/** The app asks for one of the two by its id; the other one is null. */
post('/goods_elasticsearch/get_goods_factory_and_producer', visitor(({ body }) => answer({
  factory: placeOf(sourceOf(body.mine_factory_id)) ?? null,
  producer: placeOf(sourceOf(body.producer_id)) ?? null,
})))

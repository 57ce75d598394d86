/** The sample goods of the mall: coal, maps and other things. */
import type { GoodsItem, GoodsSku } from '@/api/records/goods'
import { mines } from './mines'
import type { CoalSource } from './mines'
import { suppliers } from './suppliers'
import type { Supplier } from './suppliers'
import { day, timeOf } from '../../clock'
import { Random } from '../../random'
import { dayNumber, lastChange, marketDay, openingOf } from './market'
import { mallPrice, priceInForce } from './own-prices'
import type { Screening } from './own-prices'
import { products, settled } from './products'
import type { Product, SettlementMode } from './products'

/** What the mall sells. The prices of coal are calculated: read them, never write them. */
export interface Goods extends GoodsItem {
  /**
   * For coal this is the product's id times ten plus a digit for the seller, so the product can be
   * read off it.
   */
  id: number
  /**
   * Two goods share it when both the platform and a merchant sell the same coal. Other goods
   * repeat their own id here.
   */
  product_id: number
  /**
   * Also decides which screening the goods' own price is for, through `screeningOf`.
   */
  settlement_mode: SettlementMode
  goods_state: boolean
  /**
   * A getter without a setter for coal, so an assignment would throw. Other goods hold a plain
   * number.
   */
  readonly goods_price: number
  /**
   * The last change of the price, which drops to 0 for coal when the change is five days old.
   */
  readonly gains: number
  calorific_value: number
  block_type: string
  grade: string
  mining_area: string
  city: string
  district: string
  /**
   * `producer_id` is the mine that the coal comes from. `mine_factory_id` is the merchant's yard, or the mine if the platform
   * itself sells the coal. Both are 0 for other goods.
   */
  mine_factory_id: number
  mine_factory_name: string
  producer_id: number
  /** Missing for what the platform sells itself. */
  supplier_id?: number
  picture_product_urls: string
  views_count: number
  /** Coal is counted in trucks. */
  sales_count: number
  /** The amounts sold and in stock; in tonnes for coal. */
  total_weight: number
  stock: number
  skuList: GoodsSku[]
}

/** The word for each kind of coal in the names of its pictures. */
export const pictureNames: Record<string, string> = {
  大块: 'lump-big',
  狗头块: 'lump-big',
  大中块: 'lump-big',
  中块: 'lump-middle',
  小中块: 'lump-middle',
  大八零: 'lump-80',
  小八零: 'lump-80',
  六零块: 'lump-60',
  五八块: 'lump-50',
  四九块: 'lump-40',
  袋装五八块: 'sacks',
  袋装六零块: 'sacks',
  一二籽: 'seed-small',
  一三籽: 'seed-small',
  二五籽: 'seed',
  三六籽: 'seed-big',
  原煤: 'raw',
  粉煤: 'powder',
  焦煤: 'coking',
  煤泥: 'slime',
  矸石: 'gangue',
}

/**
 * The first picture shows the coal, the next ones the yard, a hand and a truck, so `count` can be
 * 4 at most. Three pictures of "seed" for id 101901 are
 * "coal/seed-101901.jpg,yard/seed-101901.jpg,hand/seed-101901.jpg".
 */
const pictures = (pictureName: string, id: number, count: number) =>
  Array.from({ length: count }, (_, i) => `${i === 0 ? 'coal' : ['yard', 'hand', 'truck'][i - 1]}/${pictureName}-${id}.jpg`).join(',')

/**
 * The keys must cover each `product_type` of coal; `coalGoods` reads them without a fallback.
 */
const purposes: Record<string, string> = {
  块煤: '民用取暖、炊事、工业锅炉',
  籽煤: '民用炉具、大棚、小型锅炉',
  原粉煤: '电厂、工业锅炉、水泥窑',
  焦煤: '炼焦配煤',
  煤泥: '循环流化床锅炉掺烧',
  矸石: '制砖、填方、发电掺烧',
}

/**
 * Two of these are drawn for each coal. They are joined with commas, so none may contain one.
 */
const promises = ['保煤质', '当天装车', '现货充足', '低灰低硫', '火力旺', '无烟少渣', '支持验煤', '可开专票', '不偏卡', '24小时过磅']

/**
 * A value equal to a bound gets the higher word: with bounds 0.4 and 0.8, sulfur of 0.4 is 低硫 and
 * 0.8 is 中硫.
 */
const word = (value: number, low: number, high: number, words: [string, string, string]) => words[value < low ? 0 : value < high ? 1 : 2]

/**
 * Coking coal is described by its bond value instead of its heat. For the rest, a `coal_grade`
 * marks coal for household use and picks the last sentence.
 */
const summary = (coal: Product) => coal.product_type === '焦煤'
  ? `粘结指数${coal.bond_value}，挥发分${coal.volatilize_value}%，硫分${coal.sulfur_value}%，结焦性好，适合做骨架煤配入。`
  : `收到基低位发热量约${coal.calorific_value}大卡，${word(coal.sulfur_value, 0.4, 0.8, ['特低硫', '低硫', '中硫'])}、${word(coal.ash_value, 8, 15, ['特低灰', '低灰', '中灰'])}，全水分${coal.moisture_value}%。${coal.coal_grade ? '点火快、火苗长、耐烧少结渣，适合民用和小型锅炉。' : '燃烧稳定，可单烧也可作配煤。'}`

/** The screening that the goods' own price is for. */
export const screeningOf = (mode: SettlementMode): Screening => mode === '两票' ? '过筛' : '不过筛'

/** The prices of unscreened and screened coal. The goods' own price is that of screened coal if it includes tax, otherwise that of unscreened coal. */
const screened = (more: number, id: number, mode: SettlementMode, price: () => number): GoodsSku[] => {
  // The SKU's id adds one more digit to that of the goods: 101901 has 1019011 for unscreened and
  // 1019012 for screened coal.
  const sku = (number: number, name: Screening, extra: number): GoodsSku => ({
    id: id * 10 + number,
    sku_name: name,
    screening_type: name,
    sku_state: true,
    sku_category: '是否过筛',
    sku_category_value: '',
    show_picture: '',
    // Worked out at each read. A price that is in force for this screening replaces the calculated
    // one completely, without `extra`.
    get goods_price() {
      const own = priceInForce(id, name)
      return own ? mallPrice(own) : price() + extra
    },
  })
  // Shifts both prices so that the one matching the goods' own price has no extra. With `more` at
  // 10, 一票 gives 0 and +10, and 两票 gives -10 and 0; screened coal costs 10 more either way.
  const less = mode === '两票' ? more : 0
  return [sku(1, '不过筛', -less), sku(2, '过筛', more - less)]
}

/**
 * One seller's listing of one coal, decided by `offersOf` and turned into goods by `coalGoods`.
 */
interface Offer {
  id: number
  coal: Product
  mine: CoalSource
  mode: SettlementMode
  /** Without one the platform sells the coal itself. */
  seller?: Supplier
}

/**
 * All random details come from one sequence seeded by the id, so adding, removing or moving a draw
 * changes the details drawn after it.
 */
function coalGoods({ id, coal, mine, mode, seller }: Offer): Goods {
  const random = new Random(`goods ${id}`)
  // Kinds without a block size have an empty string there, which `||` skips in favour of the
  // product type. Whichever is used must be a key of `pictureNames`, or the paths contain
  // "undefined".
  const pictureName = pictureNames[coal.block_type || coal.product_type]!
  // A function, so that the price is settled when it is read. A merchant's own price in force
  // comes first; otherwise the last change of the market price applies, converted to the
  // settlement mode. The platform's own goods skip the first step.
  const change = () => {
    const own = seller && priceInForce(id, screeningOf(mode))
    return own
      ? { day: dayNumber(new Date(own.execute_time)), price: mallPrice(own), gains: own.vote_gains }
      : settled(lastChange(coal.quoted), mode)
  }
  // Makes the same choice as `change`, so that the time shown belongs to the price shown. Change
  // the two together.
  const changedAt = () => {
    const own = seller && priceInForce(id, screeningOf(mode))
    return own ? timeOf(new Date(own.execute_time)) : openingOf(lastChange(coal.quoted).day)
  }
  // Screening alone and gangue aren't worth a word in the title. Otherwise 洗选 is cut off, so 重介洗选
  // becomes 重介 while 水洗 stays whole.
  const washed = coal.produce_type === '筛选' || coal.gangue_type ? '' : coal.produce_type.replace('洗选', '')
  // Coking coal is named by type, bond value and sulfur, other coal by product and heat. The draw
  // for the coal type takes place only if there is a grade, so a grade also shifts the draws that
  // follow.
  const title = coal.product_type === '焦煤'
    ? `${mine.short_name.replace('煤矿', '')}${washed}${coal.coal_type} G${coal.bond_value} 硫${coal.sulfur_value}`
    : `${mine.short_name.replace('煤矿', '')}${washed}${coal.product_name} ${coal.calorific_value}大卡${coal.coal_grade && random.chance(0.5) ? ` ${coal.coal_type}` : ''}`
  // The third power makes low sales common and high ones rare: a draw of 0.5 gives 0.125 * 2600 =
  // 325. Views and weight are derived from this number, so the three figures fit together.
  const sold = Math.round(random.next() ** 3 * 2600)
  // Drawn once and used for the video and both covers, so they are present or absent together.
  const hasVideo = random.chance(0.16)
  // Burning videos are for graded household coal only.
  const burnt = coal.coal_grade !== '' && random.chance(0.15)
  // Negative, because `day` counts from today: -30 is thirty days ago.
  const listedOn = -random.whole(1, 240)
  return {
    id,
    product_id: coal.id,
    product_type: coal.product_type,
    goods_show_name: title,
    show_name: title,
    settlement_mode: mode,
    goods_type: seller ? '诚信商家' : '自营商家',
    business_model: seller?.business_model ?? '',
    // One item is no longer for sale, but old links and saved goods still lead to it.
    goods_state: id !== 101822,
    physical_virtual: true,
    recommend: random.chance(seller ? 0.12 : 0.3),
    // Reading the price again can give a new result when the market or the merchant's price
    // changes. A copy made by spreading the object holds the number of that moment.
    get goods_price() { return change().price },
    // The change is shown on its own day and the four days after it: for a change on day 100 it
    // still counts on day 104 and is 0 from day 105.
    get gains() {
      const { day, gains } = change()
      return marketDay() - day < 5 ? gains : 0
    },
    // Follows the price in force, so it moves without anything being written to the goods.
    get price_update_time() { return changedAt() },
    get update_time() { return changedAt() },
    ...(random.chance(0.4) && { get product_price() { return change().price + 20 } }),
    calorific_value: coal.calorific_value,
    lower_calorific_value: coal.calorific_value,
    higher_calorific_value: Math.round(coal.calorific_value * 1.06 + coal.moisture_value * 6),
    sulfur_value: coal.sulfur_value,
    ash_value: coal.ash_value,
    moisture_value: coal.moisture_value,
    volatilize_value: coal.volatilize_value,
    bond_value: coal.bond_value,
    block_type: coal.block_type,
    coal_type: coal.coal_type,
    coal_grade: coal.coal_grade,
    grade: coal.grade,
    gangue_type: coal.gangue_type,
    produce_type: coal.produce_type,
    prompt: coal.coal_grade ? `${coal.coal_grade.replace('Kalvora', '')}：按发热量、灰分、硫分和块形综合评定，每批次到场复检。` : '',
    exploit_method: mine.exploit_method,
    load_type: coal.load_method === '仓装' ? '快速定量仓装车' : '铲车装车',
    load_fee: random.pick([0, 20, 30, 40, 50]),
    goods_purpose: purposes[coal.product_type]!,
    summarize_content: summary(coal),
    seller_goods_label: random.some(promises, 2).join(','),
    produce_status: mine.produce_status,
    produce_status_time: mine.produce_status_time,
    province: mine.province,
    city: mine.city,
    district: mine.district,
    mining_area: mine.mining_area,
    address: mine.address,
    mine_factory_id: seller?.yard_id ?? mine.id,
    mine_factory_name: seller?.supplier_name ?? mine.name,
    mine_factory_show_name: seller ? `${seller.seller_name.replace('煤业', '')}煤厂` : mine.short_name,
    producer_id: mine.id,
    producer_name: mine.short_name,
    seller_id: seller?.id ?? 1,
    supplier_id: seller?.id,
    seller_name: seller?.seller_name ?? 'Kalvora自营',
    contact_phone: seller?.contact_phone ?? mine.contact_phone,
    supplier_phone: seller?.contact_phone ?? '',
    picture_product_urls: pictures(pictureName, id, random.whole(2, 4)),
    picture_inspect_url: random.chance(0.5) ? `report/inspection-${coal.id}.jpg` : '',
    video_url: hasVideo ? `video/${pictureName}/${id}.mp4` : '',
    video_cover_url: hasVideo ? `coal/${pictureName}-${id}-video.jpg` : '',
    video_cover_details_url: hasVideo ? `coal/${pictureName}-${id}-video.jpg` : '',
    burn_video: burnt ? `video/fire/${id}.mp4` : '',
    burn_video_cover_url: burnt ? `fire/${id}.jpg` : '',
    explore_video: '',
    explore_video_cover_url: '',
    views_count: 12 + Math.round(sold * random.number(3, 9)) + random.whole(0, 160),
    sales_count: sold,
    total_weight: sold * 33,
    stock: random.whole(2, 90) * 100,
    create_time: `${day(listedOn)} ${String(random.whole(8, 18)).padStart(2, '0')}:${random.whole(10, 59)}:00`,
    skuList: coal.coal_grade && random.chance(0.3) ? screened(random.whole(1, 3) * 5, id, mode, () => settled(lastChange(coal.quoted), mode).price) : [],
  }
}

/** An approved merchant who isn't too far from the mine. */
const merchantFor = (random: Random, mine: CoalSource) => random.among(5001, 5030, (id) => {
  // Distance is judged by longitude alone, and exactly 4 degrees is too far: a mine at 110 accepts
  // yards between 106 and 114. Returning undefined turns a candidate down.
  const one = suppliers.get(id)
  return one?.examine_status === '已通过' && Math.abs(one.buyerBusiness.longitude - mine.longitude) < 4 ? one : undefined
})

/** A coal is sold by the platform, a merchant or both. The last digit of the goods' id says by whom. */
function offersOf(coal: Product): Offer[] {
  // This seed is separate from the one in `coalGoods`, so draws made here don't alter the details
  // of the goods.
  const random = new Random(`offers of ${coal.id}`)
  // Each product must name an existing mine, as its place, names and contacts are read without a
  // check.
  const mine = mines.get(coal.mine_id)!
  // Product 10190 at place 1 becomes 101901. The place must stay a single digit, or ids of
  // neighbouring products would overlap.
  const offer = (place: number, seller?: Supplier): Offer => ({ id: coal.id * 10 + place, coal, mine, mode: random.chance(0.55) ? '一票' : '两票', seller })
  // The platform offers about 60% of the coals itself.
  const own = random.chance(0.6) ? [offer(1)] : []
  // Without an offer of the platform's own the merchant's is always added, so no coal is left
  // without goods. The chances work out at 27% for the platform alone (0.6 * 0.45), 33% for both
  // and 40% for the second offer alone.
  return own.length && random.chance(0.45) ? own : [...own, offer(2, merchantFor(random, mine))]
}

/**
 * The short form of goods that aren't coal; `article` fills in the remaining fields.
 */
interface Article {
  id: number
  name: string
  kind: '地图' | '其他商品'
  picture: string
  /**
   * The price of the goods themselves. Each SKU states its own.
   */
  price: number
  /**
   * The price before a reduction; having one also gives the goods the label 限时特惠.
   */
  before?: number
  /**
   * Inverted into `physical_virtual`, so leaving it out means that the goods are physical.
   */
  virtual?: boolean
  purpose: string
  /** Category, name, price and whether it is for sale. */
  skus?: [string, string, number, boolean?][]
}

/**
 * Each area gives two SKUs, a wall map at the full price and a folded one for 70 less: 268 and 198
 * for the first map. The wall map of the third area is not for sale, which maps with fewer areas
 * never reach.
 */
const maps = (id: number, name: string, picture: string, price: number, areas: string[]): Article => ({
  id,
  name,
  kind: '地图',
  picture,
  price,
  before: price + 100,
  purpose: '标注煤矿、煤厂、集运站、过磅点和限高路段，跑矿区不绕路',
  skus: areas.flatMap((area, i): [string, string, number, boolean?][] => [
    [area, '挂图 1.5×1.1米', price, i !== 2],
    [area, '折叠图 0.9×0.6米', price - 70],
  ]),
})

/**
 * These ids share one list with those of coal, so a new one must not equal a product's id times
 * ten plus 1 or 2.
 */
const articles: Article[] = [
  maps(20001, '鄂尔多斯煤矿分布图 新版', 'map/ordos', 268, ['全市版', '东胜·伊旗版', '准格尔版']),
  maps(20002, '榆林煤矿煤厂分布图 新版', 'map/yulin', 268, ['全市版', '神木·府谷版', '榆阳·横山版']),
  maps(20003, '晋陕蒙煤炭物流交通图', 'map/roads', 328, ['标准版', '覆膜版']),
  maps(20004, '新疆煤炭基地分布图', 'map/xinjiang', 298, ['准东·哈密版', '全疆版']),
  maps(20005, '全国煤炭铁路与港口图', 'map/railways', 358, ['标准版']),
  { id: 20006, name: '煤矿分布电子地图 年度授权', kind: '地图', picture: 'map/phone', price: 199, before: 299, virtual: true, purpose: '手机随时查看，数据每月更新' },
  { id: 20007, name: '兰炭中料 固定碳82 低灰', kind: '其他商品', picture: 'coal/semicoke', price: 835, purpose: '电石、铁合金、民用清洁取暖', skus: [['规格', '大料 25-80mm', 865], ['规格', '中料 18-25mm', 835], ['规格', '小料 6-18mm', 790, false]] },
  { id: 20008, name: '兰炭小料 神木产', kind: '其他商品', picture: 'coal/semicoke-small', price: 782, purpose: '高炉喷吹、民用清洁取暖' },
  { id: 20009, name: '煤车篷布 加厚防雨防尘', kind: '其他商品', picture: 'goods/tarpaulin', price: 420, purpose: '半挂车苫盖', skus: [['尺寸', '13米标准', 420], ['尺寸', '17.5米加长', 560]] },
  { id: 20010, name: '煤炭防冻液 零下30度', kind: '其他商品', picture: 'goods/antifreeze', price: 3200, purpose: '冬季装车防冻' },
  { id: 20011, name: '抑尘剂 环保结壳型', kind: '其他商品', picture: 'goods/drum', price: 2600, purpose: '铁路、公路运输抑尘' },
  { id: 20012, name: '煤质化验服务 单样全指标', kind: '其他商品', picture: 'report/laboratory', price: 260, virtual: true, purpose: '上门取样，两小时出报告' },
]

/**
 * Prices are plain numbers here, since no market moves them. Fields about coal are empty or 0
 * rather than missing, so readers needn't tell the two sorts of goods apart. A SKU without the
 * fourth value counts as for sale, and its id is that of the article times ten plus its position,
 * which leaves room for ten.
 */
function article({ id, name, kind, picture, price, before, virtual, purpose, skus = [] }: Article): Goods {
  // The same form of seed as for coal, so equal ids would also mean equal draws.
  const random = new Random(`goods ${id}`)
  return {
    id,
    product_id: id,
    product_type: kind,
    goods_show_name: name,
    show_name: name,
    settlement_mode: '一票',
    goods_type: '自营商家',
    business_model: '',
    goods_state: true,
    physical_virtual: !virtual,
    recommend: id % 3 === 0,
    goods_price: price,
    original_price: before,
    activity_name: before ? '限时特惠' : '',
    gains: 0,
    price_update_time: `${day(-20)} 08:00:00`,
    update_time: `${day(-20 - id % 9)} 08:00:00`,
    calorific_value: 0,
    block_type: '',
    coal_type: '',
    coal_grade: '',
    grade: '',
    gangue_type: '',
    produce_type: '',
    prompt: '',
    exploit_method: '',
    load_type: '',
    load_fee: 0,
    goods_purpose: purpose,
    summarize_content: '',
    seller_goods_label: kind === '地图' ? '高清印刷,包邮' : '厂家直发,可开专票',
    produce_status: '正常生产',
    produce_status_time: '',
    province: '内蒙古自治区',
    city: '鄂尔多斯市',
    district: '康巴什区',
    mining_area: '',
    address: '内蒙古自治区鄂尔多斯市康巴什区',
    mine_factory_id: 0,
    mine_factory_name: '',
    mine_factory_show_name: '',
    producer_id: 0,
    producer_name: '',
    seller_id: 1,
    supplier_id: undefined,
    seller_name: 'Kalvora自营',
    contact_phone: '',
    supplier_phone: '',
    picture_product_urls: [1, 2, 3].map(n => `${picture}-${n}.jpg`).join(','),
    picture_inspect_url: '',
    video_url: '',
    video_cover_url: '',
    video_cover_details_url: '',
    burn_video: '',
    burn_video_cover_url: '',
    explore_video: '',
    explore_video_cover_url: '',
    views_count: random.whole(200, 9000),
    sales_count: random.whole(20, 900),
    total_weight: random.whole(20, 900),
    stock: 500,
    create_time: `${day(-random.whole(20, 200))} 10:00:00`,
    skuList: skus.map(([category, spec, skuPrice, sold = true], i) => ({
      id: id * 10 + i,
      sku_name: spec,
      spec_display_name: spec,
      screening_type: '',
      sku_state: sold,
      sku_category: kind === '地图' ? '区域' : '',
      sku_category_value: kind === '地图' ? category : '',
      specList: [{ spec_name: kind === '地图' ? '规格' : category, spec_value: spec }],
      show_picture: `${picture}-${i % 3 + 1}.jpg`,
      goods_price: skuPrice,
    })),
  }
}

/**
 * Coal comes first, in the order of its products and with the platform's offer before the
 * merchant's, then the other goods. It is a function so that products, mines and merchants are
 * read when the goods are made, not when the module loads.
 */
export const firstGoods = (): Goods[] => [...products.all().flatMap(offersOf).map(coalGoods), ...articles.map(article)]

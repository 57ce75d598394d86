import type { PendingPrice, QuotePriceItem } from '@/api/records/quotations'
import { cokingCoals, cokingProcesses, gangueKinds, grades, householdCoals, lumpSizes, powderSizes, processes, seedSizes, steamCoals } from './dictionaries'
import { mines } from './mines'
import type { CoalSource } from './mines'
import { Random } from '../../random'
import { collection } from '../../records'
import { lastChange, nextChange, openingOf, priceOn } from './market'
import type { PriceChange, Quoted } from './market'
import { miningAreas } from './mining-areas'

export type CoalKind = '块煤' | '籽煤' | '原粉煤' | '焦煤' | '煤泥' | '矸石'

/** 一票 is the price without tax, 两票 the one with it. */
export type SettlementMode = '一票' | '两票'

/** What a coal is made of. Percentages as received, calorific values in kcal/kg. */
export interface Quality {
  calorific_value: number
  sulfur_value: number
  ash_value: number
  moisture_value: number
  volatilize_value: number
  bond_value?: number
}

/** One coal of a mine with its quotes. The prices follow the market: read them, never write them. */
export interface Product extends QuotePriceItem, Quality {
  id: number
  mine_id: number
  quoted: Quoted
  calorific_value: number
  moisture_value: number
  sulfur_value: number
  product_type: CoalKind
  product_name: string
  block_type: string
  coal_type: string
  /** With the platform's name in front, empty for coal that isn't graded. */
  coal_grade: string
  grade: string
  gangue_type: string
  produce_type: string
  load_method: string
  readonly one_vote_price: number
  readonly two_vote_price: number
  readonly one_vote_gains: number
  readonly two_vote_gains: number
  readonly nextPrice: { one?: PendingPrice; two?: PendingPrice }
  readonly update_time: string
}

const withTax = (price: number) => Math.round(price * 1.11 / 5) * 5

/** Converts a change of the price without tax to this mode: 一票 leaves it as it is, 两票 adds the tax. */
export const settled = ({ day, price, gains }: PriceChange, mode: SettlementMode): PriceChange =>
  mode === '一票' ? { day, price, gains } : { day, price: withTax(price), gains: withTax(price) - withTax(price - gains) }

const pending = (change: PriceChange): PendingPrice =>
  ({ goods_price: change.price, gains: change.gains, execute_time: openingOf(change.day) })

type Facts = Omit<Product, 'one_vote_price' | 'two_vote_price' | 'one_vote_gains' | 'two_vote_gains' | 'nextPrice' | 'update_time'>

const quote = (facts: Facts): Product => ({
  ...facts,
  get one_vote_price() { return priceOn(facts.quoted) },
  get two_vote_price() { return withTax(priceOn(facts.quoted)) },
  get one_vote_gains() { return lastChange(facts.quoted).gains },
  get two_vote_gains() { return settled(lastChange(facts.quoted), '两票').gains },
  get nextPrice() {
    const next = nextChange(facts.quoted)
    return next ? { one: pending(next), two: pending(settled(next, '两票')) } : {}
  },
  get update_time() { return openingOf(lastChange(facts.quoted).day) },
})

const listOf = <Item>(...items: readonly Item[]) => items

/** `price` is a base price in yuan per tonne; `heat` is the difference to the calorific value of the mine. */
const kinds: Record<CoalKind, { price: number; heat: number; coals: readonly string[]; ways: readonly string[] }> = {
  块煤: { price: 655, heat: 0, coals: householdCoals, ways: processes },
  籽煤: { price: 585, heat: -50, coals: householdCoals, ways: processes },
  原粉煤: { price: 505, heat: -450, coals: steamCoals, ways: processes },
  焦煤: { price: 1230, heat: 300, coals: cokingCoals, ways: cokingProcesses },
  煤泥: { price: 440, heat: -2300, coals: listOf('煤泥'), ways: listOf('水洗') },
  矸石: { price: 420, heat: -4300, coals: listOf('矸石'), ways: processes },
}

/** How the size changes the price. */
const sizeFactor: Record<string, number> = { 大块: 1.02, 狗头块: 0.99, 大中块: 1.03, 中块: 1.02, 小中块: 1, 大八零: 1.04, 小八零: 1.01, 六零块: 1, 五八块: 0.99, 四九块: 0.98, 袋装五八块: 1.08, 袋装六零块: 1.09, 一二籽: 0.96, 一三籽: 0.98, 二五籽: 1, 三六籽: 1.03, 原煤: 0.9, 粉煤: 1 }

const water: Partial<Record<CoalKind, [number, number]>> = { 焦煤: [6, 10], 煤泥: [20, 28], 矸石: [4, 9] }

function qualityOf(random: Random, kind: CoalKind, mine: CoalSource): Quality {
  const calorific = Math.round((mine.calorific_value + kinds[kind].heat + random.whole(-100, 100)) / 50) * 50
  const poor = kind === '煤泥' || kind === '矸石'
  const moisture = random.number(...water[kind] ?? [10, 17], 1)
  return {
    calorific_value: calorific,
    sulfur_value: kind === '焦煤' ? random.number(0.5, 1.6) : random.number(0.18, mine.region === '内蒙' ? 0.9 : 0.6),
    // Ash is what neither burns nor evaporates.
    ash_value: Number(Math.max(4, 100 - moisture - calorific / 74 + random.number(-1, 1)).toFixed(1)),
    moisture_value: moisture,
    volatilize_value: kind === '焦煤' ? random.number(17, 33, 1) : poor ? random.number(10, 22, 1) : random.number(27, 35, 1),
    ...(kind === '焦煤' && { bond_value: random.whole(58, 92) }),
  }
}

const popularLumps = ['四九块', '六零块', '大八零', '中块']

/** The coals that a mine sells, by kind and size. Some kinds have no size. */
function coalsOf(mine: CoalSource): [CoalKind, string][] {
  const random = new Random(`coals of ${mine.id}`)
  const of = (kind: CoalKind, sizes: readonly string[]) => sizes.map((size): [CoalKind, string] => [kind, size])
  if (mine.produce_status === '长期停产' || mine.produce_status === '暂不对外销售')
    return []
  if (mine.coking)
    return [...of('焦煤', Array.from({ length: random.whole(2, 4) }, () => '')), ...of('煤泥', [''])]
  return [
    ...of('块煤', [...new Set(random.some([...lumpSizes, ...popularLumps, ...popularLumps], random.whole(2, 4)))]),
    ...of('籽煤', random.some(seedSizes, random.whole(1, 2))),
    ...of('原粉煤', random.some(powderSizes, random.whole(1, 2))),
    ...of('煤泥', random.chance(0.3) ? [''] : []),
    ...of('矸石', random.chance(0.15) ? [''] : []),
  ]
}

export function product(id: number, mine: CoalSource, kind: CoalKind, size: string): Product {
  const random = new Random(`product ${id}`)
  const { price, coals, ways } = kinds[kind]
  const quality = qualityOf(random, kind, mine)
  const coal = random.pick(coals)
  const household = kind === '块煤' || kind === '籽煤'
  const level = miningAreas.find(area => area.name === mine.mining_area)!.level
  const heat = kind === '焦煤' ? 1 + (quality.bond_value! - 75) / 250 - quality.sulfur_value / 25 : (quality.calorific_value / 5800) ** 1.8
  const grade = random.whole(0, 2)
  const name = size || (kind === '矸石' ? random.pick(gangueKinds) : coal)
  return quote({
    id,
    mine_id: mine.id,
    quoted: { seed: `${mine.short_name} ${name} ${id}`, base: price * heat * level * (sizeFactor[size] ?? 1) },
    product_type: kind,
    product_name: name,
    block_type: size,
    coal_type: coal,
    coal_grade: household ? `Kalvora${['优等', '一等', '二等'][grade]}${coal}` : '',
    grade: grades[grade]!,
    gangue_type: kind === '矸石' ? name : '',
    produce_type: random.pick(ways),
    load_method: random.pick(['铲车', '铲车', '仓装']),
    sale_state: random.chance(0.04) ? '售罄' : '在售',
    // Some coals are quoted with tax only, some without it only.
    show_quotation: id % 9 > 0,
    show_quotation_two: random.chance(0.85) || id % 9 === 0,
    ...quality,
  })
}

/** A product's id is that of its mine and one more digit. */
export const products = collection<Product>('products', () => mines.all().flatMap(mine =>
  coalsOf(mine).map(([kind, size], i) => product(mine.id * 10 + i, mine, kind, size))))

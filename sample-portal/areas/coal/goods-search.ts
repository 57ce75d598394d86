/** How the goods lists of the mall are filtered, sorted and searched. */
import { classOf, cokingCoals, householdCoals, lumpSizes, powderSizes, processes, seedSizes, steamCoals } from './dictionaries'
import type { Goods } from './goods-list'
import { holds } from '../../query'
import type { FilterEntry, OwnFilters } from '../../query'
import { sourceOf } from './mines'
import { miningAreas, regionIn } from './mining-areas'

const textOf = (goods: Goods) => [
  goods.goods_show_name,
  goods.product_type,
  goods.block_type,
  goods.coal_type,
  goods.coal_grade,
  goods.produce_type,
  goods.mine_factory_show_name,
  goods.producer_name,
  goods.seller_name,
  goods.province,
  goods.city,
  goods.mining_area,
  goods.goods_purpose,
  goods.seller_goods_label,
].join(' ')

/** Words that users may type, and the word that is searched for instead. */
const sayings: [RegExp, string][] = [
  [/面煤|沫煤|末煤|动力煤|电煤/g, '粉煤'],
  [/块炭/g, '块煤'],
  [/取暖|家用|民用煤?/g, '民用'],
  [/伊旗/g, '伊金霍洛'],
  [/准旗/g, '准格尔'],
  [/大卡|卡路里|千卡|kcal/gi, '卡'],
]

const plain = (text: string) => sayings.reduce((known, [saying, word]) => known.replace(saying, word), text)

/** Words that are found even without spaces between them: "神木块煤" is two words. The longest come first. */
const vocabulary = new RegExp([
  ...[...lumpSizes, ...seedSizes, ...powderSizes, ...householdCoals, ...steamCoals, ...cokingCoals, ...processes],
  ...miningAreas.map(area => area.name),
  ...['块煤', '籽煤', '焦煤', '煤泥', '矸石', '内蒙', '陕西', '山西', '新疆', '低硫', '优等', '一等', '二等'],
].sort((a, b) => b.length - a.length).join('|'), 'g')

/** The words of the vocabulary that a sentence contains. */
export const wordsOf = (sentence: string): string[] => [...new Set(plain(sentence).match(vocabulary))]

/** "5500卡的粉煤 低硫" → the heat that is meant and the words that must be found. */
function readSearch(text: string) {
  let rest = plain(text.trim())
  const heat = Number(rest.match(/(?<!\d)[3-7]\d00(?!\d)/)?.[0]) || undefined
  if (heat)
    rest = rest.replace(/\d{4}(?:卡|热值)?(?:左右)?的?/, ' ')
  return { heat, words: rest.replace(vocabulary, ' $& ').split(/[\s,，、]+/).filter(Boolean) }
}

/** Finds goods whose texts contain every word and whose heat is near the one asked for. */
export function searchFor(text: unknown): (goods: Goods) => boolean {
  const { heat, words } = readSearch(String(text ?? ''))
  return (goods) => {
    const held = plain(textOf(goods))
    return words.every(word => held.includes(word)) && (!heat || Math.abs(goods.calorific_value - heat) <= 150)
  }
}

const ownClass = (field: 'sulfur_value' | 'volatilize_value' | 'moisture_value' | 'ash_value', code: 'qlf' | 'hff' | 'qsf' | 'hf') => ({
  // The mall sends classes of a figure under its plain name, and typed numbers under the name with "_1".
  [field]: (goods: Goods, value: unknown, operation: string) =>
    holds(operation === '=' ? [goods[field], classOf(code, goods[field] ?? 0)] : goods[field], operation, value),
  [`${field}_1`]: (goods: Goods, value: unknown, operation: string) => holds(goods[field], operation, value),
})

/** Filters for fields that the goods don't have, or that need their own rule. */
export const goodsFilters: OwnFilters<Goods> = {
  ...ownClass('sulfur_value', 'qlf'),
  ...ownClass('volatilize_value', 'hff'),
  ...ownClass('moisture_value', 'qsf'),
  ...ownClass('ash_value', 'hf'),
  bond_value_1: (goods, value, operation) => holds(goods.bond_value, operation, value),
  calorific_range: (goods, value, operation) => holds(classOf('rzfw', goods.calorific_value), operation, value),
  name: (goods, value) => searchFor(value)(goods),
  goods_show_name: (goods, value) => goods.goods_show_name.includes(value),
  // A mine's name also finds its coal at merchants.
  mine_factory_name: (goods, value) => goods.mine_factory_name === value || sourceOf(goods.producer_id)?.name === value,
}

const orders: Record<string, string> = {
  0: 'create_time DESC',
  1: 'goods_price ASC',
  2: 'goods_price DESC',
  3: 'calorific_value ASC',
  4: 'calorific_value DESC',
  5: 'sulfur_value ASC',
  6: 'sulfur_value DESC',
  7: 'bond_value ASC',
  8: 'bond_value DESC',
  9: 'volatilize_value ASC',
  10: 'volatilize_value DESC',
  11: 'sales_count ASC',
  12: 'sales_count DESC',
  13: 'calorific_value ASC',
  14: 'calorific_value DESC',
}

const names: Record<string, string> = {
  goodsState: 'goods_state',
  coalType: 'coal_type',
  blockType: 'block_type',
  coalGrade: 'coal_grade',
  grade: 'grade',
  gangueType: 'gangue_type',
  produceType: 'produce_type',
  productType: 'product_type',
  mineFactoryName: 'mine_factory_show_name',
  name: 'name',
}

const ranges: Record<string, string> = {
  goodsPriceRange: 'goods_price',
  calorificRange: 'calorific_value',
  calorificRangeMG: 'calorific_value',
  sulfurRange: 'sulfur_value_1',
  volatilizeRange: 'volatilize_value_1',
  moistureRange: 'moisture_value_1',
  ashRange: 'ash_value_1',
  bondRange: 'bond_value_1',
}

/** Translates the filters of the panels, which have their own names and formats: one text for a list or a range, a number for the order. */
export function readPanel(param: FilterEntry[]): { param: FilterEntry[]; sort: { field: string; order: string }[] } {
  const sort: { field: string; order: string }[] = []
  const translated = param.flatMap(({ field, value }): FilterEntry[] => {
    const text = String(value ?? '')
    if (field === 'sort') {
      const [by, order] = orders[text]?.split(' ') ?? ['total_weight', 'DESC']
      sort.push({ field: by!, order: order! })
      return []
    }
    if (ranges[field]) {
      const [low, high] = text.split('-')
      return [{ field: ranges[field], operation: '>=', value: Number(low) }, { field: ranges[field], operation: '<=', value: Number(high) }]
    }
    if (field === 'province')
      return [{ field, operation: '%', value }]
    if (field === 'miningArea') {
      // The names of whole regions only count if no single area is chosen.
      const areas = text.split(',').filter(area => !area.endsWith('矿区'))
      return areas.length
        ? [{ field: 'mining_area', value: areas }]
        : text.split(',').map(area => ({ field: 'province', operation: '%', value: regionIn(area), or_group: field }))
    }
    const known = names[field]
    return known ? [{ field: known, value: typeof value === 'string' && value.includes(',') ? value.split(',') : value }] : []
  })
  return { param: translated, sort }
}

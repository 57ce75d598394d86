/*
 * Builds the trees of choices for forms and filters and answers lookups by code. Plain lists of
 * names go through `dictionary`, which gives each value a code and an id, and the results are
 * gathered in two separate lists, `trade` and `base`. Requests search only the top level of one
 * list and get the whole tree below the entry found. The classes of figures also serve as a lookup
 * table: `classOf` reads the upper bound back out of a class's code, so the format of those codes
 * is part of the logic.
 */
import type { DictionaryEntry } from '@/api/records/dictionaries'
import { miningAreas } from './mining-areas'
import { answer, post, visitor } from '../../portal'

/**
 * A node has the same shape at each level, so a dictionary can be a value of another one. Leaves
 * have an empty `nodes`.
 */
interface Dictionary extends DictionaryEntry {
  id: string
  nodes: Dictionary[]
}

/**
 * A plain string is numbered, a pair brings its own code, and a finished dictionary is nested as
 * it stands.
 */
type Value = string | [name: string, code: string] | Dictionary

/** Values without a code of their own are numbered. */
const dictionary = (name: string, code: string, values: Value[]): Dictionary => ({
  id: code,
  dictionary_name: name,
  dictionary_code: code,
  nodes: values.map((value, i) => {
    // Arrays are objects too, so pairs have to be ruled out before a value is taken for a finished
    // dictionary.
    if (typeof value === 'object' && !Array.isArray(value))
      return value
    // Numbering starts at 1: the first value of "grade" gets the code "grade_1" and the id
    // "grade_grade_1". A pair such as 大块 and "dk" under "km" keeps "dk" and gets the id "km_dk".
    const [text, own] = typeof value === 'string' ? [value, `${code}_${i + 1}`] : value
    return { id: `${code}_${own}`, dictionary_name: text, dictionary_code: own, nodes: [] }
  }),
})

export const lumpSizes = ['大块', '狗头块', '大中块', '中块', '小中块', '大八零', '小八零', '六零块', '五八块', '四九块', '袋装五八块', '袋装六零块'] as const
/**
 * Matched to `lumpSizes` by position: a size inserted there needs its code at the same place here,
 * or the sizes after it take the wrong codes.
 */
const lumpCodes = ['dk', 'gtk', 'dzk', 'zk', 'xzk', 'dbl', 'xbl', 'llk', 'wbk', 'sjk', 'dzwbk', 'dzllk']
export const seedSizes = ['一二籽', '一三籽', '二五籽', '三六籽'] as const
const seedCodes = ['yez', 'ysz', 'ewz', 'slz']
export const powderSizes = ['原煤', '粉煤'] as const

/**
 * Both lists must have the same length, since a name without a partner would get an undefined
 * code.
 */
const withCodes = (names: readonly string[], codes: string[]) => names.map((name, i): [string, string] => [name, codes[i]!])

/**
 * These lists get their codes by position, so a new item in the middle renumbers those behind it.
 * 二精煤, for example, is "kuaimei_mz_2" under 块煤 and "jymz_2" under 煤种.
 */
export const householdCoals = ['精煤', '二精煤', '煨煤'] as const
export const steamCoals = ['长焰煤', '不粘煤', '弱粘煤'] as const
export const cokingCoals = ['主焦煤', '肥煤', '1/3焦煤', '瘦煤', '气煤'] as const
export const processes = ['水洗', '干选', '筛选'] as const
export const cokingProcesses = ['水洗', '重介洗选', '浮选'] as const
export const gangueKinds = ['洗矸', '干选矸', '煤矸石', '半煤岩'] as const
export const grades = ['一级', '二级', '三级'] as const

/** Quality grades: a level and a coal word; the back end writes the platform's name in front. */
const qualityGrades = ['优等', '一等', '二等'].flatMap(level => householdCoals.map(coal => `Kalvora${level}${coal}`))

/** Classes of a figure, such as heat or sulfur, by their upper bounds: [0.5, 1] makes "0.5%以下", "0.5-1%" and "1%以上". */
const classes = (name: string, code: string, unit: string, bounds: number[]) => dictionary(name, code, [
  [`${bounds[0]}${unit}以下`, `${code}_0_${bounds[0]}`],
  ...bounds.slice(1).map((high, i): Value => [`${bounds[i]}-${high}${unit}`, `${code}_${bounds[i]}_${high}`]),
  [`${bounds.at(-1)}${unit}以上`, `${code}_${bounds.at(-1)}_99999`],
])

/**
 * The region must equal the one in `miningAreas` exactly; a name without a match gives a
 * dictionary with no nodes. The order of the areas there decides their numbers.
 */
const areasOf = (code: string, region: string) =>
  dictionary(`${region}矿区`, code, miningAreas.filter(one => one.region === region).map(one => one.name))

/**
 * Puts three dictionaries under one product, so a size of 块煤 is found by the path "kuaimei",
 * "kuaimei_kx", "dk".
 */
const productTree = (name: string, code: string, sizes: Value[], coals: readonly string[], ways: readonly string[]) => dictionary(name, code, [
  dictionary('块型', `${code}_kx`, sizes),
  dictionary('煤种', `${code}_mz`, [...coals]),
  dictionary('生产工艺', `${code}_scgy`, [...ways]),
])

/**
 * Kept as a constant because the regions are used twice: at the top level of `trade`, where `find`
 * can reach them by their own codes, and as the branches of "kq".
 */
const regions = [areasOf('kq_mm', '内蒙'), areasOf('kq_sm', '陕西'), areasOf('kq_sx', '山西'), areasOf('kq_xj', '新疆')]

/** The terms of the coal trade, such as sizes and classes of heat. Forms and filters offer them as choices. */
const trade = [
  ...regions,
  dictionary('矿区', 'kq', regions),
  productTree('块煤', 'kuaimei', withCodes(lumpSizes, lumpCodes), householdCoals, processes),
  productTree('籽煤', 'zimei', withCodes(seedSizes, seedCodes), householdCoals, processes),
  productTree('粉煤', 'fenmei', [...powderSizes], steamCoals, processes),
  dictionary('焦煤', 'jiaomei', [dictionary('煤种', 'jm_mz', [...cokingCoals]), dictionary('生产工艺', 'jm_scgy', [...cokingProcesses])]),
  dictionary('块煤块型', 'km', withCodes(lumpSizes, lumpCodes)),
  dictionary('籽煤块型', 'zm', withCodes(seedSizes, seedCodes)),
  dictionary('标准化块型', 'jykx', [...withCodes(lumpSizes, lumpCodes), ...withCodes(seedSizes, seedCodes), ...powderSizes]),
  dictionary('煤种', 'jymz', [...householdCoals, ...steamCoals, ...cokingCoals]),
  dictionary('质量等级', 'mzdj', qualityGrades),
  dictionary('质量级别', 'grade', [...grades]),
  dictionary('生产工艺', 'scfs', [...new Set([...processes, ...cokingProcesses])]),
  dictionary('矸石种类', 'gangue_type', [...gangueKinds]),
  classes('热值', 'rzfw', '大卡', [4000, 4500, 5000, 5500, 6000]),
  classes('硫分', 'qlf', '%', [0.3, 0.5, 0.8, 1.2]),
  classes('挥发分', 'hff', '%', [20, 28, 32, 36]),
  classes('全水分', 'qsf', '%', [8, 12, 16, 20]),
  classes('灰分', 'hf', '%', [6, 10, 15, 25]),
  dictionary('生产状态', 'sczt', ['正常生产', '倒采面', '检修', '暂时停产', '长期停产', '开采完毕', '暂不对外销售']),
  dictionary('开采方式', 'kcfs', ['井工开采', '露天开采']),
  dictionary('主要经营', 'zyjy', ['块煤', '籽煤', '原粉煤', '焦煤', '煤泥']),
  dictionary('煤厂类型', 'mclx', ['煤厂', '园区煤厂']),
  dictionary('认证等级', 'rzdj', ['A级', 'AA级', 'AAA级']),
  dictionary('允许货损', 'allowable_loss', ['0', '100', '150', '200', '其他']),
  dictionary('装卸排队', 'load_unload', ['秒装秒卸', '半天左右装走', '一天', '一天以上', '其他']),
  dictionary('结算方式', 'settlement_type', ['转账打卡', '现金支付', '平台结算']),
  dictionary('结算时间', 'settlement_time', ['24小时以内', '72小时以内']),
]

/** Labels of posts and videos, and places of the coal trade. */
const base = [
  dictionary('找煤标签', 'zm', ['供煤', '求煤', '找车', '供车', '场地租赁', '招聘英才', '托盘', '工程机械']),
  dictionary('看煤视频类型', 'kmsplx', ['煤矿实拍', '装车现场', '试烧', '行情解读', '安全生产']),
  dictionary('国内港口', 'shwgj', ['秦皇岛港', '曹妃甸港', '黄骅港', '京唐港', '天津港', '日照港', '广州港']),
  dictionary('国家到岸价', 'gjdaj', ['印度尼西亚', '俄罗斯', '澳大利亚', '蒙古', '南非', '哥伦比亚']),
]

/**
 * Doesn't descend into nodes. An unknown code gives an empty list. The code "zm" occurs in both
 * `trade` and `base` with different meanings, so the two lists can't be merged.
 */
const find = (list: Dictionary[], code: unknown) => list.filter(one => one.dictionary_code === code)

post('/tradeDictionary/get_one_tradeDictionary', visitor(({ body }) => answer(find(trade, body.dictionary_code))))
post('/baseDictionary/get_one_baseDictionary', visitor(({ body }) => answer(find(base, body.dictionary_code))))

/** One entry for each code, in their order: the app reads them by position. */
post('/tradeDictionary/get_dictionary_condition', visitor(({ body }) =>
  answer((body.dictionary_code_list ?? []).map((code: string) => find(trade, code)[0] ?? dictionary(code, code, [])))))

/** The code of the class that a value falls into: 5200 kcal is "rzfw_5000_5500". */
export function classOf(code: 'rzfw' | 'qlf' | 'hff' | 'qsf' | 'hf', value: number): string | undefined {
  // The third part of a class's code is its upper bound, which works because the five codes
  // contain no underscore. The classes are in rising order, so the first bound above the value
  // wins: 5200 passes 4000, 4500 and 5000 and stops at 5500. A value equal to a bound belongs to
  // the next class, and one of 99999 or more has no class.
  return find(trade, code)[0]!.nodes.find(({ dictionary_code }) => value < Number(dictionary_code.split('_')[2]))?.dictionary_code
}

/**
 * The value must be below 99999, since without a class there is no entry to take the name from and
 * this throws.
 */
export const classNameOf = (code: 'rzfw', value: number) =>
  find(trade, code)[0]!.nodes.find(one => one.dictionary_code === classOf(code, value))!.dictionary_name

/** Blending of coal: the cheapest blend that meets a demand. */
import type { LinearConstraintRequest, LinearConstraintResult, QuotaBlendingRequest, QuotaBlendingResult } from '@/api/records/blending'
import { sum, toCents } from '../../money'
import { answer, post, refuse } from '../../portal'
import { blend, costOf, findObstacle, findUnmet, meanWhereKnown, valuesOf } from './blend'
import type { Coal, Demand } from './blend'
import { fullShare, meanOf } from './shares'

const readNumber = (value: unknown): number | undefined =>
  value === undefined || value === null || value === '' || !Number.isFinite(Number(value)) ? undefined : Number(value)

const preferenceKinds = [
  { field: 'moisture_content', quota: 'mt', label: '水分', is: 'most' },
  { field: 'ash_content', quota: 'aar', label: '灰分', is: 'most' },
  { field: 'volatile_content', quota: 'vart', label: '挥发分', is: 'least' },
  { field: 'fixed_carbon', quota: 'fcad', label: '固定碳', is: 'least' },
] as const

const percent = (share: number) => `${share / 100}%`

const tonsOf = (all: number, share: number) => Math.round(all * share / 100) / 100

function answerDemand({ requirements, coal_sources }: LinearConstraintRequest) {
  const heat = readNumber(requirements?.heat_value)
  const sulfur = readNumber(requirements?.sulfur_content)
  if (heat === undefined || sulfur === undefined)
    return refuse('请填写需求的热值和硫分')
  const coals = coal_sources.map(({ name, heat_value, sulfur_content, price, inventory, ...more }): Coal => ({
    name,
    heat: readNumber(heat_value) ?? Number.NaN,
    sulfur: readNumber(sulfur_content) ?? Number.NaN,
    price: readNumber(price) ?? Number.NaN,
    stock: readNumber(inventory),
    more: Object.fromEntries(preferenceKinds.map(({ field }) => [field, readNumber(more[field])])),
  }))
  const unknown = coals.find(({ heat, sulfur, price }) => Number.isNaN(heat + sulfur + price))
  if (unknown)
    return refuse(`煤源“${unknown.name}”的热值、硫分或单价不完整`)
  if (coals.length < 2 || coals.length > 5)
    return refuse('请选择2到5个煤源')

  const most = readNumber(requirements.max_sulfur_content)
  const contract = readNumber(requirements.contract_price)
  const demand: Demand = {
    heat,
    tolerance: readNumber(requirements.heat_value_tolerance) ?? 50,
    maxSulfur: most ?? sulfur,
    tons: readNumber(requirements.demand_quantity),
    preferences: preferenceKinds.flatMap(({ field, label, is }) => {
      const value = readNumber(requirements[field])
      return value === undefined ? [] : [{ field, label, value, is }]
    }),
  }
  const has_tolerance = most !== undefined
  const shares = blend(coals, demand)
  if (!shares) {
    return answer({
      resultData: { title: '没有符合需求的配比', msg: findObstacle(coals, demand), has_result: false, has_tolerance, unit_price_over_contract: false },
      coalType: [],
    } satisfies LinearConstraintResult)
  }

  const price = meanOf(coals.map(costOf), shares)
  const mean = (field: string) => meanWhereKnown(valuesOf(coals, field), shares)
  const over = contract === undefined ? 0 : toCents(price - contract)
  const conclusion = over > 0
    ? `这是达标配比中成本最低的，仍比合同单价高${over}元/吨。${has_tolerance ? '' : '如果可以接受更高的硫分，成本可能更低。'}`
    : over < 0 ? `这是达标配比中成本最低的，比合同单价低${-over}元/吨。` : '这是达标配比中成本最低的。'
  return answer({
    resultData: {
      price,
      calorificValue: meanOf(coals.map(coal => coal.heat), shares, 0),
      st_ar: meanOf(coals.map(coal => coal.sulfur), shares),
      fcad: mean('fixed_carbon'),
      aar: mean('ash_content'),
      vart: mean('volatile_content'),
      mt: mean('moisture_content'),
      title: over > 0 ? '成本价高于合同单价' : '配煤成功',
      msg: conclusion + findUnmet(coals, shares, demand.preferences).join(''),
      has_result: over <= 0,
      has_tolerance,
      unit_price_over_contract: over > 0,
    },
    coalType: coals.flatMap(({ name }, coal) => shares[coal]
      ? [{ coalName: name, uniqueKey: coal_sources[coal]!.uniqueKey, percentage: percent(shares[coal]), ...(demand.tons && { weight: tonsOf(demand.tons, shares[coal]) }) }]
      : []),
  } satisfies LinearConstraintResult)
}

/** The older kind of request. Its response has no field for an explanation, so an impossible demand is refused. */
function answerQuota({ resultQuota, sourceQuota }: QuotaBlendingRequest) {
  const tons = readNumber(resultQuota.usage)
  const heat = readNumber(resultQuota.coal)
  const sulfur = readNumber(resultQuota.sulfur)
  if (!tons || !heat || sulfur === undefined)
    return refuse('请填写总调用量、热值和硫分')
  const coals = sourceQuota.map((row): Coal => ({
    name: row.coalName,
    heat: readNumber(row.qnet_ar) ?? Number.NaN,
    sulfur: readNumber(row.st_ar) ?? Number.NaN,
    price: readNumber(row.price) ?? Number.NaN,
    freight: readNumber(row.transporPrice),
    stock: readNumber(row.inventory),
    more: Object.fromEntries([...preferenceKinds.map(({ quota }) => quota), 'crc'].map(field => [field, readNumber(row[field])])),
  }))
  const unknown = coals.find(({ heat, sulfur, price }) => Number.isNaN(heat + sulfur + price))
  if (unknown || coals.length < 2)
    return refuse(unknown ? `${unknown.name}的热值、硫分或价格不完整` : '请至少填写两个煤源')
  const demand: Demand = {
    heat,
    tolerance: 50,
    maxSulfur: sulfur,
    tons,
    preferences: preferenceKinds.flatMap(({ quota, label, is }) => {
      const value = readNumber(resultQuota[quota])
      return value === undefined ? [] : [{ field: quota, label, value, is }]
    }),
  }
  const shares = blend(coals, demand)
  if (!shares)
    return refuse(findObstacle(coals, demand))
  const mean = (field: string) => meanWhereKnown(valuesOf(coals, field), shares) ?? ''
  const fundsOf = (priceOf: (coal: Coal) => number) => sum(coals.map((coal, place) => [priceOf(coal), shares[place]!] as const), ([price, share]) => toCents(price, tons, share / fullShare))
  return answer({
    resultData: {
      price: meanOf(coals.map(costOf), shares),
      calorificValue: meanOf(coals.map(coal => coal.heat), shares, 0),
      st_ar: meanOf(coals.map(coal => coal.sulfur), shares),
      mt: mean('mt'),
      aar: mean('aar'),
      vart: mean('vart'),
      fcad: mean('fcad'),
      crc: mean('crc'),
      have_freight: coals.some(({ freight }, coal) => freight && shares[coal]),
      coal_funds: fundsOf(coal => coal.price),
      freight_funds: fundsOf(coal => coal.freight ?? 0),
    },
    coalType: coals.flatMap(({ name }, coal) => shares[coal]
      ? [{ coal: coal + 1, coalName: name, proportion: shares[coal] / fullShare, weight: tonsOf(tons, shares[coal]) }]
      : []),
  } satisfies QuotaBlendingResult)
}

/** All other requests wait during the calculation, so the number of coals is limited. */
const maxCoals = 50

post('/platform_coal_factory/get_linear_constraint', ({ body }) => {
  if ((body.sourceQuota ?? body.coal_sources ?? []).length > maxCoals)
    return refuse(`最多支持${maxCoals}个煤源一起计算，请减少煤源`)
  return body.resultQuota ? answerQuota(body) : answerDemand(body)
})

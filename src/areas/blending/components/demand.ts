import type { BlendingCoalSource, BlendingDemand, Indicator, LinearConstraintRequest, LinearConstraintResult, OptionalIndicator } from '@/api/records/blending'
import type { Problem } from '@/platform/problems'
import { isMissing, numberOf } from '@/utils/numbers'
import type { BlendingDraft } from './drafts'

/** The contents of the demand form. What the user types is a string here. */
export interface DemandForm {
  demand: BlendingDemand
  /** How far the heat value of the blend may be above or below the demanded one. */
  tolerance: number
  /** The highest acceptable sulfur content. */
  sulfurMax: string
  showsMore: boolean
}

export const demandFields: { field: Indicator; label: string; short: string; maxlength: number; required?: boolean }[] = [
  { field: 'heat_value', label: '热值(kCal)', short: '热值', maxlength: 4, required: true },
  { field: 'sulfur_content', label: '硫分(%)', short: '硫分', maxlength: 4, required: true },
  { field: 'price', label: '单价(元/吨)', short: '单价', maxlength: 5, required: true },
  { field: 'moisture_content', label: '水分(%)', short: '水分', maxlength: 5 },
  { field: 'ash_content', label: '灰分(%)', short: '灰分', maxlength: 5 },
  { field: 'volatile_content', label: '挥发分(%)', short: '挥发分', maxlength: 5 },
  { field: 'fixed_carbon', label: '固定碳(%)', short: '固定碳', maxlength: 5 },
]

const optional: OptionalIndicator[] = ['moisture_content', 'ash_content', 'volatile_content', 'fixed_carbon']

const emptyDemand = (): BlendingDemand => ({
  heat_value: '',
  sulfur_content: '',
  price: '',
  totalDemand: '',
  moisture_content: '',
  ash_content: '',
  volatile_content: '',
  fixed_carbon: '',
})

export const minTolerance = 50
export const maxTolerance = 200

/** The form for a draft or for the demand of an earlier record, or an empty one. */
export function toDemandForm({ demandState, calorificStep, sulfurMax }: Partial<Pick<BlendingDraft, 'demandState' | 'calorificStep' | 'sulfurMax'>> = {}): DemandForm {
  const demand = { ...emptyDemand() }
  for (const field of Object.keys(demand) as (keyof BlendingDemand)[])
    demand[field] = String(demandState?.[field] ?? '')
  return {
    demand,
    tolerance: calorificStep || minTolerance,
    sulfurMax: sulfurMax ?? '',
    showsMore: optional.some(field => demand[field]),
  }
}

export const toDemandState = ({ demand, tolerance, sulfurMax }: DemandForm) => ({ demandState: { ...demand }, calorificStep: tolerance, sulfurMax })

export const isDemandEmpty = ({ demand, tolerance, sulfurMax }: DemandForm): boolean =>
  !Object.values(demand).some(Boolean) && !sulfurMax && tolerance === minTolerance

export function findDemandProblem({ demand, sulfurMax }: DemandForm): Problem | undefined {
  for (const { field, short } of demandFields.slice(0, 3)) {
    if (Number.isNaN(numberOf(demand[field])))
      return { message: `请输入${short}`, field: short }
    if (field === 'sulfur_content' && numberOf(demand.sulfur_content) > numberOf(sulfurMax))
      return { message: '最大可接受硫分需要大于当前硫分', field: short }
  }
}

/** Every coal needs a value for those of the indicators in `fields` that the user has demanded. */
export function findSourceProblem(sources: readonly BlendingCoalSource[], { demand }: DemandForm, fields: readonly Indicator[] = ['heat_value', 'price', 'sulfur_content']): string | undefined {
  if (sources.length < 2)
    return '请添加至少两个煤源'
  for (const source of sources) {
    const missing = fields.find(field => demand[field] && !numberOf(source[field]))
    if (missing)
      return `请输入${source.name}的${demandFields.find(({ field }) => field === missing)!.short}`
  }
}

export function toConstraintRequest({ demand, tolerance, sulfurMax }: DemandForm, sources: readonly LinearConstraintRequest['coal_sources'][number][]): LinearConstraintRequest {
  const { price, totalDemand, ...indicators } = demand
  const texts = { ...indicators, contract_price: price, demand_quantity: totalDemand, max_sulfur_content: sulfurMax }
  return {
    requirements: {
      ...Object.fromEntries(Object.entries(texts).filter(([, text]) => !isMissing(text)).map(([name, text]) => [name, Number(text)])),
      heat_value_tolerance: tolerance,
    },
    coal_sources: [...sources],
  }
}

export const hasPrice = ({ resultData }: LinearConstraintResult): boolean => Boolean(Number(resultData?.price))

import type { BlendingCoalSource, BlendingDemand, Indicator, LinearConstraintRequest, LinearConstraintResult, OptionalIndicator } from '@/api/records/blending'
import type { Problem } from '@/platform/problems'
import { isMissing, numberOf } from '@/utils/numbers'
import type { BlendingDraft } from './drafts'

/** The contents of the demand form. What the user types is a string here, and becomes a number for the back end. */
export interface DemandForm {
  demand: BlendingDemand
  /** How far the heat value of the blend may be above or below the demanded one. */
  tolerance: number
  /** The highest acceptable sulfur content. */
  sulfurMax: string
  showsMore: boolean
}

export const demandFields: { member: Indicator; label: string; short: string; maxlength: number; required?: boolean }[] = [
  { member: 'heat_value', label: '热值(kCal)', short: '热值', maxlength: 4, required: true },
  { member: 'sulfur_content', label: '硫分(%)', short: '硫分', maxlength: 4, required: true },
  { member: 'price', label: '单价(元/吨)', short: '单价', maxlength: 5, required: true },
  { member: 'moisture_content', label: '水分(%)', short: '水分', maxlength: 5 },
  { member: 'ash_content', label: '灰分(%)', short: '灰分', maxlength: 5 },
  { member: 'volatile_content', label: '挥发分(%)', short: '挥发分', maxlength: 5 },
  { member: 'fixed_carbon', label: '固定碳(%)', short: '固定碳', maxlength: 5 },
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
  for (const member of Object.keys(demand) as (keyof BlendingDemand)[])
    demand[member] = String(demandState?.[member] ?? '')
  return {
    demand,
    tolerance: calorificStep || minTolerance,
    sulfurMax: sulfurMax ?? '',
    showsMore: optional.some(member => demand[member]),
  }
}

export const toDemandState = ({ demand, tolerance, sulfurMax }: DemandForm) => ({ demandState: { ...demand }, calorificStep: tolerance, sulfurMax })

export const isDemandEmpty = ({ demand, tolerance, sulfurMax }: DemandForm): boolean =>
  !Object.values(demand).some(Boolean) && !sulfurMax && tolerance === minTolerance

export function findDemandProblem({ demand, sulfurMax }: DemandForm): Problem | undefined {
  for (const { member, short } of demandFields.slice(0, 3)) {
    if (Number.isNaN(numberOf(demand[member])))
      return { message: `请输入${short}`, field: short }
    if (member === 'sulfur_content' && numberOf(demand.sulfur_content) > numberOf(sulfurMax))
      return { message: '最大可接受硫分需要大于当前硫分', field: short }
  }
}

/** Every coal needs a value for those of the indicators in `members` that the user has demanded. */
export function findSourceProblem(sources: readonly BlendingCoalSource[], { demand }: DemandForm, members: readonly Indicator[] = ['heat_value', 'price', 'sulfur_content']): string | undefined {
  if (sources.length < 2)
    return '请添加至少两个煤源'
  for (const source of sources) {
    const missing = members.find(member => demand[member] && !numberOf(source[member]))
    if (missing)
      return `请输入${source.name}的${demandFields.find(({ member }) => member === missing)!.short}`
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

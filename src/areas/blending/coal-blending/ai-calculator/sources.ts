import type { BlendingDemand, Indicator } from '@/api/records/blending'
import type { Problem } from '@/platform/problems'
import { isMissing, numberOf } from '@/utils/numbers'

/** A coal that was typed in here. Fields without a value are absent. */
export type CalculatorCoalSource = { id: number; name: string; inventory?: number } & Partial<Record<Indicator, number>>

export type SourceForm = Record<Indicator | 'name' | 'inventory', string>

export const shortList = [
  { field: 'heat_value', label: '热值' },
  { field: 'price', label: '单价' },
  { field: 'sulfur_content', label: '硫分' },
] as const

export const fullList = [
  ...shortList,
  { field: 'moisture_content', label: '水分' },
  { field: 'ash_content', label: '灰分' },
  { field: 'volatile_content', label: '挥发分' },
  { field: 'fixed_carbon', label: '固定碳' },
] as const

export type IndicatorField = typeof fullList[number]

export const toSourceForm = (source?: CalculatorCoalSource): SourceForm => {
  const textOf = (value?: number) => value === undefined ? '' : String(value)
  return {
    name: source?.name ?? '',
    inventory: textOf(source?.inventory),
    ...Object.fromEntries(fullList.map(({ field }) => [field, textOf(source?.[field])])) as Record<Indicator, string>,
  }
}

export function findSourceFormProblem(form: SourceForm, fields: readonly IndicatorField[], demand: BlendingDemand): Problem | undefined {
  if (!form.name.trim())
    return { message: '请输入煤源名称', field: '煤源名称' }
  const missing = fields.find(({ field }) => demand[field] && !numberOf(form[field]))
  return missing && { message: `请输入${missing.label}`, field: missing.label }
}

export function readSourceForm(form: SourceForm, id: number, hasStock: boolean): CalculatorCoalSource {
  const numbers = [...fullList.map(({ field }) => field), ...hasStock ? ['inventory'] as const : []]
    .map(field => [field, numberOf(form[field])] as const)
    .filter(([, number]) => !Number.isNaN(number))
  return { id, name: form.name.trim(), ...Object.fromEntries(numbers) }
}

/** Checks the stocks only if every coal has one. */
export function findStockProblem(sources: readonly CalculatorCoalSource[], totalDemand: string): string | undefined {
  const total = sources.reduce((sum, { inventory }) => sum + (inventory ?? Number.NaN), 0)
  if (!(total > 0))
    return undefined
  if (isMissing(totalDemand))
    return '先填需求量，系统好分配库存哦～'
  if (total < Number(totalDemand))
    return '您要的量超库存啦，调整需求量或补库存才能顺利采购哦～'
}

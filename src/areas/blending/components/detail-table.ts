import type { BlendingCoalSource, Indicator, IndicatorValue, LinearConstraintResult } from '@/api/records/blending'
import type { Id } from '@/api/types'

/** A row of the table: one coal of the blend. It is saved with the blend. */
export interface BlendRow extends Record<Indicator | 'name' | 'ratio', string> {
  id: Id
  weight?: string
}

export const detailColumns = [
  { key: 'name', header: '煤源名称', width: 268, always: true },
  { key: 'ratio', header: '比例', width: 120, always: true },
  { key: 'price', header: '单价', width: 140, always: true },
  { key: 'heat_value', header: '热值', width: 180, always: true },
  { key: 'sulfur_content', header: '硫分', width: 150, always: true },
  { key: 'fixed_carbon', header: '固定碳', width: 150 },
  { key: 'ash_content', header: '灰分', width: 150 },
  { key: 'volatile_content', header: '挥发', width: 150 },
  { key: 'moisture_content', header: '全水分', width: 150 },
] as const

const withUnit = (value: IndicatorValue | undefined, unit: string) => String(value ?? '') && `${value}${unit}`

const indicatorTexts = (source: Partial<BlendingCoalSource> = {}): Record<Indicator, string> => ({
  price: String(source.price ?? '') && `¥${source.price}`,
  heat_value: withUnit(source.heat_value, 'kCal/kg'),
  sulfur_content: withUnit(source.sulfur_content, '%'),
  fixed_carbon: withUnit(source.fixed_carbon, '%'),
  ash_content: withUnit(source.ash_content, '%'),
  volatile_content: withUnit(source.volatile_content, '%'),
  moisture_content: withUnit(source.moisture_content, '%'),
})

/** The response may contain only the names of the coals. Then the first coal with that name is used. */
export const resultRows = (coals: LinearConstraintResult['coalType'], sources: readonly BlendingCoalSource[]): BlendRow[] => (coals ?? []).map(({ coalName, uniqueKey, percentage, weight }, index) => {
  const source = sources.find(one => uniqueKey && one.uniqueKey === uniqueKey) ?? sources.find(({ name }) => name === coalName)
  return {
    id: source?.id || coalName || index,
    name: coalName || source?.name || '',
    ratio: String(percentage ?? ''),
    weight: withUnit(weight, '吨'),
    ...indicatorTexts(source),
  }
})

export const ownRows = (sources: readonly BlendingCoalSource[]): BlendRow[] => sources.map(source => ({
  id: source.id,
  name: source.name,
  ratio: withUnit(source.ratio, '%'),
  ...indicatorTexts(source),
}))

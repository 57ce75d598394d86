import type { BlendingCoalSource, Indicator, IndicatorValue } from '@/api/records/blending'
import { maxSources, mergeSources, sourceKey } from '../../components/sources'
import { numberOf } from '@/utils/numbers'

/** A coal with the share that the user entered. The share and the indicators are strings. */
export type SharedSource = Pick<BlendingCoalSource, 'id' | 'name' | 'inputType' | 'updateTime'> & Record<Indicator | 'ratio', string>

const indicators = ['price', 'heat_value', 'sulfur_content', 'fixed_carbon', 'ash_content', 'volatile_content', 'moisture_content'] as const

/** Treats the number 0 as missing. */
const textOf = (value: IndicatorValue | undefined) => value ? String(value) : ''

const toShared = (source: BlendingCoalSource): SharedSource => ({
  id: source.id || '',
  name: source.name || '',
  inputType: source.inputType ?? '',
  updateTime: source.update_time || source.updateTime || source.create_time || '',
  ratio: textOf(source.ratio),
  ...Object.fromEntries(indicators.map(field => [field, textOf(source[field])])) as Record<Indicator, string>,
})

/** The coal with its new values and the user's share. */
export const correctShared = ({ ratio }: SharedSource, now: BlendingCoalSource): SharedSource => ({ ...toShared(now), ratio })

/** Removes duplicates, keeping the first one and its share, and limits the list to the number of coals that a blend can have. */
export function normalizeHaveSources(sources: readonly BlendingCoalSource[]): SharedSource[] {
  const seen = new Set<string>()
  return sources.filter(source => !seen.has(sourceKey(source)) && seen.add(sourceKey(source))).slice(0, maxSources).map(toShared)
}

/** Adds the chosen coals. Those that are already in the list keep their place and share but get their new values. */
export function addSources(listed: readonly SharedSource[], chosen: readonly BlendingCoalSource[]): SharedSource[] {
  const shares = new Map(listed.map(source => [sourceKey(source), source.ratio]))
  return normalizeHaveSources(mergeSources<BlendingCoalSource>(listed, chosen).map(source => ({ ...source, ratio: shares.get(sourceKey(source)) })))
}

export const countSources = (...lists: (readonly BlendingCoalSource[])[]): number => new Set(lists.flat().map(sourceKey)).size

/** The reason why the coals can't be blended with these shares, if there is one. */
export function findShareProblem(sources: readonly SharedSource[]): string | undefined {
  if (sources.length < 2)
    return '请添加至少两个煤源'
  if (!sources.every(({ ratio }) => Number(ratio) > 0))
    return '比例不能为空且不能为0'
  if (sources.reduce((sum, { ratio }) => sum + Number(ratio), 0) !== 100)
    return '比例合计需为100%'
}

/**
 * The mean of each indicator, weighted by the shares. Keep the order of the operations: another order would round some values
 * differently, and the same coals would get other values than in earlier records.
 */
export function blendByRatios(sources: readonly SharedSource[]): Record<Indicator, string> {
  const mean = (field: Indicator) => sources.reduce((sum, source) => sum + (numberOf(source[field]) || 0) * (Number(source.ratio) / 100), 0)
  return Object.fromEntries(indicators.map(field => [field, String(Number(mean(field).toFixed(2)))])) as Record<Indicator, string>
}

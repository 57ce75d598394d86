import type { BlendingCoalSource, Indicator, IndicatorValue } from '@/api/records/blending'
import { maxSources, mergeSources, sourceKey } from '../../components/sources'
import { numberOf } from '@/utils/numbers'

/** A coal with the user's share; every value is a text. */
export type SharedSource = Pick<BlendingCoalSource, 'id' | 'name' | 'inputType' | 'updateTime'> & Record<Indicator | 'ratio', string>

const indicators = ['price', 'heat_value', 'sulfur_content', 'fixed_carbon', 'ash_content', 'volatile_content', 'moisture_content'] as const

/** 0 is no value here. */
const textOf = (value: IndicatorValue | undefined) => value ? String(value) : ''

const toShared = (source: BlendingCoalSource): SharedSource => ({
  id: source.id || '',
  name: source.name || '',
  inputType: source.inputType ?? '',
  updateTime: source.update_time || source.updateTime || source.create_time || '',
  ratio: textOf(source.ratio),
  ...Object.fromEntries(indicators.map(member => [member, textOf(source[member])])) as Record<Indicator, string>,
})

/** The coal's new values, with the user's share. */
export const correctShared = ({ ratio }: SharedSource, now: BlendingCoalSource): SharedSource => ({ ...toShared(now), ratio })

/** Each coal once, the first one with its share, and no more than a blend takes. */
export function normalizeHaveSources(sources: readonly BlendingCoalSource[]): SharedSource[] {
  const seen = new Set<string>()
  return sources.filter(source => !seen.has(sourceKey(source)) && seen.add(sourceKey(source))).slice(0, maxSources).map(toShared)
}

/** What is listed keeps its place and share; its values may have been corrected meanwhile. */
export function addSources(listed: readonly SharedSource[], chosen: readonly BlendingCoalSource[]): SharedSource[] {
  const shares = new Map(listed.map(source => [sourceKey(source), source.ratio]))
  return normalizeHaveSources(mergeSources<BlendingCoalSource>(listed, chosen).map(source => ({ ...source, ratio: shares.get(sourceKey(source)) })))
}

export const countSources = (...lists: (readonly BlendingCoalSource[])[]): number => new Set(lists.flat().map(sourceKey)).size

/** Tells what keeps the shares from being blended. */
export function findShareProblem(sources: readonly SharedSource[]): string | undefined {
  if (sources.length < 2)
    return '请添加至少两个煤源'
  if (!sources.every(({ ratio }) => Number(ratio) > 0))
    return '比例不能为空且不能为0'
  if (sources.reduce((sum, { ratio }) => sum + Number(ratio), 0) !== 100)
    return '比例合计需为100%'
}

/** The mean of each indicator by the shares. The back end's own reckoning rounds like this too, so the order of the steps counts. */
export function blendByRatios(sources: readonly SharedSource[]): Record<Indicator, string> {
  const mean = (member: Indicator) => sources.reduce((sum, source) => sum + (numberOf(source[member]) || 0) * (Number(source.ratio) / 100), 0)
  return Object.fromEntries(indicators.map(member => [member, String(Number(mean(member).toFixed(2)))])) as Record<Indicator, string>
}

import { findShares, fullShare, meanOf } from './shares'
import type { Limit } from './shares'

export interface Coal {
  name: string
  heat: number
  sulfur: number
  price: number
  freight?: number
  /** Tons in stock; without a number there is enough. */
  stock?: number
  /** Figures that aren't known for every coal, such as moisture and ash. */
  more: Record<string, number | undefined>
}

export interface Preference {
  /** The name of a field in `more`. */
  field: string
  label: string
  value: number
  is: 'most' | 'least'
}

export interface Demand {
  heat: number
  /** How far the blend's heat may differ from `heat`. */
  tolerance: number
  maxSulfur: number
  tons?: number
  /** The blend meets these as far as possible, beginning with the first. */
  preferences: Preference[]
}

export const valuesOf = (coals: Coal[], field: string) => coals.map(coal => coal.more[field])

/** The mean of the coals in the blend; undefined when one of them has no value. */
export function meanWhereKnown(values: (number | undefined)[], shares: number[]): number | undefined {
  return shares.some((share, coal) => share && values[coal] === undefined) ? undefined : meanOf(values.map(value => value ?? 0), shares)
}

const mostOf = (coals: Coal[], tons?: number) =>
  coals.map(({ stock }) => tons && stock !== undefined ? Math.min(fullShare, Math.floor(stock * fullShare / tons)) : fullShare)

export const costOf = ({ price, freight = 0 }: Coal) => price + freight

const heatLimit = (coals: Coal[], { heat, tolerance }: Demand): Limit => ({ values: coals.map(coal => coal.heat), min: heat - tolerance, max: heat + tolerance })

export function blend(coals: Coal[], demand: Demand): number[] | undefined {
  const most = mostOf(coals, demand.tons)
  const find = (limits: Limit[]) => findShares(coals.map(costOf), limits, most)
  let limits = [heatLimit(coals, demand), { values: coals.map(coal => coal.sulfur), max: demand.maxSulfur }]
  let shares = find(limits)
  for (const { field, value, is } of shares ? demand.preferences : []) {
    const values = valuesOf(coals, field).filter(value => value !== undefined)
    const stricter = [...limits, { values, [is === 'most' ? 'max' : 'min']: value }]
    const found = values.length === coals.length ? find(stricter) : undefined
    if (found)
      [shares, limits] = [found, stricter]
  }
  return shares
}

/** Why the coals can't meet the demand, usually with the closest value that they can reach. */
export function findObstacle(coals: Coal[], demand: Demand): string {
  const { heat, tolerance, maxSulfur, tons } = demand
  const most = mostOf(coals, tons)
  const heats = coals.map(coal => coal.heat)
  const sulfurs = coals.map(coal => coal.sulfur)
  const hottest = findShares(heats.map(value => -value), [], most)
  const coolest = findShares(heats, [], most)
  if (!hottest || !coolest)
    return `煤源库存不够配出${tons}吨，请补充库存或减少需求量。`
  const mostHeat = meanOf(heats, hottest, 0, 'down')
  if (mostHeat < heat - tolerance)
    return `这些煤源的热值最高只能配到${mostHeat}kCal/kg，达不到${heat - tolerance}kCal/kg。请添加热值更高的煤源，或放宽热值要求。`
  const leastHeat = meanOf(heats, coolest, 0, 'up')
  if (leastHeat > heat + tolerance)
    return `这些煤源的热值最低也有${leastHeat}kCal/kg，超过${heat + tolerance}kCal/kg。请添加热值更低的煤源，或放宽热值要求。`
  const purest = findShares(sulfurs, [heatLimit(coals, demand)], most)
  return purest
    ? `热值达标时，硫分最低只能配到${meanOf(sulfurs, purest, 2, 'up')}%，高于可接受的${maxSulfur}%。请放宽硫分要求，或添加低硫煤源。`
    : `这些煤源配不出${heat - tolerance}至${heat + tolerance}kCal/kg的热值，请更换煤源，或放宽热值要求。`
}

/** A message for each preference that the blend doesn't meet or that can't be checked. */
export const findUnmet = (coals: Coal[], shares: number[], preferences: Preference[]) => preferences.flatMap(({ field, label, value, is }) => {
  const mean = meanWhereKnown(valuesOf(coals, field), shares)
  if (mean === undefined)
    return [`有煤源没有填写${label}，无法核对。`]
  return (is === 'most' ? mean > value : mean < value) ? [`${label}${mean}%，${is === 'most' ? '高' : '低'}于需求的${value}%。`] : []
})

/** The share of each coal in a blend, in hundredths of a percent: whole numbers, so that they add up to exactly 100%. */
import { solve } from 'yalps'
import type { Constraint } from 'yalps'

export const fullShare = 10_000

/** Smaller shares are avoided: less than one percent of a coal isn't worth the loader's work. */
const minShare = 100

/** Up to this number of coals, every combination is tried. For more coals, that would take too long. */
const fewCoals = 8

/** The bounds for the mean of one figure, such as heat or sulfur. */
export interface Limit {
  /** The figure of each coal. */
  values: readonly number[]
  min?: number
  max?: number
}

const decimals = (value: number) => String(value).split('.')[1]?.length ?? 0

/** The factor that turns values with up to four decimals into whole numbers. */
const unitsOf = (values: readonly number[]) => 10 ** Math.min(4, Math.max(...values.map(decimals)))

/**
 * The cheapest shares within the limits, or nearly the cheapest; undefined when no blend meets them. `most` is the largest
 * possible share of each coal.
 */
export function findShares(costs: readonly number[], limits: readonly Limit[], most: readonly number[] = costs.map(() => fullShare)): number[] | undefined {
  const all = costs.map((_, coal) => coal)
  const free = solveFor(all, 0, costs, limits, most)
  const coals = free && all.length > fewCoals ? all.filter(coal => free.shares[coal]) : all
  if (!free || coals.length > fewCoals)
    return free?.shares
  let best: typeof free | undefined
  for (let choice = 1; choice < 2 ** coals.length; choice++) {
    const found = solveFor(coals.filter((_, place) => choice >> place & 1), minShare, costs, limits, most)
    if (found && !(best && best.cost <= found.cost))
      best = found
  }
  return (best ?? free).shares
}

/** Each chosen coal gets a share of at least `least`. */
function solveFor(chosen: readonly number[], least: number, costs: readonly number[], limits: readonly Limit[], most: readonly number[]) {
  const constraints = new Map<string, Constraint>([['all', { equal: fullShare }]])
  const coals = new Map(chosen.map(coal => [coal, new Map([['all', 1], ['cost', costs[coal]!], [`share ${coal}`, 1]])]))
  for (const coal of chosen)
    constraints.set(`share ${coal}`, { min: least, max: most[coal] })
  for (const [place, { values, min, max }] of limits.entries()) {
    for (const [name, bound, constraint] of [['min', min, { min: 0 }], ['max', max, { max: 0 }]] as const) {
      if (bound === undefined)
        continue
      const units = unitsOf([...values, bound])
      constraints.set(`${name} ${place}`, constraint)
      coals.forEach((column, coal) => column.set(`${name} ${place}`, Math.round(values[coal]! * units) - Math.round(bound * units)))
    }
  }
  // The cost is within a thousandth of a percent of the lowest one: finding the very lowest may take longer than anybody waits.
  const { status, result, variables } = solve({ direction: 'minimize', objective: 'cost', constraints, variables: coals, integers: true }, { tolerance: 0.00001 })
  if (status !== 'optimal')
    return undefined
  const shares = costs.map(() => 0)
  variables.forEach(([coal, share]) => shares[coal] = share)
  return { cost: result, shares }
}

/** The blend's mean value with `places` decimals, calculated in whole numbers. `direction` says how to round. */
export function meanOf(values: readonly number[], shares: readonly number[], places = 2, direction: 'near' | 'up' | 'down' = 'near'): number {
  const units = unitsOf(values)
  const sum = shares.reduce((sum, share, coal) => sum + (share && share * Math.round(values[coal]! * units)), 0)
  const round = { near: Math.round, up: Math.ceil, down: Math.floor }[direction]
  return round(sum * 10 ** places / (units * fullShare)) / 10 ** places
}

/** How much of each coal a blend takes, in hundredths of a percent: whole numbers, so that 100% is exactly that. */
import { solve } from 'yalps'
import type { Constraint } from 'yalps'

export const allOfIt = 10_000

/** Less than one percent of a coal isn't worth the loader's way, unless nothing else will do. */
const minShare = 100

/** Of so many coals every choice is tried; of more, those that a blend without least shares takes. */
const fewCoals = 8

/** What the blend's mean may be at least and at most. */
export interface Limit {
  /** One for each coal. */
  values: readonly number[]
  min?: number
  max?: number
}

const decimals = (value: number) => String(value).split('.')[1]?.length ?? 0

/** The factor that makes whole numbers of all. */
const unitsOf = (values: readonly number[]) => 10 ** Math.min(4, Math.max(...values.map(decimals)))

/** Which shares cost least within the limits; none when no blend keeps them. `most` is as much as there is of each coal. */
export function findShares(costs: readonly number[], limits: readonly Limit[], most: readonly number[] = costs.map(() => allOfIt)): number[] | undefined {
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

/** Every chosen coal takes part with that much at least. */
function solveFor(chosen: readonly number[], least: number, costs: readonly number[], limits: readonly Limit[], most: readonly number[]) {
  const constraints = new Map<string, Constraint>([['all', { equal: allOfIt }]])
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
  // To a thousandth of a percent: which last hundredth costs least may take longer to find than anybody waits.
  const { status, result, variables } = solve({ direction: 'minimize', objective: 'cost', constraints, variables: coals, integers: true }, { tolerance: 0.00001 })
  if (status !== 'optimal')
    return undefined
  const shares = costs.map(() => 0)
  variables.forEach(([coal, share]) => shares[coal] = share)
  return { cost: result, shares }
}

/** The blend's value with so many decimals, reckoned in whole numbers; `direction` "up" and "down" round to one side. */
export function meanOf(values: readonly number[], shares: readonly number[], places = 2, direction: 'near' | 'up' | 'down' = 'near'): number {
  const units = unitsOf(values)
  const sum = shares.reduce((sum, share, coal) => sum + (share && share * Math.round(values[coal]! * units)), 0)
  const round = { near: Math.round, up: Math.ceil, down: Math.floor }[direction]
  return round(sum * 10 ** places / (units * allOfIt)) / 10 ** places
}

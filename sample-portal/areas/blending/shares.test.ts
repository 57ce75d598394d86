/*
 * Tests the search for the cheapest blend and the calculation of means. For three coals, the
 * solver's cost is compared with that of a separate exhaustive search, which works in the same
 * whole-number units so that the two can be compared exactly. Larger sets have no such reference,
 * so only properties of their results are checked.
 */
import { expect, it } from 'vitest'
import { Random } from '../../random'
import { findShares, fullShare, meanOf } from './shares'

/**
 * What the cheapest blend of three coals costs, calculated in another way: for every share of the first coal, the limits leave
 * ranges of shares for the second, and one end of a range is the cheapest.
 */
function cheapestOfAll(costs: number[], heats: number[], sulfurs: number[]): number {
  // The third coal takes what the first two leave. Sums stay multiplied by fullShare, so the
  // bounds below are multiplied by it too.
  const sum = (values: number[], a: number, b: number) => a * values[0]! + b * values[1]! + (fullShare - a - b) * values[2]!
  const hundredths = sulfurs.map(sulfur => Math.round(sulfur * 100))
  // Each function tells how far a blend is within one limit; a negative result breaks it.
  const room = [
    (a: number, b: number) => sum(heats, a, b) - 4950 * fullShare,
    (a: number, b: number) => 5050 * fullShare - sum(heats, a, b),
    (a: number, b: number) => 80 * fullShare - sum(hundredths, a, b),
  ]
  let least = Infinity
  // Goes 0, 100, 101 and so on, because a share is either nothing or at least one percent.
  for (let a = 0; a <= fullShare; a += a ? 1 : 100) {
    const rest = fullShare - a
    // The second coal is absent, shares the rest with the third, or takes all of it. An end of -1
    // makes the range empty when that rest would be under one percent.
    for (let [from, to] of [[0, 0], [100, rest - 100], [rest, rest && rest < 100 ? -1 : rest]] as [number, number][]) {
      for (const left of room) {
        // Room changes evenly with the second share, so one step gives the slope. With -250 at
        // zero and a slope of 100, the share must be at least 3.
        const slope = left(a, 1) - left(a, 0)
        if (slope > 0)
          from = Math.max(from, Math.ceil(-left(a, 0) / slope))
        else if (slope < 0)
          to = Math.min(to, Math.floor(left(a, 0) / -slope))
        else if (left(a, 0) < 0)
          to = -1
      }
      // The third share must also be zero or at least 100, which the range for an absent second
      // coal doesn't ensure.
      if (from <= to && (rest - from === 0 || rest - from >= 100))
        least = Math.min(least, sum(costs, a, from), sum(costs, a, to))
    }
  }
  return least
}

it('finds the cheapest of all blends that meet the demand, or knows that there is none', () => {
  const found = Array.from({ length: 30 }, (_, number) => {
    const random = new Random(`blend ${number}`)
    const three = (from: number, to: number, decimals = 0) => Array.from({ length: 3 }, () => random.number(from, to, decimals))
    const [costs, heats, sulfurs] = [three(300, 900), three(3800, 6500), three(0.2, 1.4, 2)] as const
    const shares = findShares(costs, [{ values: heats, min: 4950, max: 5050 }, { values: sulfurs, max: 0.8 }])
    // No blend counts as Infinity, which is also what the exhaustive search returns then.
    const cost = shares?.reduce((sum, share, coal) => sum + share * costs[coal]!, 0) ?? Infinity
    expect(cost, `blend ${number}`).toBe(cheapestOfAll(costs, heats, sulfurs))
    expect(shares?.reduce((sum, share) => sum + share) ?? fullShare).toBe(fullShare)
    return Boolean(shares)
  })
  // Both outcomes must occur among the 30 blends, or one half of the claim would go untested.
  expect(new Set(found).size).toBe(2)
})

it('takes no more of a coal than there is', () => {
  expect(findShares([500, 600], [], [3333, fullShare])).toEqual([3333, 6667])
  // The two coals reach only 3000 + 6000 = 9000 of the 10000 hundredths.
  expect(findShares([500, 600], [], [3000, 6000])).toBeUndefined()
})

it('blends many coals without trying every choice of them', () => {
  const random = new Random('many coals')
  const many = (from: number, to: number, decimals = 0) => Array.from({ length: 30 }, () => random.number(from, to, decimals))
  const [costs, heats, sulfurs] = [many(300, 900), many(3800, 6500), many(0.2, 1.4, 2)] as const
  const limits = [{ values: heats, min: 4950, max: 5050 }, { values: sulfurs, max: 0.8 }]
  expect(findShares(costs, limits)!.filter(Boolean).length).toBeLessThanOrEqual(3)
  // With at most 500 of each, no fewer than 20 coals are needed. That is too many for trying
  // combinations, so the first solution is returned, without a minimum share.
  const scarce = findShares(costs, limits, costs.map(() => 500))!
  expect(scarce.reduce((sum, share) => sum + share)).toBe(fullShare)
  expect(meanOf(sulfurs, scarce)).toBeLessThanOrEqual(0.8)
})

it('finds a blend although fractional shares would be cheaper than whole ones', () => {
  const coals = Array.from({ length: 10 }, (_, i) => ({ heat: 4500 + i * 137 % 1500, sulfur: (3 + i * 7 % 11) / 10, price: 400 + i * 31 % 300 }))
  const limits = [{ values: coals.map(({ heat }) => heat), min: 4950, max: 5050 }, { values: coals.map(({ sulfur }) => sulfur), max: 0.8 }]
  // Five coals are few enough to try every combination at once; ten go through the preliminary
  // solution first.
  for (const count of [5, 10])
    expect(findShares(coals.slice(0, count).map(({ price }) => price), limits.map(limit => ({ ...limit, values: limit.values.slice(0, count) }))), `${count} coals`).toBeDefined()
})

it('calculates means exactly to the hundredth', () => {
  // The mean is exactly 0.505, and the half must round up.
  expect(meanOf([0.5, 0.51], [5000, 5000])).toBe(0.51)
  expect(meanOf([0.86, 0.87], [9900, 100], 2, 'up')).toBe(0.87)
  expect(meanOf([4949, 4951], [5000, 5000], 0, 'down')).toBe(4950)
})

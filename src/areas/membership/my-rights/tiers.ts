/** A membership tier, which depends on the points of a year. */
interface MemberTier {
  name: string
  /** Points needed for the tier. */
  threshold: number
  /** Number of stars. */
  rate: number
  primary: string
  secondary: string
  /** The labels under the progress bar, from left to right. */
  labels: string[]
  /** The points at these labels. */
  bounds: number[]
}

/** Name, points and colours of each tier, the highest first. */
const colours = [
  ['至尊钻石卡', 3500, '#C8E3FF', '#9CB4CD'],
  ['钻石卡', 3000, '#4341A4', '#6765C7'],
  ['白金卡', 2500, '#0C62BC', '#398BE0'],
  ['黄金卡', 2000, '#894924', '#B5744F'],
  ['铂金卡', 1500, '#587EAE', '#587EAE'],
  ['银尊卡', 1000, '#5B5B62', '#797983'],
  ['精英卡', 500, '#D81F06', '#BE5547'],
] as const

/** Each bar goes from 500 points below the tier to the tier above, if there is one. */
const memberTiers: readonly MemberTier[] = colours.map(([name, threshold, primary, secondary], i) => {
  const above = colours[i - 1]
  const from = threshold - 500
  return {
    name,
    threshold,
    rate: colours.length - i,
    primary,
    secondary,
    labels: [String(from), `${name}${threshold}`, ...above ? [`${above[0]}${above[1]}`] : []],
    bounds: [from, threshold, ...above ? [above[1]] : []],
  }
})

/** The points of the lowest tier. With fewer, a customer has no tier. */
const lowest = 500

export interface TierProgress {
  tier: MemberTier
  hasTier: boolean
  labels: string[]
  /** How far the bar is filled, from 0 to 100. */
  percentage: number
}

/** `tier` is the one that the back end names, or else the one for the points. With too few points, `hasTier` is false. */
export function readTierProgress(points: number, tierCode = ''): TierProgress {
  const tier = memberTiers.find(({ name }) => name === tierCode)
    ?? memberTiers.find(({ threshold }) => points >= threshold)
    ?? memberTiers.at(-1)!
  const hasTier = points >= lowest
  const shown = hasTier ? undefined : 2
  const bounds = tier.bounds.slice(0, shown)
  const [from, to] = [Math.min(...bounds), Math.max(...bounds)]
  const percentage = Math.round((Math.min(Math.max(points, from), to) - from) / (to - from) * 100)
  return { tier, hasTier, labels: tier.labels.slice(0, shown), percentage }
}

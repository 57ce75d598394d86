import { now } from '../../records'
import { dayNumber, level, marketDay } from '../coal/market'

/** What a series of rates, indices or prices is calculated from. Series with the same seed go up and down together. */
export interface Series {
  seed: string
  base: number
  /** On which days of the week a new value is published, which is valid until the next one; by default on all. Sunday is 0. */
  weekdays?: readonly number[]
}

export const isPublishedOn = ({ weekdays }: Series, day: number) => weekdays?.includes((day + 4) % 7) ?? true

/** Follows the coal market, with good years and bad ones on top of its seasons. */
export const valueOn = (series: Series, day = marketDay()): number =>
  isPublishedOn(series, day) ? Math.round(level(series, day) * (1 + 0.07 * Math.sin(day / 130))) : valueOn(series, day - 1)

export const dateOf = (day: number) => new Date(day * 86_400_000).toISOString().slice(0, 10)

/** `count` days up to the last one, oldest first. */
export const lastDays = (count: number, last = marketDay()) => Array.from({ length: Math.max(0, count) }, (_, i) => last - count + 1 + i)

/** The days of a year, without future ones. */
export function daysOfYear(year: number): number[] {
  const last = Math.min(marketDay(), dayNumber(new Date(year, 11, 31)))
  return lastDays(last - dayNumber(new Date(year, 0, 1)) + 1, last)
}

export const thisYear = () => now().getFullYear()

/** Now and then a series has no value, as on holidays. */
export const isGap = ({ seed }: Series, day: number) =>
  (day + [...seed].reduce((sum, character) => sum + character.codePointAt(0)!, 0)) % 83 < 3

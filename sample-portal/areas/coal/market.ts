/**
 * The market's prices on any day. They are calculated, not stored: the same day always has the same price, so that charts and
 * boards agree.
 */
import { now } from '../../records'

/** What a price depends on, besides the day. */
export interface Quoted {
  /** Decides on which days the price may change, so that not all prices change together. */
  seed: string
  /** The average price, in yuan per tonne. */
  base: number
  /** Prices are multiples of it. By default it is five yuan, or ten if `base` is at least 1000 yuan. */
  step?: number
}

export interface PriceChange {
  day: number
  price: number
  /** Yuan per tonne, negative for a fall. */
  gains: number
}

/** New prices are valid from eight in the morning. */
const opening = 8

/** Days are consecutive numbers, so that code can go from one to the next. */
export const dayNumber = (time: Date) => Math.floor(Date.UTC(time.getFullYear(), time.getMonth(), time.getDate()) / 86_400_000)
export const dateOf = (day: number) => new Date(day * 86_400_000).toISOString().slice(0, 10)
export const openingOf = (day: number) => `${dateOf(day)} 0${opening}:00:00`

/** The day whose prices are valid now. */
export const marketDay = () => dayNumber(new Date(now().getTime() - opening * 3_600_000))

/** An evenly distributed number from 0 up to 1, always the same for the same seed and day. */
function chance(seed: number, day: number): number {
  let mixed = Math.imul(seed ^ Math.imul(day, 0x9E3779B1), 0x85EBCA6B)
  mixed = Math.imul(mixed ^ (mixed >>> 13), 0xC2B2AE35)
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 2 ** 32
}

const seeds = new Map<string, number>()
function numberOf(text: string): number {
  let seed = seeds.get(text)
  if (seed === undefined) {
    seed = [...text].reduce((sum, sign) => Math.imul(sum ^ sign.codePointAt(0)!, 0x01000193), 0x811C9DC5)
    seeds.set(text, seed)
  }
  return seed
}

const wave = (day: number, length: number, shift: number) => Math.sin((day / length + shift) * 2 * Math.PI)

/** The level of the market, which is usually higher in winter than in summer. */
export function level({ seed, base }: Quoted, day: number): number {
  const own = chance(numberOf(seed), 0)
  const year = (day % 365.25) / 365.25
  const season = 0.065 * Math.cos((year - 0.02) * 2 * Math.PI) + 0.025 * Math.cos((year - 0.04) * 4 * Math.PI)
  return base * (1 + season + 0.03 * wave(day, 97, 0) + 0.02 * wave(day, 41, own * 0.3) + 0.012 * wave(day, 17, own))
}

/** Prices are reconsidered on some days, rarely at weekends. */
function decides({ seed }: Quoted, day: number): boolean {
  const weekday = (day + 4) % 7
  return chance(numberOf(seed), day) < (weekday === 0 || weekday === 6 ? 0.05 : 0.3)
}

const lastDecision = (quoted: Quoted, day: number) => {
  let last = day
  while (!decides(quoted, last) && day - last < 40)
    last--
  return last
}

export function priceOn(quoted: Quoted, day = marketDay()): number {
  const step = quoted.step ?? (quoted.base < 1000 ? 5 : 10)
  return Math.round(level(quoted, lastDecision(quoted, day)) / step) * step
}

/** The latest price change until this day. `gains` is 0 if the price has been the same for a long time. */
export function lastChange(quoted: Quoted, day = marketDay()): PriceChange {
  const price = priceOn(quoted, day)
  let first = day
  while (priceOn(quoted, first - 1) === price && day - first < 60)
    first--
  return { day: first, price, gains: price - priceOn(quoted, first - 1) }
}

/** The latest changes, newest first. */
export function recentChanges(quoted: Quoted, count: number): PriceChange[] {
  const changes: PriceChange[] = []
  for (let day = marketDay(); changes.length < count; day = changes.at(-1)!.day - 1)
    changes.push(lastChange(quoted, day))
  return changes
}

/** The price change of the next market day, if there is one. */
export function nextChange(quoted: Quoted): PriceChange | undefined {
  const tomorrow = marketDay() + 1
  const gains = priceOn(quoted, tomorrow) - priceOn(quoted, tomorrow - 1)
  return gains ? { day: tomorrow, price: priceOn(quoted, tomorrow), gains } : undefined
}

/** One price a day up to the present one, oldest first. */
export function dailyPrices(quoted: Quoted, days: number): { date: string; price: number }[] {
  const today = marketDay()
  return Array.from({ length: days }, (_, i) => {
    const day = today - days + 1 + i
    return { date: dateOf(day), price: priceOn(quoted, day) }
  })
}

import { padNumber } from '@/utils/time'

export const dateParts = ['year', 'month', 'day', 'hour', 'minute', 'second'] as const
export type DatePart = typeof dateParts[number]

/** Each part as a padded text, empty where it was not asked for, and all of them as "YYYY-MM-DD HH:mm:ss" or its beginning. */
export type PickedDate = Record<DatePart, string> & { text: string }

/** The parts that a text such as "2024-05-07 09:30" names; "2024" names the year alone. */
export function readParts(text: string): string[] {
  return (text.match(/\d+/g) ?? []).map(part => padNumber(Number(part)))
}

/** The date that the wheels open on: the one given, or now where it lies outside what they offer, as last year's does in January. */
export function openingParts(given: string, now: string, min: readonly string[], max: readonly string[]): string[] {
  const parts = readParts(given)
  const dateUpTo = (limit: readonly string[]) => parts.slice(0, limit.length).join()
  return parts.length && dateUpTo(min) >= min.slice(0, parts.length).join() && dateUpTo(max) <= max.slice(0, parts.length).join() ? parts : readParts(now)
}

/** What a wheel offers under the parts chosen before it. A limit counts only along its own beginning. */
function limits(place: number, before: readonly string[], min: readonly string[], max: readonly string[]): [number, number] {
  const [year, month] = before.map(Number)
  const daysOfMonth = place === 2 ? new Date(year!, month!, 0).getDate() : 0
  const [low, high] = [[0, 9999], [1, 12], [1, daysOfMonth], [0, 23], [0, 59], [0, 59]][place]!
  const isAlong = (limit: readonly string[]) => limit[place] !== undefined && before.every((part, i) => part === limit[i])
  return [isAlong(min) ? Number(min[place]) : low!, isAlong(max) ? Number(max[place]) : high!]
}

/** The nearest allowed date, and every wheel's choices for it. */
export function turnWheels(wanted: readonly string[], count: number, min: readonly string[], max: readonly string[]): { parts: string[]; wheels: string[][] } {
  const parts: string[] = []
  const wheels: string[][] = []
  for (let place = 0; place < count; place++) {
    const [low, high] = limits(place, parts, min, max)
    wheels.push(Array.from({ length: Math.max(1, high - low + 1) }, (_, step) => padNumber(low + step)))
    parts.push(padNumber(Math.max(low, Math.min(high, Number(wanted[place] ?? low)))))
  }
  return { parts, wheels }
}

export function describeDate(parts: readonly string[]): PickedDate {
  const named = Object.fromEntries(dateParts.map((name, place) => [name, parts[place] ?? ''])) as Record<DatePart, string>
  return { ...named, text: [parts.slice(0, 3).join('-'), parts.slice(3).join(':')].filter(Boolean).join(' ') }
}

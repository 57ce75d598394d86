import { padNumber } from '@/utils/time'

export const dateParts = ['year', 'month', 'day', 'hour', 'minute', 'second'] as const
export type DatePart = typeof dateParts[number]

/** Each part as a padded text, empty if it has no wheel. `text` is the whole date: "YYYY-MM-DD HH:mm:ss" or its beginning. */
export type PickedDate = Record<DatePart, string> & { text: string }

/** The parts of a date such as "2024-05-07 09:30"; "2024" gives only the year. */
export function readParts(text: string): string[] {
  return (text.match(/\d+/g) ?? []).map(part => padNumber(Number(part)))
}

/** The date on which the wheels open: the given one, or now if there is none or if it is before `min` or after `max`. */
export function openingParts(given: string, now: string, min: readonly string[], max: readonly string[]): string[] {
  const parts = readParts(given)
  const dateUpTo = (limit: readonly string[]) => parts.slice(0, limit.length).join()
  return parts.length && dateUpTo(min) >= min.slice(0, parts.length).join() && dateUpTo(max) <= max.slice(0, parts.length).join() ? parts : readParts(now)
}

/** The lowest and the highest value of a wheel. `min` and `max` apply only if the wheels before it are at that limit, too. */
function limits(index: number, before: readonly string[], min: readonly string[], max: readonly string[]): [number, number] {
  const [year, month] = before.map(Number)
  const daysOfMonth = index === 2 ? new Date(year!, month!, 0).getDate() : 0
  const [low, high] = [[0, 9999], [1, 12], [1, daysOfMonth], [0, 23], [0, 59], [0, 59]][index]!
  const applies = (limit: readonly string[]) => limit[index] !== undefined && before.every((part, i) => part === limit[i])
  return [applies(min) ? Number(min[index]) : low!, applies(max) ? Number(max[index]) : high!]
}

/** The wanted date, with each part moved into the range that is allowed for its wheel, and the choices on each wheel. */
export function turnWheels(wanted: readonly string[], count: number, min: readonly string[], max: readonly string[]): { parts: string[]; wheels: string[][] } {
  const parts: string[] = []
  const wheels: string[][] = []
  for (let index = 0; index < count; index++) {
    const [low, high] = limits(index, parts, min, max)
    wheels.push(Array.from({ length: Math.max(1, high - low + 1) }, (_, step) => padNumber(low + step)))
    parts.push(padNumber(Math.max(low, Math.min(high, Number(wanted[index] ?? low)))))
  }
  return { parts, wheels }
}

export function describeDate(parts: readonly string[]): PickedDate {
  const named = Object.fromEntries(dateParts.map((name, index) => [name, parts[index] ?? ''])) as Record<DatePart, string>
  return { ...named, text: [parts.slice(0, 3).join('-'), parts.slice(3).join(':')].filter(Boolean).join(' ') }
}

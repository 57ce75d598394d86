import { dateDiff, padNumber, parseDashedDate } from '@/utils/time'

/** Days have no leading zeros, as the back end expects them: "2025-3-5". */
export interface DayRange { start: string; end: string }

export const maxRangeDays = 90

/** All months from "2024-01", when counting began, to the current one. */
export function monthsSinceStart(today = new Date()): string[] {
  const count = (today.getFullYear() - 2024) * 12 + today.getMonth() + 1
  return Array.from({ length: count }, (_, i) => `${2024 + Math.floor(i / 12)}-${padNumber(i % 12 + 1)}`)
}

/** Weeks from Monday on; the days of other months are empty. */
export function buildMonthGrid(month: string): string[][] {
  const [year, number] = month.split('-').map(Number) as [number, number]
  const before = (new Date(year, number - 1, 1).getDay() + 6) % 7
  const days = new Date(year, number, 0).getDate()
  return Array.from({ length: Math.ceil((before + days) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const day = week * 7 + weekday - before + 1
      return day >= 1 && day <= days ? `${year}-${number}-${day}` : ''
    }))
}

const timeOf = (day: string) => parseDashedDate(day).getTime()

/** The range after the user has tapped a day. Undefined if it would be too long. */
export function pickDay({ start, end }: DayRange, day: string): DayRange | undefined {
  if (!start || end)
    return { start: day, end: '' }
  const [first, last] = timeOf(day) < timeOf(start) ? [day, start] : [start, day]
  // Noon is used so that a change to or from summer time can't shorten the range by a day.
  const days = dateDiff(`${last.replaceAll('-', '/')} 12:00:00`, parseDashedDate(first)) + 1
  return days > maxRangeDays ? undefined : { start: first, end: last }
}

export const isBetween = (day: string, { start, end }: DayRange): boolean =>
  Boolean(day && start && end) && timeOf(day) > timeOf(start) && timeOf(day) < timeOf(end)

/*
 * Finds the prices of a day in a calendar of months and weeks, and marks the days a user may open.
 * Days are compared as text, so `day` and the free days need the form that plainDay gives, without
 * leading zeros.
 */
import type { CciCalendar, CciPrice } from '@/api/records/news'
import type { MarketDay } from '@/blocks/forms/day-calendar/day-calendar.vue'

/** "2025-06-09 00:00:00" → "2025-6-9" */
export const plainDay = (time: string): string => time.split(' ')[0]!.split('-').map(Number).join('-')

/**
 * The month is the day without its last part: 2025-6-9 is searched in all weeks under 2025-6.
 */
const cellOf = (calendar: CciCalendar, day: string) =>
  calendar[day.split('-').slice(0, 2).join('-')]?.flat().find(cell => cell.day === day)

/** Undefined if the day is only for members and the user isn't one. */
export function pricesFor(calendar: CciCalendar, day: string, free: readonly string[], isMember: boolean): CciPrice[] | undefined {
  // A permitted day that isn't in the calendar gives an empty list, so that undefined keeps its
  // single meaning.
  return isMember || free.includes(day) ? cellOf(calendar, day)?.cciList ?? [] : undefined
}

/**
 * Days that aren't open get no mark. A free day is marked as free for members too, because that is
 * tested before the membership.
 */
export const marketDays = (calendar: CciCalendar, free: readonly string[], isMember: boolean): Record<string, MarketDay[][]> =>
  Object.fromEntries(Object.entries(calendar).map(([month, weeks]) => [month, weeks.map(week => week.map(({ day, flag }) => ({
    value: day,
    text: day?.split('-')[2],
    open: flag,
    mark: !flag ? undefined : free.includes(day!) ? 'free' as const : isMember ? undefined : 'closed' as const,
  })))]))

/*
 * Prepares articles that are grouped by day for display, with running numbers and a heading for
 * each day.
 */
import type { ConsultDayGroup, ConsultInfo } from '@/api/records/news'

/** Numbers the articles continuously across all days. */
export function numberRows(groups: readonly ConsultDayGroup[]): { date?: string; rows: { item: ConsultInfo; number: number }[] }[] {
  // Shared by all groups, so the numbers depend on the groups and their items being visited in
  // order.
  let number = 0
  return groups.map(({ date, items }) => ({ date, rows: (items ?? []).map(item => ({ item, number: ++number })) }))
}

/** "今日推荐" or "06/09", with the day of the week. */
export function describeDay(date: string | undefined, today = new Date()): { text: string; weekday: string } {
  const [year, month, day] = (date ?? '').split('-').map(Number)
  // Missing parts are undefined and "ab" becomes NaN; both are caught here, as is 0.
  if (!year || !month || !day)
    return { text: '日期未知', weekday: '' }
  // Built from its parts to get local time. Parsed as text, "2025-06-09" would be midnight in UTC,
  // which is still the day before in zones west of it.
  const found = new Date(year, month - 1, day)
  return {
    text: found.toDateString() === today.toDateString() ? '今日推荐' : [month, day].map(part => String(part).padStart(2, '0')).join('/'),
    weekday: `周${'日一二三四五六'[found.getDay()]}`,
  }
}

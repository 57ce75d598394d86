/*
 * Checks the headings of days and the numbering of articles, including invalid dates and a day
 * without articles.
 */
import { expect, it } from 'vitest'
import { describeDay, numberRows } from './days'

it.each([
  ['2025-06-09', '今日推荐', '周一'],
  ['2025-06-08', '06/08', '周日'],
  ['2025-ab-01', '日期未知', ''],
  [undefined, '日期未知', ''],
])('calls %s %s', (date, text, weekday) => {
  // Months count from 0, so today is 9 June 2025. The late hour shows that only the date matters.
  expect(describeDay(date, new Date(2025, 5, 9, 22))).toEqual({ text, weekday })
})

it('numbers the articles continuously across all days', () => {
  const item = { id: 1, title: '' }
  expect(numberRows([{ items: [item, item, item] }, {}, { items: [item] }]).map(day => day.rows.map(row => row.number))).toEqual([[1, 2, 3], [], [4]])
})

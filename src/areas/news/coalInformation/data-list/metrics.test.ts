/*
 * Pins how raw industry data become titles, lines and pies, above all what happens to missing
 * days, empty years, surplus values and missing numbers.
 */
import { expect, it } from 'vitest'
import { cardTitle, fiveYearLines, fixed, indexLines, pieGroups, provinceName } from './metrics'

// A full date such as 2025-06-01 doesn't match the pattern of a year and a month, so the title
// keeps 当月.
it.each([['2025-6', '原煤6月产量'], ['2025-06', '原煤6月产量'], ['2025-06-01', '原煤当月产量'], [undefined, '原煤当月产量']])('gives the title of a card for the month %s', (month, title) => {
  expect(cardTitle('原煤当月产量', month)).toBe(title)
})

it('puts each year\'s values on their own days, also where a day is missing', () => {
  const at = (year: number, ...values: [string, number | null][]) => values.map(([day, inventory_num]) => ({ date: `${year}-${day}`, inventory_num }))
  const lines = fiveYearLines({
    oneYear: at(2025, ['01-01', 5], ['01-08', 6], ['01-15', 7]),
    thisYear: at(2026, ['01-08', 9]),
  }, entry => entry.inventory_num ?? null)
  expect(lines.categories).toEqual(['01-01', '01-08', '01-15'])
  // join() writes null as nothing, so ",9," stands for null, 9, null: 2026 has a value only on the
  // second of the three days.
  expect(lines.series.map(line => [line.name, line.data.join()])).toEqual([['2025', '5,6,7'], ['2026', ',9,']])
})

it('sorts the years of an index and drops empty ones', () => {
  // 2024 has no values and is dropped. There are three categories, so 2025 loses its fourth value
  // and 2026 is filled up with null.
  expect(indexLines({ categories: ['2026-1-5', '', '2026-2'], series: [{ name: '2026', data: ['780'] }, { name: '2024', data: [null, ''] }, { name: '2025', data: [1, 2, 3, 4] }] })).toEqual({
    categories: ['01-05', '暂无', '02'],
    series: [{ name: '2025', data: [1, 2, 3] }, { name: '2026', data: [780, null, null] }],
  })
})

it('uses the percentage as the value where there is no value', () => {
  expect(pieGroups([{ year: 2025, shares: [{ regionName: '山西省', percentage: 27 }] }], provinceName)).toEqual([{ title: '2025年', available: undefined, data: [{ name: '山西', value: 27, percentage: 27 }] }])
  expect(['内蒙古自治区', '新疆维吾尔自治区', '其他'].map(provinceName)).toEqual(['内蒙古', '新疆', '其他'])
  // Zero is a value and gives "0.0"; only the missing one becomes "--".
  expect([fixed('123.456', 2), fixed(null, 1), fixed(0, 1)]).toEqual(['123.46', '--', '0.0'])
})

import { expect, it } from 'vitest'
import { heatChange, heatChart, newestDay } from './heat'

it.each([
  [0, '0', 'none'],
  ['0', '0', 'none'],
  [2.5, '+ 2.5', 'up'],
  [-1, ' -1', 'down'],
  ['—', ' —', 'down'],
  [undefined, ' ', 'down'],
])('a change of %s reads "%s"', (memo, text, way) => {
  expect(heatChange(memo)).toEqual({ text, way })
})

it('finds the newest day with an index, in whatever order the months come', () => {
  const cell = (day: string, flag = true) => ({ day: Number(day.slice(8)), flag, buyCDhart: { axis_x: day, axis_y: 1, memo: 0, thermometer: 5 } })
  expect(newestDay({ '2026-11': [[cell('2026-11-30')]], '2026-12': [[cell('2026-12-02'), cell('2026-12-03', false)]], '2026-10': [[cell('2026-10-01')]] })).toBe('2026-12-02')
  expect(newestDay({ '2026-12': [[{ day: '', flag: false }]] })).toBeUndefined()
})

it('puts the two known lines first', () => {
  const lines = ['其他', '下游终端采购热度', '贸易商采购热度'].map(name => ({ name, data: [1] }))
  const chart = heatChart({ categories: ['2026-12-30'], series: lines, minMax: [0, 10] })
  expect([chart.categories, chart.series.map(({ name }) => name)]).toEqual([['12-30'], ['贸易商采购热度', '下游终端采购热度', '其他']])
})

/*
 * Checks how raw points become plotted values, how axis bounds and label places are worked out,
 * and which layers a line chart is drawn with. The tables call small pure functions. The last test
 * builds whole options and tells the layers apart by their properties.
 */
import { expect, it } from 'vitest'
import { buildChartOption, fitRange, labelIndexes, plotValue } from './chart'

it.each([
  [12.5, 12.5],
  ['512.40', 512.4],
  [0, 0],
  [{ value: '3' }, 3],
  [null, null],
  ['', null],
  [' ', null],
  ['暂无', null],
  [true, null],
  [Number.NaN, null],
  [undefined, null],
])('plots %j as %j', (point, value) => expect(plotValue(point)).toBe(value))

// Only an exceeded bound moves: 1043 lifts 1000 to 1100, and 372 lowers 400 to 300. Without values
// the minimum is Infinity and the maximum -Infinity, so neither bound moves.
it.each([
  [[450, 990], 400, 1000, { min: 400, max: 1000 }],
  [[450, 1043], 400, 1000, { min: 400, max: 1100 }],
  [[372, 800], 400, 1000, { min: 300, max: 1000 }],
  [[5, 8], undefined, 7, { min: undefined, max: 100 }],
  [[], 400, 1000, { min: 400, max: 1000 }],
])('with the values %j and the bounds %s and %s the axis is %j', (values, min, max, range) => expect(fitRange(values, min, max)).toEqual(range))

// For 31 labels and at most 7 the step is ceil(30 / 6) = 5, counted back from index 30. The last
// category keeps its label, while the first may lose it, as with 8 labels.
it.each([
  [0, 7, []],
  [1, 7, [0]],
  [5, 7, [4, 3, 2, 1, 0]],
  [31, 7, [30, 25, 20, 15, 10, 5, 0]],
  [30, 12, [29, 26, 23, 20, 17, 14, 11, 8, 5, 2]],
  [8, 7, [7, 5, 3, 1]],
])('of %i labels at most %i are shown: %j', (count, most, places) => expect([...labelIndexes(count, most)]).toEqual(places))

it('leaves a gap in the line where a day has no value, but none in the area, and a dot for a single day between two gaps', () => {
  const style = { kind: 'area', colors: ['#d81f06', '#1890ff'], labels: 7, fontSize: 10, unit: '', curved: false, text: { color: '#333', fontFamily: '' } } as const
  const { series } = buildChartOption({ categories: ['1', '2', '3', '4', '5'], series: [{ data: [5, 6, null, 7, null] }, { data: [5, 6, null, 7, 8] }] }, new Set(), style)
  const drawn = series as { data: unknown[]; connectNulls?: boolean; showSymbol?: boolean; symbol?: string; lineStyle: { width: number } }[]
  // Only the filled layers carry an `areaStyle`, and they alone bridge gaps here.
  expect(drawn.every(line => line.connectNulls === 'areaStyle' in line)).toBe(true)
  const joined = buildChartOption({ categories: ['1', '2', '3'], series: [{ data: [5, null, 7], connectGaps: true }, { data: [null, 6, null], connectGaps: true }] }, new Set(), style).series as typeof drawn
  expect(joined.every(line => line.connectNulls)).toBe(true)
  // With `connectGaps`, 5 and 7 are joined by a line, so only the series with a single value needs
  // a dot.
  expect(joined.filter(line => line.showSymbol !== false && line.symbol === 'circle').map(({ data }) => data)).toEqual([[null, 6, null]])
  expect(drawn.filter(line => line.lineStyle.width).map(({ data }) => data)).toEqual([[5, 6, null, 7, null], [5, 6, null, 7, 8]])
  // The 7 of the second series has 8 as its neighbour and gets no dot.
  expect(drawn.filter(line => line.showSymbol !== false && line.symbol === 'circle').map(({ data }) => data)).toEqual([[null, null, null, 7, null]])
})

/*
 * Checks how coals are blended by their shares, which shares are accepted, and what becomes of the
 * list when coals are added to it.
 */
import { expect, it } from 'vitest'
import type { BlendingCoalSource } from '@/api/records/blending'
import { addSources, blendByRatios, findShareProblem, normalizeHaveSources } from './shares'

/**
 * The random id keeps coals of one test apart. With equal ids they would be dropped as duplicates.
 */
const coal = (ratio: string, more: Partial<BlendingCoalSource> = {}, id = Math.random()): BlendingCoalSource => ({ id, name: `煤${id}`, inputType: 'input', ratio, ...more })
const shared = (...sources: BlendingCoalSource[]) => normalizeHaveSources(sources)

// The second sum is 0.165 + 0.198 + 0.272 = 0.635 and rounds up, whereas the third, 0.06 + 0.175 =
// 0.235, rounds down. Both results depend on the order of the operations. A missing value counts
// as 0 but keeps its share.
it.each([
  ['whole numbers', [['50', 5000], ['50', 4000]], 'heat_value', '4500'],
  ['a sum that floating point puts just above the half', [['33', 0.5], ['33', 0.6], ['34', 0.8]], 'sulfur_content', '0.64'],
  ['a sum that floating point puts just below the half', [['30', 0.2], ['70', 0.25]], 'sulfur_content', '0.23'],
  ['a coal without a value', [['50', 10], ['50', null]], 'ash_content', '5'],
] as const)('blends %s', (_, coals, field, mean) => {
  expect(blendByRatios(shared(...coals.map(([ratio, value]) => coal(ratio, { [field]: value }))))[field]).toBe(mean)
})

// The shares 99 and 0 are reported for the zero and not for their sum, because that check comes
// first.
it.each([
  [['99'], '请添加至少两个煤源'],
  [['50', ''], '比例不能为空且不能为0'],
  [['99', '0'], '比例不能为空且不能为0'],
  [['60', '39'], '比例合计需为100%'],
  [['60', '50'], '比例合计需为100%'],
  [['60', '40'], undefined],
])('accepts the shares %s only if they are complete', (ratios, problem) => {
  expect(findShareProblem(shared(...ratios.map(ratio => coal(ratio))))).toBe(problem)
})

it('keeps place and share of a coal that is chosen again but updates its price, and keeps only the first five coals', () => {
  const listed = shared(...[1, 2, 3, 4].map(id => coal(String(id), { price: 500 }, id)))
  // Coal 2 occurs twice, but with another `inputType` it counts as another coal and gets no share.
  // That makes six coals, so the last one, with id 6, is cut off.
  const sources = addSources(listed, [coal('', { price: 520 }, 2), { ...coal('', {}, 2), inputType: 'platform' }, coal('', {}, 6)])
  expect(sources.map(({ id, inputType, ratio, price }) => [id, inputType, ratio, price])).toEqual([
    [1, 'input', '1', '500'],
    [2, 'input', '2', '520'],
    [3, 'input', '3', '500'],
    [4, 'input', '4', '500'],
    [2, 'platform', '', ''],
  ])
})

/*
 * Checks choosing places by position, finding them by name and turning them into entries, on a
 * small tree with up to four levels. Position -1 stands for "全部".
 */
import { expect, it } from 'vitest'
import { createPlaceChoice } from './place-choice'

const fields = { labelField: 'label', codeField: 'value', childrenField: 'children' }
const node = (label: string, ...children: object[]) => ({ label, value: `${label}码`, children })
const tree = [
  node('内蒙古', node('鄂尔多斯', node('东胜'), node('伊旗', node('敖岱勒煤矿')))),
  node('陕西', node('榆林', node('神木')), node('延安')),
]
/**
 * The first column has no "全部", so it starts at 0 and the others at -1.
 */
const choice = createPlaceChoice(fields, () => tree, () => [false, true, true, true])
const labels = (places: number[] = choice.first()) => choice.entries(places)?.map(({ label }) => label)

it('starts with the whole first province', () => {
  expect(choice.entries(choice.first())).toEqual([
    { label: '内蒙古', value: '内蒙古码' },
    ...Array.from({ length: 3 }, () => ({ label: '全部', value: '' })),
  ])
})

it('resets the columns after the one that was tapped', () => {
  const mine = [0, 0, 1, 0]
  expect(labels(mine)).toEqual(['内蒙古', '鄂尔多斯', '伊旗', '敖岱勒煤矿'])
  expect(labels(choice.choose(mine, 1, -1))).toEqual(['内蒙古', '全部', '全部', '全部'])
  const strict = createPlaceChoice(fields, () => tree, () => [false, false, false])
  // Without "全部" in any column, the later ones go back to 0, their first place.
  expect(strict.choose([0, 0, 1], 0, 1)).toEqual([1, 0, 0])
  // The column after "全部" has no nodes, so position 0 finds nothing there and the entry is "全部" as
  // well.
  expect(strict.entries([1, -1, 0])?.[2]).toEqual({ label: '全部', value: '' })
})

// '西安' isn't in the tree and becomes -1. That leaves the next column empty, so '神木' isn't found
// either. An unknown province makes the whole result undefined.
it.each([
  [['陕西', '榆林', '神木'], [1, 0, 0, -1]],
  [['陕西', '西安', '神木'], [1, -1, -1, -1]],
  [['内蒙古', '鄂尔多斯', '伊旗', '敖岱勒煤矿'], [0, 0, 1, 0]],
  [['山西', '大同'], undefined],
])('finds %j', (names, places) => {
  expect(choice.find(names.map(label => ({ label })))).toEqual(places)
})

it('chooses nothing from an empty tree, and adds "全部" for the missing levels of a search result', () => {
  expect(createPlaceChoice(fields, () => [], () => [false, true]).entries([0, -1])).toBeUndefined()
  // `labelsOf` reads three levels, so there are three entries although `choice` has four columns.
  expect(choice.named(choice.labelsOf({ label: '陕西', children: [{ label: '延安', children: [] }] })))
    .toEqual([{ label: '陕西', value: '陕西' }, { label: '延安', value: '延安' }, { label: '全部', value: '' }])
})

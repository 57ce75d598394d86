/*
 * Tests the choice of coal labels: which groups are shown, how regions depend on their areas, and
 * the text for the back end. Each test gets a fresh choice from `begin`, since the tap functions
 * change the choice and its labels in place.
 */
import { describe, expect, it } from 'vitest'
import type { UserLabel } from './user-labels'
import { choiceText, offerChoice, tapArea, tapLabel } from './user-labels'

function begin() {
  // The groups are deliberately out of order, and two share the sort number 2.
  const choice = offerChoice([
    { label: '热值范围', content: '5000以下#5000以上', sort: 6 },
    { label: '经营偏好', content: '块煤#籽煤#焦煤', sort: 3 },
    { label: '蒙煤矿区偏好', content: '东胜#准格尔', sort: 2 },
    { label: '陕煤矿区偏好', content: '神木', sort: 2 },
    { label: '矿区偏好', content: '内蒙矿区#陕西矿区', sort: 1 },
    { label: '煤种偏好', content: '大块#中块', sort: 5 },
  ])
  // The mining areas are left out, so `find` and `tap` don't reach them; tests take them from
  // `choice.areas`.
  const groups = [...choice.main, ...choice.coalKinds, ...choice.heatRanges]
  const find = (name: string): UserLabel => groups.flatMap(({ labels }) => labels).find(label => label.name === name)!
  return { choice, find, tap: (...names: string[]) => names.forEach(name => tapLabel(choice, find(name))) }
}

describe('the coal that a buyer needs', () => {
  it('asks for the main groups in their order, and for details once they matter', () => {
    const { choice, tap } = begin()
    const shown = () => [choice.showsCoalKinds, choice.showsHeatRanges]
    expect(choice.main.map(({ label }) => label)).toEqual(['矿区偏好', '经营偏好'])
    expect(shown()).toEqual([false, false])
    tap('块煤')
    expect(shown()).toEqual([true, false])
    // The second tap on 块煤 unchecks it and hides the coal kinds, while the other two bring up the
    // heat ranges.
    tap('籽煤', '焦煤', '块煤')
    expect(shown()).toEqual([false, true])
    tap('籽煤', '焦煤')
    expect(shown()).toEqual([false, false])
  })

  it('checks a region only while one of its areas is checked', () => {
    const { choice, find, tap } = begin()
    const [first, second] = choice.areas.内蒙矿区
    tap('内蒙矿区')
    // No area is checked yet, so the tap only opens the region.
    expect([find('内蒙矿区').checked, choice.openRegion]).toEqual([false, '内蒙矿区'])
    tapArea(choice, '内蒙矿区', first!)
    tapArea(choice, '内蒙矿区', second!)
    tap('陕西矿区')
    expect([find('内蒙矿区').checked, find('陕西矿区').checked, choice.openRegion]).toEqual([true, false, '陕西矿区'])
    tap('内蒙矿区')
    tapArea(choice, '内蒙矿区', first!)
    // The first area is now unchecked, but the second still keeps the region checked and open.
    expect([find('内蒙矿区').checked, choice.openRegion]).toEqual([true, '内蒙矿区'])
    tapArea(choice, '内蒙矿区', second!)
    expect([find('内蒙矿区').checked, choice.openRegion]).toEqual([false, undefined])
  })

  it('unchecks the sizes together with lump coal, but keeps hidden heat ranges', () => {
    const { choice, find, tap } = begin()
    tap('块煤', '籽煤')
    find('大块').checked = find('5000以上').checked = true
    tap('块煤', '籽煤')
    // Unchecking 块煤 has cleared 大块, whereas 5000以上 is still sent although its group is hidden.
    expect(choiceText(choice)).toBe('热值范围:5000以上&sort:6')
  })

  it('tells the back end the chosen labels by group, in the order of the groups', () => {
    const { choice, tap } = begin()
    expect(choiceText(choice)).toBe('')
    tap('焦煤', '块煤')
    // Areas checked directly, without `tapArea`, leave their regions unchecked, so 矿区偏好 is missing
    // from the text.
    choice.areas.陕西矿区[0]!.checked = true
    choice.areas.内蒙矿区.forEach(area => area.checked = true)
    // Labels follow the offered order, not the order of the taps. Of the two groups with sort 2,
    // 蒙煤矿区偏好 comes first because its areas are collected first.
    expect(choiceText(choice)).toBe('蒙煤矿区偏好:东胜#准格尔&sort:2,陕煤矿区偏好:神木&sort:2,经营偏好:块煤#焦煤&sort:3')
  })
})

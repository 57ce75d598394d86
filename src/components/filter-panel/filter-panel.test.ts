import { describe, expect, it, vi } from 'vitest'
import { dictionaryApi } from '@/api/dictionary'
import { chosenTexts, rangeText, tapOption } from './choices'
import { coalTypes, processes, qualityGrades, qualityLevels } from './sections'
import type { Sort, SortButton } from './sorting'
import { nextSort, sortButtons, sortCode } from './sorting'
import { useFilterPanel } from './useFilterPanel'

vi.mock('@/api/dictionary', () => ({ dictionaryApi: { getOneTradeDictionary: vi.fn() } }))
vi.mock('@/platform', () => ({ toast: vi.fn(), whenOutdated: vi.fn() }))

const { newest, price, calorific, calorificOfSlime, sales } = sortButtons

it.each<[string, SortButton[], number[]]>([
  ['a button goes up, down and back to the newest', [price, price, price, price], [1, 2, 0, 1]],
  ['sales start with the highest', [sales, sales, sales], [12, 11, 0]],
  ['another button starts with its first order', [calorific, calorific, price, calorific], [3, 4, 1, 3]],
  ['slime has its own codes for sorting by heat value', [calorificOfSlime, calorificOfSlime], [13, 14]],
  ['the newest stay chosen', [newest, newest], [0, 0]],
])('%s', (_, taps, codes) => {
  let sort: Sort | undefined
  expect(sortCode(sort)).toBe(99)
  expect(taps.map(button => sortCode(sort = nextSort(button, sort)))).toEqual(codes)
})

it.each([
  ['500', '', false, '500-9999'],
  ['', '800', false, '0-800'],
  ['', '0', false, '0-0'],
  ['900', '100', false, '900-100'],
  ['', '', false, ''],
  ['1.50', '2', true, '1.5-2'],
  ['.5', '', true, '0.5-9999'],
  ['', '0', true, '0-9999'],
  ['.', '', true, '0-9999'],
])('from "%s" to "%s", decimal %s: %s', (min, max, isDecimal, text) => {
  expect(rangeText({ min, max }, isDecimal)).toBe(text)
})

it('a second tap deselects an option, even if only one can be chosen', () => {
  const chosen = (isSingle: boolean, ...taps: number[]) => {
    const list = ['a', 'b', 'c'].map(text => ({ text, checked: false }))
    taps.forEach(place => tapOption(list, list[place]!, isSingle))
    return list.filter(({ checked }) => checked).map(({ text }) => text).join('')
  }
  expect([chosen(false, 0, 2), chosen(false, 0, 2, 0), chosen(true, 0, 2), chosen(true, 0, 2, 2)]).toEqual(['ac', 'c', 'c', ''])
})

describe('a panel that is opened with choices', () => {
  const answers = new Map<string, (nodes: string[][]) => void>()
  const sections = [coalTypes('coal'), qualityGrades, processes('coal'), qualityLevels]
  const open = () => {
    vi.mocked(dictionaryApi.getOneTradeDictionary).mockImplementation(({ dictionary_code }) => new Promise((resolve) => {
      const nodesOf = (names: string[]) => names.map(dictionary_name => ({ dictionary_name }))
      answers.set(dictionary_code, ([first = [], ...others]) => resolve({
        ok: true,
        data: [{ nodes: others.length ? [first, ...others].map(names => ({ dictionary_name: '', nodes: nodesOf(names) })) : nodesOf(first) }],
      } as never))
    }))
    const changed = vi.fn()
    const panel = useFilterPanel({ sections }, { coalList: '精煤', klvQualityLevel: ['优等精煤'], levelList: '二级' }, { changed })
    const load = async (code: string, nodes: string[][]) => {
      answers.get(code)!(nodes)
      await new Promise(resolve => setTimeout(resolve))
    }
    return { ...panel, changed, load, chosen: () => Object.values(panel.choices.lists).flatMap(chosenTexts) }
  }
  const coal = [[], ['精煤', '煨煤'], ['水洗', '筛选']]
  const grades = [['优等精煤', '一等精煤']]

  it('selects them, and requests the goods only once', async () => {
    const { load, chosen, changed } = open()
    await load('coal', coal)
    expect(changed).not.toHaveBeenCalled()
    await load('mzdj', grades)
    expect([chosen(), changed.mock.calls.length]).toEqual([['精煤', '优等精煤', '二级'], 1])
  })

  it.each<[string, (panel: ReturnType<typeof open>) => void, string[]]>([
    ['a tap', ({ tap, choices }) => tap(sections[2]!, sections[2]!.lists[0], choices.lists.shengChanGongYiList[1]!), ['精煤', '二级', '筛选']],
    ['a reset', ({ clearAll }) => clearAll(), []],
  ])('keeps the result of %s before the last list has loaded', async (_, act, expected) => {
    const panel = open()
    await panel.load('coal', coal)
    act(panel)
    const calls = panel.changed.mock.calls.length
    await panel.load('mzdj', grades)
    expect([panel.chosen(), panel.changed.mock.calls.length]).toEqual([expected, calls])
  })
})

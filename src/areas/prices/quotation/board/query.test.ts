import { expect, it, vi } from 'vitest'
import { dictionaryApi } from '@/api/dictionary'
import { noChoices } from '@/components/filter-panel/choices'
import type { Choices } from '@/components/filter-panel/choices'
import { useFilterPanel } from '@/components/filter-panel/useFilterPanel'
import { whenOutdated } from '@/platform'
import type { Board } from './boards'
import { lumpBoard, powderBoard, seedBoard, xinjiangBoard } from './boards'
import type { BoardCriteria } from './query'
import { boardQuery, presetHeat } from './query'

vi.mock('@/api/dictionary', () => ({ dictionaryApi: { getOneTradeDictionary: vi.fn(async () => ({ ok: true, data: [{ nodes: ['奇台', '伊州'].map(dictionary_name => ({ dictionary_name })) }] })) } }))
vi.mock('@/analytics/sensorsClick', () => ({}))
vi.mock('@/analytics/trackButton', () => ({}))
vi.mock('@/analytics/useSensors', () => ({}))
vi.mock('@/platform', () => ({ toast: vi.fn(), whenOutdated: vi.fn() }))

const options = (text: string) => text.split(' ').map(text => ({ text: text.replace('*', ''), checked: text.startsWith('*') }))

/** "*" marks what is chosen. */
function sentFilters(board: Board, lists: Partial<Record<keyof Choices['lists'], string>> = {}, criteria: Partial<BoardCriteria> = {}, ranges: Partial<Choices['ranges']> = {}) {
  const nothing = noChoices()
  const own = { neimengList: '东胜 准格尔', shanxiList: '神木 府谷', xinjiangList: '*奇台 *伊州', ...lists }
  const choices = { lists: { ...nothing.lists, ...Object.fromEntries(Object.entries(own).map(([name, text]) => [name, options(text)])) }, ranges: { ...nothing.ranges, ...ranges } }
  const { param } = boardQuery(board, { choices, endAdress: '', sort: '煤价最低', ...criteria }, undefined, 1, 10)
  return param!.map(({ field, value }) => `${field}=${value}`).slice(2)
}

it.each<[string, string[], string[]]>([
  ['no choice sends no filter', sentFilters(powderBoard), ['endAdress=']],
  ['a chosen area is sent with the names of the other regions', sentFilters(powderBoard, { neimengList: '*东胜 准格尔' }), ['miningArea=东胜,陕西矿区,新疆矿区', 'endAdress=']],
  ['all areas of one region don\'t include those of the other', sentFilters(seedBoard, { neimengList: '*东胜 *准格尔' }), ['miningArea=东胜,准格尔,陕西矿区', 'endAdress=']],
  ['all of Xinjiang, from the start', sentFilters(xinjiangBoard), ['miningArea=新疆矿区', 'endAdress=']],
  ['a part of Xinjiang', sentFilters(xinjiangBoard, { xinjiangList: '*奇台 伊州' }), ['miningArea=奇台', 'endAdress=']],
  ['ranges with an open end', sentFilters(powderBoard, { blockList: '*原煤 粉煤' }, { name: '' }, { calorific: { min: '5000', max: '' }, sulfur: { min: '', max: '1.5' } }), ['blockType=原煤', 'name=', 'endAdress=', 'calorificRange=5000-9999', 'sulfurRange=0-1.5']],
  ['grades carry the platform\'s name', sentFilters(seedBoard, { klvQualityLevel: '*优等精煤 一等精煤 *一等煨煤', levelList: '*一级 二级' }, { sort: '等级高优先' }), ['coalGradeQuery=Kalvora优等精煤,Kalvora一等煨煤', 'grade=一级', 'endAdress=', 'coalGrade=true']],
  ['lump coal sends its address first', sentFilters(lumpBoard, { coalList: '*精煤 煨煤', shanxiList: '*神木 *府谷 横山' }, { endAdress: '河北省唐山市曹妃甸区', sort: '预估到手最低' }, { calorific: { min: '', max: '6000' } }), ['endAdress=河北省唐山市曹妃甸区', 'coalType=精煤', 'miningArea=内蒙矿区,神木,府谷', 'calorificRange=0-6000', 'lowerPrice=true']],
])('%s', (_, sent, expected) => {
  expect(sent).toEqual(expected)
})

it('a reset drops what was typed just before, and means all of Xinjiang until one of its areas is tapped', async () => {
  vi.useFakeTimers()
  const changed = vi.fn()
  const { choices, shownSections, tap, whenTyped, clearAll } = useFilterPanel(xinjiangBoard, undefined, { changed })
  await vi.runAllTimersAsync()
  const tapOption = (field: string, text: string) => {
    const section = shownSections.value.find(section => section.field === field)!
    if (section.kind !== 'range')
      tap(section, section.lists[0]!, choices.lists[section.lists[0]!.name].find(option => option.text === text)!)
  }
  const areas = () => boardQuery(xinjiangBoard, { choices, endAdress: '', sort: '煤价最低' }, undefined, 1, 10).param!.find(({ field }) => field === 'miningArea')!.value

  tapOption('miningArea', '伊州')
  expect(areas()).toBe('奇台')
  changed.mockClear()
  void whenTyped(xinjiangBoard.sections.find(section => section.kind === 'range')!)
  clearAll()
  await vi.runAllTimersAsync()
  expect(changed).not.toHaveBeenCalled()
  tapOption('blockType', '粉煤')
  expect(areas()).toBe('新疆矿区')
  tapOption('miningArea', '伊州')
  tapOption('miningArea', '奇台')
  expect(areas()).toBe('伊州')
  vi.useRealTimers()
})

it('requests options again that failed to load', async () => {
  const read = vi.mocked(dictionaryApi.getOneTradeDictionary).mockClear().mockRejectedValueOnce(new Error('no line'))
  useFilterPanel(xinjiangBoard, undefined, { changed() {} })
  const count = read.mock.calls.length
  for (let i = 0; i < 2; i++) {
    await new Promise(resolve => setTimeout(resolve))
    vi.mocked(whenOutdated).mock.lastCall![0]({ accountChanged: false, changedHere: false })
  }
  expect(read).toHaveBeenCalledTimes(count + 1)
})

it('uses a preset range of heat only if it has both ends', () => {
  expect([presetHeat({ calorificRange: '5000-6000' }), presetHeat({ calorificRange: '5000' }), presetHeat({})]).toEqual([{ min: '5000', max: '6000' }, undefined, undefined])
})

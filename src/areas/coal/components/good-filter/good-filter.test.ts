import { expect, it } from 'vitest'
import type { Choices } from '@/components/filter-panel/choices'
import { filterList, noChoices } from '@/components/filter-panel/choices'
import { nextSort, sortButtons } from '@/components/filter-panel/sorting'
import { goodFilterKuaimei } from './good-filter-kuaimei'

const options = (...texts: string[]) => texts.map(text => ({ text: text.replace('*', ''), checked: text.startsWith('*') }))

it('lists all current filters in the order that the panel defines', () => {
  const nothing = noChoices()
  expect(filterList(goodFilterKuaimei, nothing)).toEqual([{ field: 'goodsState', value: true }, { field: 'sort', value: 99 }])

  const choices: Choices = {
    sort: nextSort(sortButtons.price),
    lists: {
      ...nothing.lists,
      coalList: options('*精煤', '煨煤'),
      blockList: options('*大块', '中块', '*四九块'),
      klvQualityLevel: options('优等精煤', '*一等精煤', '*二等精煤'),
      shengChanGongYiList: options('*水洗'),
      neimengList: options('东胜'),
      shanxiList: options('*神木', '*府谷'),
    },
    ranges: { ...nothing.ranges, price: { min: '500', max: '' }, calorific: { min: '5000', max: '6000' }, sulfur: { min: '1', max: '' } },
  }
  expect(filterList(goodFilterKuaimei, choices).map(({ field, value }) => [field, value])).toEqual([
    ['goodsState', true],
    ['sort', 1],
    ['coalType', '精煤'],
    ['blockType', '大块,四九块'],
    ['goodsPriceRange', '500-9999'],
    ['calorificRange', '5000-6000'],
    ['miningArea', '神木,府谷'],
    ['coalGrade', 'Kalvora一等精煤,Kalvora二等精煤'],
    ['produceType', '水洗'],
  ])
})

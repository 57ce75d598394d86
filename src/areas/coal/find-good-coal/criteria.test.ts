import { expect, it } from 'vitest'
import type { FilterEntry } from '@/api/types'
import { chosenFilters, noChoices, restoreChoices } from '@/components/filter-panel/choices'
import type { GoodsCriteria } from './criteria'
import { countFilters, emptyFilter, goodsFilters } from './criteria'
import { panels } from './panels'

const criteria: GoodsCriteria = { category: '动力煤', province: '', words: '', ...emptyFilter }
const goodsState = { field: 'goodsState', value: true }
const heat = { field: 'calorificRange', value: '5000-9999' }

it.each<[string, Partial<GoodsCriteria>, string[]]>([
  ['all kinds of a category', {}, ['goodsState true', 'sort 99', 'productType 原粉煤&籽煤']],
  ['one kind, filtered', { productType: '籽煤', filters: [goodsState, heat] }, ['goodsState true', 'calorificRange 5000-9999', 'sort 99', 'productType 籽煤']],
  ['words and a province', { category: '民用煤', words: '大块', province: '陕西' }, ['goodsState true', 'sort 99', 'productType 块煤', 'name 大块', 'province 陕西']],
])('asks for %s', (_, part, expected) => {
  expect(goodsFilters({ ...criteria, ...part }).map(({ field, value }) => `${field} ${value}`)).toEqual(expected)
})

it('counts the chosen filters, not those that every request has', () => {
  expect([emptyFilter, { productType: '', filters: [goodsState, heat, { field: 'grade', value: '一级' }] }].map(countFilters)).toEqual([0, 2])
})

it.each<[string, FilterEntry[]]>([
  ['块煤', [
    { field: 'coalType', value: '精煤,煨煤' },
    { field: 'coalGrade', value: 'Kalvora优等精煤' },
    { field: 'grade', value: '一级,三级' },
    { field: 'miningArea', value: '东胜,神木' },
    { field: 'calorificRange', value: '0-5000' },
  ]],
  ['原粉煤', [{ field: 'blockType', value: '粉煤' }, { field: 'calorificRange', value: '4500-9999' }, { field: 'sulfurRange', value: '0.5-1.2' }]],
])('restores the filters of the %s panel, even before its options are loaded', (kind, filters) => {
  const choices = noChoices()
  restoreChoices(panels[kind]!, choices, [goodsState, ...filters])
  expect(chosenFilters(panels[kind]!, choices)).toEqual(filters)
})

import { expect, it } from 'vitest'
import { nextSort, sortButtons } from '@/components/filter-panel/sorting'
import type { Category, MallFilter } from './filter'
import { isInvertedRange, newFilter } from './filter'
import type { MallCriteria } from './request'
import { firstSort, firstView, mallRequest } from './request'

const ask = (criteria: Partial<MallCriteria>) => {
  const { param = [], sort } = mallRequest({ view: '民用', query: {}, filter: newFilter(), sort: firstSort, ...criteria })
  return [...param.map(({ field, operation = ':', value }) => `${field} ${operation} ${value}`), ...(sort ?? []).map(({ field, order }) => `${field} ${order}`)]
}

const chosen = (category: Category, lists: MallFilter['chosen']) => newFilter(category, lists)
const priced = newFilter()
priced.ranges.goods_price.min = '300'

it.each<[string, Partial<MallCriteria>, string[]]>([
  ['everything', {}, ['name : ', 'settlement_mode = 一票', 'update_time DESC']],
  ['a lowest price, in no order', { filter: priced, sort: undefined }, ['name : ', 'goods_price >= 300', 'settlement_mode = 一票']],
  ['chosen sizes beside the powder of the link', { view: '含税', query: { name: '神木', block_type: '粉煤' }, filter: chosen('块煤', { block_type: ['大块'] }) }, ['name : 神木', 'block_type : ["大块","粉煤"]', 'settlement_mode = 两票', 'update_time DESC']],
  ['powder, which has neither sizes nor grades', { query: { block_type: '粉煤' }, filter: chosen('粉煤', { coal_type: ['精煤'], coal_grade: ['Kalvora优等精煤'], sulfur_value: ['qlf_0_0.3'] }) }, ['name : ', 'settlement_mode = 一票', 'sulfur_value : ["qlf_0_0.3"]', 'update_time DESC']],
  ['the category that was chosen, not the link\'s', { query: { product_type: '块煤' }, filter: { ...newFilter('籽煤'), productType: '籽煤' } }, ['name : ', 'product_type = 籽煤', 'settlement_mode = 一票', 'update_time DESC']],
  ['coking coal by its caking index', { view: '焦煤', query: { product_type: '焦煤' }, sort: nextSort(sortButtons.bond) }, ['name : ', 'product_type = 焦煤', 'bond_value ASC']],
  ['the newest coking coal', { view: '焦煤', query: { product_type: '焦煤' } }, ['name : ', 'product_type = 焦煤']],
  ['mines, whatever the filter says', { view: '按煤矿分类', query: { goods_type: '精煤' }, filter: priced }, ['name : ', 'coal_type = 精煤', 'create_time DESC']],
])('asks for %s', (_, criteria, expected) => {
  expect(ask(criteria)).toEqual(expected)
})

it('opens with the view of its link', () => {
  expect([{}, { chooseIndex: '2' }, { chooseIndex: '7' }, { product_type: '焦煤', chooseIndex: '2' }].map(firstView)).toEqual(['按煤矿分类', '含税', '按煤矿分类', '焦煤'])
})

it('compares the ends of a range as numbers', () => {
  expect([['500', '300'], ['500', '1000'], ['500', '']].map(([min = '', max = '']) => isInvertedRange({ min, max }))).toEqual([true, false, false])
})

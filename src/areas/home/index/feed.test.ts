/*
 * Tests how the choices in the home page's feed become a request, and when a choice still counts
 * as the first one.
 */
import { expect, it } from 'vitest'
import { firstProductType, goodsQuery } from '@/app/startup/first-goods'
import { feedQuery, firstChoice, hasBanners, isFirstChoice, nextSort, toggled } from './feed'

it('asks for the chosen kinds, any of the provinces, in the chosen order', () => {
  const provinces = toggled(toggled(toggled([], '新疆'), '内蒙'), '陕西')
  // Toggling 新疆 again removes it. The remaining provinces share an `or_group`, and the category
  // 民用煤 is asked for as 块煤.
  expect(feedQuery({ category: '民用煤', provinces: toggled(provinces, '新疆'), sortState: 1 }, 2, 10)).toEqual({
    page: 2,
    size: 10,
    param: [
      { field: 'product_type', value: '块煤' },
      { field: 'province', value: '内蒙', operation: '%', or_group: 'province' },
      { field: 'province', value: '陕西', operation: '%', or_group: 'province' },
    ],
    sort: [{ field: 'sales_count', order: 'DESC' }],
  })
})

// The two requests are built in separate modules, so this fails if only one of them changes.
it('begins with the request that the start-up page has sent', () => expect(feedQuery(firstChoice, 1, 10)).toEqual(goodsQuery(firstProductType)))

// Sorting keeps the banners but is no longer the first choice; a province or another category ends
// both.
it.each([
  ['as it opens', {}, true, true],
  ['by sales', { sortState: nextSort(firstChoice) }, true, false],
  ['of one province', { provinces: ['陕西'] }, false, false],
  ['of another category', { category: '焦煤' }, false, false],
])('the feed %s', (_, change, banners, first) => {
  const choice = { ...firstChoice, ...change }
  expect([hasBanners(choice), isFirstChoice(choice)]).toEqual([banners, first])
})

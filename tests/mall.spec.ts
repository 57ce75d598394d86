import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { expect, test } from './journey'

const mall = 'subPackages/mine-package/search/mall'
const opened = (app: App, query: Record<string, string>) => app.open(`${mall}?${new URLSearchParams(query)}`)

const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const option = (app: App, name: string) => app.top.getByRole('checkbox', { name, exact: true })
const expectAllCards = (app: App, fits: (text: string) => boolean) => expect.poll(async () => {
  const texts = await app.top.locator('.good-card').allTextContents()
  return texts.length > 0 && texts.every(fits)
}).toBe(true)

test('the mall shows mines first, then goods that can be filtered', async ({ app }) => {
  await app.injectFault({ path: '/tradeDictionary/get_dictionary_condition', refuse: '系统繁忙', times: 2 })
  await opened(app, { goods_type: '精煤' })
  await app.top.locator('.goods-group .strip button').first().click()
  await app.arrive(/goods-details/)
  await app.pressBack()

  await button(app, '含税').click()
  await expectAllCards(app, text => text.includes('(含税)'))
  await button(app, '筛选').click()
  await button(app, '重新加载').click()
  await expect(option(app, '精煤')).toBeChecked()
  await option(app, '四九块').click()
  await app.top.getByLabel('最低价格区间').fill('900')
  await app.top.getByLabel('最高价格区间').fill('300')
  await button(app, '查看').click()
  await expect(app.page.getByRole('alert')).toHaveText('请输入正确指标后进行筛选')
  await app.top.getByLabel('最高价格区间').fill('')
  await app.top.getByLabel('最低价格区间').fill('500')
  await button(app, '查看').click()
  await expectAllCards(app, text => text.includes('四九块') && Number(/¥(\d+)/.exec(text)?.[1]) >= 500)

  // When the filter is closed after a change of category, the list is loaded by a button.
  await button(app, '筛选').click()
  await button(app, '籽煤').click()
  await button(app, '关闭').click()
  await button(app, '查看商品').click()
  await expectAllCards(app, text => /[一二三][二三五六]籽/.test(text))
  await button(app, '筛选').click()
  await button(app, '重置').click()
  await button(app, '筛选').click()
  await expect(button(app, '块煤')).toHaveAttribute('aria-pressed', 'true')
  await expect(app.top.getByLabel('最低价格区间')).toHaveValue('')
})

test('coking coal has a mall of its own, which can be sorted by caking index', async ({ app }) => {
  await opened(app, { product_type: '焦煤' })
  await expect(button(app, '民用')).toBeHidden()
  await expectAllCards(app, text => text.includes('粘结指数'))
  const sorted = app.page.waitForRequest(request => request.postDataJSON()?.sort?.[0]?.field === 'bond_value')
  await button(app, '粘结指数').click()
  expect((await sorted).postDataJSON().sort).toEqual([{ field: 'bond_value', order: 'ASC' }])
})

for (const [name, address, tap] of [
  ['the mall', mall, '含税'],
  ['a search', 'subPackages/mine-package/search/search-result?product_type=籽煤'],
  ['good coal', 'subPackages/package-three/find-good-coal/index'],
  ['results of the assistant', addQuery('subPackages/mine-package/ai-search/search-result', { state: 'goods', params: { productType: '块煤' } })],
] as const) {
  test(`${name}: the list keeps its scroll position when the phone changes its network`, async ({ app }) => {
    await app.open(address)
    if (tap)
      await button(app, tap).click()
    const place = () => app.top.locator('.page-scroller').evaluate(page => page.scrollTop)
    await expect(app.top.locator('.good-card').first()).toBeVisible()
    await app.settle()
    await app.scrollToEnd()
    await app.settle()
    await app.scrollToEnd()
    await app.settle()
    const before = await place()
    for (const isOffline of [true, false]) {
      await app.page.context().setOffline(isOffline)
      await app.settle()
    }
    expect(before).toBeGreaterThan(5000)
    expect(await place()).toBe(before)
  })
}

import type { App } from './journey'
import { expect, test } from './journey'

const search = 'subPackages/mine-package/search/search'
const results = 'subPackages/mine-package/search/search-result'
const resultsOf = (query: Record<string, string>) => `${results}?${new URLSearchParams(query)}`

const box = (app: App) => app.top.getByRole('searchbox')
const cards = (app: App) => app.top.locator('.good-card')
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const option = (app: App, name: string) => app.top.getByRole('checkbox', { name, exact: true })

/** The prices in reading order: left column, right column, left … */
async function prices(app: App): Promise<number[]> {
  const [left = [], right = []] = await app.top.locator('.two-columns > div').evaluateAll(columns =>
    columns.map(column => [...column.querySelectorAll('.good-price b')].map(price => Number(price.textContent.slice(1)))))
  return left.flatMap((price, i) => [price, ...right.slice(i, i + 1)])
}

/** The filters of the next request for goods. */
const nextFilters = async (app: App) => {
  const request = await app.page.waitForRequest(request => request.url().endsWith('/get_seller_goods_page_jingang_district'))
  return request.postDataJSON().param.map(({ field, value }: { field: string; value: unknown }) => `${field} ${value}`)
}

test('a buyer searches for the hint of the home page, a suggestion and an earlier search', async ({ app }) => {
  await app.store({ sousuo: ['四九块'] })
  await app.open('pages/index/index')
  await app.top.getByRole('button', { name: '搜索', exact: true }).click()
  await app.arrive(search)
  await expect(box(app)).toBeFocused()
  await expect(app.top.locator('.rolling-hint')).toHaveText('四九块')
  await button(app, '搜索').click()
  await app.arrive(results)
  await expect(cards(app).first()).toContainText('四九块')

  // A tap on the search box leads back to the search, with its text.
  await button(app, '四九块').click()
  await expect(box(app)).toHaveValue('四九块')
  await box(app).fill('大块')
  const suggestion = app.top.getByRole('list', { name: '搜索建议' }).getByRole('button').first()
  await expect(suggestion.locator('em')).toHaveText('大块')
  const name = (await suggestion.textContent())!.trim()
  await suggestion.click()
  await expect(cards(app).first()).toContainText(name)

  await app.top.getByRole('button', { name: '返回' }).click()
  await button(app, '清空').click()
  const history = app.top.locator('.word-chips').first().getByRole('button')
  await expect(history).toHaveText([name, '四九块'])
  await button(app, '删除搜索历史').click()
  await button(app, `删除${name}`).click()
  await button(app, '完成').click()
  await expect(history).toHaveText(['四九块'])
  await history.click()
  await expect(cards(app).first()).toContainText('四九块')
  await app.pressBack()
  await app.arrive('pages/index/index')
})

test('a late response doesn\'t replace the suggestions for the latest text', async ({ app }) => {
  const path = '/goods_elasticsearch/get_goods_list_highlight'
  await app.open(search)
  const answer = await app.hold({ path })
  const question = app.page.waitForRequest(request => request.url().endsWith(path))
  await box(app).fill('四九')
  const late = (await question).response()
  await answer.asked()
  await box(app).fill('大块')
  const marked = app.top.getByRole('list', { name: '搜索建议' }).locator('em').first()
  await expect(marked).toHaveText('大块')
  await answer.release()
  await (await late)!.finished()
  await app.settle()
  await expect(marked).toHaveText('大块')
})

test('a hint that only asks for input isn\'t searched for', async ({ app }) => {
  await app.store({ sousuo: ['请输入内容'] })
  await app.open(search)
  await button(app, '搜索').click()
  await expect(app.page.getByRole('alert')).toHaveText('请输入搜索内容')
  await app.arrive(search)
})

test('lump coal can be sorted and filtered, starting with the filters from the guide', async ({ app }) => {
  let filters = nextFilters(app)
  await app.open(resultsOf({ product_type: '块煤', page_name: '好煤', coal_type: '精煤', grade: '优等' }))
  expect(await filters).toEqual(['productType 块煤', 'goodsState true', 'sort 99', 'coalType 精煤', 'coalGrade Kalvora优等精煤'])
  await expect(cards(app).first()).toBeVisible()

  await button(app, '重置').click()
  await button(app, '价格').click()
  await expect.poll(async () => {
    const shown = await prices(app)
    return shown.length === 30 && shown.every((price, i) => price >= (shown[i - 1] ?? 0))
  }).toBe(true)

  filters = nextFilters(app)
  await app.top.getByLabel('最低价格').fill('700')
  await app.top.getByLabel('最高价格').fill('750')
  expect(await filters).toEqual(['productType 块煤', 'goodsState true', 'sort 1', 'goodsPriceRange 700-750'])
  await expect.poll(async () => (await prices(app)).every(price => price >= 700 && price <= 750)).toBe(true)

  // An open sheet replaces the filters below it; each tap in it applies at once.
  await button(app, '更多').first().click()
  await expect(option(app, '水洗')).toBeHidden()
  filters = nextFilters(app)
  await option(app, '六零块').click()
  expect(await filters).toContain('blockType 六零块')
  await button(app, '完成(已选1)').click()
  await expect(option(app, '水洗')).toBeVisible()

  await button(app, '陕西矿区').click()
  await option(app, '神木').click()
  filters = nextFilters(app)
  await option(app, '府谷').click()
  expect(await filters).toContain('miningArea 神木,府谷')
  await expect(button(app, '神木,府谷')).toBeVisible()
})

test('goods are shown even if the filter options fail to load', async ({ app }) => {
  await app.injectFault({ path: '/tradeDictionary/get_one_tradeDictionary', status: 500, times: 4 })
  const filters = nextFilters(app)
  await app.open(resultsOf({ product_type: '块煤', page_name: '好煤', coal_type: '精煤', grade: '优等' }))
  expect(await filters).toEqual(['productType 块煤', 'goodsState true', 'sort 99'])
  await expect(cards(app)).toHaveCount(30)
})

test('a late response doesn\'t replace newer results', async ({ app }) => {
  const path = '/goods_elasticsearch/get_goods_list_ai'
  const answer = await app.hold({ path })
  const late = app.page.waitForResponse(response => response.url().endsWith(path) && response.request().postDataJSON().param[2].value === '')
  await app.open(resultsOf({ name: '块煤', searchSource: 'home' }))
  await expect(app.top.getByRole('status')).toBeVisible()
  await button(app, '按厂家分类').click()
  const yards = app.top.locator('.goods-group')
  await expect(yards.first()).toContainText('进入煤厂')
  await answer.release()
  await late
  await app.settle()
  await expect(yards.first()).toBeVisible()
  await expect(cards(app)).toHaveCount(0)

  await yards.first().locator('.strip button').nth(1).click()
  await app.arrive('subPackages/mine-package/goods-details/goods-details')
})

test('an empty result differs from a failure, which can be retried', async ({ app }) => {
  await app.open(resultsOf({ name: '没有这种煤', searchSource: 'home' }))
  await expect(app.top).toContainText('商品正在上架中，敬请期待')

  await app.injectFault({ path: '/goods_elasticsearch/get_goods_list_ai', refuse: '搜索服务繁忙，请稍后再试' })
  await app.open(resultsOf({ name: '块煤', searchSource: 'home' }))
  await expect(app.top.getByRole('alert')).toContainText('搜索服务繁忙，请稍后再试')
  await button(app, '重新加载').click()
  await expect(cards(app)).toHaveCount(30)
  await app.scrollToEnd()
  await expect(cards(app)).toHaveCount(60)
})

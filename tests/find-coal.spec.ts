import type { App } from './journey'
import { expect, test } from './journey'

const page = 'subPackages/package-three/find-good-coal/index'

const cards = (app: App) => app.top.locator('.good-card')
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const option = (app: App, name: string) => app.top.getByRole('checkbox', { name, exact: true })

/** Waits until the page shows cards, all of which match. */
const expectAllCards = (app: App, fits: (text: string) => boolean) => expect.poll(async () => {
  const texts = await cards(app).allTextContents()
  return texts.length > 0 && texts.every(fits)
}).toBe(true)

const figure = (text: string, pattern: RegExp) => Number(pattern.exec(text)?.[1])
const heat = (text: string) => figure(text, /(\d{4})大卡/)

const kinds: { kind: string; category: string; chosen?: string; field: string; least: string; fits: (text: string) => boolean }[] = [
  { kind: '原粉煤', category: '动力煤', chosen: '粉煤', field: '最低热值', least: '5000', fits: text => text.includes('粉煤') && heat(text) >= 5000 },
  { kind: '籽煤', category: '动力煤', chosen: '三六籽', field: '最低热值', least: '5300', fits: text => text.includes('三六籽') && heat(text) >= 5300 },
  { kind: '块煤', category: '民用煤', chosen: '四九块', field: '最低热值', least: '5300', fits: text => text.includes('四九块') && heat(text) >= 5300 },
  { kind: '焦煤', category: '焦煤', field: '最低粘结指数', least: '70', fits: text => figure(text, /粘结指数 (\d+)/) >= 70 },
]

for (const { kind, category, chosen, field, least, fits } of kinds) {
  test(`filters for ${kind} are kept after looking at goods, and reset by one tap`, async ({ app }) => {
    await app.open(page)
    await button(app, category).click()
    await button(app, '筛选').click()
    await app.top.getByRole('navigation', { name: '煤种分类' }).getByText(kind).click()
    if (chosen)
      await option(app, chosen).click()
    await app.top.getByLabel(field).fill(least)
    await button(app, `完成（已选${chosen ? 2 : 1}）`).click()
    await expectAllCards(app, fits)

    await cards(app).first().click()
    await app.arrive(/goods-details/)
    await app.pressBack()
    await expectAllCards(app, fits)
    await button(app, '筛选').click()
    await expect(app.top.getByLabel(field)).toHaveValue(least)
    if (chosen)
      await expect(option(app, chosen)).toBeChecked()

    await button(app, '重置').click()
    await expect(app.top.getByLabel(field)).toHaveValue('')
    await expect.poll(async () => (await cards(app).allTextContents()).some(text => !fits(text))).toBe(true)
    // The phone's back key closes the filter, not the page.
    await app.pressBack()
    await expect(button(app, '重置')).toBeHidden()
    await app.arrive(page)
  })
}

test('a link opens a category, which can be filtered by text, province and area', async ({ app }) => {
  await app.open(`${page}?category=${encodeURIComponent('民用煤')}`)
  await expect(button(app, '民用煤')).toHaveAttribute('aria-pressed', 'true')
  await button(app, '陕西').click()
  await app.top.getByRole('searchbox').fill(' 大块 ')
  await app.top.getByRole('searchbox').press('Enter')
  await expectAllCards(app, text => text.includes('大块'))

  await button(app, '筛选').click()
  await button(app, '陕西矿区').click()
  await option(app, '神木').click()
  await option(app, '府谷').click()
  await button(app, '完成(已选2)').click()
  await expect(button(app, '神木,府谷')).toBeVisible()
  await app.pressBack()
  await button(app, '筛选').click()
  await expect(button(app, '陕西矿区')).toBeVisible()
  await expect(button(app, '完成（已选0）')).toBeVisible()
  await app.pressBack()

  await button(app, '焦煤').click()
  await expect(app.top.getByRole('searchbox')).toHaveValue('')
  await expectAllCards(app, text => text.includes('粘结指数'))
})

const results: { type: string; sort: string; field: string; typed: string; sent: [order: string, range: string] }[] = [
  { type: '籽煤', sort: '硫分', field: '最低热值', typed: '5300', sent: ['sort 5', 'calorificRange 5300-9999'] },
  { type: '原粉煤', sort: '热值', field: '最高全硫分', typed: '0.50', sent: ['sort 3', 'sulfurRange 0-0.5'] },
  { type: '焦煤', sort: '粘结指数', field: '最低粘结指数', typed: '70', sent: ['sort 7', 'bondRange 70-9999'] },
  { type: '煤泥&矸石', sort: '热值', field: '最低热值', typed: '2000', sent: ['sort 13', 'calorificRangeMG 2000-9999'] },
]

for (const { type, sort, field, typed, sent } of results) {
  test(`search results for ${type} have their own filters, which apply at once`, async ({ app }) => {
    const asked = (entry: string) => app.page.waitForRequest(request => request.url().endsWith('/get_seller_goods_page_jingang_district')
      && request.postDataJSON().param.some(({ field, value }: { field: string; value: unknown }) => `${field} ${value}` === entry))
    await app.open(`subPackages/mine-package/search/search-result?${new URLSearchParams({ product_type: type, chooseIndex: '0' })}`)
    const sorted = asked(sent[0])
    await button(app, sort).click()
    await sorted
    if (type === '籽煤')
      await button(app, '点击展开更多选项').click()
    const narrowed = asked(sent[1])
    await app.top.getByLabel(field).fill(typed)
    await narrowed
    await expect(cards(app).first()).toBeVisible()
    const cleared = asked('sort 99')
    await button(app, '重置').click()
    await cleared
    await expect(app.top.getByLabel(field)).toHaveValue('')
  })
}

import type { App } from './journey'
import { expect, test } from './journey'

const folder = 'subPackages/mine-package/coalInformation'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const prices = (app: App) => app.top.getByText(/^CCI 5500$/)

test('members see the prices of any day, other users those of the last three', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open(`${folder}/index`)
  await expect(prices(app)).toBeVisible()
  await button(app, '选择日期').click()
  await button(app, '上个月').click()
  await app.top.locator('.closed').first().click()
  await expect(app.top.getByText('想查看更多报价信息请开通会员')).toBeVisible()
  await expect(prices(app)).toBeHidden()

  await app.signIn()
  await app.open(`${folder}/index`)
  await button(app, '选择日期').click()
  await button(app, '上个月').click()
  await expect(app.top.locator('.closed')).toHaveCount(0)
  await app.top.locator('.days button:enabled').first().click()
  await expect(prices(app)).toBeVisible()
})

test('an article can be found, read and shared, and guests can sign in there', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/index`)
  await app.top.getByPlaceholder('搜索你感兴趣的').fill('籽煤')
  await button(app, /籽煤.*阅读/).first().click()
  const article = app.top.frameLocator('iframe')
  await expect(article.getByRole('heading', { level: 1 })).toContainText('籽煤')
  await expect(article.getByText('登录后可以收藏')).toBeHidden()
  await article.getByRole('button', { name: '分享' }).click()
  await expect(app.page.getByText(/微信好友|分享给好友/).first()).toBeVisible()
  await app.pressBack()
  await article.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByPlaceholder('搜索你感兴趣的')).toHaveValue('籽煤')

  await app.page.evaluate(() => localStorage.clear())
  await app.open(`${folder}/details?id=20000`)
  await article.getByRole('button', { name: '登录' }).click()
  await expect(app.page.getByText('本机号码一键登录').first()).toBeVisible()
})

test('a statistic that fails to load can be retried alone, and opens its own page', async ({ app }) => {
  await app.signIn()
  await app.injectFault({ path: '/five_data/get_northern_ports_five_years', status: 503 })
  await app.open(`${folder}/data-list`)
  const card = app.top.getByRole('article').filter({ hasText: '北方港库存变化' })
  await card.getByRole('button', { name: '重试' }).click()
  await expect(card.getByRole('figure')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '重试' })).toHaveCount(0)

  await card.getByRole('button', { name: '更多港口数据' }).click()
  await expect(app.top.getByRole('heading', { name: '秦皇岛港库存变化(万吨)' })).toBeVisible()
  await button(app, '秦皇岛港').click()
  await button(app, '京唐36-40码头').click()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
})

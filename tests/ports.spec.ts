import type { App } from './journey'
import { expect, test } from './journey'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const expectPressed = (app: App, name: string) => expect(button(app, name)).toHaveAttribute('aria-pressed', 'true')

test('a trader opens the trend of a port index in full screen and comes back', async ({ app }) => {
  await app.signIn()
  await app.open('pages/quotation/port-coal-price')
  // One publisher is late: its row says so, and its chart starts with a longer period.
  await expect(app.top.getByRole('row', { name: /CECI/ })).toContainText('数据正在努力采集中...')
  const late = app.top.locator('section').filter({ hasText: 'CECI价格走势' })
  await expect(late.getByRole('button', { name: '30日' })).toHaveAttribute('aria-pressed', 'true')
  await late.getByRole('button', { name: '7日' }).click()
  await expect(late).toContainText('暂无数据')
  await late.getByRole('button', { name: 'CECI价格走势' }).click()
  await expect(app.page.getByText('暂无数据', { exact: true }).last()).toBeVisible()

  await button(app, /CCTD价格走势/).click()
  await app.arrive('pages/quotation/landscape-stock-chart')
  await expect(app.top.getByRole('figure', { name: 'CCTD5500、CCTD5000、CCTD4500' })).toBeVisible()
  await app.pressBack()
  await expect(button(app, /CCTD价格走势/)).toBeVisible()

  await app.top.getByRole('tab', { name: '港口报价' }).click()
  const interval = app.top.getByRole('row', { name: /5500大卡/ })
  await expect(interval).toContainText('北方港')
  const now = await interval.textContent()
  await button(app, /^\d{4}-\d\d-\d\d$/).click()
  await app.top.getByRole('dialog').getByRole('button', { name: /^\d{4}/ }).nth(4).click()
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(interval).not.toHaveText(now!)
})

test('landed prices start with the first port that has prices, and keep the selected period', async ({ app }) => {
  await app.signIn()
  await app.open('pages/quotation/insurance-freight')
  await expectPressed(app, '印度尼西亚')
  // The first port and the first type of price have no data, so others are selected.
  await expect(button(app, '广州港')).toBeVisible()
  await expect(button(app, '到岸价')).toBeVisible()
  await button(app, '近一年').click()

  await button(app, '广州港').click()
  await app.top.getByRole('option', { name: '防城港' }).click()
  await expect(button(app, '防城港')).toBeVisible()
  await expectPressed(app, '近一年')
  await button(app, '蒙古').click()
  await expect(app.top.getByRole('columnheader', { name: '粘结指数' })).toBeAttached()
  await expectPressed(app, '近一年')

  // Several charts are requested at once, in any order, so all of them have to fail.
  const { id } = await app.injectFault({ path: '/quoted_price_trend/get_quote_country_chart', refuse: '系统繁忙', times: 100 })
  await button(app, '俄罗斯').click()
  await expect(button(app, '重新加载')).toBeVisible()
  await app.control('next', { forget: id })
  await button(app, '重新加载').click()
  await expect(app.top.getByRole('figure', { name: '俄罗斯5500大卡' })).toBeVisible()
})

test('outside purchases start with the first port that buys, and compare two years', async ({ app }) => {
  await app.signIn()
  await app.open('pages/quotation/shenhua')
  await expectPressed(app, '曹妃甸港')
  await expectPressed(app, '周')
  await expect(app.top.getByRole('row', { name: /外购4500卡/ })).toContainText('——')
  await button(app, '季').click()
  await button(app, '广州港').click()
  await expectPressed(app, '季')
  // This port has charts, but no table of prices.
  await expect(app.top.getByRole('table')).toBeHidden()
  const year = await app.page.evaluate(() => new Date().getFullYear())
  await expect(app.top.getByRole('figure', { name: `${year}年走势、${year - 1}年走势` })).toHaveCount(4)
  await button(app, '秦皇岛港').click()
  await expect(app.top.getByText('暂无数据')).toHaveCount(4)
})

test('selecting a port shows its latest prices first', async ({ app }) => {
  await app.signIn()
  await app.open('pages/quotation/shenhua')
  const time = button(app, /点起$/).first()
  const latest = await time.textContent()
  await time.click()
  await app.top.getByRole('dialog').getByRole('button', { name: /点起$/ }).nth(3).click()
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(time).not.toHaveText(latest!)

  const trend = await app.hold({ path: '/quoted_price_trend/get_quote_outsource' })
  await button(app, '天津港').click()
  await trend.asked()
  await expect(app.top.getByText('以上为天津港平仓含税价')).toBeVisible()
  await expect(time).toHaveText(latest!)
  await expect(app.top.getByRole('figure')).toHaveCount(0)
  await trend.release()
  await expect(app.top.getByRole('figure')).toHaveCount(4)
})

test('users without a membership see the boards, and taps open the membership offer', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open('pages/quotation/port-coal-price')
  await app.top.getByRole('tab', { name: '港口报价' }).click()
  await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeVisible()
  await expect(app.top.getByRole('tab', { name: '港口指数' })).toHaveAttribute('aria-selected', 'true')
})

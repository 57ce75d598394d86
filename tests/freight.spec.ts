import type { App } from './journey'
import { expect, test } from './journey'
import { signInByPhone } from './login'

const board = 'subPackages/mine-package/freight/index'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const sheet = (app: App) => app.top.getByRole('dialog', { name: '选择地址' }).filter({ visible: true })
const place = (app: App, name: string) => sheet(app).getByRole('option', { name, exact: true })
/** A card of the list of all routes. */
const card = (app: App, text: string) => app.top.getByRole('region', { name: '全部线路' }).getByRole('article').filter({ hasText: text })

test('a guest signs in and then sees all routes', async ({ app }) => {
  await app.open(board)
  await button(app, '去登录').click()
  await app.page.getByText('其他手机号登录').click()
  await signInByPhone(app, '13800000002')
  await app.arrive(board)
  await expect.poll(() => card(app, '').count()).toBeGreaterThanOrEqual(10)
})

test('a buyer finds the rate of a route, follows the route and unfollows it', async ({ app }) => {
  await app.signIn()
  await app.open(board)
  await button(app, '请选择出发地').click()
  await place(app, '鄂尔多斯市').click()
  await place(app, '伊金霍洛旗').click()
  await sheet(app).getByRole('button', { name: '确定' }).click()
  await expect(button(app, '内蒙古自治区,鄂尔多斯市,伊金霍洛旗')).toBeVisible()

  // No route leads from there to Jiangsu.
  await button(app, '请选择目的地').click()
  await expect(place(app, '江苏省')).toBeDisabled()
  await place(app, '山东省').click()
  await sheet(app).getByPlaceholder('输入地名搜索').fill('正定')
  await sheet(app).getByRole('button', { name: '河北省- 石家庄市 - 正定县' }).click()
  await expect(card(app, '石家庄市正定县')).toHaveCount(3) // from the area, and from the gates of two mines
  await expect(card(app, '保定市')).toHaveCount(0)

  const route = card(app, '鄂尔多斯市伊金霍洛旗')
  await route.getByRole('button', { name: '关注线路' }).click()
  await expect(app.page.getByText('关注成功')).toBeVisible()
  await expect(app.top.getByRole('heading', { name: '我关注的线路' })).toBeVisible()
  await expect(route.getByRole('button', { name: '取消关注' })).toBeVisible()

  await app.open(board)
  const followed = app.top.getByRole('heading', { name: '我关注的线路' }).locator('~ article')
  await expect(followed).toHaveCount(1)
  await expect(followed).toContainText('石家庄市正定县')
  await app.top.getByRole('tab', { name: '短途运价' }).click()
  await expect(followed).toHaveCount(0)
  await app.top.getByRole('tab', { name: '长途运价' }).click()
  await followed.getByRole('button', { name: '取消关注' }).click()
  await expect(app.top.getByRole('heading', { name: '我关注的线路' })).toBeHidden()
  expect((await app.records('quote-follows')).filter(one => one.type === 3)).toEqual([])
})

test('choosing another kind of route resets both places, and a failed search can be retried', async ({ app }) => {
  await app.signIn()
  await app.open(board)
  await button(app, '请选择出发地').click()
  await sheet(app).getByRole('button', { name: '确定' }).click()
  await expect(button(app, '内蒙古自治区,全部,全部')).toBeVisible()
  await app.top.getByRole('tab', { name: '短途运价' }).click()
  await expect(button(app, '请选择出发地')).toBeVisible()

  await button(app, '请选择目的地').click()
  await place(app, '榆林市').or(place(app, '鄂尔多斯市')).first().click()
  await app.injectFault({ path: '/quote_route/get_route_page', status: 503 })
  await sheet(app).getByRole('button', { name: '确定' }).click()
  await button(app, '重新加载').click()
  await expect(card(app, '更新时间').first()).toBeVisible()
  await button(app, '清除目的地').click()
  await expect(button(app, '请选择目的地')).toBeVisible()

  const places = await app.hold({ path: '/quote_route/select_freight_rate_three_level_structure' })
  await button(app, '请选择目的地').click()
  await app.top.getByRole('tab', { name: '长途运价' }).click()
  await places.release()
  await app.settle()
  await expect(sheet(app)).toBeHidden()
})

test('rates are compared with those of last year, for the chosen destinations', async ({ app }) => {
  await app.signIn()
  await app.open(board)
  await app.top.getByRole('tab', { name: '运价走势' }).click()
  await expect(app.top.getByRole('listitem').first()).toBeVisible()
  await app.injectFault({ path: '/quote_route/get_price_tren_data_new', refuse: '系统繁忙' })
  await button(app, '筛选').click()
  await button(app, '唐山').click()
  await button(app, '天津').click()
  await button(app, '确定').click()
  await app.top.getByText('运价加载失败，点击重试').click()
  await expect(app.top.getByRole('listitem')).toHaveCount(2)

  await button(app, '近期走势').click()
  const year = await app.page.evaluate(() => new Date().getFullYear())
  await expect(app.top.getByRole('heading')).toHaveText(['运价走势', '唐山', '天津'])
  await expect(app.top.getByRole('figure', { name: `${year}运价、${year - 1}运价` })).toHaveCount(2)
})

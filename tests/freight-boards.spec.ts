import type { App } from './journey'
import { expect, test } from './journey'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const rows = (app: App) => app.top.getByRole('region', { name: '全部线路' }).getByRole('article')

test('a buyer chooses an enterprise, and sees its prices and its goods', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/mine-package/enterprise-quotation/index')
  await app.top.getByRole('listitem').first().getByRole('button').click()
  await app.arrive(/enterprise-quotation\/detail$/)
  await expect(app.top.getByRole('img', { name: '企业报价' })).toBeVisible()
  await button(app, '展开').click()
  await expect(button(app, '收起')).toBeVisible()

  await app.top.getByRole('tab', { name: '全部商品' }).click()
  await button(app, '进入煤矿').first().click()
  await app.arrive(/SearchCoal\/details$/)
  await app.pressBack()
  await app.top.getByRole('button', { name: /^商品/ }).first().click()
  await app.arrive(/goods-details$/)
  await app.pressBack()
  await app.top.getByRole('tab', { name: '企业报价' }).click()
  await expect(app.top.getByRole('img', { name: '企业报价' })).toBeVisible()
})

test('members see all routes, other users five of them', async ({ app }) => {
  await app.signIn()
  await app.open('pages/quotation/freight')
  await expect.poll(() => rows(app).count()).toBeGreaterThanOrEqual(10)
  await app.signIn('13800000002')
  await app.open('pages/quotation/freight')
  await expect(rows(app)).toHaveCount(5)
  await button(app, '想找车').click()
  await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeVisible()
})

test('routes from Xinjiang by train or truck can be filtered by place', async ({ app }) => {
  const sheet = app.page.getByRole('dialog', { name: '选择装货地' }).filter({ visible: true })
  await app.signIn()
  const membership = await app.hold({ path: '/buyer_vip_order/get_vip_finish_time' }) // the app doesn't know yet that the user is a member
  await app.open('subPackages/package-two/quotation/xinJiang?tabIndex=1')
  await button(app, /请选择收货地/).click()
  await membership.release()
  await sheet.getByRole('option', { name: '成都局' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(button(app, /成都局 - 全部/)).toBeVisible()
  await expect(rows(app).first()).toContainText('成都局 — 广元南')
  await button(app, /请选择发货地/).click()
  await sheet.getByPlaceholder('输入地名搜索').fill('三塘')
  await sheet.getByRole('button', { name: '乌鲁木齐局 - 三塘湖' }).click()
  await expect(rows(app)).toHaveCount(3)
  await button(app, '清除收货地：').click()
  await expect(rows(app)).not.toHaveCount(3)

  await app.open('subPackages/package-two/quotation/xinJiang')
  await button(app, /请选择收货地/).click()
  await sheet.getByRole('option', { name: '甘肃省' }).click()
  await sheet.getByRole('option', { name: '兰州市' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(rows(app)).toHaveCount(2)
})

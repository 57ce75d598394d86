import type { App } from './journey'
import { expect, test } from './journey'
import { photo } from './documents'

const page = 'pages/certified-enterprise/certified-enterprise'
const cashier = 'subPackages/mine-package/cashier-desk/cashier-desk'
const create = '/buyer_company_vip/create_vip_order'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const ordersOf = async (app: App, company: number) => (await app.records('certifications')).filter(one => one.im_buy_company_id === company)

test('a company is certified for two years after a cancelled payment', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open('pages/mine/mine')
  await button(app, /企业认证/).click()
  await app.arrive(page)
  await app.top.getByRole('radio', { name: '2年' }).click()
  await expect(app.top.getByText('已优惠200元')).toBeVisible()
  await app.injectFault({ path: create, lose: true })
  await button(app, '下一步').click()
  await app.arrive(cashier)
  await button(app, '确认付款').click()
  await app.page.getByRole('button', { name: '取消', exact: true }).click()
  await expect(app.page.getByRole('alert')).toHaveText('支付失败')
  await button(app, '返回').click()
  await expect(app.top.getByRole('radio', { name: '2年' })).toBeChecked()
  await expect(app.top.getByRole('radio', { name: '3年' })).toBeDisabled()
  await expect(button(app, '继续支付')).toContainText(/剩余23:\d\d:\d\d/)

  await button(app, '继续支付').click()
  await expect(app.top.getByText('¥1000.00')).toBeVisible()
  await button(app, '确认付款').click()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(app.page.getByText('支付成功')).toBeVisible()
  await app.page.getByRole('button', { name: '返回', exact: true }).last().click()
  await app.arrive(page)
  const [order, ...others] = await ordersOf(app, 2002)
  expect(others).toEqual([])
  const [, lastDay] = order.order_time.split('～')
  await expect(app.top.getByText(`${lastDay}到期`)).toBeVisible()
  await button(app, '返回').click()
  await expect(button(app, '已认证企业')).toContainText(`有效期至 ${lastDay}`)
})

test('a user without a company registers one first and keeps the chosen plan', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(page)
  await button(app, '《认证服务协议》').click()
  await expect(app.top.frameLocator('iframe').getByRole('heading', { level: 1 })).toHaveText('Kalvora认证服务协议')
  await app.pressBack()
  await app.arrive(page)
  await app.top.getByRole('radio', { name: '3年' }).click()
  await button(app, '下一步').click()
  await app.arrive('subPackages/mine-package/register/register')
  await expect(app.page).toHaveURL(/register\?/) // the URL changes a moment after the page
  const query = new URLSearchParams(new URL(app.page.url()).hash.split('?')[1])
  expect(query.get('type')).toBe('认证')
  expect(JSON.parse(query.get('viplist')!)).toEqual({ payment_amount: 1200, yearNumber: 3, discount_price: 600 })
})

test('a certificate stays visible when its status fails to load, and disappears once cancelled', async ({ app }) => {
  await app.signIn()
  for (const trouble of [{ refuse: '系统维护中' }, { status: 503 }]) {
    await app.injectFault({ path: '/buyer_company_vip/select_vip_order_by_id', ...trouble })
    await app.open(page)
    await app.settle()
    await expect(app.top.getByText('已开通')).toBeVisible()
  }
  const [{ id }] = await ordersOf(app, 2003)
  await app.act('企业认证', id, '取消认证')
  await app.open(page)
  await expect(button(app, '下一步')).toBeVisible()

  // Reloading the user still returns the cancelled order.
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await app.settle()
  await app.top.getByRole('radio', { name: '3年' }).click()
  await button(app, '下一步').click()
  await app.arrive(cashier)
  await expect(app.top.getByText('¥1200.00')).toBeVisible()
})

test('an unpaid order that fails to load keeps its plan', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open(page)
  await app.top.getByRole('radio', { name: '2年' }).click()
  await button(app, '下一步').click()
  await app.arrive(cashier)
  await app.injectFault({ path: '/buyer_company_vip/select_vip_order_by_id', refuse: '系统维护中' })
  await app.open(page)
  await app.settle()
  await expect(app.top.getByRole('radio', { name: '2年' })).toBeChecked()
  await expect(app.top.getByRole('radio', { name: '3年' })).toBeDisabled()
})

test('a rejected profile picture isn\'t shown', async ({ app }) => {
  await app.signIn()
  await app.open(page)
  const picture = button(app, '更换头像').locator('img')
  const before = await picture.getAttribute('src')
  const choose = async () => {
    await button(app, '更换头像').click()
    const chooser = app.page.waitForEvent('filechooser')
    await app.page.getByText('从手机相册选择', { exact: true }).click()
    await (await chooser).setFiles(photo)
  }
  await app.page.route('**/update_buyer_user_head_pic*', route => route.fulfill({ json: { ok: false } }), { times: 1 })
  await choose()
  await expect(app.page.getByRole('alert').last()).toHaveText('头像没有保存，请重试')
  await expect(picture).toHaveAttribute('src', before!)
  await choose()
  await expect(picture).not.toHaveAttribute('src', before!)
})

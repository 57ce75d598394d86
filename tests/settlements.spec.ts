import type { App } from './journey'
import { expect, test } from './journey'

const orderPage = 'subPackages/mine-package/order/order'

const tab = (app: App, name: string) => app.top.getByRole('tab', { name, exact: true })
const card = (app: App, text: string) => app.top.getByRole('article').filter({ hasText: text })
const choose = (app: App, way: string) => app.top.getByRole('radio', { name: way }).click()

test.beforeEach(async ({ app }) => {
  await app.signIn()
  await app.open(orderPage)
  await tab(app, '结算').click()
})

test('delivered trucks are settled, paid by WeChat and listed among the payments', async ({ app }) => {
  const orders = await app.records('sale orders')
  const number = (await app.top.getByRole('article').first().textContent())!.match(/KS\d+/)![0]
  const order = orders.find(({ order_num }) => order_num === number)
  await app.act('待结算订单', order.id, '生成结算单')

  await tab(app, '待付款').click()
  const due = card(app, number)
  const [, yuan] = (await due.textContent())!.match(/待支付：¥([\d.]+)/)!
  await due.getByRole('button', { name: '去付款' }).click()
  await choose(app, '微信支付')
  const cashier = `/subPackages/mine-package/cashier-desk-wx/cashier-desk-wx?buyer_org_id=2003&seller_org_id=${order.seller_org_id}&price=${Number(yuan)}&plactform=APP`
  await expect(app.page.getByText(`goto=${encodeURIComponent(cashier)}`)).toBeVisible()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()

  await tab(app, '付款明细').click()
  await expect(app.top.getByRole('article').first()).toContainText(`¥${yuan}`)
  await tab(app, '待付款').click()
  await expect(app.top.getByRole('article').first()).toContainText('待支付')
  await expect(due).toHaveCount(0)
})

test('a bank transfer asks for a funds account when there is none', async ({ app }) => {
  await tab(app, '待付款').click()
  const payByBank = async () => {
    await app.top.getByRole('button', { name: '去付款' }).first().click()
    await choose(app, '银行转帐')
  }
  const accountPath = '/fund_account/get_fund_account'
  const dialog = app.top.getByRole('dialog', { name: '提示' })
  await app.injectFault({ path: accountPath, refuse: '还没有开通资金账户' })
  await payByBank()
  await expect(dialog).toContainText('您暂未开通资金账户')
  await dialog.getByRole('button', { name: '去开通' }).click()
  await app.arrive('subPackages/package-two/fundsmanagement/OpenWallet')
  await app.pressBack()

  // A failed request isn't taken for a missing account.
  await app.injectFault({ path: accountPath, status: 503 })
  await payByBank()
  await expect(app.page.getByText('出了点小问题')).toBeVisible()
  await expect(dialog).toBeHidden()

  await payByBank()
  await app.arrive('subPackages/package-two/fundsmanagement/recharge')
})

test('a settlement can be paid in parts, but never more than is due', async ({ app }) => {
  await tab(app, '待付款').click()
  const due = (await app.top.getByRole('article').first().textContent())!
  const { seller_org_id } = (await app.records('sale orders')).find(({ order_num }) => order_num === due.match(/KS\d+/)![0])
  const paid = async () => (await app.records('sale payment records')).filter(one => one.buyer_org_id === 2003).length
  const before = await paid()

  await app.open(`subPackages/mine-package/cashier-desk-wx/cashier-desk-wx?price=99999999&buyer_org_id=2003&seller_org_id=${seller_org_id}`)
  const pay = app.top.getByRole('button', { name: '确认付款' })
  const amount = app.top.getByRole('textbox')
  await pay.click()
  await expect(app.page.getByRole('alert')).toContainText('付款金额不能大于待支付的')
  await amount.fill('0.00')
  await pay.click()
  await expect(app.page.getByRole('alert')).toHaveText('金额不能小于0.01元')
  await amount.fill('007.456')
  await expect(amount).toHaveValue('7.45')
  await pay.click()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(app.page.getByRole('alert')).toHaveText('付款成功')
  await app.arrive('pages/index/index')
  expect(await paid()).toBe(before + 1)
})

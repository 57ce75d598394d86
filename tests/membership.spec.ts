import type { App } from './journey'
import { expect, test } from './journey'

const plans = 'subPackages/mine-package/vip/index'
const checkout = 'subPackages/package-three/add-member-order/add-member-order'
const cashier = 'subPackages/mine-package/cashier-desk/cashier-desk'
const seed = 'pages/quotation/seed-coal'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const inWechat = (app: App, outcome: string) => app.page.getByRole('button', { name: outcome, exact: true }).click()
const orders = (app: App) => app.records('membership orders')
const end = async (app: App) => (await app.records('users')).find(({ id }) => id === 1003).vip_finish_time
const isOn = (app: App, route: string) => expect(app.top).toHaveAttribute('data-route', route)

/** The one-year plan with its pending order, on the way to the cashier. */
async function order(app: App) {
  await button(app, /立即开通|续费/).click()
  await isOn(app, checkout)
  await button(app, '提交订单').click()
  await isOn(app, cashier)
}

test.beforeEach(async ({ app }) => {
  await app.signIn()
})

test('a gated board leads to the plans; paid with a coupon, the same board is open', async ({ app }) => {
  await app.act('会员', 1003, '取消会员')
  await app.open('pages/quotation/quotation')
  await button(app, '籽煤').click()
  await isOn(app, seed)
  await app.top.locator('.bv-uni-quotes-list-item, article, [role=row]').first().click()
  await app.page.getByRole('button', { name: '去开通' }).click()
  await isOn(app, plans)
  await expect(app.top.getByRole('radio', { name: '一年会员' })).toBeChecked()
  await button(app, '立即开通').click()

  await button(app, /优惠券/).click()
  await app.top.getByRole('button', { name: /有效期至/ }).filter({ hasText: '50元' }).click()
  await expect(app.top.getByText('已优惠50元')).toBeVisible()
  await button(app, '提交订单').dblclick()
  await isOn(app, cashier)
  await expect(app.top.getByText('¥348.00')).toBeVisible()
  expect(await orders(app)).toHaveLength(1)

  await button(app, '确认付款').click()
  await expect(app.page.getByText('¥348.00').last()).toBeVisible()
  await inWechat(app, '成功')
  await expect(app.page.getByText('支付结果待核实')).toBeVisible()
  await app.page.getByRole('button', { name: '返回', exact: true }).last().click()
  await isOn(app, seed)
  await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeHidden()
  expect((await app.records('coupons')).find(({ id }) => id === 1).used).toBe(true)
})

test('who cancels in WeChat finds the order waiting, goes on with it, or cancels it and has the coupon back', async ({ app }) => {
  await app.open(plans)
  await order(app)
  await button(app, '确认付款').click()
  await inWechat(app, '取消')
  await expect(app.page.getByRole('alert')).toHaveText('支付失败')
  await button(app, '返回').click()
  await button(app, '返回').click()
  await isOn(app, plans)
  await expect(app.top.getByText(/^剩余：(24:00:00|23:5\d:\d\d)$/)).toBeVisible()
  await expect(app.top.getByRole('radio', { name: '半年会员' })).toBeDisabled()

  await button(app, '取消支付').click()
  await expect(button(app, '续费')).toBeVisible()
  expect(await orders(app)).toMatchObject([{ status: '已取消' }])

  await order(app)
  await button(app, '返回').click()
  await button(app, '返回').click()
  const before = await end(app)
  await button(app, /继续支付/).click()
  await button(app, '提交订单').click()
  await button(app, '确认付款').click()
  await inWechat(app, '成功')
  await app.page.getByRole('button', { name: '看报价' }).click()
  await isOn(app, 'pages/quotation/quotation')
  expect(await end(app) > before).toBe(true)
  expect(await orders(app)).toMatchObject([{ status: '已取消' }, { status: '已付款' }])
})

test('an order that nobody pays within a day is gone, told once', async ({ app }) => {
  await app.open(plans)
  await order(app)
  await app.open(plans)
  await expect(button(app, /继续支付/)).toBeVisible()
  await app.control('clock', { forward: 24 * 60 + 1 })
  await app.open(plans)
  await expect(button(app, '续费')).toBeVisible()
  expect(await orders(app)).toMatchObject([{ status: '已取消' }])
})

test('a membership is given back within seven days, and not after', async ({ app }) => {
  const before = await end(app)
  await app.open(plans)
  await app.top.getByRole('radio', { name: '半年会员' }).click()
  await order(app)
  await button(app, '确认付款').click()
  await inWechat(app, '完成，但不通知应用')
  await expect(app.page.getByText('支付结果待核实')).toBeVisible()
  await app.page.getByRole('button', { name: '返回', exact: true }).last().click()
  await isOn(app, plans)
  await expect(app.top.getByRole('radio', { name: '半年会员' })).toBeChecked()
  expect(await end(app) > before).toBe(true)
  await app.top.getByRole('radio', { name: '一年会员' }).click()
  await expect(button(app, '申请退款')).toBeHidden()
  await app.top.getByRole('radio', { name: '半年会员' }).click()
  await button(app, '申请退款').click()
  await app.page.getByRole('button', { name: '确认' }).click()
  await expect(app.page.getByRole('alert')).toHaveText('退款申请成功，款项将原路退回')
  await expect(button(app, '申请退款')).toBeHidden()
  expect(await end(app)).toBe(before)
})

test('a price that has changed is shown before anything is ordered, and a plan that was closed is not sold', async ({ app }) => {
  await app.open(plans)
  await button(app, '续费').click()
  await app.act('会员套餐', 'YEAR', '改价', '418')
  await button(app, '提交订单').click()
  await expect(app.page.getByRole('alert')).toHaveText('套餐价格已更新，请确认金额后重新提交')
  await expect(app.top.getByText('¥418')).toHaveCount(3)
  await app.act('会员套餐', 'YEAR', '停售')
  await button(app, '提交订单').click()
  await expect(app.page.getByRole('alert')).toHaveText('该收费项已关闭，请返回重新选择')
  expect(await orders(app)).toEqual([])
})

test('an order whose answer got lost is found and paid, not placed twice', async ({ app }) => {
  await app.open(plans)
  await button(app, '续费').click()
  await app.disturb({ path: '/buyer_vip_order/add_buyer_vip_order_buy', lose: true })
  await button(app, '提交订单').click()
  await isOn(app, cashier)
  await expect(app.top.getByText('¥398.00')).toBeVisible()
  expect(await orders(app)).toHaveLength(1)
})

test('who turns back from the one-year plan is asked once more, members are not', async ({ app }) => {
  const offer = app.page.getByText('年度钜惠·限时抢购').last()
  await app.open(plans)
  await button(app, '续费').click()
  await app.pressBack()
  await app.settle()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await app.act('会员', 1003, '取消会员')
  await app.open(plans)
  await button(app, '立即开通').click()
  await app.pressBack()
  await expect(offer).toBeVisible()
  await app.top.getByRole('dialog').getByRole('button', { name: '立即开通' }).click()
  await isOn(app, checkout)
  await app.pressBack()
  await app.settle()
  await expect(app.top.getByRole('dialog')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await isOn(app, plans)
})

test('a link pays what the back end holds, or nothing', async ({ app }) => {
  const open = (data: unknown) => app.open(`${cashier}?data=${encodeURIComponent(typeof data === 'string' ? data : JSON.stringify(data))}`)
  await app.open(plans)
  await order(app)
  const [{ id }] = await orders(app)
  await open({ type: 'vip', id, price: 1 })
  await expect(app.top.getByText('¥398.00')).toBeVisible()
  await open({ type: 'vip', id: 'other', price: 1 })
  await button(app, '确认付款').click()
  await expect(app.page.getByRole('alert')).toHaveText('订单不能支付，请返回刷新')
  await open({ type: 'vip', id, membership_plan_code: 'CONTINUOUS_YEAR' })
  await button(app, '前往微信支付并签约').click()
  await expect(app.page.getByRole('alert')).toHaveText('签约支付信息不完整，请返回会员页刷新后重试')
  await open('{broken')
  await expect(app.top.getByText('没有找到要支付的订单')).toBeVisible()
})

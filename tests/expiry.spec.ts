import type { App } from './journey'
import { expect, test } from './journey'

/** An offer sells out, or a coupon or a deadline expires, while the user looks at it: they can always continue. */

const folder = 'subPackages/mine-package'
const mapOfMines = 20006

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const answer = (app: App, name: string) => app.page.getByRole('button', { name, exact: true }).last().click()
const notice = (app: App) => app.page.getByRole('alert').last()
const arriveAt = (app: App, route: string) => app.arrive(`${folder}/${route}`)
const passDays = (app: App, count: number) => app.control('clock', { forward: 60 * 24 * count })

const coupons = (app: App) => app.top.locator('button.form-row', { hasText: '优惠券' })
async function useCoupon(app: App, yuan: number) {
  await coupons(app).click()
  await app.page.getByRole('button', { name: /有效期至/ }).filter({ hasText: `${yuan}元` }).click()
}

async function orderMap(app: App) {
  await app.signIn()
  await app.open(`${folder}/goods-details/goods-details?id=${mapOfMines}`)
  await button(app, '立即下单').click()
  await app.top.getByPlaceholder(/微信/).fill('13800000003')
  await button(app, '确认').click()
  await arriveAt(app, 'add-order/add-order')
  await useCoupon(app, 30)
}

test('an offer that sells out while a buyer orders has the normal price from then on', async ({ app }) => {
  const offer = (await app.records('group-buying'))[1]
  await app.signIn('13800000002')
  await app.open(`${folder}/goods-details/goods-details?id=${offer.goods_id}&activityId=${offer.id}`)
  const price = app.top.locator('.price-card')
  await expect(price).toContainText(`¥${offer.goods_price - offer.goods_discount_price}`)
  await button(app, '立即下单').click()
  await button(app, '确认').click()
  await expect(app.top).toContainText(`¥${offer.goods_price - offer.goods_discount_price}元/吨`)

  await app.act('团购', offer.id, '别人买完')
  await button(app, '提交订单').click()
  await expect(notice(app)).toContainText('请返回商品重新下单')
  await app.pressBack()
  await expect(price).toContainText(`¥${offer.goods_price}`)
  await button(app, '立即下单').click()
  await button(app, '确认').click()
  await button(app, '提交订单').click()
  await expect(notice(app)).toHaveText('下单成功，请等待商家确认')
})

test('a coupon that expires while a membership is ordered is removed from the order', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/vip/index`)
  await button(app, '续费').click()
  await useCoupon(app, 50)
  await passDays(app, 50)
  await button(app, '提交订单').click()
  await expect(notice(app)).toHaveText('优惠券不可用，请重新选择')
  await expect(coupons(app)).toContainText('原优惠券已失效，暂不使用优惠')
  await button(app, '提交订单').click()
  await arriveAt(app, 'cashier-desk/cashier-desk')
})

test('a pending order whose coupon has expired asks before it is paid at its new price', async ({ app }) => {
  const begun = await app.page.evaluate(() => Date.now())
  await orderMap(app)
  await button(app, '提交订单').click()
  await answer(app, '取消')
  await expect(notice(app)).toHaveText('支付失败')
  await expect(notice(app)).toBeHidden()
  await passDays(app, 25)
  await button(app, '提交订单').click()
  await expect(app.page.getByText('订单金额已变为￥199，是否继续支付？')).toBeVisible()
  await answer(app, '暂不支付')
  await expect(app.top.locator('p', { hasText: '合计' })).toContainText('¥199')
  await app.page.waitForTimeout(1000) // a tap within a second counts as a double tap
  await button(app, '提交订单').click()
  await expect(app.page.locator('.other-app .amount')).toHaveText(/199/)
  await answer(app, '成功')
  await expect(notice(app)).toHaveText('下单成功')
  expect((await app.records('sale orders')).filter(({ goods_id, buyer_user_id, create_time }) =>
    goods_id === mapOfMines && buyer_user_id === 1003 && create_time >= begun)).toHaveLength(1)
})

test('a membership can\'t be refunded after seven days', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/vip/index`)
  await button(app, '续费').click()
  await button(app, '提交订单').click()
  await button(app, '确认付款').click()
  await answer(app, '成功')
  await expect(app.page.getByText('支付结果待核实')).toBeVisible()
  await answer(app, '返回')
  await button(app, '申请退款').click()
  await passDays(app, 8)
  await answer(app, '确认')
  await expect(notice(app)).toHaveText('该订单不能退款')
  await expect(button(app, '申请退款')).toBeHidden()
  await expect(button(app, '续费')).toBeVisible()
})

test('a company is told that its certification has expired, and can renew it', async ({ app }) => {
  const page = 'pages/certified-enterprise/certified-enterprise'
  await app.signIn()
  await app.act('企业认证', 2003, '到期')
  await app.open('pages/look-for/look-for')
  await answer(app, '立即续费')
  await app.arrive(page)
  await app.pressBack()
  await app.arrive('pages/look-for/look-for')
  await expect(app.page.getByText('企业认证已到期')).toBeHidden()
  await app.open(page)
  await app.top.getByRole('radio', { name: '3年' }).click()
  await button(app, '下一步').click()
  await arriveAt(app, 'cashier-desk/cashier-desk')

  // The order isn't paid, so it has expired a day later.
  await passDays(app, 2)
  await app.page.clock.install({ time: Date.now() + 2 * 86_400_000 })
  await app.open(page)
  await app.top.getByRole('radio', { name: '1年' }).click()
  await expect(button(app, '下一步')).toBeVisible()
})

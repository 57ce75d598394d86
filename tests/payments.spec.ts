import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { expect, test } from './journey'

const folder = 'subPackages/mine-package'

async function openMembership(app: App) {
  const [order] = await app.records('membership orders')
  if (order)
    return app.open(addQuery(`${folder}/cashier-desk/cashier-desk`, { data: { type: 'vip', id: order.id, price: 1 } }))
  await app.open(`${folder}/vip/index`)
  await app.top.getByRole('button', { name: '续费' }).click()
  await app.top.getByRole('button', { name: '提交订单' }).click()
}

/** Opens the cashier page for the seller of the company's latest unpaid settlement. Returns the settlement's id. */
async function openSettlement(app: App) {
  const orders = new Map((await app.records('sale orders')).map(order => [order.id, order]))
  const paid = (await app.records('sale payment records')).flatMap(({ parts }) => parts.map((part: any) => part.settlement_id))
  const settlement = (await app.records('settlements')).findLast(one => !paid.includes(one.id) && orders.get(one.sale_order_id).buyer_org_id === 2003)
  const { seller_org_id } = orders.get(settlement.sale_order_id)
  await app.open(addQuery(`${folder}/cashier-desk-wx/cashier-desk-wx`, { price: '7.45', buyer_org_id: 2003, seller_org_id }))
  return settlement.id
}

const payments = [
  { name: 'a map', open: (app: App) => app.open(`${folder}/order/order?commerce_type=地图&tabCurrent=5`), button: '支付', done: '下单成功' },
  { name: 'a membership', open: openMembership, button: '确认付款', done: '支付结果待核实' },
  { name: 'a part of a settlement', open: openSettlement, button: '确认付款', done: '付款成功' },
]

for (const { name, open, button, done } of payments) {
  test(`${name}: a payment that the back end learns of late isn't requested twice`, async ({ app }) => {
    await app.page.clock.install()
    await app.signIn()
    await open(app)
    let paid: object | undefined
    await app.page.route('**/sample/payments', (route) => {
      paid = route.request().postDataJSON()
      return route.fulfill({ json: {} })
    }, { times: 1 })
    const pay = () => app.top.getByRole('button', { name: button, exact: true }).first().click()
    const inWechat = app.page.getByRole('button', { name: '成功', exact: true })
    const waitForText = (text: string) => expect.poll(async () => {
      await app.page.clock.runFor(400)
      return app.page.getByText(text).count()
    }, { intervals: [100], timeout: 30_000 }).toBeGreaterThan(0) // the app checks up to five times

    await pay()
    await inWechat.click()
    await waitForText('支付结果确认中，请稍后再看，不要重复付款')

    await open(app)
    await pay()
    await waitForText('支付结果确认中，请稍后再看，不要重复付款')
    await expect(inWechat).toBeHidden()

    await app.page.request.post('/sample/payments', { data: paid })
    await pay()
    await waitForText(done)
    await expect(inWechat).toBeHidden()
  })
}

test('two colleagues pay one settlement at the same time, and each sees their own result', async ({ app }) => {
  await app.signIn()
  const one = await openSettlement(app)
  const pay = () => app.top.getByRole('button', { name: '确认付款' }).click()
  const inWechat = (name: string) => app.page.getByRole('button', { name, exact: true })
  const notice = app.page.getByRole('alert').last()
  await pay()
  await inWechat('取消').waitFor()
  await app.act('结算单', one, '银行转账到账', '7.45')
  await inWechat('取消').click()
  await expect(notice).toHaveText('已有付款到账，请核对付款明细')

  const other = await openSettlement(app)
  await app.top.getByRole('textbox').fill('99999999')
  await pay()
  const [, due] = (await notice.textContent())!.match(/￥([\d.]+)/)!
  await app.top.getByRole('textbox').fill(due!)
  await pay()
  await inWechat('成功').waitFor()
  await app.act('结算单', other, '银行转账到账', '100')
  await inWechat('成功').click()
  await expect(notice).toHaveText('付款成功')
  expect((await app.records('payments')).at(-1)).toMatchObject({ returned: 100 })
})

test('money paid for a membership that was cancelled on another phone is refunded', async ({ app }) => {
  await app.signIn()
  await openMembership(app)
  await app.top.getByRole('button', { name: '确认付款' }).click()
  const paid = app.page.getByRole('button', { name: '成功', exact: true })
  await paid.waitFor()
  const [{ id }] = await app.records('membership orders')
  const { token } = await app.control('sign-in', { phone: '13800000003' })
  await app.page.request.post('/sample/prod/buyer_portal/buyer_vip_order/cancel_buyer_vip_order', { data: { id }, headers: { authorization: token } })
  await paid.click()
  await expect(app.page.getByText('订单已取消，已付的款项会原路退回')).toBeVisible({ timeout: 40_000 }) // the app checks five times
})

test('deposits whose payment was cancelled in WeChat aren\'t reported as paid', async ({ app }) => {
  await app.signIn()
  await app.open(addQuery(`${folder}/cashier-desk/cashier-desk`, { data: { id: 7005 } }))
  for (const [word, told] of [['取消', '支付失败'], ['成功', '支付成功']] as const) {
    await app.top.getByRole('button', { name: '确认付款' }).click()
    await app.page.getByRole('button', { name: word, exact: true }).click()
    await expect(app.page.getByText(told)).toBeVisible()
  }
})

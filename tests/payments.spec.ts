import { addQuery } from '../src/utils/address'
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

/** The latest of the company's settlements that nobody has paid yet. */
async function openSettlement(app: App) {
  const orders = new Map((await app.records('sale orders')).map(order => [order.id, order]))
  const paid = (await app.records('sale payment records')).flatMap(({ parts }) => parts.map((part: any) => part.settlement_id))
  const settlement = (await app.records('settlements')).findLast(one => !paid.includes(one.id) && orders.get(one.sale_order_id).buyer_org_id === 2003)
  const { seller_org_id } = orders.get(settlement.sale_order_id)
  await app.open(addQuery(`${folder}/cashier-desk-wx/cashier-desk-wx`, { price: '7.45', buyer_org_id: 2003, seller_org_id }))
}

const roads = [
  { name: 'a map', open: (app: App) => app.open(`${folder}/order/order?commerce_type=地图&tabCurrent=5`), button: '支付', done: '下单成功' },
  { name: 'a membership', open: openMembership, button: '确认付款', done: '支付结果待核实' },
  { name: 'a part of a settlement', open: openSettlement, button: '确认付款', done: '付款成功' },
]

for (const { name, open, button, done } of roads) {
  test(`${name}: money that the back end hears of late is asked for once, also after the app was closed`, async ({ app }) => {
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
    const hasRead = (text: string) => expect.poll(async () => {
      await app.page.clock.runFor(400)
      return app.page.getByText(text).count()
    }, { intervals: [100] }).toBeGreaterThan(0)

    await pay()
    await inWechat.click()
    await hasRead('支付结果确认中，请稍后再看，不要重复付款')

    await open(app)
    await pay()
    await hasRead('支付结果确认中，请稍后再看，不要重复付款')
    await expect(inWechat).toBeHidden()

    await app.page.request.post('/sample/payments', { data: paid })
    await pay()
    await hasRead(done)
    await expect(inWechat).toBeHidden()
  })
}

test('deposits whose payment was cancelled in WeChat are not called paid', async ({ app }) => {
  await app.signIn()
  await app.open(addQuery(`${folder}/cashier-desk/cashier-desk`, { data: { id: 7005 } }))
  for (const [word, told] of [['取消', '支付失败'], ['成功', '支付成功']] as const) {
    await app.top.getByRole('button', { name: '确认付款' }).click()
    await app.page.getByRole('button', { name: word, exact: true }).click()
    await expect(app.page.getByText(told)).toBeVisible()
  }
})

import type { App } from './journey'
import { expect, test } from './journey'

const orderPage = 'subPackages/mine-package/order/order'

const tab = (app: App, name: string) => app.top.getByRole('tab', { name })
const badge = (app: App, name: string) => tab(app, name).locator('sup')
/** The number on the tab of a step. Without orders the tab shows none, which counts as 0. */
const waiting = async (app: App, name: string) => Number((await badge(app, name).allTextContents())[0] ?? 0)
const card = (app: App, text: string) => app.top.getByRole('article').filter({ hasText: text })
const button = (app: App, name: string) => app.page.getByRole('button', { name, exact: true })

/** The buyer's newest order that fits. */
async function findOrder(app: App, fits: (order: any) => boolean) {
  return (await app.records('sale orders')).findLast(order => order.buyer_org_id === 2003 && fits(order))
}
const billsOf = async (app: App, order: any) => (await app.records('detail bills')).filter(bill => bill.sale_order_id === order.id)

test('an unpaid map is found in the orders, paid and received', async ({ app }) => {
  await app.page.clock.install()
  await app.signIn()
  const order = await findOrder(app, ({ commerce_type, paid_time }) => commerce_type === '地图' && !paid_time)
  await app.open(`${orderPage}?commerce_type=地图&tabCurrent=5`)
  const map = card(app, order.goods_name)
  const pay = map.getByRole('button', { name: '支付' })
  await expect(map).toContainText('待付款')

  await pay.click()
  await button(app, '取消').click()
  await expect(app.page.getByText('支付失败')).toBeVisible()
  await pay.click()
  await button(app, '成功').click()
  await expect(app.page.getByText('下单成功')).toBeVisible()
  await expect(map).toHaveCount(0)

  await tab(app, '待发货').click()
  await expect(map).toContainText(order.receive_address)
  const [bill] = await billsOf(app, order)
  await app.act('明细单', bill.id, '寄出')
  await tab(app, '待收货').click()
  await map.getByRole('button', { name: /^SD/ }).click()
  await expect(app.page.getByText('复制成功')).toBeVisible()
  await map.getByRole('button', { name: '确认收货' }).click()
  await button(app, '确认').click()
  await button(app, '稍后再说').click()
  await tab(app, '待评价').click()
  await expect(map.getByRole('button', { name: '评价' })).toBeVisible()
  await app.page.clock.runFor(5000) // the evaluation would open after a countdown
  await app.settle()
  await app.arrive(orderPage)
})

test('cancelling an order asks first and shows the result', async ({ app }) => {
  await app.signIn()
  const order = await findOrder(app, ({ commerce_type, confirm_time }) => commerce_type === '块煤' && !confirm_time)
  await app.open(orderPage)
  const ordered = card(app, order.goods_name).filter({ hasText: `x${order.buy_number_cars}车` })
  const cancel = ordered.getByRole('button', { name: '取消订单' })
  const path = '/sale_order/update_sale_order_status_cancel'
  const calls: string[] = []
  app.page.on('request', request => request.url().includes(path) && calls.push(request.url()))

  await cancel.click()
  await button(app, '取消').click()
  await cancel.click()
  await app.injectFault({ path, refuse: '商家正在确认订单' })
  await button(app, '确认').click()
  await expect(app.page.getByText('商家正在确认订单')).toBeVisible()
  await expect(button(app, '确认')).toBeHidden()
  expect(calls).toHaveLength(1)

  // Without a response the dialog stays open.
  await app.injectFault({ path, status: 503 })
  await cancel.click()
  await button(app, '确认').click()
  await expect(app.page.getByText('没有收到结果，再次提交时会先核实')).toBeVisible()
  await expect(button(app, '确认')).toBeVisible()
  expect((await findOrder(app, ({ id }) => id === order.id)).cancel_time).toBeUndefined()

  const stocking = await waiting(app, '备货中')
  const cancelled = await app.hold({ path })
  await button(app, '确认').dblclick()
  await cancelled.release()
  await expect(app.page.getByText('订单已取消')).toBeVisible()
  expect(calls).toHaveLength(3)
  await expect(ordered).toHaveCount(0)
  await expect.poll(() => waiting(app, '备货中')).toBe(stocking - 1)
  await tab(app, '已完成').click()
  await expect(ordered.getByText('已取消')).toBeVisible()
  await ordered.getByRole('button', { name: '再次购买' }).click()
  await app.arrive(/goods-details$/)
})

test('the seller\'s changes are shown after a refusal, and on every tab', async ({ app }) => {
  await app.signIn()
  const isNew = ({ commerce_type, confirm_time, cancel_time }: any) => commerce_type === '块煤' && !confirm_time && !cancel_time
  const order = await findOrder(app, isNew)
  await app.open(orderPage)
  const ordered = card(app, order.goods_name).filter({ hasText: `x${order.buy_number_cars}车` })
  await ordered.getByRole('button', { name: '取消订单' }).click()
  await app.act('卖货订单', order.id, '确认订单')
  await button(app, '确认').click()
  await expect(app.page.getByText('不能取消')).toBeVisible()
  await expect(ordered.getByRole('button', { name: '取消订单' })).toHaveCount(0)

  const other = await findOrder(app, isNew)
  const stocking = await waiting(app, '备货中')
  await app.act('卖货订单', other.id, '拒绝订单')
  await tab(app, '已完成').click()
  await expect(card(app, other.goods_name).first()).toBeVisible()
  await expect.poll(() => waiting(app, '备货中')).toBe(stocking - 1)
})

test('a delivery paid by its received weight can\'t be received without a weight', async ({ app }) => {
  await app.signIn()
  const order = await findOrder(app, ({ goods_order_settlement_type: scales, closed }) => scales === '按实收' && !closed)
  const [bill] = await billsOf(app, order)
  await app.open(`${orderPage}?tabCurrent=3`)
  await card(app, bill.vehicle_plate_num).getByRole('button', { name: '确认收货' }).click()
  for (const text of ['', '.']) {
    await app.page.getByLabel('收货重量').fill(text)
    await button(app, '确认').click()
    await expect(app.page.getByText('请输入收货重量')).toBeVisible()
    await expect(app.page.getByText('请输入收货重量')).toBeHidden()
  }
  await app.page.getByLabel('收货重量').fill('33.05')
  await button(app, '确认').click()
  await expect(app.page.getByText('收货成功').first()).toBeVisible()
  expect((await billsOf(app, order))[0]).toMatchObject({ goods_receive_amount: 33.05, goods_receive_pound_image_uri: '' })
})

test('changing tabs quickly shows only the rows of the last one', async ({ app }) => {
  await app.signIn()
  const answer = await app.hold({ path: '/sale_order_detailed/get_sale_order_detailed_page' })
  await app.open(`${orderPage}?tabCurrent=1`)
  await answer.asked()
  for (const name of ['待发货', '待收货', '待评价', '待发货'])
    await tab(app, name).click()
  const cards = app.top.getByRole('article')
  await expect(cards.first()).toContainText('待发货')
  await answer.release()
  await app.settle()
  for (const text of await cards.allTextContents())
    expect(text).toContain('待发货')
  await tab(app, '待付款').click()
  await expect(cards.first()).toContainText('待付款')
})

test('a swipe opens the next tab', async ({ app }) => {
  await app.signIn()
  await app.open(orderPage)
  await expect(app.top.getByRole('article').first()).toContainText('备货中')
  const fingers = await app.page.context().newCDPSession(app.page)
  for (const [type, ...places] of [['touchStart', 350], ['touchMove', 200], ['touchMove', 40], ['touchEnd']] as const)
    await fingers.send('Input.dispatchTouchEvent', { type, touchPoints: places.map(x => ({ x, y: 500 })) })
  await expect(tab(app, '待付款')).toHaveAttribute('aria-selected', 'true')
  await expect(card(app, '待付款').first()).toBeInViewport()
})

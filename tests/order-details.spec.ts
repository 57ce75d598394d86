import type { App } from './journey'
import { expect, test } from './journey'

/** Lists, badges and details show the same about an order, whatever the seller does. */

const folder = 'subPackages/mine-package/order'
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert').last()
const row = (app: App, label: string) => app.top.locator('dl > div').filter({ has: app.page.getByText(label, { exact: true }) }).locator('dd')

/** Opens the tab of a step and finds the card with this text. The tab's badge has to show the number of cards. */
async function findCard(app: App, step: string, text: string) {
  await app.open(`${folder}/order`)
  const tab = app.top.getByRole('tab', { name: step })
  await tab.click()
  const cards = app.top.getByRole('article').filter({ has: app.page.getByRole('strong').getByText(step, { exact: true }) })
  const card = cards.filter({ hasText: text })
  await expect(card.first()).toBeVisible()
  await expect(tab.locator('sup')).toHaveText(String(await cards.count()))
  return card
}

test.beforeEach(({ app }) => app.signIn())

test('lists and details show the same about an order and its truck at each step', async ({ app }) => {
  const order = (await app.records('sale orders')).findLast(one => one.buyer_org_id === 2003 && one.commerce_type === '块煤' && !one.confirm_time)
  const ordered = `x${order.buy_number_cars}车`
  const openOrder = async (step: string) => {
    const card = (await findCard(app, step, order.goods_name)).filter({ hasText: ordered })
    await card.click()
    await app.arrive(`${folder}/order-detail`)
    await expect(row(app, '订单编号')).toHaveText(order.order_num)
  }

  await openOrder('备货中')
  await expect(app.top).toContainText(/已下单，待商家确认\s*还剩\s*23时\d\d分\s*自动取消/)
  await expect(row(app, '成交单价')).toHaveCount(0)

  await app.act('卖货订单', order.id, '确认订单')
  await openOrder('备货中')
  await expect(app.top).toContainText('订单已确认，待调车')
  await expect(row(app, '已调车辆')).toHaveText('-')
  await expect(row(app, '成交单价')).toHaveText(`¥${order.order_price}/吨`)
  await expect(button(app, '展开全部')).toHaveCount(0)

  await app.act('卖货订单', order.id, '派车')
  const bill = (await app.records('detail bills')).at(-1)
  await openOrder('备货中')
  await expect(row(app, '已调车辆')).toHaveText('1辆')
  await button(app, '展开全部').click()
  await expect(app.top).toContainText(`${bill.vehicle_plate_num}(待付款)`)
  await expect(row(app, '装货重量')).toHaveText('-')

  const status = app.top.locator('strong')
  const openBill = async (step: string, state = step) => {
    const card = await findCard(app, step, bill.vehicle_plate_num)
    await card.click()
    await app.arrive(`${folder}/sale-detail`)
    await expect(status).toHaveText(state)
  }
  await openBill('待付款')
  await app.act('明细单', bill.id, '支付定金')
  await openBill('待发货', order.self_business ? '待采购' : '待发货')
  await expect(row(app, '装货重量')).toHaveText('—')
  if (order.self_business)
    await app.act('明细单', bill.id, '采购')
  await app.act('明细单', bill.id, '装车', '33.25')
  await openBill('待收货')
  await expect(row(app, '装货重量')).toHaveText('33.25吨')
  await expect(row(app, '结算金额')).toHaveText('—')
  await button(app, '查看车辆位置').click()
  await expect(app.top).toContainText(`车辆1: ${bill.vehicle_plate_num}`)

  await (await findCard(app, '待收货', bill.vehicle_plate_num)).getByRole('button', { name: '确认收货' }).click()
  await button(app, '确认').click()
  await button(app, '稍后再说').click()
  await openBill('待评价')
  await expect(row(app, '卸货重量')).toHaveText('33.25吨')
  await expect(row(app, '结算金额')).toHaveText(`¥${(33.25 * order.order_price).toFixed(2)}`)
})

test('a long press copies the value without its unit, and opens nothing else', async ({ app, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { id, goods_price, order_price } = (await app.records('sale orders')).find(one => one.buyer_org_id === 2003 && one.order_price < one.goods_price)
  await app.open(`${folder}/order-detail?id=${id}`)
  const press = async (text: string, hold: () => Promise<unknown>) => {
    await app.top.getByText(text).hover()
    await app.page.mouse.down()
    await hold()
    await app.page.mouse.up()
  }
  for (const [text, value] of [[`¥${goods_price}`, goods_price], [`¥${order_price}`, order_price]]) {
    await press(text, () => expect(app.top.getByRole('dialog').getByText(String(value), { exact: true })).toBeVisible())
    await button(app, '复制').click()
    await expect(message(app)).toHaveText('复制成功')
    expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(String(value))
    await expect(app.top.getByRole('dialog')).toBeHidden()
  }
  // After a touch that the phone has cancelled, the next tap still counts.
  const price = app.top.getByText(`¥${goods_price}`)
  await price.dispatchEvent('pointerdown', { isPrimary: true })
  await expect(app.top.getByRole('dialog')).toBeVisible()
  await price.dispatchEvent('pointercancel')
  await button(app, '取消').click()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await press('结算方式(物流)', () => app.page.waitForTimeout(600)) // a long press takes 450 ms
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await app.arrive(`${folder}/order-detail`)
  await app.top.getByText(`¥${goods_price}`).click()
  await app.arrive(/goods-details$/)
})

test('an after-sales claim is sent once, and loaded before it is changed', async ({ app }) => {
  const path = '/sale_order_detailed/add_after_sales'
  const sent: unknown[] = []
  app.page.on('request', request => request.url().includes(path) && sent.push(request.postDataJSON()))
  const [bill] = (await app.records('detail bills')).filter(({ afterSales }) => afterSales)

  await app.injectFault({ path: '/sale_order_detailed/get_sale_order_detailed_by_id', status: 502 })
  await app.open(`${folder}/sale-detail?id=${bill.id}&after_sale=edit`)
  await expect(app.top).toContainText('没有加载出来')
  await expect(button(app, '保存')).toHaveCount(0)
  await button(app, '重新加载').click()
  const amount = app.top.getByLabel('赔款金额')
  await expect(amount).toHaveValue('860')

  await amount.fill('0')
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('请输入赔款金额')
  await amount.fill('12.345')
  await expect(amount).toHaveValue('12.34')
  await app.injectFault({ path, refuse: '正在审核' })
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('正在审核')

  const answer = await app.hold({ path })
  await button(app, '保存').dblclick()
  await answer.release()
  await expect(message(app)).toHaveText('保存成功')
  await app.arrive('pages/index/index')
  expect(sent).toHaveLength(2)
  const [saved] = (await app.records('detail bills')).find(({ id }) => id === bill.id).afterSales
  expect(saved).toEqual({ ...bill.afterSales[0], loss_sum: 12.34 })
})

test('a colleague\'s changes to a claim are shown before they are overwritten', async ({ app }) => {
  const bill = (await app.records('detail bills')).find(({ afterSales }) => afterSales)
  await app.open(`${folder}/sale-detail?id=${bill.id}&after_sale=edit`)
  await app.top.getByLabel('售后原因').fill('块度不匀')
  const { token } = await app.control('sign-in', { phone: '13800000003' })
  await app.page.request.post('/sample/prod/buyer_portal/sale_order_detailed/add_after_sales', {
    headers: { authorization: token },
    data: { sale_order_detailed_id: bill.id, loss_sum: 70, after_sales_reason: '水分超标', handle_results: '' },
  })
  await button(app, '保存').click()
  await expect(app.page.getByText('赔款金额：¥860.00 → ¥70.00')).toBeVisible()
  await app.page.getByRole('button', { name: '仍要继续' }).click()
  await expect(message(app)).toHaveText('保存成功')
  const [saved] = (await app.records('detail bills')).find(({ id }) => id === bill.id).afterSales
  expect(saved).toMatchObject({ loss_sum: 70, after_sales_reason: '块度不匀' })
})

import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { expect, test } from './journey'

const goodsPage = 'subPackages/mine-package/goods-details/goods-details'
const orderPage = 'subPackages/mine-package/add-order/add-order'
const addressList = 'subPackages/mine-package/shipping-address/shipping-address'
const addressForm = 'subPackages/mine-package/shipping-address/add-shipping-address'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert')

/** Pays or cancels in the sheet of WeChat, which lies above all pages. */
async function pay(app: App, amount: string, outcome: '完成，但不通知应用' | '取消') {
  await expect(app.page.getByText(amount, { exact: true })).toBeVisible()
  await app.page.getByRole('button', { name: outcome, exact: true }).click()
}

const findGoods = async (app: App, fits: (goods: any) => boolean) =>
  (await app.records('goods')).find(one => one.goods_state && one.produce_status === '正常生产' && !one.business_model && fits(one))

/** Returns a function that reads the orders placed from now on. */
async function watchOrders(app: App): Promise<() => Promise<any[]>> {
  const before = (await app.records('sale orders')).length
  return async () => (await app.records('sale orders')).slice(before)
}

/** Opens the goods' page and its order popup. */
async function beginOrder(app: App, query: object) {
  await app.open(addQuery(goodsPage, query))
  await button(app, '立即下单').click()
  await expect(button(app, '确认')).toBeVisible()
}

async function fillOrder(app: App, query: object) {
  await beginOrder(app, query)
  await button(app, '确认').click()
  await app.arrive(orderPage)
}

test('three trucks of screened coal are ordered to a new address, once despite double taps', async ({ app }) => {
  await app.signIn('13800000002')
  const ordered = await watchOrders(app)
  const ownAddresses = async () => (await app.records('delivery addresses')).filter(one => one.creator_id === 1002)
  const addressesBefore = await ownAddresses()
  const goods = await findGoods(app, one => one.product_type === '块煤' && one.settlement_mode === '一票' && one.skuList.length > 1)
  await beginOrder(app, { id: goods.id })
  await button(app, '过筛').click()
  await app.top.getByRole('button', { name: '增加' }).dblclick()
  await app.top.getByRole('button', { name: /^配送至/ }).last().click()
  await button(app, '新增收货地址').click()

  await app.arrive(addressForm)
  await expect(app.top.getByLabel('收货人姓名')).toHaveValue('郝春生')
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('请选择所在地区')
  await button(app, '点击此处在地图进行位置选择').click()
  const place = app.top.getByRole('listitem').first()
  await place.click()
  await button(app, '确认').click()
  await app.arrive(addressForm)
  await app.top.getByRole('switch', { name: '设置为默认地址' }).click()
  await button(app, '保存').dblclick()
  await app.arrive(goodsPage)
  const [added, ...more] = (await ownAddresses()).slice(addressesBefore.length)
  expect(added).toMatchObject({ buyer_org: '郝春生', buyer_phone: '13800000002', province_code: '150000', default_address: true })
  expect(more).toEqual([])

  await button(app, '确认').click()
  await app.arrive(orderPage)
  await expect(app.top).toContainText(added.address)
  await button(app, '提交订单').dblclick()
  await expect(message(app)).toHaveText('下单成功，请等待商家确认')
  await app.arrive(goodsPage)
  expect(await ordered()).toEqual([expect.objectContaining({
    goods_id: goods.id,
    buy_number_cars: 3,
    load_type: '过筛',
    trade_type: '平台代找车',
    order_price: goods.skuList.find((sku: any) => sku.screening_type === '过筛').goods_price,
    receive_address: expect.stringContaining(added.address),
  })])
})

test('an expired group price and a refused order are reported with their reason', async ({ app }) => {
  await app.signIn('13800000002')
  const ordered = await watchOrders(app)
  const path = '/sale_order/add_sale_order'
  const [activity] = await app.records('group-buying')
  await fillOrder(app, { id: activity.goods_id, activityId: activity.id })
  const groupPrice = activity.goods_price - activity.goods_discount_price
  await expect(app.top.locator('footer')).toContainText(`¥${groupPrice}`)

  // On some days the normal price is as low as the group price.
  const price = async () => (await app.records('goods')).find(({ id }) => id === activity.goods_id).goods_price
  let forward = 0
  do {
    await app.control('clock', { forward: 60 * 24 * 5 })
    forward += 60 * 24 * 5
  } while (await price() === groupPrice)
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText(/商品价格已变为￥\d+，请返回商品重新下单/)
  await app.control('clock', { forward: -forward }) // not to the real time, since the journey may have started at another
  await expect(message(app)).toBeHidden()
  await app.injectFault({ path, refuse: '商家今日不接单' })
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText('商家今日不接单')
  expect(await ordered()).toEqual([])

  // The order succeeds even if updating the group's amount fails.
  await expect(message(app)).toBeHidden()
  await app.injectFault({ path: '/platform_activity_goods/update_purchase_amount', status: 500 })
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText('下单成功，请等待商家确认')
  await app.settle()
  await app.arrive(goodsPage)
  expect(await ordered()).toHaveLength(1)
})

test('a group price that fails to load is requested again, then the buyer is told of the normal price', async ({ app }) => {
  await app.signIn('13800000002')
  const [{ id, goods_id, goods_price, goods_discount_price }] = await app.records('group-buying')
  const lose = (times: number) => app.injectFault({ path: '/platform_activity_goods/get_platform_activity_goods', refuse: '系统繁忙', times })
  for (const [times, price] of [[1, goods_price - goods_discount_price], [3, goods_price]] as const) {
    await lose(1)
    await beginOrder(app, { id: goods_id, activityId: id })
    await expect(app.top.locator('.price-card')).toContainText(`¥${goods_price - goods_discount_price}`)
    await app.settle()
    await lose(times)
    await button(app, '确认').click()
    await app.arrive(orderPage)
    await expect(app.top.locator('footer')).toContainText(`¥${price}`)
  }
  await expect(message(app)).toHaveText('拼团价没有加载出来，现在是普通价格')
})

test('an order without a response isn\'t placed again unasked after the app was closed', async ({ app }) => {
  await app.signIn()
  const ordered = await watchOrders(app)
  const coal = await findGoods(app, one => one.product_type === '块煤' && one.settlement_mode === '两票' && !one.skuList.length)
  await fillOrder(app, { id: coal.id })
  const received = new Promise<void>(resolve => app.page.route('**/sale_order/add_sale_order', async (route) => {
    await route.fetch()
    resolve()
  }, { times: 1 }))
  await button(app, '提交订单').click()
  await received

  await fillOrder(app, { id: coal.id })
  await app.top.getByRole('button', { name: '增加' }).click()
  await button(app, '提交订单').click()
  const question = app.page.getByRole('dialog').filter({ hasText: '您上次提交的订单已下单成功' })
  await expect(question).toContainText(`${coal.goods_show_name} ×1`)
  expect(await ordered()).toHaveLength(1)
  await question.getByRole('button', { name: '再次提交' }).click()
  await expect(message(app)).toHaveText('下单成功，请等待商家确认')
  expect((await ordered()).map(order => order.buy_number_cars)).toEqual([1, 2])
})

test('going back before an order is sent shows that nothing was ordered', async ({ app }) => {
  await app.signIn()
  const ordered = await watchOrders(app)
  const coal = await findGoods(app, one => one.product_type === '块煤' && one.settlement_mode === '两票' && !one.skuList.length)
  await fillOrder(app, { id: coal.id })
  const orders = await app.hold({ path: '/sale_order/get_sale_order_page' }) // the app loads the orders before it sends a new one
  await button(app, '提交订单').click()
  await orders.asked()
  await app.pressBack()
  await expect(message(app)).toHaveText('没有提交成功，请重试')

  await button(app, '立即下单').click()
  await button(app, '确认').click()
  await app.arrive(orderPage)
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText('下单成功，请等待商家确认')
  await orders.release()
  await app.settle()
  expect(await ordered()).toHaveLength(1)
})

test('an unpaid map is paid by the next tap, not ordered again', async ({ app }) => {
  await app.signIn()
  const ordered = await watchOrders(app)
  const map = await findGoods(app, one => one.product_type === '地图' && one.physical_virtual)
  await fillOrder(app, { id: map.id })
  await button(app, /^优惠券/).click()
  await button(app, /^50元/).click()
  const due = map.skuList[0].goods_price - 50
  await expect(app.top.locator('footer')).toContainText(`合计¥${due}`)

  await app.injectFault({ path: '/sale_order/get_sale_order_payment_info', refuse: '支付通道维护中' })
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText('支付通道维护中')
  await expect(message(app)).toBeHidden()
  await button(app, '提交订单').click()
  await pay(app, `¥${due}.00`, '取消')
  await expect(message(app)).toHaveText('支付失败')
  await expect(message(app)).toBeHidden()
  await button(app, '提交订单').click()
  await pay(app, `¥${due}.00`, '完成，但不通知应用')
  await expect(message(app)).toHaveText('下单成功')
  await app.arrive(goodsPage)
  expect(await ordered()).toEqual([expect.objectContaining({ goods_id: map.id, paid_time: expect.any(Number) })])
})

test('a pending order of a map opens no payment on another page, and is paid on return', async ({ app }) => {
  await app.page.clock.install()
  await app.signIn()
  const ordered = await watchOrders(app)
  const map = await findGoods(app, one => one.product_type === '地图' && one.physical_virtual)
  await fillOrder(app, { id: map.id })
  for (const path of ['/sale_order/add_other_sale_order', '/sale_order/get_sale_order_by_id']) {
    const answer = await app.hold({ path })
    await button(app, '提交订单').click()
    await answer.asked()
    await app.openAbove('pages/setting/setting')
    await app.arrive('pages/setting/setting')
    await answer.release()
    await app.settle()
    await expect(app.page.locator('.other-app .amount')).toBeHidden()
    await app.pressBack()
    await app.arrive(orderPage)
    await app.page.clock.runFor(1000) // a tap within a second counts as a double tap
  }
  await button(app, '提交订单').click()
  await pay(app, `¥${map.skuList[0].goods_price}.00`, '完成，但不通知应用')
  await expect(message(app)).toHaveText('下单成功')
  expect(await ordered()).toEqual([expect.objectContaining({ goods_id: map.id, paid_time: expect.any(Number) })])
})

test('the receiver can be changed until the order is sent', async ({ app }) => {
  await app.signIn()
  const coal = await findGoods(app, one => one.product_type === '块煤' && one.settlement_mode === '两票' && !one.skuList.length)
  await fillOrder(app, { id: coal.id })
  const receiver = app.top.getByRole('button', { name: /修改$/ })
  await receiver.click()
  await app.arrive(addressList)
  const second = app.top.getByRole('listitem').nth(1)
  const region = await second.locator('.region').textContent()
  await second.getByRole('button').first().click()
  await app.arrive(orderPage)
  await expect(receiver).toContainText(region!)

  // A corrected address applies without being selected again.
  await receiver.click()
  await button(app, '修改').nth(1).click()
  await app.top.getByLabel('手机号码').fill('138 0013 80')
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('请输入有效手机号')
  await app.top.getByLabel('手机号码').fill('13800138000')
  await button(app, '保存').click()
  await app.arrive(addressList)
  await app.pressBack()
  await expect(receiver).toContainText('138****8000')

  // A deleted address disappears from the order.
  await receiver.click()
  await button(app, '删除').nth(1).click()
  await app.page.getByRole('button', { name: '确定' }).click()
  await expect(message(app)).toHaveText('删除成功')
  await app.pressBack()
  await app.arrive(orderPage)
  await expect(app.top).not.toContainText('138****8000')
})

test('an address that fails to load isn\'t overwritten, and a deleted one disappears', async ({ app }) => {
  await app.signIn()
  const before = await app.records('delivery addresses')
  await app.open(addressList)
  await app.injectFault({ path: '/delivery_address/get_buy_info_address', refuse: '系统繁忙' })
  await button(app, '修改').first().click()
  await expect(app.top.getByRole('alert')).toContainText('系统繁忙')
  await expect(button(app, '保存')).toBeHidden()
  expect(await app.records('delivery addresses')).toEqual(before)
  await button(app, '重新加载').click()
  await expect(app.top.getByLabel('收货人姓名')).not.toHaveValue('')

  await app.pressBack()
  const rows = app.top.getByRole('listitem')
  await expect(rows).toHaveCount(7)
  await button(app, '删除').first().click()
  await app.page.getByRole('button', { name: '确定' }).click()
  await expect(message(app)).toHaveText('删除成功')
  await expect(rows).toHaveCount(6)
})

test('a link can\'t set the price of an order, and damaged links don\'t break the page', async ({ app }) => {
  await app.signIn()
  const ordered = await watchOrders(app)
  const coal = await findGoods(app, one => one.product_type === '块煤' && one.settlement_mode === '两票' && !one.skuList.length)
  const hostile = { id: coal.id, goods_show_name: ['<b>'], goods_price: { valueOf: 1 }, picture_product_urls: 7, skuList: [null, { id: {} }] }
  for (const data of ['{"id":', '[]', '%', JSON.stringify({ ...hostile, id: {} })]) {
    await app.open(addQuery(orderPage, { data, address: '{{' }))
    await expect(app.top).toContainText('没有要下单的商品')
  }
  await app.open(addQuery(orderPage, { data: JSON.stringify(hostile), address: '{"id":1,"region":2,"address":3,"buyer_org":[]}', carNum: '1e999' }))
  await expect(button(app, '提交订单')).toBeVisible()

  const [address] = (await app.records('delivery addresses')).filter(one => one.creator_id === 1003)
  await app.open(addQuery(orderPage, { data: JSON.stringify({ ...coal, goods_price: 1 }), address: JSON.stringify(address) }))
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText(`商品价格已变为￥${coal.goods_price}，请返回商品重新下单`)
  expect(await ordered()).toEqual([])
})

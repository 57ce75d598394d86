import type { App } from './journey'
import { expect, test } from './journey'

const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert')
const isOn = (app: App, page: string) => expect(app.top).toHaveAttribute('data-route', new RegExp(`${page}$`))
const tab = (app: App, name: string) => app.top.getByRole('tab', { name })

/** The steps where something waits, with how much. */
const waiting = async (app: App) => (await app.top.getByRole('tab').allTextContents()).filter(text => /\d/.test(text)).join(' ')

test('a new buyer finds coal, orders two lorries of it, has them loaded, and judges what came', async ({ app }) => {
  test.slow()
  await app.signIn('13800000006')
  const coal = (await app.records('goods')).find(one => one.goods_state && one.produce_status === '正常生产' && !one.business_model
    && one.product_type === '块煤' && one.settlement_mode === '两票' && one.goods_type !== '自营商家' && !one.skuList.length)

  // Comes on days with new prices.
  await app.page.addLocatorHandler(app.page.getByRole('dialog', { name: '报价更新' }), news => news.getByRole('button', { name: '取消' }).click())
  await app.open('pages/index/index')
  await button(app, '搜索').click()
  await app.top.getByRole('searchbox').fill(coal.goods_show_name)
  await button(app, '搜索').click()
  await app.top.locator('.good-card').first().click()
  await button(app, '立即下单').click()
  await app.top.locator('.van-stepper__plus').click()
  await button(app, '确认').click()
  await expect(message(app)).toHaveText('请选择收货地址')
  await expect(message(app)).toBeHidden()
  await button(app, '新增收货地址').click()
  await button(app, '点击此处在地图进行位置选择').click()
  await app.top.getByRole('listitem').first().click()
  await button(app, '确认').click()
  await button(app, '保存').click()
  await isOn(app, 'goods-details')
  await button(app, '确认').click()
  await isOn(app, 'add-order')
  await expect(app.top).toContainText(`￥${coal.goods_price}元/吨`)
  await button(app, '提交订单').click()
  await expect(message(app)).toHaveText('下单成功，请等待商家确认')
  await isOn(app, 'goods-details')

  // The order is the first on its buyer's own page.
  const order = (await app.records('sale orders')).at(-1)
  await app.pressBack()
  await isOn(app, 'search-result')
  await app.pressBack()
  await app.page.getByRole('button', { name: '我的', exact: true }).click()
  await app.top.getByRole('button', { name: /备货中/ }).click()
  await isOn(app, 'order/order')
  const ordered = app.top.getByRole('article')
  await expect(ordered).toContainText(`${coal.goods_show_name}￥${coal.goods_price}`)
  await expect(ordered.getByRole('button')).toHaveText('取消订单')
  await app.act('卖货订单', order.id, '确认订单')
  await tab(app, '待付款').click()
  await tab(app, '备货中').click()
  await ordered.getByRole('button', { name: '录入车牌' }).click()
  for (const [place, plate] of ['蒙k88888', '晋a12345'].entries()) {
    await app.top.getByLabel('司机手机号').nth(place).fill('13900001111')
    await app.top.getByLabel('车牌号').nth(place).fill(plate)
  }
  await button(app, '保存').click()
  await isOn(app, 'order/order')
  await expect.poll(() => waiting(app)).toBe('待付款2')

  // Both are paid in WeChat. The list below must not ask for it again.
  const lorry = (plate: string) => app.top.getByRole('article').filter({ hasText: plate })
  await tab(app, '待付款').click()
  await lorry('蒙K88888').getByRole('button', { name: '支付定金' }).click()
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await expect(app.top).toContainText(`已选2车, 共计:¥${2 * order.deposit}.00`)
  await button(app, '支付定金').click()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(app.top).toContainText('没有待支付的定金')
  await app.pressBack()
  await expect.poll(() => waiting(app)).toBe('待发货2')
  await expect(lorry('蒙K88888')).toHaveCount(0)

  const [bill] = (await app.records('detail bills')).filter(({ sale_order_id }) => sale_order_id === order.id)
  await app.act('明细单', bill.id, '装车', '33.6')
  await tab(app, '待收货').click()
  await expect(lorry('蒙K88888')).toContainText('装货重量33.6吨')
  await lorry('蒙K88888').getByRole('button', { name: '查看位置' }).click()
  await isOn(app, 'logistics-center')
  await expect(app.top.locator('.map-marker')).toHaveText('蒙K88888')
  await app.pressBack()
  await app.act('明细单', bill.id, '到达')
  await lorry('蒙K88888').getByRole('button', { name: '确认收货' }).click()
  await button(app, '确认').click()
  await expect(app.page.getByText('订单确认收货成功，请对订单进行评价')).toBeVisible()
  await expect.poll(() => waiting(app)).toBe('待发货1 待评价1')

  // Nobody taps: the evaluation opens by itself.
  await isOn(app, 'order-evaluation')
  await app.pressBack()
  await tab(app, '待评价').click()
  await lorry('蒙K88888').getByRole('button', { name: '评价' }).click()
  await app.top.getByPlaceholder('展开说说').fill('块度均匀，装车快')
  await button(app, '提交').click()
  await isOn(app, 'order/order')
  await expect.poll(() => waiting(app)).toBe('待发货1')

  // Whoever looks at the coal next reads it.
  await app.open(`subPackages/mine-package/goods-details/goods-details?id=${coal.id}`)
  await expect(app.top).toContainText('块度均匀，装车快')
})

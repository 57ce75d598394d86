import type { App } from './journey'
import { expect, test } from './journey'

const page = 'subPackages/mine-package/group-good-coal/index'

const minuteBefore = (time: string) => new Date(Date.parse(`${time.replace(' ', 'T')}Z`) - 60_000).toISOString().slice(0, 19).replace('T', ' ')

async function waitMinute(app: App) {
  await app.settle() // the jump in time would abort pending requests
  await app.control('clock', { forward: 1 })
  await app.page.clock.runFor(60_000)
}

const cardOf = (app: App, offer: any) => app.top.locator('.rush-item', { hasText: offer.goods_name }).filter({ hasText: `每吨立省${offer.goods_discount_price}元` })

test('an offer opens by itself; offers that are sold out or over can\'t be ordered', async ({ app }) => {
  const [, , coming, soldOut, over] = await app.records('group-buying')
  await app.setTime(minuteBefore(coming.open_time))
  await app.open(page)
  const card = cardOf(app, coming)
  await expect(card).toContainText(/\d 开始/)
  await card.getByRole('button', { name: '预售' }).click()
  await expect(app.page.getByRole('alert')).toHaveText('商品预售中，不可下单')
  await waitMinute(app)
  await expect(card.getByRole('button', { name: '立即抢购' })).toBeVisible()
  await expect(card).toContainText('距结束 ')

  await expect(cardOf(app, soldOut).getByRole('button', { name: '已抢光' })).toBeDisabled()
  await expect(cardOf(app, over).getByRole('button', { name: '已结束' })).toBeDisabled()
  await cardOf(app, over).getByRole('button').first().click()
  await app.arrive(page)
})

test('no other price is shown while the group price loads', async ({ app }) => {
  const [{ goods_id, id, goods_price, goods_discount_price }] = await app.records('group-buying')
  await app.signIn('13800000002')
  const price = await app.hold({ path: '/platform_activity_goods/get_platform_activity_goods', times: 2 })
  await app.open(`subPackages/mine-package/goods-details/goods-details?id=${goods_id}&activityId=${id}`)
  await app.top.getByRole('button', { name: '立即下单' }).click()
  await expect(app.top.getByRole('dialog').getByRole('status', { name: '加载中' })).toBeVisible()
  await expect(app.top).not.toContainText(`¥${goods_price}/`)
  await app.top.getByRole('button', { name: '确认' }).click()
  await app.arrive('subPackages/mine-package/add-order/add-order')
  await expect(app.top.getByRole('status', { name: '加载中' })).toHaveCount(3)
  await expect(app.top).not.toContainText(`¥${goods_price}`)
  await price.release()
  await expect(app.top).toContainText(`¥${goods_price - goods_discount_price}元/吨`)
})

test('an offer ends by itself, and the goods have their normal price again', async ({ app }) => {
  const [{ end_time }] = await app.records('group-buying')
  await app.setTime(minuteBefore(end_time))
  const [running] = await app.records('group-buying') // with the prices of that day
  const expectStruckThrough = () => expect(cardOf(app, running).locator('.price').filter({ hasText: `¥${running.goods_price}` })).toHaveCSS('text-decoration-line', 'line-through')
  await app.open(page)
  const card = cardOf(app, running)
  await expect(card).toContainText(/距结束 00:00:\d\d/)
  await expectStruckThrough()
  await card.getByRole('button', { name: '立即抢购' }).click()
  const price = app.top.locator('.price-card')
  await expect(price).toContainText(`拼团上车价¥${running.goods_price - running.goods_discount_price}`)
  await waitMinute(app)
  await expect(price).toContainText(/^上车价/)
  await app.pressBack()
  await expect(card.getByRole('button', { name: '已结束' })).toBeDisabled()
  await expectStruckThrough() // the card still shows the group price beside it
})

import type { App } from './journey'
import { expect, test } from './journey'

const page = 'subPackages/mine-package/group-good-coal/index'

/** Sets the back end's clock to so many seconds before a time of its records. */
const goBefore = (app: App, time: string, seconds: number) =>
  app.control('clock', { now: new Date(Date.parse(`${time.replace(' ', 'T')}Z`) - seconds * 1000).toISOString().slice(0, 19).replace('T', ' ') })

const cardOf = (app: App, offer: any) => app.top.locator('.rush-item', { hasText: offer.goods_name }).filter({ hasText: `每吨立省${offer.goods_discount_price}元` })

test('an offer opens without a touch; what is sold out or over can no longer be had', async ({ app }) => {
  const [, , coming, soldOut, over] = await app.records('group-buying')
  await app.open(page) // once for the code, so that the second time doesn't take long
  await goBefore(app, coming.open_time, 15)
  await app.open(page)
  const card = cardOf(app, coming)
  await expect(card).toContainText(/\d 开始/)
  await card.getByRole('button', { name: '预售' }).click()
  await expect(app.page.getByRole('alert')).toHaveText('商品预售中，不可下单')
  await expect(card.getByRole('button', { name: '立即抢购' })).toBeVisible({ timeout: 20_000 })
  await expect(card).toContainText('距结束 ')

  await expect(cardOf(app, soldOut).getByRole('button', { name: '已抢光' })).toBeDisabled()
  await expect(cardOf(app, over).getByRole('button', { name: '已结束' })).toBeDisabled()
  await cardOf(app, over).getByRole('button').first().click()
  await expect(app.top).toHaveAttribute('data-route', page)
})

test('an offer ends without a touch: the goods cost again what they cost everybody', async ({ app }) => {
  const [{ end_time }] = await app.records('group-buying')
  await app.open(page)
  await goBefore(app, end_time, 25)
  const [running] = await app.records('group-buying') // with the prices of that day
  const main = (yuan: number) => expect(cardOf(app, running).locator('.price').filter({ hasText: `¥${yuan}` }))
  await app.open(page)
  const card = cardOf(app, running)
  await expect(card).toContainText(/距结束 00:00:\d\d/)
  await main(running.goods_price).toHaveCSS('text-decoration-line', 'line-through')
  await card.getByRole('button', { name: '立即抢购' }).click()
  const price = app.top.locator('.price-card')
  await expect(price).toContainText(`拼团上车价¥${running.goods_price - running.goods_discount_price}`)
  await expect(price).toContainText(/^上车价/, { timeout: 30_000 })
  await app.pressBack()
  await expect(card.getByRole('button', { name: '已结束' })).toBeDisabled()
  await main(running.goods_price).toHaveCSS('text-decoration-line', 'none')
})

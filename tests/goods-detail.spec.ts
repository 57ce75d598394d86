import type { App } from './journey'
import { expect, test } from './journey'

const goodsPage = 'subPackages/mine-package/goods-details/goods-details'
/** Lump coal that is on sale with tax and without variants. */
const isCoal = (one: any) => one.product_type === '块煤' && one.settlement_mode === '两票' && one.goods_state && !one.skuList.length

const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })

test('a late response doesn\'t replace the selected period of the price trend', async ({ app }) => {
  const [, { id }] = (await app.records('goods')).filter(isCoal) // the first one lacks data for some periods
  await app.open(`${goodsPage}?id=${id}`)
  await button(app, '煤价走势').click()
  const late = app.page.waitForResponse(response => response.request().postDataJSON()?.type === 2)
  const answer = await app.hold({ path: '/quoted_price_trend/get_price_trend_by_goods' })
  await button(app, '近30天').click()
  await answer.asked()
  await button(app, '近一年').click()
  await expect(button(app, '近一年')).toHaveAttribute('aria-pressed', 'true')
  await answer.release()
  await (await late).finished()
  await app.top.locator('.chart-view canvas').click()
  await expect(app.top.locator('.chart-view')).toContainText(/\d{4}-\d\d-\d\d/) // only the trend of a whole year shows the year in its dates
})

test('goods stay in the collection until they are removed', async ({ app }) => {
  const collected = (await app.records('goods-follows')).map(one => one.goods_id)
  const { id } = (await app.records('goods')).find(one => isCoal(one) && !collected.includes(one.id))
  await app.signIn()
  await app.open(`${goodsPage}?id=${id}`)
  await app.settle()
  await button(app, '收藏').dblclick()
  await expect(button(app, '已收藏')).toBeVisible()
  await app.open(`${goodsPage}?id=${id}`)
  await button(app, '已收藏').click()
  await expect(button(app, '收藏')).toBeVisible()
  await expect.poll(async () => (await app.records('goods-follows')).filter(one => one.goods_id === id)).toEqual([])
})

test('goods are shared with a friend as a card and with everybody as a web page', async ({ app }) => {
  const { id, goods_price, goods_show_name } = (await app.records('goods')).find(isCoal)
  await app.open(`${goodsPage}?id=${id}`)
  await button(app, '分享').click()
  for (const [way, address] of [
    ['微信好友', `/pages/index/index?goto=${encodeURIComponent(`/${goodsPage}?id=${id}`)}`],
    ['朋友圈', new RegExp(`/share/#/${goodsPage}\\?id=${id}$`)],
  ] as const) {
    await button(app, way).click()
    await expect(app.page.getByText(`${goods_price}元/吨（含税）${goods_show_name}`)).toBeVisible()
    await expect(app.page.getByText(address)).toBeVisible()
    await app.page.getByRole('button', { name: '成功', exact: true }).click()
    await expect(app.page.getByRole('alert')).toHaveText('分享成功')
  }
})

test('a late response doesn\'t offer goods again that were taken down', async ({ app }) => {
  const { id } = (await app.records('goods')).find(isCoal)
  await app.open(`${goodsPage}?id=${id}`)
  await expect(button(app, '收藏')).toBeVisible()
  const path = '**/get_seller_goods_and_detail*'
  let release = () => {}
  const isReleased = new Promise<void>(resolve => release = resolve)
  const isHeld = new Promise<void>(resolve => void app.page.route(path, async (route) => {
    const response = await route.fetch()
    resolve()
    await isReleased
    await route.fulfill({ response })
  }, { times: 1 }))
  const lookAgain = async () => {
    await app.setVisibility('hidden')
    await app.setVisibility('visible')
  }
  await lookAgain()
  await isHeld
  await app.act('商品', id, '下架')
  await lookAgain()
  await expect(app.top.getByText('商品已下架')).toBeVisible()
  const isLate = app.page.waitForResponse(path)
  release()
  await (await isLate).finished()
  await app.settle()
  await expect(app.top.getByText('商品已下架')).toBeVisible()
})

import type { App } from './journey'
import { expect, test } from './journey'

const goodsPage = 'subPackages/mine-package/goods-details/goods-details'
/** Sold with tax, with all that belongs to coal. */
const isCoal = (one: any) => one.product_type === '块煤' && one.settlement_mode === '两票' && one.goods_state && !one.skuList.length

const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })

test('the price trend shows the period that was chosen last, whichever answer comes last', async ({ app }) => {
  const [, { id }] = (await app.records('goods')).filter(isCoal) // of the first one not all periods are known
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
  await expect(app.top.locator('.chart-view')).toContainText(/\d{4}-\d\d-\d\d/) // only the year's days name their year
})

test('a goods stays in the collection until it is taken out', async ({ app }) => {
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

test('a goods is shared as a card with a friend and as a web page with all', async ({ app }) => {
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

test('a goods that was taken down isn\'t offered again by an earlier answer that comes late', async ({ app }) => {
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

import type { App } from './journey'
import { expect, test } from './journey'

const shop = 'subPackages/package-four/store/index'
const goods = 'subPackages/mine-package/goods-details/goods-details'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const tab = (app: App, name: string) => app.top.getByRole('tab', { name }).click()

test('a shop shows its video, goods and quotes, and can be followed and called', async ({ app }) => {
  const suppliers = await app.records('suppliers')
  const offered = (await app.records('goods')).filter(one => one.goods_state)
  const seller = suppliers.find(one => one.promotion_video && offered.filter(row => row.supplier_id === one.id).length > 1)
  const own = offered.filter(one => one.supplier_id === seller.id)
  await app.signIn()
  await app.open(`${goods}?id=${own[0].id}`)
  await button(app, /进店逛逛/).click()
  await app.arrive(shop)
  await expect(app.top.getByRole('heading', { name: seller.seller_name })).toBeVisible()

  await button(app, '暂停').click()
  await button(app, '播放').click()
  await button(app, '打开声音').click()
  await expect(button(app, '关闭声音')).toBeVisible()

  const prices = async () => (await app.top.locator('.good-price b').allTextContents()).map(text => Number(text.slice(1)))
  const sorted = own.map(one => one.goods_price).sort((a, b) => a - b)
  await button(app, '价格').click()
  await expect.poll(async () => Math.min(...await prices())).toBe(sorted[0])
  await expect(app.top.locator('.good-price b').first()).toContainText(String(sorted[0]))
  await button(app, '价格').click()
  await expect(app.top.locator('.good-price b').first()).toContainText(String(sorted.at(-1)))

  await app.injectFault({ path: '/buyer_follow_merchants/select_buyer_follow_merchants_seller_company', status: 503 }) // fails when the shop is reloaded after the follow
  await button(app, '关注').click()
  await expect(app.page.getByText('关注成功')).toBeVisible()
  await expect(button(app, '已关注')).toBeVisible()

  await tab(app, '报价')
  await expect(app.top.getByRole('table').first()).toContainText('品名')
  await expect(app.top.getByRole('row')).toHaveCount(own.length + new Set(own.map(one => one.product_type)).size)
  await tab(app, '企业介绍')
  const lent = app.page.waitForResponse(response => response.url().includes('/get_supplier_virtual_phone'))
  await button(app, '立即拨打').click()
  expect(await (await lent).json()).toMatchObject({ ok: true, data: `1540000${seller.id}` })
})

test('quotes that fail to load can be reloaded, and guests can\'t follow the shop', async ({ app }) => {
  await app.open(`${shop}?supplier_id=5002`)
  await expect(app.top.locator('.good-card').first()).toBeVisible()
  await app.injectFault({ path: '/supplier/get_supplier_goods_list', refuse: '报价整理中' })
  await tab(app, '报价')
  await expect(app.top.getByRole('alert')).toContainText('报价整理中')
  await button(app, '重新加载').click()
  await expect(app.top.getByRole('table').first()).toBeVisible()
  await button(app, '关注').click()
  await expect(app.page.getByText('本机号码一键登录').first()).toBeVisible()
})

test('a merchant who hasn\'t set up a shop can be followed and called', async ({ app }) => {
  await app.signIn()
  await app.open(`${shop}?supplier_id=5003`)
  await expect(app.top.getByRole('heading').first()).toHaveText(/\S/)
  await button(app, '关注').click()
  await expect(button(app, '已关注')).toBeVisible()
  await tab(app, '企业介绍')
  await expect(button(app, '立即拨打')).toBeVisible()
})

test('the directory leads to honest merchants, their places and their goods', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/package-four/honest-merchant/honest-merchant')
  const merchant = app.top.getByRole('article').first()
  await merchant.getByRole('button', { name: '查看位置' }).click()
  await app.arrive('pages/location/location')
  await app.pressBack()
  await app.injectFault({ path: '/seller_company_manage/get_supplier_virtual_phone', refuse: '商家暂停接听' })
  await merchant.getByRole('button', { name: '拨打电话' }).click()
  await expect(app.page.getByText('商家暂停接听')).toBeVisible()
  await merchant.locator('.goods button').first().click()
  await app.arrive(goods)
  await app.pressBack()
  await merchant.getByRole('button', { name: '进入店铺' }).click()
  await app.arrive(shop)
})

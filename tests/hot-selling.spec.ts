import { expect, test } from './journey'

const hotSelling = 'pages/rexiao/rexiao'
const goodsList = '/goods_elasticsearch/get_type_product_list'

test('the hot-selling tab keeps its goods when refreshing fails', async ({ app }) => {
  await app.open(hotSelling)
  const cards = app.top.locator('.index-good-card')
  await expect(cards).toHaveCount(10)
  const recommended = (await app.records('goods')).filter(({ recommend }) => recommend)
  const newest = recommended.map(({ update_time }) => update_time).toSorted().at(-1)
  await expect(cards.first()).toContainText(recommended.find(({ update_time }) => update_time === newest).goods_show_name)

  await app.injectFault({ path: goodsList, refuse: '系统繁忙' })
  const finger = await app.page.context().newCDPSession(app.page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: at.map(y => ({ x: 100, y })) })
  await touch('touchStart', 300)
  for (const y of [320, 360, 420, 500, 600])
    await touch('touchMove', y)
  await touch('touchEnd')
  await expect(app.top.getByRole('alert')).toHaveText('系统繁忙')
  await expect(cards).toHaveCount(10)

  await cards.first().click()
  await app.arrive('subPackages/mine-package/goods-details/goods-details')
  expect(await app.page.evaluate(() => JSON.stringify(window.kalvoraPhone!.events))).toContain('click_hot_selling_good_coal_list_item')
})

test('a banner opens its page; without banners a default picture is shown', async ({ app }) => {
  const banner = app.top.locator('.banners .pane:not(.aside)')
  await app.open(hotSelling)
  await banner.click()
  await app.arrive('subPackages/mine-package/search/search-result')

  await app.injectFault({ path: '/banner/get_banner', refuse: '系统繁忙' })
  await app.open(hotSelling)
  await banner.click()
  await expect(app.page.getByRole('dialog').locator('img')).toHaveAttribute('src', /hot-selling/)
})

test('a buyer chooses which coal they need, and the question disappears', async ({ app }) => {
  await app.page.clock.setFixedTime('2027-01-04T08:00:00+08:00') // before new prices are announced
  await app.signIn('13800000006')
  await app.open('pages/index/index')
  const question = app.top.getByRole('heading', { name: '想在Kalvora看到什么内容' })
  while (!await question.isVisible())
    await app.scrollToEnd()
  const tap = (name: string) => app.top.getByRole('button', { name, exact: true }).click()
  await tap('选好了')
  await expect(app.page.getByText('请至少选择一个标签')).toBeVisible()
  await tap('内蒙矿区')
  await app.top.getByRole('checkbox', { name: '准格尔' }).click()
  await tap('块煤')
  await tap('中块')

  await app.injectFault({ path: '/user_label_config/update_buyer_user_label', refuse: '系统繁忙' })
  await tap('选好了')
  await expect(app.page.getByText('系统繁忙')).toBeVisible()
  await tap('选好了')
  await expect(app.top.getByRole('button', { name: '选好了' })).toBeDisabled()
  await expect(question).toBeHidden()
  expect(await app.records('user labels')).toContainEqual({ id: 1006, text: '矿区偏好:内蒙矿区&sort:1,经营偏好:块煤&sort:2,蒙煤矿区偏好:准格尔&sort:3,煤种偏好:中块&sort:5' })
})

import type { App } from './journey'
import { expect, test } from './journey'

const home = 'pages/quotation/quotation'
const lump = 'pages/quotation/lump-coal'
const seed = 'pages/quotation/seed-coal'
const products = '/lump_price/get_product_list'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const tick = (app: App, name: string) => app.top.getByRole('checkbox', { name, exact: true })
const tab = (app: App, name: string) => app.top.getByRole('tab', { name, exact: true })
const rows = (app: App) => app.top.locator('article.quote')
const deliveredPrices = async (app: App) => (await rows(app).locator('.freight-note b').allTextContents()).map(text => Number(text.replace('¥', '')))

test('a buyer compares the delivered prices for two addresses', async ({ app }) => {
  await app.signIn()
  await app.open(seed)
  await expect(rows(app).first()).toContainText('到手')
  await tick(app, '精煤').click()
  await tick(app, '一等精煤').click()
  await button(app, '预估到手最低').click()
  await expect(rows(app).first()).toContainText('Kalvora一等精煤')
  await app.settle()
  await expect(rows(app).filter({ hasNotText: 'Kalvora一等精煤' })).toHaveCount(0)
  const near = await deliveredPrices(app)
  expect(near).toEqual(near.toSorted((a, b) => a - b))

  await app.top.getByText('工业区钢厂东路12号料场').click()
  await app.arrive('pages/quotation/choose-address')
  await expect(app.top.getByText('默认')).toBeVisible()
  const search = app.top.getByPlaceholder('请输入城市/区县/地点')
  for (const failure of [{ status: 503 }, { json: { ok: true, data: { status: 0 } } }]) {
    await app.page.route('**/get_gaodemap?*', route => route.fulfill(failure), { times: 1 })
    await search.fill('鄠邑')
    await button(app, '重新加载').click()
    await expect(button(app, /鄠邑/).first()).toBeVisible()
    await search.fill('')
  }
  await button(app, /查看更多地址/).click()
  await button(app, /沣河西路建材厂/).click()
  await app.arrive(seed)
  await expect(app.top.getByText('沣河西路建材厂')).toBeVisible()
  await expect.poll(() => deliveredPrices(app)).not.toEqual(near)
  await expect.poll(() => app.records('browsed addresses')).toMatchObject([{ province: '陕西省', city: '西安市', district: '鄠邑区' }])

  // The page behind the row estimates the freight as well. Going back keeps the address and the filter.
  await rows(app).first().click()
  await app.arrive('pages/quotation/lump-coal-detail')
  await expect(app.top.getByText('预估运费').or(app.top.getByText('暂时没有数据')).first()).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('沣河西路建材厂')).toBeVisible()
  await expect(tick(app, '一等精煤')).toBeChecked()
})

test('a mine is followed and unfollowed, and the price board is shared', async ({ app }) => {
  await app.signIn()
  await app.open(seed)
  const first = rows(app).filter({ has: app.page.getByRole('button', { name: '关注', exact: true }) }).first()
  const mine = (await first.locator('h3').textContent())!.trim()
  await first.getByRole('button', { name: '关注' }).dblclick()
  await expect(app.page.getByRole('alert')).toHaveText('关注成功')

  await tab(app, '我的关注').click()
  const card = app.top.locator('article').filter({ hasText: mine })
  await card.getByText('查看走势').first().click()
  await app.arrive('pages/quotation/seed-coal-detail')
  await expect(app.top.locator('.trend-chart canvas')).toHaveCount(3)
  await app.pressBack()

  // After a refusal the mine is still followed; the next tap unfollows it.
  await app.injectFault({ path: '/quote_follow/delete_quote_follow', refuse: '系统繁忙' })
  await card.getByRole('button', { name: '取消关注' }).click()
  await expect(app.page.getByRole('alert')).toHaveText('系统繁忙')
  await card.getByRole('button', { name: '取消关注' }).click()
  await expect(app.page.getByRole('alert')).toHaveText('取消关注成功')
  await tab(app, '报价').click()
  await expect(rows(app).filter({ hasText: mine }).first().getByRole('button', { name: '关注', exact: true })).toBeVisible()
  await tab(app, '我的关注').click()
  await expect(app.top.locator('article').filter({ hasNotText: mine }).or(app.top.getByText('还没有关注的煤矿')).first()).toBeVisible()
  await expect(card).toHaveCount(0)

  await button(app, '分享').click()
  await app.page.getByText('分享给好友').click()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(app.page.getByRole('alert')).toHaveText('分享成功')
})

test('users without a membership see the first rows of each board, and all of them after buying one', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open(home)
  await app.page.getByRole('button', { name: '暂时不要' }).click()
  const opened = {
    块煤: lump,
    籽煤: seed,
    原粉煤: 'pages/quotation/pulverized-coal',
  }
  for (const [name, route] of Object.entries(opened)) {
    await button(app, name).click()
    await app.arrive(route)
    await expect(name === '块煤' ? app.top.locator('.mines article') : rows(app)).toHaveCount(name === '块煤' ? 3 : 5)
    await expect(app.top.getByText('开通会员查看更多')).toBeVisible()
    await app.top.getByText('输入煤矿').or(app.top.getByPlaceholder('输入煤矿或煤厂名搜索')).first().click({ force: true })
    await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeVisible()
    await app.page.getByRole('button', { name: '关闭' }).click()
    await button(app, '返回').click()
    await app.arrive(home)
  }

  await button(app, '籽煤').click()
  await expect(rows(app)).toHaveCount(5)
  await rows(app).first().click()
  await app.page.getByRole('button', { name: '去开通' }).click()
  await app.arrive('subPackages/mine-package/vip/index')
  await app.act('会员', 1002, '开通一年')
  await app.pressBack()
  await app.arrive(seed)
  await expect(rows(app)).toHaveCount(10)
  await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeHidden()
})

test('a member\'s tap counts even before the membership has loaded', async ({ app }) => {
  await app.setTime('2027-01-06 10:00:00')
  await app.signIn()
  for (const [page, name] of [['pages/quotation/Apicture/index', '坑口'], [seed, '我的关注']] as const) {
    const membership = await app.hold({ path: '/buyer_vip_order/get_vip_finish_time' })
    await app.open(page)
    await membership.asked()
    const { x, y } = (await tab(app, name).boundingBox())!
    await app.page.mouse.click(x + 5, y + 5)
    await app.page.clock.fastForward(5000)
    await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeHidden()
    await membership.release()
    await expect(tab(app, name)).toHaveAttribute('aria-selected', 'true')
  }
})

test('a member whose membership fails to load isn\'t offered another one', async ({ app }) => {
  await app.signIn()
  const { id } = await app.injectFault({ path: '/buyer_vip_order/get_vip_finish_time', status: 503, times: 1000 })
  await app.open('pages/quotation/freight')
  await expect(app.top.getByText('没有查到会员信息，点击重试')).toBeVisible()
  const short = app.top.getByRole('tab', { name: '短途运价' })
  await short.click()
  await expect(app.page.getByRole('alert').filter({ hasText: '没有查到会员信息，请重试' })).toBeVisible()
  await expect(app.page.getByText('开通会员可畅享更多会员权益')).toBeHidden()
  await app.control('next', { forget: id })
  await short.click()
  await expect(short).toHaveAttribute('aria-selected', 'true')
  await expect.poll(() => app.top.getByRole('region', { name: '全部线路' }).getByRole('article').count()).toBeGreaterThan(5)
})

test('users without a membership see the offer as soon as they return', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open(seed)
  const offer = app.top.getByText('开通会员查看更多')
  await expect(offer).toBeVisible()
  await app.openAbove('pages/setting/setting')
  await app.arrive('pages/setting/setting')
  const membership = await app.hold({ path: '/buyer_vip_order/get_vip_finish_time' })
  await app.pressBack()
  await app.arrive(seed)
  await membership.asked()
  await expect(offer).toBeVisible({ timeout: 1000 })
  await membership.release()
})

test('a gift membership that was refused can be claimed again', async ({ app }) => {
  await app.signIn('13800000002')
  await app.page.route('**/add_buyer_vip_order_gifts*', route => route.fulfill({ json: { ok: false } }), { times: 1 })
  await app.open(home)
  const claim = app.page.getByRole('button', { name: '立即领取' })
  await claim.click()
  await expect(app.page.getByRole('alert')).toHaveText('领取失败，请重试')
  await app.settle()
  await claim.click()
  await expect(app.page.getByRole('alert')).toHaveText('已领取30天会员')
  await expect(claim).toBeHidden()
})

test('an announced price becomes the current price at its time', async ({ app }) => {
  await app.setTime('2027-01-06 10:00:00')
  await app.signIn()
  const known = (await app.records('products')).find(one => one.product_type === '籽煤' && one.show_quotation && one.nextPrice.one && one.mine_id < 1045)
  const mine = (await app.records('mines')).find(one => one.id === known.mine_id).short_name
  const { goods_price, execute_time } = known.nextPrice.one
  await app.open(`${seed}?queryKey=${encodeURIComponent(JSON.stringify({ blockType: known.block_type }))}`)
  const search = app.top.getByPlaceholder('输入煤矿或煤厂名搜索')
  await search.fill(mine)
  await expect(rows(app)).toHaveCount(1)
  await expect(rows(app)).toContainText(`¥${goods_price}`)
  await expect(rows(app)).toContainText(`执行时间：${execute_time}`)

  const follow = await app.hold({ path: '/quote_follow/add_quote_follow' })
  await rows(app).getByRole('button', { name: '关注' }).click()
  await tab(app, '我的关注').click()
  await follow.asked()
  await follow.release()
  const card = app.top.locator('article').filter({ hasText: mine })
  await expect(card).toContainText(`¥${known.one_vote_price}`)
  await expect(card.getByText('待执行').first()).toBeVisible()
  await card.locator('li button').filter({ hasText: known.block_type }).first().click()
  await expect(app.top.getByText('待执行')).toBeVisible()

  const after = execute_time.replace('08:00:00', '08:10:00')
  await app.page.clock.fastForward(Date.parse(after) - Date.parse('2027-01-06 10:00:00'))
  await expect(app.top.getByText('待执行')).toBeHidden()
  await expect(app.top.getByText(`¥${goods_price}`, { exact: true }), 'the price changes while the page is open').toBeVisible()
  await app.control('clock', { now: after })
  await app.page.clock.setSystemTime(`${after.replace(' ', 'T')}+08:00`)
  await app.open(seed)
  await search.fill(mine)
  const row = rows(app).filter({ hasText: known.block_type })
  await expect(row).toContainText(/¥\d+/)
  await tab(app, '我的关注').click()
  const price = card.locator('li button').filter({ hasText: known.block_type }).first()
  await expect(price).toContainText(`¥${goods_price}`)
  await price.click()
  await expect(app.top.getByText(`¥${goods_price}`, { exact: true })).toBeVisible()
  await expect(app.top.getByText(`更新于${execute_time.slice(5)}`)).toBeVisible()
})

test('a user in 天津, a city without a province, sees delivered prices', async ({ app }) => {
  await app.store({ developmentPhone: { position: { latitude: 39.02, longitude: 117.7 } } })
  await app.signIn('13800000001')
  await app.open('pages/quotation/seed-coal')
  await expect(app.top.getByRole('article').first()).toContainText(/到手 *¥\d/)
})

test('quick filters don\'t mix two responses, and an address applies only to its own board', async ({ app }) => {
  await app.signIn()
  await app.open(lump)
  await expect(app.top.getByText('热门报价')).toBeVisible()
  await tick(app, '精煤').click()
  await expect(rows(app).first()).toBeVisible()
  const answer = await app.hold({ path: products })
  const late = app.page.waitForResponse(response => response.url().includes(products) && response.request().postData()!.includes('精煤,煨煤'))
  await tick(app, '煨煤').click()
  await answer.asked()
  await tick(app, '精煤').click()
  await expect(rows(app).first()).toContainText('煨煤')
  await answer.release()
  await late
  await app.settle()
  await expect(rows(app).filter({ hasNotText: '煨煤' })).toHaveCount(0)

  // The back key closes the areas and keeps the filters.
  const areas = button(app, /内蒙矿区/)
  await areas.click()
  await expect(areas).toHaveAttribute('aria-expanded', 'true')
  await app.pressBack()
  await expect(areas).toHaveAttribute('aria-expanded', 'false')
  await expect(rows(app).first()).toContainText('煨煤')

  // The user chooses another address on a board that is opened above this one.
  await app.page.evaluate(() => window.kalvoraPhone!.push({ type: 'click', payload: { path: 'pages/quotation/seed-coal' } }))
  await app.arrive(seed)
  await app.top.getByText('工业区钢厂东路12号料场').click()
  await button(app, /热电厂储煤场南门/).click()
  await expect(app.top.getByText('热电厂储煤场南门')).toBeVisible()
  await app.pressBack()
  await app.arrive(lump)
  await expect(app.top.getByText('工业区钢厂东路12号料场')).toBeVisible()
})

test('the quotation home shows the market heat by day and as a picture', async ({ app }) => {
  await app.setTime('2027-01-06 10:00:00')
  await app.signIn()
  await app.open(home)
  await expect(button(app, '选择日期')).toHaveText('01/06')
  await expect(app.top.locator('.chart canvas')).toBeVisible()
  const heat = app.top.getByRole('button', { name: /贸易商采购热度/ }).first()
  const today = await heat.textContent()
  await button(app, '选择日期').click()
  await button(app, '上个月').click()
  await button(app, '15').click()
  await expect(button(app, '选择日期')).toHaveText('12/15')
  await expect(heat).not.toHaveText(today!)

  await app.injectFault({ path: '/d_chart/get_last_chart_base', refuse: '系统繁忙' })
  await button(app, '选择日期').click()
  await button(app, '16').click()
  await expect(app.page.getByRole('alert')).toHaveText('系统繁忙')
  await expect(button(app, '选择日期')).toHaveText('12/15') // the figures shown are still those of this day

  await button(app, '一键成图').click()
  await expect(app.page.locator('img[src*="heat-index/2026-12-15"]')).toBeVisible()
})

test('announced prices of the park replace those on the screen at their time', async ({ app }) => {
  await app.setTime('2027-01-07 07:59:30')
  await app.signIn()
  await app.open('pages/quotation/park-seed')
  const prices = app.top.locator('.park-row .prices')
  await expect(prices.first()).toBeVisible()
  await app.settle()
  const before = await prices.allTextContents()
  await app.control('clock', { now: '2027-01-07 08:00:30' })
  await app.page.clock.fastForward(60_000)
  await expect.poll(() => prices.allTextContents()).not.toEqual(before)
})

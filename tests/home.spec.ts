import type { Route } from '@playwright/test'
import type { App } from './journey'
import { expect, test } from './journey'

const home = 'pages/index/index'
const login = 'subPackages/mine-package/login/mobileLogin'
const goods = '/goods_elasticsearch/get_type_product_list'
const early = '2027-01-04 08:00:00'
const morning = '2027-01-04 10:00:00'
const afternoon = '2027-01-04 14:05:00'

const tab = (app: App, name: string) => app.page.getByRole('navigation').getByRole('button', { name, exact: true }).last()
const cards = (app: App) => app.top.locator('.index-good-card')
const updateDialog = (app: App) => app.page.getByRole('dialog', { name: '发现新版本' })
const pricePrompt = (app: App) => app.page.getByRole('dialog', { name: '报价更新' })

/** Like `app.setTime`, but the phone's clock then stands still. */
async function setTime(app: App, time: string) {
  await app.control('clock', { now: time })
  await app.page.clock.setFixedTime(`${time.replace(' ', 'T')}+08:00`)
}

async function visitOtherTab(app: App) {
  await tab(app, '热销好煤').click()
  await app.arrive('pages/rexiao/rexiao')
  await tab(app, '首页').click()
  await app.arrive(home)
  await app.settle()
}

test('the home page uses the data that the start-up page has requested', async ({ app }) => {
  const asked: string[] = []
  app.page.on('request', (request) => {
    const [, path] = /buyer_portal(.*(?:banner|product_list|seller_company|new_year|weather)[^?]*)/.exec(request.url()) ?? []
    const kind = path && /"(?:product_)?type","value":"([^"]+)/.exec(request.postData() ?? '')?.[1]
    if (path)
      asked.push(kind ? `${path} ${kind}` : path)
  })
  await app.page.goto('/')
  await app.arrive(home)
  await expect(cards(app).first()).toContainText('大卡')
  await app.settle()
  expect(asked.toSorted()).toEqual([
    '/banner/get_banner 商城端',
    '/banner/get_banner 商城端商品区',
    '/gao_de_map/get_weather_info',
    `${goods} 原粉煤&籽煤`,
    `${goods} 地图`,
    '/new_year_skin/get_new_year_skin',
    '/supplier/get_seller_company_manage_page',
  ])

  asked.length = 0
  await visitOtherTab(app)
  expect(asked).toContain('/banner/get_banner 商城端商品区')
  expect(asked).not.toContain(`${goods} 原粉煤&籽煤`) // the goods stay as they were left
})

test('a late response doesn\'t replace the goods that were chosen since', async ({ app }) => {
  await app.open(home)
  await expect(cards(app)).toHaveCount(10)
  const banners = app.top.locator('.goods .media-swiper')
  await expect(banners).toHaveCount(2)

  const answer = await app.hold({ path: goods })
  const late = app.page.waitForResponse(response => response.url().includes(goods) && response.request().postData()!.includes('块煤'))
  await app.top.getByRole('button', { name: '民用煤' }).click()
  await answer.asked()
  await app.top.getByRole('button', { name: '焦煤' }).click()
  await expect(cards(app).first()).toContainText('粘结指数')
  await expect(banners).toHaveCount(0)
  await answer.release()
  await late
  await app.settle()
  await expect(cards(app).filter({ hasNotText: '粘结指数' })).toHaveCount(0)

  // Goods from either of two provinces are shown, also on the next page of the list.
  await app.top.getByRole('button', { name: '动力煤' }).click()
  await app.top.getByRole('button', { name: '陕西' }).click()
  const both = app.page.waitForRequest(request => request.postData()?.includes('新疆') ?? false)
  await app.top.getByRole('button', { name: '新疆' }).click()
  expect((await both).postDataJSON().param).toHaveLength(3)
  await app.settle() // or goods that load later would scroll the list back to the top
  await expect(cards(app).first()).not.toContainText('粘结指数')
  await app.scrollToEnd()
  await expect(cards(app)).toHaveCount(20)

  // When the chosen goods fail to load, the previous ones disappear.
  await app.injectFault({ path: goods, refuse: '系统繁忙' })
  await app.top.getByRole('button', { name: '焦煤' }).click()
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(cards(app).first()).toContainText('粘结指数')
})

test('an upgrade is offered once, and no other dialog opens at that start', async ({ app }) => {
  await setTime(app, morning)
  await app.act('应用版本', '线上版本', '可选更新')
  await app.signIn()
  await app.page.goto('/')
  await updateDialog(app).getByRole('button', { name: '以后再说' }).click()
  await expect(updateDialog(app)).toBeHidden()
  await visitOtherTab(app)
  await expect(updateDialog(app)).toBeHidden()
  await expect(pricePrompt(app)).toBeHidden()
})

test('an update that is ready doesn\'t interrupt the user on another page', async ({ app, page }) => {
  await app.act('应用版本', '线上版本', '可选更新')
  await app.signIn()
  const asked = new Promise<Route>(resolve => page.route('**/*.wgt', resolve))
  await page.goto('/')
  await updateDialog(app).getByRole('button', { name: '立即更新' }).click()
  const packageOnItsWay = await asked
  await app.openAbove('pages/setting/setting')
  await app.arrive('pages/setting/setting')
  await packageOnItsWay.fulfill({ body: 'new' })
  await app.settle()
  await app.arrive('pages/setting/setting')
  await app.pressBack()
  await expect(updateDialog(app).getByRole('button', { name: '立即更新' })).toBeVisible()
})

test('new prices of followed mines are announced once in the morning and once in the afternoon', async ({ app }) => {
  await setTime(app, morning)
  await app.signIn()
  await app.page.goto('/')
  await expect(pricePrompt(app)).toContainText('今日已更新报价')
  await pricePrompt(app).getByRole('button', { name: '取消' }).click()
  await expect(pricePrompt(app)).toBeHidden()
  await visitOtherTab(app)
  await expect(pricePrompt(app)).toBeHidden()

  await setTime(app, afternoon)
  await visitOtherTab(app)
  await pricePrompt(app).getByRole('button', { name: '查看' }).click()
  await app.arrive('pages/mine/attention')
})

test('an app that stays open marks new prices until the user has looked at them', async ({ app }) => {
  await setTime(app, early)
  await app.signIn()
  await app.page.goto('/')
  const prices = app.top.getByRole('button', { name: '看报价' })
  await expect(prices).not.toContainText('新价')
  const leaveUntil = async (time: string) => {
    await app.setVisibility('hidden')
    await setTime(app, time)
    await app.setVisibility('visible')
  }
  await leaveUntil('2027-01-04 12:30:00') // at noon no dialog tells of them
  await expect(prices).toContainText('新价')

  await prices.click()
  await app.arrive('pages/quotation/quotation')
  await leaveUntil('2027-01-05 12:30:00')
  await app.pressBack()
  await app.arrive(home)
  await expect(prices).not.toContainText('新价')

  await leaveUntil('2027-01-06 07:30:00') // the day's prices are published at 8:30
  await prices.click()
  await app.arrive('pages/quotation/quotation')
  await app.pressBack()
  await app.arrive(home)
  await expect(prices).not.toContainText('新价')
  await leaveUntil('2027-01-06 12:30:00')
  await expect(prices).toContainText('新价')

  await leaveUntil('2027-01-07 07:30:00')
  await setTime(app, '2027-01-07 08:40:00') // the user doesn't leave the app meanwhile
  await prices.click()
  await app.arrive('pages/quotation/quotation')
  await app.pressBack()
  await app.arrive(home)
  await expect(prices).not.toContainText('新价')
})

test('a buyer who scrolls far is asked which coal they need, then returns to the top', async ({ app }) => {
  await setTime(app, early)
  await app.signIn('13800000006')
  await app.open(home)
  for (const count of [10, 20]) {
    await expect(cards(app)).toHaveCount(count)
    await app.scrollToEnd()
  }
  await expect(app.top.getByRole('heading', { name: '想在Kalvora看到什么内容' })).toBeInViewport()
  await expect(tab(app, '热销好煤')).toBeHidden()
  await app.top.getByRole('button', { name: '跳过' }).click()
  await expect(app.top.getByRole('button', { name: '看报价' })).toBeInViewport()
  await expect(tab(app, '热销好煤')).toBeVisible()
})

test('the search page shows an earlier search, and signed-in users can scan gift cards', async ({ app }) => {
  const scan = () => app.top.getByRole('button', { name: '扫一扫' }).click()
  await app.store({ sousuo: [' ', '二五籽', '二五籽 '] })
  await app.open(home)
  await app.top.getByRole('button', { name: '搜索' }).click()
  await app.arrive('subPackages/mine-package/search/search')
  await expect(app.top.getByText('二五籽').first()).toBeVisible()
  await app.pressBack()
  await scan()
  await expect(app.page.getByRole('alert')).toHaveText('请先登录')

  await setTime(app, early)
  await app.signIn()
  await app.open(home)
  for (const [code, page] of [['KV2026-0001', 'scan-success'], ['KV2026-0003', 'scan-fail']] as const) {
    await scan()
    await app.page.getByLabel('二维码的内容').fill(code)
    await app.page.getByRole('button', { name: '扫到了' }).click()
    await app.arrive(`subPackages/package-two/scan/${page}`)
    await app.pressBack()
  }
})

const zones = [
  ['看报价', 'pages/quotation/quotation', true],
  ['找好煤', 'subPackages/package-three/find-good-coal/index'],
  ['最新资讯', 'subPackages/mine-package/coalInformation/index'],
  ['想找车', 'subPackages/package-four/find-car/index', true],
  ['电话订购', 'subPackages/package-three/telephone-ordering/index', true],
  ['热门企业', 'subPackages/mine-package/enterprise-quotation/index', true],
  ['配煤', 'subPackages/package-three/coal-blending-new/ai-calculator', true],
  ['查煤矿', 'subPackages/mine-package/SearchCoal/index'],
  ['车流实况', 'pages/live/index', true],
  ['电子地图', 'subPackages/mine-package/web-view-map/index', true],
] as const

async function visitZones(app: App, visited: readonly (typeof zones)[number][], isSignedIn: boolean) {
  await setTime(app, early)
  await app.open(home)
  for (const [name, route, needsLogin] of visited) {
    await app.top.getByRole('button', { name }).click()
    await app.arrive(needsLogin && !isSignedIn ? login : route)
    await app.pressBack()
    await app.arrive(home)
  }
}

test('each zone of the home page opens its page', async ({ app }) => {
  test.slow()
  await app.signIn()
  await visitZones(app, zones, true)
})

test('a guest is asked to sign in where only signed-in users may go', async ({ app }) => {
  await app.store({ developmentPhone: { loginNumber: '' } }) // without the carrier's one-click login
  await visitZones(app, zones.slice(0, 3), false)
})

test('after a network failure the goods load their missing pictures, and the list keeps its length', async ({ app }) => {
  const missing = cards(app).locator('.fallback-icon')
  await app.page.route(/x-oss-process/, route => route.abort())
  await app.open(home)
  await expect(missing.first()).toBeVisible()
  await app.page.unrouteAll()
  await visitOtherTab(app)
  await expect(missing).toHaveCount(0)

  await app.page.route(/x-oss-process/, route => route.abort())
  for (const count of [20, 30]) {
    await app.scrollToEnd()
    await expect(cards(app)).toHaveCount(count)
  }
  await expect(missing.last()).toBeVisible()
  await app.page.unrouteAll()
  await app.page.context().setOffline(true)
  await expect(app.top.getByRole('alert').filter({ hasText: '网络异常' })).toBeVisible()
  await app.page.context().setOffline(false)
  await app.settle()
  await expect(missing).toHaveCount(0)
  await expect(cards(app)).toHaveCount(30)
})

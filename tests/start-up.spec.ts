import type { Request } from '@playwright/test'
import { day } from '../sample-portal/clock.ts'
import { App, expect, test } from './journey'

const iphone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_1 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148'

const poster = {
  id: 1,
  start_time: `${day(-1)} 00:00:00`,
  end_time: `${day(2)} 00:00:00`,
  picture_url: 'poster/open-screen-1.png',
  net_path: '/pages/quotation/quotation',
}

test('a link from outside the app opens its page without the poster', async ({ app, page }) => {
  await app.store({ openScreenAdConfig: poster })
  await page.goto('/#kalvora://extinfo=%2Fpages%2Fsetting%2Fsetting')
  await app.arrive('pages/setting/setting')
  await expect(page.getByText('跳过')).toBeHidden()

  await page.evaluate(() => window.kalvoraPhone!.launch('kalvora://pages/mine/mine'))
  await app.arrive('pages/mine/mine')
})

test('an iPhone sends nothing before its user has agreed', async ({ browser, baseURL }) => {
  const context = await browser.newContext({ userAgent: iphone, baseURL, viewport: { width: 390, height: 844 } })
  const app = new App(await context.newPage(), context.request)
  const calls: string[] = []
  app.page.on('request', request => request.url().includes('/sample/') && calls.push(request.url()))
  await app.page.clock.install()
  await app.page.goto('/')
  await expect(app.page.getByRole('dialog', { name: '服务协议及隐私保护' })).toBeVisible()
  await app.page.clock.runFor(5000) // a timer might also send something
  await app.settle()
  expect(calls).toEqual([])

  await app.page.getByRole('button', { name: '同意并继续' }).click()
  await app.arrive('pages/index/index')
  await expect.poll(() => calls.some(call => call.includes('/push_device/insert_push_device_id'))).toBe(true)
  await context.close()
  expect(app.unexpectedProblems()).toEqual([])
})

test('whatever the phone has stored, the app starts', async ({ app, page }) => {
  const keys = ['deviceId', 'iosModel', 'lastUser', 'loginDeviceId', 'openScreenAdRemoteAsset', 'recommendationChecked', 'roleValue', 'sousuo', 'startupPendingTarget', 'userInfo']
  for (const odd of [5, [null], { id: {}, buyerCompany: 'x', path: 7 }]) {
    await app.store({
      ...Object.fromEntries(keys.map(key => [key, odd])),
      openScreenAdConfig: { id: odd, start_time: 5, end_time: 9e12, picture_url: 7 },
    })
    await page.goto('/')
    await app.arrive('pages/index/index')
  }
})

test('a push message that is tapped while the poster is shown opens its page', async ({ app, page }) => {
  await app.signIn()
  await app.store({ openScreenAdConfig: poster })
  await page.clock.install()
  await page.clock.pauseAt(Date.now() + 1000) // the poster would close by itself after 3 s
  await page.goto('/')
  await expect(page.getByText('跳过')).toBeVisible()
  await page.evaluate(() => window.kalvoraPhone!.push({ type: 'click', payload: { path: 'subPackages/mine-package/message/message', param: '?type=1' } }))
  await expect.poll(async () => {
    await page.clock.runFor(25)
    return app.top.evaluateAll(pages => pages.map(page => page.getAttribute('data-route')))
  }, { intervals: [100] }).toEqual(['subPackages/mine-package/message/message'])
})

test('a version check that responds too late is ignored, and the next one offers the update', async ({ app, page }) => {
  await app.act('应用版本', '线上版本', '可选更新')
  const answer = await app.hold({ path: '/edition/get_renew_edition' })
  await page.clock.install()
  await page.goto('/')
  await app.arrive('pages/index/index')
  await answer.asked()
  await page.clock.runFor(5000) // then the app gives up the check
  await answer.release()
  await app.settle()
  expect(await page.evaluate(() => localStorage.getItem('startupPendingUpgrade'))).toBeNull()
  await expect(page.getByText('立即更新')).toBeHidden()

  await page.goto('/closed.html')
  await page.goto('/')
  await expect(page.getByRole('button', { name: '立即更新' })).toBeVisible()
  await page.getByRole('button', { name: '以后再说' }).click()
  await app.arrive('pages/index/index')
})

test('a page whose code was replaced by a new version offers to reopen the app', async ({ app, page }) => {
  app.allow(/The code of .* did not load/)
  await app.open('pages/mine/mine')
  await page.route(/\/search(?:\.vue|-[\w-]+\.js)/, route => route.fulfill({ status: 404 }))
  await page.evaluate(path => window.kalvoraPhone!.push({ type: 'click', payload: { path } }), 'subPackages/mine-package/search/search')
  const again = page.getByRole('button', { name: '重新打开' })
  await expect(again).toBeVisible()
  await page.unrouteAll()
  await page.route('/', async (route) => {
    await page.waitForTimeout(1000) // a slow network, on which nothing may cancel the restart
    await route.fallback()
  })
  const entries = await page.evaluate(() => {
    const goOn = () => window.kalvoraPhone!.push({ type: 'click', payload: { path: 'pages/quotation/quotation' } })
    addEventListener('click', () => setTimeout(goOn, 200), { once: true }) // the user opens another page before the app has reopened
    return history.length
  })
  await again.click()
  await app.arrive('pages/index/index')
  expect(await page.evaluate(() => history.length)).toBe(entries) // with a new entry, going back would not leave the app
})

test('the first goods are requested once while the app loads, and again only after a failure', async ({ app, page }) => {
  const goods = '**/get_type_product_list'
  const ofKind = (kind: string) => page.waitForRequest(request => request.url().endsWith('get_type_product_list') && request.postData()!.includes(kind))
  for (const isLost of [false, true]) {
    await app.store({})
    const asked: string[] = []
    const collect = (request: Request) => request.url().endsWith('get_type_product_list') && request.postData()!.includes('原粉煤') && asked.push(request.url())
    page.on('request', collect)
    const first = ofKind('原粉煤')
    await page.route('**/assets/index-*.js', async (route) => {
      await first
      await route.fallback()
    }, { times: 1 })
    if (isLost)
      await page.route(goods, route => route.abort(), { times: 1 })
    await page.goto('/')
    await expect(app.top.locator('.index-good-card').first()).toBeVisible()
    expect(asked).toHaveLength(isLost ? 2 : 1)
    page.off('request', collect)
  }
})

test('a script injected into the page doesn\'t run', async ({ app, page }) => {
  await app.open('pages/mine/mine')
  test.skip(await page.locator('script[src*="@vite"]').count() > 0, 'The development server writes scripts of its own')
  const hasRun = await page.evaluate(() => new Promise((resolve) => {
    Object.assign(window, { smuggled: () => resolve(true) })
    document.addEventListener('securitypolicyviolation', () => resolve(false))
    document.body.insertAdjacentHTML('beforeend', '<img src="data:," onerror="smuggled()">')
  }))
  expect(hasRun).toBe(false)
})

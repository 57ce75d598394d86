import { setTimeout } from 'node:timers/promises'
import type { App } from './journey'
import { expect, test } from './journey'

const sample = 'parts/app/parts/PageStack'
const at = (name: string) => `/${sample}?name=${encodeURIComponent(name)}`

/** Fills in the sample's address field and taps the button `way`. */
async function go(app: App, way: string, address: string) {
  await app.top.getByLabel('地址').fill(address)
  await app.top.getByRole('article').getByRole('button', { name: way, exact: true }).click()
}

const title = (app: App) => app.top.getByRole('heading', { level: 2 })
const arrow = (app: App) => app.top.locator('header').getByRole('button')
const log = (app: App) => app.top.getByLabel('经过').getByRole('listitem')
/** The number of the current entry in the browser's history. */
const entry = (app: App) => app.page.evaluate(() => history.state.spare)

test('a page opened twice is two pages, each with its own query, state and scroll position', async ({ app }) => {
  await app.open(at('甲').slice(1))
  await app.top.getByText('计数 0').click()
  await app.top.getByText('第 30 行').scrollIntoViewIfNeeded()
  const place = () => app.top.locator('.page-scroller').evaluate(element => element.scrollTop)
  const before = await place()
  expect(before).toBeGreaterThan(300)

  // Unlike `click()`, this doesn't scroll back up to the button.
  await app.top.getByRole('button', { name: '打开', exact: true }).dispatchEvent('click')
  await expect(title(app)).toHaveText('乙 第 2 层')
  await expect(app.top.getByText('计数 0')).toBeVisible()
  expect(await place()).toBe(0)

  await app.pressBack()
  await expect(title(app)).toHaveText('甲 第 1 层')
  expect(await place()).toBe(before)
  await expect(app.top.getByText('计数 1')).toBeAttached()
  await expect(log(app)).toHaveText(['甲 显示', '甲 隐藏', '乙 显示', '乙 关闭', '甲 显示'])
})

test('opening, replacing and closing pages each lead to the right page', async ({ app }) => {
  await app.open(at('甲').slice(1))
  await go(app, '连点两次打开', at('乙'))
  await expect(title(app)).toHaveText('乙 第 2 层')
  await go(app, '替换', at('丙'))
  await expect(title(app)).toHaveText('丙 第 2 层')
  await go(app, '打开', at('丁'))
  await expect(title(app)).toHaveText('丁 第 3 层')
  await go(app, '返回两页', '')
  await expect(title(app)).toHaveText('甲 第 1 层')
  await go(app, '返回', '')
  await expect(log(app).last()).toHaveText('甲 未成功')

  await go(app, '打开', at('戊'))
  await expect(title(app)).toHaveText('戊 第 2 层')
  await app.top.getByLabel('地址').fill(at('己'))
  const [opens, leaves] = ['打开', '一秒后离开'].map(name => app.top.getByRole('button', { name, exact: true }))
  await app.page.clock.install()
  await app.page.clock.pauseAt(Date.now() + 60_000)
  await leaves!.click()
  await expect(opens!.click({ timeout: 300 })).rejects.toThrow('intercepts pointer events') // a page that is about to close takes no taps
  await opens!.dispatchEvent('click') // but a tap that began earlier still counts
  await app.page.clock.resume()
  await expect(title(app)).toHaveText('己 第 3 层')
  await expect(log(app).last()).toHaveText('戊 关闭') // it was closed below the new page
  await app.pressBack()
  await expect(title(app)).toHaveText('甲 第 1 层')

  await go(app, '打开', '/pages/mine/mine')
  await app.arrive('pages/mine/mine')
  await expect(app.page.getByRole('button', { name: '我的', exact: true })).toHaveAttribute('aria-current', 'page')
  await expect(app.page.locator(`[data-route="${sample}"]`)).toHaveCount(0)
})

for (const comes of ['before', 'after'] as const) {
  test(`a back press just ${comes} the app's own history step closes one page`, async ({ app }) => {
    await app.open(at('甲').slice(1))
    for (const [place, name] of [...'乙丙丁戊'].entries()) {
      await go(app, '打开', at(name))
      await expect(title(app)).toHaveText(`${name} 第 ${place + 2} 层`)
    }
    await app.page.evaluate((comes) => {
      const step = history.go.bind(history)
      history.go = (delta) => {
        history.go = step
        if (comes === 'before')
          history.back()
        step(delta)
        if (comes === 'after')
          history.back()
      }
    }, comes)
    await go(app, '返回两页', '')
    await expect(title(app)).toHaveText('乙 第 2 层')
    await app.settle()
    await expect(title(app)).toHaveText('乙 第 2 层')
    await app.pressBack()
    await expect(title(app)).toHaveText('甲 第 1 层')
  })
}

test('a page can stop a back press; the arrow on the last page leads home', async ({ app }) => {
  await app.open(at('甲').slice(1))
  await go(app, '打开', at('乙'))
  await app.top.getByLabel('拦下返回键').check()
  // The page keeps its entry in the browser's history: Safari's back button would skip a new one.
  const own = await entry(app)
  await app.pressBack()
  await expect(log(app).last()).toHaveText('乙 拦下返回')
  await expect.poll(() => entry(app)).toBe(own)
  await arrow(app).click()
  await expect(log(app).filter({ hasText: '乙 拦下返回' })).toHaveCount(2)
  await app.top.getByLabel('拦下返回键').uncheck()
  await arrow(app).click()
  await expect(title(app)).toHaveText('甲 第 1 层')
  await arrow(app).click()
  await app.arrive('pages/index/index')
})

test('a double tap on the arrow closes one page', async ({ app }) => {
  await app.open(at('甲').slice(1))
  for (const name of '乙丙')
    await go(app, '打开', at(name))
  await expect(title(app)).toHaveText('丙 第 3 层')
  await arrow(app).click({ clickCount: 2, delay: 60 })
  await app.settle()
  await expect(title(app)).toHaveText('乙 第 2 层')
  await arrow(app).click()
  await expect(title(app)).toHaveText('甲 第 1 层')
})

test('two quick back presses on a page above the tabs leave the app', async ({ app, page }) => {
  await page.route('**/elsewhere.html', async (route) => {
    await setTimeout(1000) // on a slow network the app has time to lead elsewhere by mistake
    await route.fulfill({ contentType: 'text/html', body: '' })
  })
  await app.open('pages/index/index')
  await page.goto('/elsewhere.html')
  await page.goto('/#/pages/index/index')
  await app.top.getByRole('button', { name: '搜索' }).click()
  await app.arrive('subPackages/mine-package/search/search')
  await app.pressBack()
  await app.arrive('pages/index/index')
  await app.pressBack()
  await page.waitForURL('**/elsewhere.html')
})

test('a tap on the arrow during the app\'s own history step is one back press', async ({ app }) => {
  await app.page.clock.install()
  await app.open(at('甲').slice(1))
  await go(app, '打开', at('乙'))
  await expect(title(app)).toHaveText('乙 第 2 层')
  await app.top.getByLabel('拦下返回键').check()
  await go(app, '打开', at('丙'))
  await expect(title(app)).toHaveText('丙 第 3 层')
  await app.page.evaluate(() => {
    const step = history.go.bind(history)
    history.go = (delta) => {
      history.go = step
      step(delta)
      document.querySelector<HTMLElement>('[data-route]:not([inert]) header button')!.click()
    }
  })
  await arrow(app).click()
  await expect(title(app)).toHaveText('乙 第 2 层')
  await expect(log(app).last()).toHaveText('乙 拦下返回')
  await app.page.clock.runFor(500) // then the app might take another step
  await app.settle()
  await expect(log(app).filter({ hasText: '乙 拦下返回' })).toHaveCount(1)
})

test('going forward opens the page that was closed last, and nothing older', async ({ app, page }) => {
  const goForward = async () => {
    await app.settle()
    await page.clock.runFor(500) // then the app returns to the history entry of the page on top
    await app.settle()
    await page.evaluate(() => history.forward())
  }
  await page.clock.install()
  await app.open(at('甲').slice(1))
  await go(app, '打开', at('乙'))
  await page.waitForURL(`**/#${at('乙')}`) // going forward works only for a page that has been shown
  await expect(title(app)).toHaveText('乙 第 2 层') // a back press during the transition is ignored
  await app.pressBack()
  await expect(title(app)).toHaveText('甲 第 1 层')
  await goForward()
  await expect(title(app)).toHaveText('乙 第 2 层')
  await app.pressBack()
  await expect(title(app)).toHaveText('甲 第 1 层')

  await app.open('pages/index/index')
  await app.top.getByRole('button', { name: '搜索' }).click()
  await app.arrive('subPackages/mine-package/search/search')
  await app.pressBack()
  await app.arrive('pages/index/index')
  await app.top.getByRole('button', { name: '天气' }).click()
  await expect(app.top.getByRole('dialog')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await goForward()
  await app.settle()
  await app.arrive('pages/index/index')
})

for (const isCovered of [false, true]) {
  test(`links followed in a web page need no extra back press ${isCovered ? 'after a page was open above it' : 'after it was closed'}`, async ({ app }) => {
    await app.open(at('甲').slice(1))
    await go(app, '打开', at('乙'))
    await go(app, '打开', at('丙'))
    await expect(title(app)).toHaveText('丙 第 3 层')
    const own = await entry(app)
    await go(app, '打开', '/parts/platform/samples/WebFrame')
    await app.top.getByRole('button', { name: '协议' }).click()
    const web = app.top.frameLocator('iframe')
    await web.getByRole('link', { name: 'Kalvora用户服务协议' }).click()
    await web.getByRole('link', { name: 'Kalvora隐私政策' }).click()
    await expect(web.getByRole('heading', { level: 1 })).toHaveText('Kalvora隐私政策')
    if (isCovered) {
      await app.top.getByRole('button', { name: '打开别的页面' }).click()
      await app.arrive('parts')
      await arrow(app).first().click()
      await app.arrive('parts/platform/samples/WebFrame')
    }
    await arrow(app).first().click()
    await expect.poll(() => entry(app), 'the app goes back past the entries of the links').toBe(own)
    await expect(title(app)).toHaveText('丙 第 3 层')
    await app.pressBack()
    await expect(title(app)).toHaveText('乙 第 2 层')
    await app.pressBack()
    await expect(title(app)).toHaveText('甲 第 1 层')
  })
}

test('query values arrive as they were sent', async ({ app }) => {
  const values = { a: '蒙煤 & 陕煤', b: '100%', c: '#3+4=7?', d: '{"name":"5%灰分"}' }
  await app.open(at('甲').slice(1))
  const query = Object.entries(values).map(([name, value]) => `${name}=${encodeURIComponent(value)}`).join('&')
  await go(app, '打开', `/${sample}?${query}&e=%E4%B8&f=1+1`)
  const arrive = async () => {
    for (const [name, value] of Object.entries({ ...values, e: '%E4%B8', f: '1+1' }))
      await expect(app.top.locator(`[data-value=${name}]`)).toHaveText(value)
  }
  await arrive()
  await app.page.reload()
  await arrive()
})

test('a page is hidden and shown together with the app', async ({ app }) => {
  await app.open(at('甲').slice(1))
  for (const state of ['hidden', 'visible']) {
    await app.page.evaluate((state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }
  await expect(log(app)).toHaveText(['甲 显示', '甲 隐藏', '甲 显示'])
})

test('removing one listener of the page stack keeps the others', async ({ app }) => {
  await app.open(at('甲').slice(1))
  await app.top.getByLabel('旁观一').check()
  await app.top.getByLabel('旁观二').check()
  await go(app, '打开', at('乙'))
  await expect(log(app)).toContainText(['旁观一 open', '旁观二 open'])
  await app.top.getByLabel('旁观一').uncheck()
  await app.pressBack()
  await expect(log(app).last()).toHaveText('旁观二 back')
  await expect(log(app).filter({ hasText: '旁观一' })).toHaveCount(1)
})

test('unknown pages and damaged data never leave a blank screen', async ({ app }) => {
  app.allow(/There is no page/, /could not be shown/)
  await app.open(at('甲').slice(1))
  for (const address of ['/pages/nowhere/nowhere', '/constructor', '']) {
    await go(app, '打开', address)
    await expect(log(app).last()).toHaveText('甲 未成功')
    await expect(title(app)).toBeVisible()
  }

  await app.page.evaluate(() => Object.keys(localStorage).forEach(key => localStorage.setItem(key, '{broken')))
  for (const address of ['pages/nowhere/nowhere', `${sample}?name=%E4%B8&&=&data`, ''])
    await app.open(address)
})

test.describe('on a phone that has not loaded the page yet', () => {
  test.use({ phone: 'new' })

  test('a page whose code failed to load opens at the next tap', async ({ app }) => {
    app.allow(/did not load/)
    await app.open(at('甲').slice(1))
    await app.page.context().setOffline(true)
    await go(app, '打开', '/parts/app/parts/BackEnd')
    await expect(app.page.getByText('抱歉，网络暂时不给力')).toBeVisible()
    await expect(log(app).last()).toHaveText('甲 未成功')
    await app.page.context().setOffline(false)
    await go(app, '打开', '/parts/app/parts/BackEnd')
    await expect(app.top.getByRole('article').first()).toBeVisible()
  })
})

test('a page is shown before its code has loaded, and a back press cancels it', async ({ app, page }) => {
  await app.open(at('甲').slice(1))
  let release = () => {}
  await page.route(/\/BackEnd[\w.-]*\.(?:vue|js)$/, async (route) => {
    await new Promise<void>(resolve => release = resolve)
    await route.continue()
  })
  const placeholder = page.locator('[data-route="parts/app/parts/BackEnd"]')
  await go(app, '打开', '/parts/app/parts/BackEnd')
  await expect(placeholder).toBeVisible()
  await app.pressBack()
  await expect(log(app).last()).toHaveText('甲 未成功')
  await expect(placeholder).toHaveCount(0)

  await go(app, '打开', '/parts/app/parts/BackEnd')
  await expect(placeholder).toBeVisible()
  release()
  await expect(app.top.getByRole('article').first()).toBeVisible()
})

test('a picture viewer that loads late doesn\'t open over another page', async ({ app, page }) => {
  await app.open(at('甲').slice(1))
  await go(app, '打开', '/parts/platform/samples/files')
  let release = () => {}
  const held = new Promise<void>(resolve => release = resolve)
  await page.route(/\/PictureViewer[\w.-]*\.(?:vue|js)/, route => held.then(() => route.continue()))
  const asked = page.waitForRequest(/\/PictureViewer/)
  await app.top.getByText('看一张').click()
  await asked
  await app.pressBack()
  await expect(title(app)).toHaveText('甲 第 1 层')
  release()
  await app.settle()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a page that fails to render says so and can be reopened', async ({ app }) => {
  app.allow(/null/)
  await app.open('parts/app/parts/PageStack?name=甲')
  await app.top.getByRole('button', { name: '画不出来' }).click()
  await app.top.getByRole('button', { name: '重新打开' }).click()
  await expect(app.top.getByRole('heading', { name: '甲' })).toBeVisible()
})

test('a sheet on a tab page covers the tabs too', async ({ app }) => {
  await app.open('pages/index/index')
  const tab = app.page.getByRole('button', { name: '我的', exact: true })
  const isWithinReach = () => tab.evaluate((tab) => {
    const { x, y } = tab.getBoundingClientRect()
    return tab.contains(document.elementFromPoint(x + 20, y + 20))
  })
  expect(await isWithinReach()).toBe(true)
  await app.top.getByRole('button', { name: '天气' }).click()
  await expect(app.top.getByRole('dialog')).toBeVisible()
  expect(await isWithinReach()).toBe(false)
  await app.pressBack()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await app.arrive('pages/index/index')
})

test.describe('with animations', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  test('a page closed by the browser\'s own gesture isn\'t animated again', async ({ app }) => {
    await app.open('pages/index/index')
    await app.top.getByRole('button', { name: '搜索' }).click()
    await app.arrive('subPackages/mine-package/search/search')
    const left = await app.page.evaluate(async () => {
      Object.defineProperty(PopStateEvent.prototype, 'hasUAVisualTransition', { get: () => true })
      const page = document.querySelector('[data-route$="search/search"]')!
      await Promise.all(page.getAnimations().map(({ finished }) => finished)) // until its opening animation has ended
      history.back()
      const seen = new Set<number>()
      while (page.isConnected) {
        await new Promise(requestAnimationFrame)
        if (getComputedStyle(page).visibility === 'visible')
          seen.add(page.getBoundingClientRect().left)
      }
      return [...seen]
    })
    expect(left.filter(Boolean)).toEqual([])
  })

  test('two quick back presses don\'t show an empty page', async ({ app }) => {
    const home = app.page.locator('[data-route="pages/index/index"]')
    await app.open('pages/index/index')
    await app.top.getByRole('button', { name: '搜索' }).click()
    await app.arrive('subPackages/mine-package/search/search')
    await app.openAbove('pages/setting/setting')
    await app.arrive('pages/setting/setting')
    await expect(home).toBeHidden()
    const seen = await home.evaluate(async (home) => {
      const isOnTop = (page: Element) => page.classList.contains('top') && !document.querySelector('.pages.moving')
      for (const page of [document.querySelector('[data-route$="search/search"]')!, home]) {
        history.back()
        while (!isOnTop(page))
          await new Promise(requestAnimationFrame)
      }
      return getComputedStyle(home).visibility
    })
    expect(seen).toBe('visible')
  })

  test('a covered page stays rendered, but its animations stop', async ({ app }) => {
    const home = app.page.locator('[data-route="pages/index/index"]')
    const moving = () => home.evaluate(page => page.getAnimations({ subtree: true }).filter(({ playState }) => playState === 'running').length)
    await app.page.clock.install()
    await app.open('pages/index/index')
    await expect.poll(moving).toBeGreaterThan(0)

    await app.top.getByRole('button', { name: '搜索' }).click()
    await expect(home).toHaveAttribute('inert')
    await expect(home).toBeVisible()
    await expect.poll(moving).toBe(0)
    const transitions = await home.evaluateHandle((home) => {
      const begun: string[] = []
      home.addEventListener('transitionrun', event => begun.push((event as TransitionEvent).propertyName))
      return begun
    })
    await app.page.clock.runFor(3000) // one of its icons changes
    await app.settle()
    expect(await transitions.jsonValue()).toEqual([])
    expect(await moving()).toBe(0)

    await app.pressBack()
    await app.arrive('pages/index/index')
    await expect.poll(moving).toBeGreaterThan(0)
  })
})

import { randomUUID } from 'node:crypto'
import process from 'node:process'
import { setTimeout } from 'node:timers/promises'
import { test as base, expect } from '@playwright/test'
import type { APIRequestContext, Locator, Page, Request } from '@playwright/test'

export { expect }

/** What happens to the next responses of a path: see sample-portal/control.ts. */
interface Fault { path: string; hold?: boolean; refuse?: string; status?: number; lose?: boolean; times?: number }

const topPage = '.pages:not(.moving) [data-route]:not([inert], .page-leave-active)'

/**
 * Leaves the app. Half a second after a sheet has closed, the app goes back from the sheet's history entry. That step would lead
 * away from the next page, so `history.go` is disabled first.
 */
async function closeApp(page: Page) {
  if (page.url().endsWith('/closed.html'))
    return
  await page.evaluate(() => void (history.go = () => {})).catch(() => {}) // another page may be loading already
  await page.goto('/closed.html').catch(() => page.goto('/closed.html'))
}

/**
 * What a user does in the running app. Each journey has sample data of its own:
 *
 *   test('a buyer …', async ({ app }) => {
 *     await app.signIn()                                        // 周启明; for other users see sample-portal/areas/accounts/users.ts
 *     await app.open('pages/mine/mine')
 *     await app.top.getByText('我的关注').click()                // `top` is the page that the user sees
 *     await app.arrive('pages/mine/attention')                  // the page that this opens
 *     await app.act('卖货订单', 7001, '确认订单')                 // what the seller does
 *     expect(await app.records('sale orders')).toContainEqual(…)
 *   })
 *
 * A journey fails on an error in the browser and on a path that the sample back end doesn't know; `app.allow(/…/)` names the
 * errors that it expects.
 */
export class App {
  /** What went wrong in the browser. */
  readonly problems: string[] = []
  private readonly allowed = [
    /^push client id initialization failed .*登录状态已失效/, // the session may expire while the phone still registers for push messages
    /^Executing inline event handler violates/, // Chromium reports handlers in a text that is being sanitized, although they don't run
  ]

  /** The pending requests of the open document, and when they last changed. */
  private readonly pending = new Set<Request>()
  private lastChange = 0
  private noPriceDialog?: Promise<unknown>

  constructor(readonly page: Page, private readonly request: APIRequestContext) {
    page.on('request', (request) => {
      if (request.isNavigationRequest() && request.frame() === page.mainFrame())
        this.pending.clear()
      if (request.resourceType() !== 'media') // a video may load as long as it plays
        this.pending.add(request)
      this.lastChange = Date.now()
    })
    const end = (request: Request) => {
      this.pending.delete(request)
      this.lastChange = Date.now()
    }
    page.on('requestfinished', end)
    page.on('requestfailed', end)
    page.on('pageerror', error => this.problems.push(error.stack ?? String(error)))
    page.on('console', (message) => {
      // Of the failed requests, only those with status 501 count: see below.
      if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
        this.problems.push(message.text())
    })
    page.on('response', (response) => {
      if (response.status() === 501)
        this.problems.push(`No answer: ${response.request().method()} ${new URL(response.url()).pathname}`)
    })
  }

  /** The page on top of the stack, once its transition has ended. */
  get top(): Locator {
    return this.page.locator(topPage)
  }

  allow(...problems: RegExp[]): void {
    this.allowed.push(...problems)
  }

  unexpectedProblems(): string[] {
    return this.problems.filter(problem => !this.allowed.some(pattern => pattern.test(problem)))
  }

  /** Starts the app on this page, without poster and start-up page. */
  async open(address: string): Promise<void> {
    // At some hours the home page announces new prices in a dialog, which would cover what a journey taps there.
    await (this.noPriceDialog ??= this.injectFault({ path: '/lump_price/get_quote_prompt_message', refuse: '今日没有新的报价', times: 1000 }))
    await closeApp(this.page)
    await this.page.goto(`/#/${address}`)
    await this.page.waitForFunction(top => document.querySelector(top)?.checkVisibility(), topPage)
  }

  /** Opens a page above the others, as a tapped push message does. */
  async openAbove(path: string): Promise<void> {
    await this.page.evaluate(path => window.kalvoraPhone!.push({ type: 'click', payload: { path } }), path)
  }

  /** Waits until this page is on top. */
  async arrive(route: string | RegExp): Promise<void> {
    // Checks on every frame. `expect` alone checks less and less often.
    const isThere = ({ topPage, route }: { topPage: string; route: string | RegExp }) => {
      const shown = document.querySelector(topPage)?.getAttribute('data-route') ?? ''
      return typeof route === 'string' ? shown === route : route.test(shown)
    }
    await this.page.waitForFunction(isThere, { topPage, route }, { timeout: 10_000 })
      .catch(() => expect(this.top).toHaveAttribute('data-route', route)) // its error names the page that is there instead
  }

  /**
   * Waits until no request is pending, no new one follows and the browser is idle. It counts idle moments, not milliseconds, so
   * that a busy machine gets the time it needs. It stops waiting after 250 checks. Can't be used while the phone's clock is
   * paused.
   */
  async settle(): Promise<void> {
    const idle = () => this.page.evaluate(() => new Promise<void>(resolve => requestIdleCallback(() => resolve(), { timeout: 500 }))).catch(() => {})
    for (let checks = 0, quiet = 0; checks < 250 && quiet < 15; checks++) {
      const before = this.lastChange
      await Promise.all([idle(), setTimeout(20)])
      quiet = this.pending.size > 0 || this.lastChange !== before ? 0 : quiet + 1
    }
  }

  /** Scrolls the page on top to its current end. Returns false if it was there already. */
  async scrollToEnd(): Promise<boolean> {
    return this.top.locator('.page-scroller').evaluate((page) => {
      const moved = [page, ...page.querySelectorAll('.paging-list.own')].filter((scroller) => {
        const before = scroller.scrollTop
        scroller.scrollTo(0, scroller.scrollHeight)
        return scroller.scrollTop !== before
      })
      return moved.length > 0
    })
  }

  /** The visible text of the page on top, without white space. */
  async read(): Promise<string> {
    // eslint-disable-next-line unicorn/prefer-dom-node-text-content -- hidden text doesn't count
    return (await this.top.innerText()).replace(/\s/g, '')
  }

  /** The phone's back key. */
  async pressBack(): Promise<void> {
    await this.page.evaluate(() => history.back())
  }

  /** Sends the app to the background, or brings it back. */
  async setVisibility(state: 'hidden' | 'visible'): Promise<void> {
    await this.page.evaluate((state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }

  /** Signs this user in. The app knows it from the next `open` on. */
  async signIn(phone = '13800000003'): Promise<void> {
    const user = await this.control('sign-in', { phone })
    await this.store({ userInfo: user, token: user.token })
  }

  /** Sets the clocks of the phone and the back end, which then go on. */
  async setTime(time: string): Promise<void> {
    await this.control('clock', { now: time })
    await this.page.clock.install({ time: `${time.replace(' ', 'T')}+08:00` })
  }

  /** Puts values into the phone's storage and leaves the app closed. */
  async store(values: Record<string, unknown>): Promise<void> {
    await closeApp(this.page)
    await this.page.evaluate((values) => {
      for (const [key, value] of Object.entries(values))
        localStorage.setItem(key, JSON.stringify(value))
    }, values)
  }

  injectFault(fault: Fault): Promise<{ id: number }> {
    return this.control('next', fault)
  }

  /**
   * Holds the next request to this path, or the next `times`, until the journey releases it, so that no timing decides what
   * happens meanwhile.
   */
  async hold(fault: Fault) {
    const { id } = await this.injectFault({ ...fault, hold: true })
    return {
      /** Waits until the back end has received the request, or all `times` of them. Later requests aren't held. */
      asked: () => expect.poll(async () => (await this.records('faults')).find(one => one.id === id).times).toBe(0),
      release: () => this.control('next', { forget: id }),
    }
  }

  act(group: string, id: number | string, action: string, text?: string): Promise<unknown> {
    return this.control('do', { group, id, action, text })
  }

  async records(name: string): Promise<any[]> {
    return (await this.request.get(`/control/records/${name}`)).json()
  }

  async control(name: string, data: object): Promise<any> {
    const answer = await this.request.post(`/control/${name}`, { data })
    expect(answer.ok(), `/control/${name} answers ${answer.status()}`).toBe(true)
    return answer.json().catch(() => undefined)
  }
}

const hasRealClock = (page: Page) => page.evaluate(() => Function.prototype.toString.call(Date).includes('native code'))

/** Deletes everything on the phone except the app's cached files. Returns false if that isn't possible. */
async function wipe(page: Page, isTimed: boolean): Promise<boolean> {
  const context = page.context()
  if (context.pages().length > 1 || !isTimed && !await hasRealClock(page))
    return false
  const events = ['request', 'requestfinished', 'requestfailed', 'response', 'pageerror', 'console']
  await Promise.all([
    page.unrouteAll({ behavior: 'ignoreErrors' }),
    ...events.map(event => page.removeAllListeners(event)),
    context.clearPermissions(),
    context.clearCookies(),
  ])
  await closeApp(page)
  const { origin } = new URL(page.url())
  const session = await context.newCDPSession(page)
  await Promise.all([
    session.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb,cache_storage,file_systems,service_workers' }),
    session.send('Page.resetNavigationHistory'),
    page.evaluate(() => {
      localStorage.clear()
      sessionStorage.clear()
    }),
  ])
  await session.detach()
  return true
}

interface Options {
  /**
   * After a successful journey, its phone is wiped for the next one. Journeys that do something that a wipe doesn't undo, such as
   * adding a script or slowing down the network, or that need an empty cache, take a "new" phone. On a "timed" phone a journey
   * controls the time, with `app.page.clock.runFor(…)`. A single journey can just install a clock.
   */
  phone: 'wiped' | 'timed' | 'new'
}

/** The phones of a worker, by their settings. Reusing them saves loading and compiling the app's files for each journey. */
type Phones = Map<string, Page>

export const test = base.extend<{ app: App } & Options, { phones: Phones }>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads the names of the fixtures in it
  baseURL: async ({}, use) => use(process.env.APP_ADDRESS),
  phone: ['wiped', { option: true }],
  // eslint-disable-next-line no-empty-pattern
  phones: [async ({}, use) => use(new Map()), { scope: 'worker' }],
  context: async ({ browser, phones, viewport, contextOptions, phone }, use, journey) => {
    const settings = JSON.stringify({ ...contextOptions, phone })
    const page = phones.get(settings) ?? await (await browser.newContext()).newPage()
    phones.delete(settings)
    if (page.viewportSize()?.height !== viewport!.height)
      await page.setViewportSize(viewport!)
    if (phone === 'timed')
      await page.clock.install()
    await use(page.context())

    const isLikeNew = phone !== 'new' && journey.status === journey.expectedStatus
      && await wipe(page, phone === 'timed').catch(() => false)
    if (isLikeNew)
      phones.set(settings, page)
    else
      await page.context().close()
  },
  page: async ({ context }, use) => use(context.pages()[0]!),
  app: async ({ page, context, baseURL }, use, journey) => {
    await context.addCookies([{ name: 'sample-world', value: randomUUID(), url: baseURL! }])
    const app = new App(page, context.request)
    if (process.env.JOURNEYS_AT)
      await app.setTime(process.env.JOURNEYS_AT)
    await use(app)
    expect(app.unexpectedProblems()).toEqual([])
    // Not after a failure: without its data the app signs out, and the screenshot could show the login page.
    if (journey.status === journey.expectedStatus)
      await app.control('reset', {})
  },
})

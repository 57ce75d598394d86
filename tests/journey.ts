import { randomUUID } from 'node:crypto'
import process from 'node:process'
import { setTimeout } from 'node:timers/promises'
import { test as base, expect } from '@playwright/test'
import type { APIRequestContext, Locator, Page, Request } from '@playwright/test'

export { expect }

/** What the next answers to a path suffer: see sample-portal/control.ts. */
interface Fault { path: string; hold?: boolean; refuse?: string; status?: number; lose?: boolean; times?: number }

const topPage = '.pages:not(.moving) [data-route]:not([inert], .page-leave-active)'

/** A closed sheet's entry in the browser's history goes half a second later: that step would lead away from what opens next. */
async function closeApp(page: Page) {
  if (page.url().endsWith('/closed.html'))
    return
  await page.evaluate(() => void (history.go = () => {})).catch(() => {}) // it may be moving already
  await page.goto('/closed.html').catch(() => page.goto('/closed.html'))
}

/**
 * A road that a user walks through the running app, with sample data of its own:
 *
 *   test('a goods buyer …', async ({ app }) => {
 *     await app.signIn()                                          // 周启明; other people stand in sample-portal/areas/accounts/users.ts
 *     await app.open('subPackages/mine-package/order/order?id=1001')
 *     await app.top.getByText('确认收货').click()                  // `top` is the page that the user sees
 *     await app.arrive('pages/mine/mine')                         // where that leads
 *     await app.act('卖货订单', 1001, '确认订单')                   // what the other side does
 *     expect(await app.records('orders')).toContainEqual(…)
 *   })
 *
 * An error in the browser, or a path that the sample back end doesn't know, fails the journey; `app.allow(/…/)` names
 * those that belong to it.
 */
export class App {
  /** What went wrong in the browser. */
  readonly problems: string[] = []
  private readonly allowed = [
    /^push client id initialization failed .*登录状态已失效/, // a session may end while the phone still registers for messages
    /^Executing inline event handler violates/, // none runs: Chromium also names those in a text that is just being cleaned of them
  ]

  /** What the open document has asked for and not got yet, and when that last changed. */
  private readonly underWay = new Set<Request>()
  private lastChange = 0
  private withoutNews?: Promise<unknown>

  constructor(readonly page: Page, private readonly request: APIRequestContext) {
    page.on('request', (request) => {
      if (request.isNavigationRequest() && request.frame() === page.mainFrame())
        this.underWay.clear()
      if (request.resourceType() !== 'media') // a film may load as long as it plays
        this.underWay.add(request)
      this.lastChange = Date.now()
    })
    const end = (request: Request) => {
      this.underWay.delete(request)
      this.lastChange = Date.now()
    }
    page.on('requestfinished', end)
    page.on('requestfailed', end)
    page.on('pageerror', error => this.problems.push(error.stack ?? String(error)))
    page.on('console', (message) => {
      // What failed on the network is told by its response.
      if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
        this.problems.push(message.text())
    })
    page.on('response', (response) => {
      if (response.status() === 501)
        this.problems.push(`No answer: ${response.request().method()} ${new URL(response.url()).pathname}`)
    })
  }

  /** The page on top of the stack, once the way to it has ended. */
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
    // At some hours the home page tells of new prices, which would lie over what a journey taps there.
    await (this.withoutNews ??= this.injectFault({ path: '/lump_price/get_quote_prompt_message', refuse: '今日没有新的报价', times: 1000 }))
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
    // Looks at every picture: `expect` alone looks less and less often, and reads out the whole page each time.
    const isThere = ({ topPage, route }: { topPage: string; route: string | RegExp }) => {
      const shown = document.querySelector(topPage)?.getAttribute('data-route') ?? ''
      return typeof route === 'string' ? shown === route : route.test(shown)
    }
    await this.page.waitForFunction(isThere, { topPage, route }, { timeout: 10_000 })
      .catch(() => expect(this.top).toHaveAttribute('data-route', route)) // says what stands there instead
  }

  /**
   * Waits until all that was asked for has come, nothing more is asked for, and the phone has nothing to do: moments are counted,
   * not milliseconds, so that a busy machine has its time. Not while the phone's time stands still.
   */
  async settle(): Promise<void> {
    const rest = () => this.page.evaluate(() => new Promise<void>(resolve => requestIdleCallback(() => resolve(), { timeout: 500 }))).catch(() => {})
    for (let looks = 0, quiet = 0; looks < 250 && quiet < 15; looks++) {
      const before = this.lastChange
      await Promise.all([rest(), setTimeout(20)])
      quiet = this.underWay.size > 0 || this.lastChange !== before ? 0 : quiet + 1
    }
  }

  /** Scrolls the page on top to its end, as far as it reaches now. False if all of it was in sight. */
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

  /** What stands on the page on top, white space left out. */
  async read(): Promise<string> {
    // eslint-disable-next-line unicorn/prefer-dom-node-text-content -- what is hidden counts for nothing
    return (await this.top.innerText()).replace(/\s/g, '')
  }

  /** The phone's back key. */
  async pressBack(): Promise<void> {
    await this.page.evaluate(() => history.back())
  }

  /** Another app comes to the front, or this one again. */
  async setVisibility(state: 'hidden' | 'visible'): Promise<void> {
    await this.page.evaluate((state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }

  /** From the next `open` on, the app is this person's. */
  async signIn(phone = '13800000003'): Promise<void> {
    const user = await this.control('sign-in', { phone })
    await this.store({ userInfo: user, token: user.token })
  }

  /** The phone and the back end have the same time, which goes on. */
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

  /** The next call to this path waits until the journey lets it go: no clock decides what is seen and done meanwhile. */
  async hold(fault: Fault) {
    const { id } = await this.injectFault({ ...fault, hold: true })
    return {
      /** The back end has it: what is asked for from now on comes after it. */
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

/** Leaves nothing but the app's files on the phone. False if that can't be done. */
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
   * A worker walks its journeys with one phone, and wipes it after each. Files with journeys that do to a phone what a wipe
   * doesn't undo, such as a script of their own or a slow line, take a "new" one each time; "timed" ones let time pass at
   * will, with `app.page.clock.runFor(…)`. A single journey may just install a clock.
   */
  phone: 'wiped' | 'timed' | 'new'
}

/** The phones that a worker walks its journeys with, by their settings: the app's files needn't be loaded and compiled for each journey. */
type Phones = Map<string, Page>

export const test = base.extend<{ app: App } & Options, { phones: Phones }>({
  // eslint-disable-next-line no-empty-pattern -- the runner reads the names in it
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
    // Without its world the app signs out, and what is written down of a failure would be the login page.
    if (journey.status === journey.expectedStatus)
      await app.control('reset', {})
  },
})

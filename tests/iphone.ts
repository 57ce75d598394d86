import { Buffer } from 'node:buffer'
import type { ChildProcess } from 'node:child_process'
import { spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { createServer } from 'node:net'
import process from 'node:process'
import { setTimeout } from 'node:timers/promises'
import { test as base, expect } from '@playwright/test'
import { findWebKit } from '../scripts/browser.mjs'

export { expect }

const topPage = '.pages:not(.moving) [data-route]:not([inert], .page-leave-active)'

/** The key under which WebDriver returns elements. */
const elementKey = 'element-6066-11e4-a52e-4f735466cecf'

/**
 * The app in WebKit, the engine of every iPhone. Playwright can't control the WebKit that Debian installs, so this class uses
 * WebDriver. It can do less, but that is enough: the other journeys test the app's rules, these only that the app works on an
 * iPhone.
 */
export class IPhone {
  private readonly world = randomUUID()

  constructor(private readonly session: string, private readonly address: string) {}

  private async call(path: string, body?: object, method = 'POST'): Promise<any> {
    return callDriver(this.session + path, body, method)
  }

  run(script: string, ...args: unknown[]): Promise<any> {
    return this.call('/execute/sync', { script: `const top = document.querySelector(${JSON.stringify(topPage)})\n${script}`, args })
  }

  /** Repeats the script until it returns something. Errors are ignored, since no script can run while a page loads. */
  async until(script: string, ...args: unknown[]): Promise<any> {
    const end = Date.now() + 30_000
    while (true) {
      const found = await this.run(script, ...args).catch(() => undefined)
      if (found)
        return found
      if (Date.now() > end)
        throw new Error(`Timed out waiting for ${args.join(', ') || script}. The page on top is ${await this.run('return top?.dataset.route').catch(String)}:\n${await this.run('return document.body.innerText').catch(String)}`)
      await setTimeout(50)
    }
  }

  /** Opens a web page outside the app. Its URL differs each time, so that the previous one isn't mistaken for it. */
  async leave(): Promise<void> {
    const { href } = new URL(`/closed.html?${randomUUID()}`, this.address)
    await this.call('/url', { url: href })
    await this.until('return location.href === arguments[0] && document.readyState === "complete"', href)
  }

  /** Starts the app on this page, signed in as 周启明. */
  async open(address: string): Promise<void> {
    await this.leave()
    const user = await this.control('sign-in', { phone: '13800000003' })
    // At some hours, a dialog with new prices would cover the home page.
    await this.control('next', { path: '/lump_price/get_quote_prompt_message', refuse: '今日没有新的报价', times: 1000 })
    await this.run(`
      const [world, user] = arguments
      document.cookie = 'sample-world=' + world
      localStorage.clear()
      localStorage.setItem('userInfo', JSON.stringify(user))
      localStorage.setItem('token', JSON.stringify(user.token))`, this.world, user)
    await this.call('/url', { url: new URL(`/#/${address}`, this.address).href })
    await this.arrive(address.split('?')[0]!)
  }

  arrive(route: string): Promise<void> {
    return this.until('return top?.dataset.route === arguments[0] && top.querySelector(".page-scroller > *")', route)
  }

  /** The topmost visible element with this name or selector, once it has stopped moving. A file field may be hidden. */
  private async find(name: string): Promise<string> {
    const found = await this.until(`
      const [name] = arguments
      const all = [...document.querySelectorAll('[type=file]'), ...top?.querySelectorAll('*') ?? [], ...document.querySelectorAll('.layers *')].reverse()
      const one = all.find(one => (/^[.#[]/.test(name) ? one.matches(name) : (one.ariaLabel ?? one.textContent.trim()) === name) && (one.getClientRects().length || one.type === 'file'))
      const place = one && JSON.stringify(one.getBoundingClientRect())
      const isAnimated = document.getAnimations().some(({ playState, effect }) => playState === 'running' && effect.target?.contains(one))
      const isStill = one && one.lastPlace === place && !isAnimated
      if (one)
        one.lastPlace = place
      return isStill && one`, name)
    return found[elementKey]
  }

  /** Taps the element as soon as it has stopped moving and nothing covers it. */
  async tap(name: string): Promise<void> {
    for (const end = Date.now() + 30_000; ; await setTimeout(50)) {
      const problem = await this.call(`/element/${await this.find(name)}/click`, {}).catch(String)
      if (problem === null)
        return
      if (Date.now() > end)
        throw new Error(`"${name}" can't be tapped: ${problem}`)
    }
  }

  /** Types into a field. A file field takes the path of the file. */
  async type(name: string, text: string): Promise<void> {
    await this.call(`/element/${await this.find(name)}/value`, { text })
  }

  /** The browser's back button, not the app's. */
  async pressBack(): Promise<void> {
    await this.call('/back', {})
  }

  async picture(): Promise<Buffer> {
    return Buffer.from(await this.call('/screenshot', undefined, 'GET'), 'base64')
  }

  async control(name: string, data?: object): Promise<any> {
    const answer = await fetch(new URL(`/control/${name}`, this.address), {
      method: data ? 'POST' : 'GET',
      headers: { 'content-type': 'application/json', 'cookie': `sample-world=${this.world}` },
      body: JSON.stringify(data),
    })
    return answer.json().catch(() => undefined)
  }
}

async function callDriver(url: string, body?: object, method = 'POST'): Promise<any> {
  const answer = await fetch(url, { method, body: body && JSON.stringify(body), signal: AbortSignal.timeout(60_000) })
  const { value } = await answer.json() as { value: any }
  if (!answer.ok)
    throw new Error(`${value.error}: ${value.message}`)
  return value
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as { port: number }
  server.close()
  return port
}

/** Starts a virtual screen. */
async function startScreen(): Promise<{ screen: ChildProcess; name: string }> {
  const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '800x1000x24', '-nolisten', 'tcp'], { stdio: ['ignore', 'pipe', 'ignore'] })
  const [number] = await once(screen.stdout!, 'data')
  return { screen, name: `:${String(number).trim()}` }
}

/** The journeys of a worker share one phone. */
export const test = base.extend<object, { iphone: IPhone }>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads the names of the fixtures in it
  iphone: [async ({}, use) => {
    const { screen, name } = await startScreen()
    const port = await freePort()
    const driver = spawn(findWebKit()!, [`--port=${port}`], {
      env: {
        ...process.env,
        DISPLAY: name,
        WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1', // it may run as root, and opens only sample data
        WEBKIT_SKIA_ENABLE_CPU_RENDERING: '1', // rendering by GPU sometimes crashes without a graphics card
      },
      stdio: 'ignore',
    })
    const sessions = `http://127.0.0.1:${port}/session`
    const capabilities = { alwaysMatch: { 'pageLoadStrategy': 'none', 'webkitgtk:browserOptions': { args: ['--automation'] } } }
    let session: string | undefined
    for (let tries = 0; !session; tries++) {
      session = await callDriver(sessions, { capabilities }).then(({ sessionId }) => sessionId, async (error) => {
        if (tries > 50)
          throw error
        await setTimeout(200) // it isn't up yet
      })
    }
    await callDriver(`${sessions}/${session}/window/rect`, { width: 390, height: 844 })
    await use(new IPhone(`${sessions}/${session}`, process.env.APP_ADDRESS!))
    await callDriver(`${sessions}/${session}`, undefined, 'DELETE').catch(() => {})
    driver.kill()
    screen.kill()
  }, { scope: 'worker', timeout: 60_000 }],
})

test.skip(!findWebKit(), 'WebKit isn\'t installed')

test.afterEach(async ({ iphone }, journey) => {
  if (journey.status !== journey.expectedStatus)
    await journey.attach('screen', { body: await iphone.picture(), contentType: 'image/png' })
})

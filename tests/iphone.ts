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

/** Under what WebDriver hands over elements. */
const elementKey = 'element-6066-11e4-a52e-4f735466cecf'

/**
 * The app in WebKit, the engine of every iPhone. The journeys' own runner has none that Debian could install, so this speaks
 * WebDriver; what it can't do isn't needed: the other journeys prove the app's rules, these that an iPhone can follow them.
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

  /** Runs the script until it gives something. While a page loads there may be nothing to run it in. */
  async until(script: string, ...args: unknown[]): Promise<any> {
    const end = Date.now() + 30_000
    while (true) {
      const found = await this.run(script, ...args).catch(() => undefined)
      if (found)
        return found
      if (Date.now() > end)
        throw new Error(`Waited in vain for ${args.join(', ') || script}. On the screen stands ${await this.run('return top?.dataset.route').catch(String)}:\n${await this.run('return document.body.innerText').catch(String)}`)
      await setTimeout(50)
    }
  }

  /** Another web page, outside the app. Each time it has another address, or the old one would pass for it. */
  async leave(): Promise<void> {
    const { href } = new URL(`/closed.html?${randomUUID()}`, this.address)
    await this.call('/url', { url: href })
    await this.until('return location.href === arguments[0] && document.readyState === "complete"', href)
  }

  /** Starts the app on this page, signed in as 周启明. */
  async open(address: string): Promise<void> {
    await this.leave()
    const user = await this.control('sign-in', { phone: '13800000003' })
    await this.control('next', { path: '/lump_price/get_quote_prompt_message', refuse: '今日没有新的报价', times: 1000 }) // as in every journey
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

  /** What can be seen under this name or selector, the uppermost first, once it rests. */
  private async find(name: string): Promise<string> {
    const found = await this.until(`
      const [name] = arguments
      const all = [...document.querySelectorAll('[type=file]'), ...top?.querySelectorAll('*') ?? [], ...document.querySelectorAll('.layers *')].reverse()
      const one = all.find(one => (/^[.#[]/.test(name) ? one.matches(name) : (one.ariaLabel ?? one.textContent.trim()) === name) && (one.getClientRects().length || one.type === 'file'))
      const place = one && JSON.stringify(one.getBoundingClientRect())
      const moves = document.getAnimations().some(({ playState, effect }) => playState === 'running' && effect.target?.contains(one))
      const rests = one && one.lastPlace === place && !moves
      if (one)
        one.lastPlace = place
      return rests && one`, name)
    return found[elementKey]
  }

  /** Once nothing moves or lies over it any more. */
  async tap(name: string): Promise<void> {
    for (const end = Date.now() + 30_000; ; await setTimeout(50)) {
      const hindrance = await this.call(`/element/${await this.find(name)}/click`, {}).catch(String)
      if (hindrance === null)
        return
      if (Date.now() > end)
        throw new Error(`"${name}" can't be tapped: ${hindrance}`)
    }
  }

  /** Chooses files too, by their paths. */
  async type(name: string, text: string): Promise<void> {
    await this.call(`/element/${await this.find(name)}/value`, { text })
  }

  /** The browser's own way back, not the app's. */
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

/** A screen that nobody sees, and its name. */
async function startScreen(): Promise<{ screen: ChildProcess; name: string }> {
  const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '800x1000x24', '-nolisten', 'tcp'], { stdio: ['ignore', 'pipe', 'ignore'] })
  const [number] = await once(screen.stdout!, 'data')
  return { screen, name: `:${String(number).trim()}` }
}

/** One for all journeys of a file. */
export const test = base.extend<object, { iphone: IPhone }>({
  // eslint-disable-next-line no-empty-pattern -- the runner reads the names in it
  iphone: [async ({}, use) => {
    const { screen, name } = await startScreen()
    const port = await freePort()
    const driver = spawn(findWebKit()!, [`--port=${port}`], {
      env: {
        ...process.env,
        DISPLAY: name,
        WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1', // it may run as root, and sees sample data alone
        WEBKIT_SKIA_ENABLE_CPU_RENDERING: '1', // without a graphics card its painting for one crashes now and then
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

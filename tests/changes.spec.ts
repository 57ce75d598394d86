import { readdirSync } from 'node:fs'
import type { Locator } from '@playwright/test'
import type { App } from './journey'
import { expect, test } from './journey'
import { setPassword, typePassword } from './pay-password'

/**
 * Something that a user does once, and that must be done once whatever happens on the way. Each area lists its own in a
 * file of `tests/changes`.
 */
export interface Change {
  name: string
  /** Who does it, when it isn't the buyer 13800000003. */
  phone?: string
  /** Opens the page and fills in the form. */
  open: (app: App) => Promise<unknown>
  /** The buttons to the end, a question's answer included. */
  taps: string[]
  /** Then the payment password is typed; its last digit sends. */
  password?: true
  /** Where it is sent. */
  path: string
  /** Read in the back end's records: one more once it was done. */
  count: (app: App) => Promise<number>
  /** What the user then reads, or what is on the screen. */
  done: string | RegExp | ((app: App) => Locator)
  /** What they read while nobody knows whether it was done. */
  unclear?: string
  /** Where the page shows outcomes itself, good and bad. */
  outcome?: (app: App) => Locator
  /** Leads back to where the taps begin, when a failure doesn't. */
  retry?: (app: App) => Promise<unknown>
  /** How long the app waits for an answer, when it isn't a minute. */
  patience?: number
}

test.use({ phone: 'timed' })

const changes: Change[] = []
for (const file of readdirSync('tests/changes'))
  changes.push(...(await import(`./changes/${file}`)).default)

async function begin(app: App, { phone, open, count, password }: Change): Promise<() => Promise<number>> {
  await app.signIn(phone)
  if (password)
    await setPassword(app)
  await open(app)
  await app.settle()
  const before = await count(app)
  return async () => await count(app) - before
}

/** As far as the last button: after a failure the question may still be open. */
async function tap(app: App, { taps, password }: Change, times: { clickCount?: number; delay?: number } = {}) {
  const button = (name: string) => app.page.getByRole('button', { name, exact: true })
  if (!await app.page.getByRole('dialog').count()) {
    for (const name of taps.slice(0, -1))
      await button(name).first().click()
  }
  await button(taps.at(-1)!).last().click(times)
  if (password)
    await typePassword(app)
}

/** As a finger does it: on a good line the answer is there before the second tap. */
const doubleTap = { clickCount: 2, delay: 60 }

const outcomeOf = (app: App, { outcome }: Change) => outcome?.(app) ?? app.page.getByRole('alert').last()

const expectDone = (app: App, change: Change) => typeof change.done === 'function'
  ? expect(change.done(app)).toBeVisible()
  : expect(outcomeOf(app, change)).toHaveText(change.done)

for (const change of changes) {
  const { name, path, retry, unclear = '没有收到结果，再次提交时会先核实', patience = 60_000 } = change

  test(`${name}: what was not done is told, and done once by the next try`, async ({ app }) => {
    const timesDone = await begin(app, change)
    for (const [trouble, text] of [
      [() => app.injectFault({ path, refuse: '系统维护中' }), '系统维护中'],
      [() => app.page.route(`**${path}*`, route => route.fulfill({ json: { ok: false } }), { times: 1 }), /\S/],
      [() => app.injectFault({ path, status: 503 }), unclear],
      [() => app.page.route(`**${path}*`, route => route.fulfill({ body: '<html>请登录车站Wi-Fi</html>' }), { times: 1 }), unclear],
    ] as const) {
      await trouble()
      await tap(app, change)
      await expect(outcomeOf(app, change)).toHaveText(text)
      expect(await timesDone()).toBe(0)
      await retry?.(app)
      await app.settle()
      await app.page.clock.fastForward(60_000) // nothing is on its way any more
    }
    await tap(app, change, doubleTap)
    await expectDone(app, change)
    expect(await timesDone()).toBe(1)
  })

  test(`${name}: whoever has gone on meanwhile is led nowhere by it`, async ({ app }) => {
    await begin(app, change)
    const answer = await app.hold({ path })
    await tap(app, change)
    await answer.asked()
    await app.openAbove('pages/setting/setting')
    await app.arrive('pages/setting/setting')
    await answer.release()
    await app.settle()
    await app.page.clock.runFor(5000) // by then every form has closed
    await app.settle()
    await app.arrive('pages/setting/setting')
    const dialog = app.page.getByRole('dialog').and(app.page.locator(':not([inert] *)')) // a page below may be one itself
    await expect(dialog.or(app.page.locator('.block'))).toHaveCount(0)
  })

  test(`${name}: done although the answer got lost`, async ({ app }) => {
    const timesDone = await begin(app, change)
    await app.injectFault({ path, lose: true })
    await tap(app, change)
    await expectDone(app, change)
    expect(await timesDone()).toBe(1)
  })

  test(`${name}: done although nothing was heard for a minute`, async ({ app }) => {
    const timesDone = await begin(app, change)
    const heard = new Promise<void>(resolve => app.page.route(`**${path}*`, async (route) => {
      await route.fetch()
      resolve()
    }, { times: 1 }))
    await tap(app, change, { clickCount: 2 })
    await heard
    await app.page.clock.runFor(patience)
    await expectDone(app, change)
    expect(await timesDone()).toBe(1)
  })
}

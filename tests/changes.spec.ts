import { readdirSync } from 'node:fs'
import type { Locator } from '@playwright/test'
import type { App } from './journey'
import { expect, test } from './journey'
import { setPassword, typePassword } from './pay-password'

/**
 * An action that must not take effect twice, whatever happens to its request. The actions are listed in the files of
 * `tests/changes`.
 */
export interface Change {
  name: string
  /** The phone number of the user, when it isn't the buyer 13800000003. */
  phone?: string
  /** Opens the page, and fills in its form if there is one. */
  open: (app: App) => Promise<unknown>
  /** The buttons to tap until the request is sent, including those of dialogs. */
  taps: string[]
  /** Set when the payment password follows; its last digit sends the request. */
  password?: true
  /** The path of the request. */
  path: string
  /** Counts in the back end's records: the number grows by one when the change has taken effect. */
  count: (app: App) => Promise<number>
  /** The success message, or an element that appears after a success. */
  done: string | RegExp | ((app: App) => Locator)
  /** The message while it is unknown whether the change has taken effect. */
  unclear?: string
  /** The element with the messages, when it isn't the latest alert. */
  outcome?: (app: App) => Locator
  /** Returns to the first of the taps after a failure, when the page doesn't do so itself. */
  retry?: (app: App) => Promise<unknown>
  /** Milliseconds that the app waits for a response, when it isn't a minute. */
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

/** Taps all buttons, or only the last one when its dialog is still open after a failure. */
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

/** As slow as a finger: on a fast network the response arrives before the second tap. */
const doubleTap = { clickCount: 2, delay: 60 }

const outcomeOf = (app: App, { outcome }: Change) => outcome?.(app) ?? app.page.getByRole('alert').last()

const expectDone = (app: App, change: Change) => typeof change.done === 'function'
  ? expect(change.done(app)).toBeVisible()
  : expect(outcomeOf(app, change)).toHaveText(change.done)

for (const change of changes) {
  const { name, path, retry, unclear = '没有收到结果，再次提交时会先核实', patience = 60_000 } = change

  test(`${name}: a failure is reported, and the next attempt succeeds once`, async ({ app }) => {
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
      await app.page.clock.fastForward(60_000) // no request is pending that this could abort
    }
    await tap(app, change, doubleTap)
    await expectDone(app, change)
    expect(await timesDone()).toBe(1)
  })

  test(`${name}: a late response doesn't affect the page that the user has opened since`, async ({ app }) => {
    await begin(app, change)
    const answer = await app.hold({ path })
    await tap(app, change)
    await answer.asked()
    await app.openAbove('pages/setting/setting')
    await app.arrive('pages/setting/setting')
    await answer.release()
    await app.settle()
    await app.page.clock.runFor(5000) // by then, forms that close by themselves have closed
    await app.settle()
    await app.arrive('pages/setting/setting')
    const dialog = app.page.getByRole('dialog').and(app.page.locator(':not([inert] *)')) // a covered page may also have the role of a dialog
    await expect(dialog.or(app.page.locator('.block'))).toHaveCount(0)
  })

  test(`${name}: succeeds although the response got lost`, async ({ app }) => {
    const timesDone = await begin(app, change)
    await app.injectFault({ path, lose: true })
    await tap(app, change)
    await expectDone(app, change)
    expect(await timesDone()).toBe(1)
  })

  test(`${name}: succeeds although no response came for a minute`, async ({ app }) => {
    const timesDone = await begin(app, change)
    const received = new Promise<void>(resolve => app.page.route(`**${path}*`, async (route) => {
      await route.fetch()
      resolve()
    }, { times: 1 }))
    await tap(app, change, { clickCount: 2 })
    await received
    await app.page.clock.runFor(patience)
    await expectDone(app, change)
    expect(await timesDone()).toBe(1)
  })
}

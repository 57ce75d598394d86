/* eslint-disable unicorn/prefer-dom-node-text-content -- what is hidden counts for nothing */
import { existsSync } from 'node:fs'
import { fileOf } from '../src/app/page-table'
import { sampleAddresses } from '../src/app/parts/sample-queries'
import { findAccessibilityProblems } from './accessibility'
import { expect, test } from './journey'
import { lists } from './lists'

/** The first choice of each row that isn't made yet. */
const open = ':is([role=tab][aria-selected=false], button[aria-pressed=false]):not(.shown *)'

for (const [route, list] of Object.entries(lists)) {
  if (!list)
    continue
  const { word, same, tap, at } = list
  test(`${route}: each choice and search changes the rows, and a card opens its own record`, async ({ app }) => {
    const file = `src/${fileOf(route)}.queries.ts`
    const samples = existsSync(file) ? await import(`../${file}`) : undefined
    /** Which rows were asked for, in whatever order. */
    const asked: string[] = []
    app.page.on('request', (request) => {
      if (request.postData()?.includes('"size":'))
        asked.push(JSON.stringify({ ...request.postDataJSON(), url: request.url(), page: 0, size: 0, sort: 0 }))
    })
    if (at)
      await app.setTime(at)
    await app.signIn(samples?.phone)
    await app.open(sampleAddresses(route, samples)[0]!)
    await app.settle()
    const cards = app.top.locator('.shown :is(article, button:not(article *))')

    if (same) {
      const able = tap ? cards.filter({ has: app.page.getByText(tap, { exact: true }) }) : cards
      const texts = await able.allInnerTexts()
      const place = texts.findIndex((text, i) => (i || texts.length === 1) && same.every(part => part.test(text))) // not every coal's name says all
      const card = able.nth(place)
      const text = texts[place]!
      await (tap ? card.getByText(tap, { exact: true }).first().click() : card.click({ position: { x: 60, y: 20 } }))
      await expect(app.top).not.toHaveAttribute('data-route', route)
      // Articles are web pages inside the app's.
      const read = () => Promise.all([app.top, ...app.page.frames().slice(1).map(frame => frame.locator('body'))].map(one => one.innerText()))
      for (const part of same)
        await expect.poll(async () => (await read()).join('\n')).toContain(part.exec(text)![0])
      await app.pressBack()
      await app.arrive(route)
      await app.settle()
    }

    if (word) {
      const search = async (words: string) => {
        await app.top.getByRole('searchbox').fill(words)
        await app.top.getByRole('searchbox').press('Enter')
      }
      await search('查无此煤')
      await expect(cards).toHaveCount(0)
      await search(word)
      await expect(cards.first()).toContainText(word)
      await search('')
      const clear = app.top.getByRole('button', { name: '清空' })
      if (await clear.isVisible()) // an empty field has searched for its hint
        await clear.click()
      await app.settle()
    }

    const choices = app.top.locator(`${open}:not(${open} ~ *)`).filter({ visible: true, hasText: /\S/ })
    for (let place = await choices.count() - 1; place >= 0; place--) {
      const before = await app.top.innerText()
      const questions = [...asked]
      const choice = choices.nth(place)
      const name = await choice.innerText()
      const isTab = await choice.getAttribute('role') === 'tab'
      const made = choice.locator('xpath=../*[@aria-selected="true" or @aria-pressed="true"]')
      const former = await made.count() ? await made.first().elementHandle() : undefined
      await choice.click()
      await app.settle()
      expect(await app.top.innerText(), name).not.toBe(before)
      expect.soft(await app.top.evaluate(findAccessibilityProblems), name).toEqual([])
      if (isTab && asked.length > questions.length)
        expect(asked.some(question => !questions.includes(question)), `${name} asks for other rows`).toBe(true)
      // The other rows of choices may only stand under the former one.
      if (former) {
        await former.click()
        await app.settle()
      }
    }
  })
}

/* eslint-disable unicorn/prefer-dom-node-text-content -- hidden text doesn't count */
import { existsSync } from 'node:fs'
import { fileOf } from '../src/app/page-table'
import { sampleAddresses } from '../src/app/parts/sample-queries'
import { findAccessibilityProblems } from './accessibility'
import { expect, test } from './journey'
import { lists } from './lists'

/** Tabs and filters above the list that aren't selected. */
const unselected = ':is([role=tab][aria-selected=false], button[aria-pressed=false]):not(.shown *)'

for (const [route, list] of Object.entries(lists)) {
  if (!list)
    continue
  const { word, alsoOnDetailPage, tap, at } = list
  test(`${route}: filters and searches change the rows, and a card opens its own record`, async ({ app }) => {
    const file = `src/${fileOf(route)}.queries.ts`
    const samples = existsSync(file) ? await import(`../${file}`) : undefined
    /** The requests for rows, without their page and their sorting. */
    const requests: string[] = []
    app.page.on('request', (request) => {
      if (request.postData()?.includes('"size":'))
        requests.push(JSON.stringify({ ...request.postDataJSON(), url: request.url(), page: 0, size: 0, sort: 0 }))
    })
    if (at)
      await app.setTime(at)
    await app.signIn(samples?.phone)
    await app.open(sampleAddresses(route, samples)[0]!)
    await app.settle()
    const cards = app.top.locator('.shown :is(article, button:not(article *))')

    if (alsoOnDetailPage) {
      const tappable = tap ? cards.filter({ has: app.page.getByText(tap, { exact: true }) }) : cards
      const texts = await tappable.allInnerTexts()
      const place = texts.findIndex((text, i) => (i || texts.length === 1) && alsoOnDetailPage.every(part => part.test(text))) // the names of some coals lack a part
      const card = tappable.nth(place)
      const text = texts[place]!
      await (tap ? card.getByText(tap, { exact: true }).first().click() : card.click({ position: { x: 60, y: 20 } }))
      await expect(app.top).not.toHaveAttribute('data-route', route)
      // News and videos are web pages in a frame.
      const read = () => Promise.all([app.top, ...app.page.frames().slice(1).map(frame => frame.locator('body'))].map(one => one.innerText()))
      for (const part of alsoOnDetailPage)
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
      if (await clear.isVisible()) // an empty field has searched for its placeholder
        await clear.click()
      await app.settle()
    }

    // The first unselected choice of each row.
    const choices = app.top.locator(`${unselected}:not(${unselected} ~ *)`).filter({ visible: true, hasText: /\S/ })
    for (let place = await choices.count() - 1; place >= 0; place--) {
      const before = await app.top.innerText()
      const earlier = [...requests]
      const choice = choices.nth(place)
      const name = await choice.innerText()
      const isTab = await choice.getAttribute('role') === 'tab'
      const selected = choice.locator('xpath=../*[@aria-selected="true" or @aria-pressed="true"]')
      const former = await selected.count() ? await selected.first().elementHandle() : undefined
      await choice.click()
      await app.settle()
      expect(await app.top.innerText(), name).not.toBe(before)
      expect.soft(await app.top.evaluate(findAccessibilityProblems), name).toEqual([])
      if (isTab && requests.length > earlier.length)
        expect(requests.some(one => !earlier.includes(one)), `${name} asks for other rows`).toBe(true)
      // The other rows of choices may exist only while the former choice is selected.
      if (former) {
        await former.click()
        await app.settle()
      }
    }
  })
}

import { existsSync } from 'node:fs'
import { fileOf, pageTable } from '../src/app/page-table'
import { sampleAddresses } from '../src/app/parts/sample-queries'
import type { SampleQueries } from '../src/app/parts/sample-queries'
import { findAccessibilityProblems } from './accessibility'
import type { App } from './journey'
import { expect, test } from './journey'
import { lists } from './lists'

/** Of these a page shows some rows on purpose: the first merchants, the lorries that have arrived. */
const excerpts = new Set(['/supplier/get_seller_company_manage_page', '/transport_order/get_transport_traffic_page'])

/** Scrolls on, and tells which lists of the page still lack rows: each has 33. */
async function lackingRows(app: App): Promise<string[]> {
  await app.scrollToEnd()
  const cards = ':is(article, li, button, img)'
  const shown = await app.top.locator(`.shown ${cards}:not(${cards} *)`).count()
  const readings = shown ? (await app.records('readings')).filter(({ id }) => !excerpts.has(id)) : []
  return [
    ...readings.filter(({ read }) => read < 33).map(({ id, read }) => `${id} was asked for ${read} rows`),
    // One may be pinned above the others.
    ...readings.length && shown < 32 ? [`${shown} rows stand there`] : [],
  ]
}

/**
 * Opens every page of the page table with sample data. An error, a path that the sample back end doesn't know,
 * a picture that isn't there, "undefined", "null" or "NaN" in a text, content wider than the screen, what takes room but can't
 * be seen, what takes the taps of others, what can't be read in the sun or met with a thumb, what stays under the bar at the
 * foot and a list that ends before its 33rd row fail it.
 * A page that needs a query brings samples in a `name.queries.ts` beside it: see src/app/parts/sample-queries.ts.
 */
for (const route of Object.keys(pageTable)) {
  const file = `src/${fileOf(route)}.queries.ts`
  const samples: SampleQueries | undefined = existsSync(file) ? await import(`../${file}`) : undefined

  for (const [place, address] of sampleAddresses(route, samples).entries()) {
    test(place ? `${route}, sample ${place + 1}` : route, async ({ app }) => {
      await app.signIn(samples?.phone)
      await app.control('fill', { rows: 33 })
      await app.open(address)
      await app.settle()
      const unreadable = await app.top.evaluate(findAccessibilityProblems)
      if (await app.scrollToEnd())
        await app.settle()
      await expect.poll(() => lackingRows(app), { intervals: [50], timeout: 20_000 }).toEqual([])
      if (await app.top.locator('.paging-list').count())
        expect(Object.keys(lists), 'what its rows do stands in lists.ts').toContain(await app.top.getAttribute('data-route')) // the first page leads on by itself

      const flaws = await app.top.evaluate((page) => {
        const bars = [...document.querySelectorAll('*')].filter(element =>
          getComputedStyle(element).position === 'fixed' && element.clientWidth > innerWidth / 2 && element.getBoundingClientRect().top > innerHeight / 2)
        const isInBar = (element: Element | null) => bars.some(bar => bar.contains(element))
        /** The texts that lie under a bar at the foot of the screen. */
        const findCovered = (scroller: Element) => {
          const texts = document.createTreeWalker(scroller, NodeFilter.SHOW_TEXT)
          const covered: string[] = []
          for (let text = texts.nextNode(); text; text = texts.nextNode()) {
            const place = document.createRange()
            place.selectNodeContents(text)
            const { left, width, bottom, height } = place.getBoundingClientRect()
            if (height && !isInBar(text.parentElement) && isInBar(document.elementFromPoint(left + width / 2, bottom - 2)))
              covered.push(text.textContent!)
          }
          return covered
        }
        const scroller = page.querySelector('.page-scroller')!
        const missing = [...page.querySelectorAll('img')].filter(picture => picture.complete && !picture.naturalWidth && picture.getAttribute('src'))
        const hides = (element: Element) => getComputedStyle(element).visibility !== 'visible'
        // A map shows its tiles as they come; one that failed stays hidden.
        const isComing = (element: Element) => element instanceof HTMLImageElement && !element.complete
        const unseen = [...page.querySelectorAll('*')].filter(element =>
          hides(element) && !hides(element.parentElement!) && element.getBoundingClientRect().height && !isComing(element))
        // What makes a button larger for a finger would lie over all that is around it.
        const spread = [...page.querySelectorAll('.reach, .small-button, .chip')].filter(button => getComputedStyle(button).position === 'static')
        scroller.scrollTo(0, scroller.scrollHeight) // what came since may have moved the end
        return [
          ...findCovered(scroller).map(text => `Under the bar at the foot: ${text}`),
          ...spread.map(button => `Takes others' taps: ${button.className} ${button.textContent}`),
          ...unseen.map(element => `Can't be seen: ${element.className} ${element.textContent}`),
          ...missing.map(picture => `No picture ${picture.getAttribute('src')}`),
          ...scroller.scrollWidth > scroller.clientWidth + 1 ? [`${scroller.scrollWidth - scroller.clientWidth} px too wide`] : [],
        ]
      })
      // eslint-disable-next-line unicorn/prefer-dom-node-text-content -- what is hidden counts for nothing
      const leaks = (await app.top.innerText()).match(/.*(?:undefined|null|NaN).*/g) ?? []
      expect([...unreadable, ...flaws, ...leaks]).toEqual([])
    })
  }
}

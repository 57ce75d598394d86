import { existsSync } from 'node:fs'
import { fileOf, pageTable } from '../src/app/page-table'
import { sampleAddresses } from '../src/app/parts/sample-queries'
import type { SampleQueries } from '../src/app/parts/sample-queries'
import { findAccessibilityProblems } from './accessibility'
import type { App } from './journey'
import { expect, test } from './journey'
import { lists } from './lists'

/** Some pages show only a part of these rows on purpose: the first merchants, the trucks that have arrived. */
const excerpts = new Set(['/supplier/get_seller_company_manage_page', '/transport_order/get_transport_traffic_page'])

/** Scrolls to the end, and returns what is still missing: each list has 33 rows. */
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
 * Opens every page of the page table with sample data. A page fails when it has
 * - an error in the browser, or a request that the sample back end doesn't know
 * - a missing picture, or "undefined", "null" or "NaN" in a text
 * - content that is wider than the screen, or still covered by the bar at the foot after scrolling to the end
 * - elements that take up room but can't be seen, or that catch the taps on others
 * - texts with too little contrast, or buttons too small for a thumb
 * - a list that ends before its 33rd row
 *
 * A page that needs a query has samples in a `name.queries.ts` beside it: see src/app/parts/sample-queries.ts.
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
        expect(Object.keys(lists), 'lists.ts needs an entry for each page with a list').toContain(await app.top.getAttribute('data-route')) // not `route`: the start-up page opens another one

      const problems = await app.top.evaluate((page) => {
        const bars = [...document.querySelectorAll('*')].filter(element =>
          getComputedStyle(element).position === 'fixed' && element.clientWidth > innerWidth / 2 && element.getBoundingClientRect().top > innerHeight / 2)
        const isInBar = (element: Element | null) => bars.some(bar => bar.contains(element))
        /** Texts that are covered by a bar at the foot of the screen. */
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
        // A map hides a tile until it has loaded, and for good if it failed.
        const isLoading = (element: Element) => element instanceof HTMLImageElement && !element.complete
        const unseen = [...page.querySelectorAll('*')].filter(element =>
          hides(element) && !hides(element.parentElement!) && element.getBoundingClientRect().height && !isLoading(element))
        // Without a position of its own, the enlarged tap area of a button would cover everything around it.
        const spread = [...page.querySelectorAll('.touch-target, .small-button, .chip')].filter(button => getComputedStyle(button).position === 'static')
        scroller.scrollTo(0, scroller.scrollHeight) // content that has loaded since may have moved the end
        return [
          ...findCovered(scroller).map(text => `Under the bar at the foot: ${text}`),
          ...spread.map(button => `Takes others' taps: ${button.className} ${button.textContent}`),
          ...unseen.map(element => `Can't be seen: ${element.className} ${element.textContent}`),
          ...missing.map(picture => `No picture ${picture.getAttribute('src')}`),
          ...scroller.scrollWidth > scroller.clientWidth + 1 ? [`${scroller.scrollWidth - scroller.clientWidth} px too wide`] : [],
        ]
      })
      // eslint-disable-next-line unicorn/prefer-dom-node-text-content -- hidden text doesn't count
      const leaks = (await app.top.innerText()).match(/.*(?:undefined|null|NaN).*/g) ?? []
      expect([...unreadable, ...problems, ...leaks]).toEqual([])
    })
  }
}

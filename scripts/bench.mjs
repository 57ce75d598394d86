/** Measures how fast the app is, mostly with a slowed-down processor, and prints the figures. */
import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import process from 'node:process'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findOrInstallBrowser } from './browser.mjs'

/**
 * Routes carry no leading slash, because they are compared with `data-route` attributes and put
 * after `#/` in addresses.
 */
const home = 'pages/index/index'
const sample = 'parts/app/parts/PageStack'
const manyPages = [
  'pages/quotation/quotation',
  'pages/quotation/freight',
  'pages/setting/setting',
  'pages/live/index',
  'pages/mine/attention',
  'subPackages/package-two/analyst/analyst',
  'subPackages/mine-package/search/search',
  'subPackages/mine-package/SearchCoal/index',
  'subPackages/mine-package/coalInformation/index',
]

const executablePath = findOrInstallBrowser()
// The build has to be finished before `preview` starts, which serves its files.
await build({ mode: 'sample', logLevel: 'warn' })
/**
 * Port 0 lets the system pick a free port, so the address can only be read from `resolvedUrls`
 * once the server listens.
 */
const server = await preview({ mode: 'sample', logLevel: 'error', preview: { port: 0, host: '127.0.0.1', open: false } })
const [address] = server.resolvedUrls.local
const browser = await chromium.launch({ executablePath })

/** Runs in the page. `painted(find)` resolves with the time of the first painted frame in which `find` finds something. */
function provideWatch() {
  window.painted = find => new Promise((resolve) => {
    const observer = new MutationObserver(look)
    function look() {
      if (!find())
        return
      observer.disconnect()
      // A frame callback runs before its frame is painted, so the time is taken in a task posted
      // from there. The high priority puts that task ahead of other waiting ones, which would
      // otherwise lengthen the figure.
      requestAnimationFrame(() => scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' }))
    }
    observer.observe(document, { subtree: true, childList: true, characterData: true, attributes: true })
    // What `find` looks for may be there already, and then no mutation might follow to trigger the
    // observer.
    look()
  })
}

/** Calls `run` with a page of a browser that has never opened the app. The processor is slowed down by the factor `slower`. */
async function fresh(run, { slower = 4, network, reducedMotion = 'reduce' } = {}) {
  // A new context starts with an empty cache and empty storage, so nothing from an earlier run
  // speeds this one up.
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, reducedMotion })
  const page = await context.newPage()
  // Init scripts run before the page's own scripts on every navigation, so `window.painted` exists
  // as soon as `goto` returns.
  await page.addInitScript(provideWatch)
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  if (network)
    await tools.send('Network.emulateNetworkConditions', network)
  // A failed run prints the first line of its error and yields undefined, so the other
  // measurements go on and the context is still closed. Callers therefore have to cope with
  // undefined.
  const result = await run(page, tools).catch(error => void console.error(`  ${error.message.split('\n')[0]}`))
  await context.close()
  return result
}

/**
 * Takes the upper of two middle values: index 2 for five values, and also for four. An empty list
 * gives undefined, which `print` shows as a dash.
 */
const median = values => values.toSorted((a, b) => a - b)[values.length >> 1]

const print = (name, value, unit) => console.log(`${name.padEnd(56)}${value === undefined ? '–' : Math.round(value)} ${unit}`)

console.log('Only the main thread is slowed down: code that the browser compiles in other threads costs no time here, but does on a phone.')

// ---- From the launch to the first goods

/** Returns the time until the home page shows a price. */
async function launch(page) {
  // `commit` returns once the response has begun, so the watch starts before the app has rendered.
  // `performance.now()` counts from the start of the navigation, so the result of `launch`
  // includes the loading.
  await page.goto(address, { waitUntil: 'commit' })
  return page.evaluate(home => window.painted(() => /[¥￥]\s*\d/.test(document.querySelector(`[data-route="${home}"]`)?.textContent ?? '')), home)
}

/**
 * Looks up the built file of each script that the page has loaded so far and compresses it here,
 * so the figure doesn't depend on how the server sends it.
 */
const scriptBytes = page => page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname))
  .then(paths => paths.filter(path => path.endsWith('.js'))
    .reduce((sum, path) => sum + gzipSync(readFileSync(`.cache/sample-build${path}`)).length, 0))

const goodsPage = 'subPackages/mine-package/goods-details/goods-details'

/** Time from the tap on a product until its page is shown, and until the page shows the first data. */
const watchTap = page => page.evaluate(route => new Promise((resolve) => {
  // Listening on the window in the capture phase starts the clock before the handlers of the
  // tapped element run.
  addEventListener('click', async () => {
    const start = performance.now()
    const top = () => document.querySelector(`[data-route="${route}"]`)
    const [page, content] = await Promise.all([window.painted(top), window.painted(() => /\d/.test(top()?.textContent ?? ''))])
    resolve({ page: page - start, content: content - start })
  }, { once: true, capture: true })
}), goodsPage)

async function launchAndTap(page) {
  let requests = 0
  page.on('request', () => requests++)
  const goods = await launch(page)
  // The counter goes on during the wait and the tap, so its value at the first goods is kept here.
  const untilGoods = requests
  await page.waitForTimeout(5000) // the app fetches what it may need next
  const card = page.locator('.index-good-card').first()
  await card.scrollIntoViewIfNeeded()
  // `watchTap` resolves only after the tap, so awaiting it on its own first would block for good.
  // It is started first to have its listener in place.
  const [tap] = await Promise.all([watchTap(page), card.tap()])
  return { goods, requests: untilGoods, ...tap }
}

/**
 * Throughput is in bytes per second and latency in milliseconds: 200,000 bytes per second are 1.6
 * Mbit/s.
 */
const phones = {
  'good phone': { slower: 1 },
  'slow phone': { slower: 4 },
  'slow phone, mobile network': { slower: 4, network: { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 } },
}
for (const [name, phone] of Object.entries(phones)) {
  const runs = []
  for (let i = 0; i < 5; i++)
    runs.push(await fresh(launchAndTap, phone))
  // Failed runs are undefined and drop out here. If all five fail, the median is undefined, too.
  const medianOf = figure => median(runs.filter(Boolean).map(run => run[figure]))
  console.log(`${name}:`)
  print('  from launch to the first goods', medianOf('goods'), 'ms')
  print('  requests until then', medianOf('requests'), '')
  print('  from a tap on a product to its page', medianOf('page'), 'ms')
  print('  to the first data on the page', medianOf('content'), 'ms')
}
print('Scripts that this takes, compressed', await fresh(async (page) => {
  await launch(page)
  return await scriptBytes(page) / 1024
}), 'KB (budget 200)')

/** Animations that keep running on the hidden home page would show here, and drain the battery. */
print('Screen updates per second while a product page is open', await fresh(async (page, tools) => {
  await launchAndTap(page)
  // Lets the work of opening the page die down, so that only lasting updates are counted.
  await page.waitForTimeout(5000)
  await tools.send('Performance.enable')
  // This count only grows, so the rate comes from two readings five seconds apart: 300 and then
  // 310 make 2 updates per second.
  const updates = async () => (await tools.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'RecalcStyleCount').value
  const before = await updates()
  await page.waitForTimeout(5000)
  // Reduced motion, the default of `fresh`, could switch off the very animations that this looks
  // for.
  return (await updates() - before) / 5
}, { slower: 1, reducedMotion: 'no-preference' }), '')

// ---- Opening and going back

/** Time from a tap in the sample of the page stack until the requested page has been painted. */
const open = (page, route) => page.evaluate(async ([sample, route]) => {
  const top = document.querySelector(`[data-route="${sample}"]`)
  const field = top.querySelector('textarea')
  field.value = `/${route}`
  // Setting `value` from a script fires no event, so the app has to be told of the new text.
  field.dispatchEvent(new Event('input'))
  // The clock starts after the field is filled, so that only the tap and what follows count.
  const start = performance.now()
  ;[...top.querySelectorAll('button')].find(button => button.textContent.trim() === '打开').click()
  // A page that is still inert, or whose scroller has no child yet, doesn't end the measurement.
  return await window.painted(() => document.querySelector(`[data-route="${route}"]:not([inert]) .page-scroller > *`)) - start
}, [sample, route])

const goBack = page => page.evaluate(async (sample) => {
  const start = performance.now()
  history.back()
  return await window.painted(() => document.querySelector(`[data-route="${sample}"]:not([inert])`)) - start
}, sample)

async function startAt(page, route) {
  await page.goto(`${address}#/${route}`)
  await page.locator(`[data-route="${route}"]`).waitFor()
  // Gives the start a second to settle, so that its remaining work doesn't count towards the next
  // measurement.
  await page.waitForTimeout(1000)
}

const moves = []
for (const route of manyPages) {
  // Each route gets a new browser context, so no page profits from scripts that an earlier one
  // loaded.
  moves.push(await fresh(async (page) => {
    await startAt(page, sample)
    // Properties are evaluated in the order they are written, so `goBack` starts only once the
    // page is open.
    return { opened: await open(page, route), back: await goBack(page) }
  }))
}
// A failed move turns into an empty list, which `flatMap` drops.
print('Opening a page for the first time', median(moves.flatMap(move => move?.opened ?? [])), 'ms')
print('Going back', median(moves.flatMap(move => move?.back ?? [])), 'ms')

// ---- Long lists and many pages

print('Longest freeze while 1,000 rows appear', await fresh(async (page) => {
  await startAt(page, 'parts/blocks/lists/PagingList')
  // The browser reports tasks of 50 ms or more as long tasks. The observer keeps the longest in
  // `window.longest`, which stays undefined, read as 0 below, if there was none.
  await page.evaluate(() => new PerformanceObserver(list => window.longest = Math.max(window.longest ?? 0, ...list.getEntries().map(task => task.duration))).observe({ type: 'longtask' }))
  await page.getByRole('button', { name: '一千行' }).click()
  await page.waitForTimeout(5000)
  return page.evaluate(() => window.longest ?? 0)
}), 'ms')

const longest = 500

/** Signs in and opens a page with a long list: the first record of the sample back end, repeated. */
async function openLong(page, { phone, route, list, row = 'article' }) {
  // The context's own requests share its cookies with the page, so the sign-in below already
  // carries this one.
  await page.context().addCookies([{ name: 'sample-world', value: randomUUID(), url: address }])
  const user = await (await page.context().request.post(`${address}control/sign-in`, { data: { phone } })).json()
  // Local storage belongs to an origin, so a page of the app's origin has to be open before the
  // user can be written. The app itself is opened only afterwards and finds the user there.
  await page.goto(`${address}closed.html`)
  await page.evaluate(user => Object.assign(localStorage, { userInfo: JSON.stringify(user), token: JSON.stringify(user.token) }), user)
  await page.route(new RegExp(list), async (call) => {
    const asked = call.request().postDataJSON()
    const { page: number = 1, size = longest } = asked
    // Asks for page 1 whichever page the app wants, because the first record there serves as the
    // pattern for every row.
    const answer = await (await call.fetch({ postData: JSON.stringify('page' in asked ? { ...asked, page: 1 } : asked) })).json()
    const [pattern] = answer.results ?? answer.data
    // The ids go on from page to page: with a size of 20, page 1 has 10,000 to 10,019 and page 2
    // starts at 10,020.
    const rows = Array.from({ length: size }, (_, place) => ({ ...pattern, id: 10_000 + (number - 1) * size + place }))
    // Paged answers also get totals that fit: 500 rows at 20 a page make 25 pages. Answers without
    // `results` get their rows in `data`.
    await call.fulfill({ json: answer.results ? { ...answer, results: rows, count: longest, total_page: longest / size } : { ...answer, data: rows } })
  })
  await page.goto(`${address}#/${route}`)
  await page.locator(row).first().waitFor()
}

/**
 * With a part of 1 this asks for more than the box can scroll, and the browser stops at the end.
 */
const scrollTo = (page, part) => page.locator('.page-scroller').last().evaluate((box, part) => box.scrollTo(0, box.scrollHeight * part), part)

async function readToEnd(page, row = 'article') {
  while (await page.locator(row).count() < longest) {
    // Reaching the end is what makes the app fetch the next page, so this repeats until all rows
    // are in the document.
    await scrollTo(page, 1)
    await page.waitForTimeout(50)
  }
}

/** Time from a tap until the next frame. */
const timeTap = (page, find) => page.evaluate(find => new Promise((resolve) => {
  const start = performance.now()
  document.querySelector(find).click()
  // The timer is set inside the frame callback, so the figure covers the click handlers and the
  // work on the next frame.
  requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - start)))
}), find)

const ticks = await fresh(async (page) => {
  await openLong(page, {
    phone: '13800000004',
    route: 'subPackages/package-four/settlement-management/seller-create?buyer_org_id=2003&seller_org_id=5001',
    list: 'get_bulk_purchase_detailed_list',
  })
  const tick = () => timeTap(page, 'article [role=checkbox]')
  const alone = await tick()
  await page.getByText('全选', { exact: true }).click()
  // This hits the same first checkbox as before, now with the whole list ticked.
  return { alone, amongAll: await tick() }
})
print(`A tick in a list of ${longest}`, ticks?.alone, 'ms')
print('  after all were ticked', ticks?.amongAll, 'ms')

const comeBack = await fresh(async (page) => {
  await openLong(page, { phone: '13800000004', route: 'subPackages/package-four/contract-management/contract-management', list: 'get_bulk_contract_page' })
  await readToEnd(page)
  await scrollTo(page, 0.5)
  await page.waitForTimeout(500)
  await page.evaluate(() => new PerformanceObserver(list => window.longest = Math.max(window.longest ?? 0, ...list.getEntries().map(task => task.duration))).observe({ type: 'longtask' }))
  // Index 252 lies just past the middle, near where the list was scrolled to.
  await page.locator('article').nth(longest / 2 + 2).getByText('查看详情').click()
  await page.waitForTimeout(2000)
  let requests = 0
  // Adding a boolean counts 1 for a matching address and 0 for others.
  page.on('request', request => requests += request.url().includes('buyer_portal'))
  // The observer is still running, so the tasks of opening the page are wiped and only those of
  // coming back count.
  await page.evaluate(() => window.longest = 0)
  await page.evaluate(() => history.back())
  await page.waitForTimeout(3000)
  return { requests, task: await page.evaluate(() => window.longest) }
})
print(`Requests on coming back to a list of ${longest}`, comeBack?.requests, '')
print('  the longest task then', comeBack?.task, 'ms')

/** A frame is late if it stays for more than 25 ms, one and a half times as long as usual. */
print(`Late frames while scrolling fast through ${longest} goods`, await fresh(async (page, tools) => {
  const row = '.good-card'
  await openLong(page, { phone: '13800000003', route: home, list: 'get_type_product_list', row })
  // Loads all rows beforehand, so that fetching them doesn't disturb the frames that are measured.
  await readToEnd(page, row)
  await scrollTo(page, 0)
  await page.waitForTimeout(1500)
  await page.evaluate(() => {
    window.frameTimes = []
    const look = (time) => {
      window.frameTimes.push(time)
      requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  })
  // A negative distance scrolls down: 16 gestures of 650 pixels cover about 10,400.
  for (let i = 0; i < 16; i++)
    await tools.send('Input.synthesizeScrollGesture', { x: 195, y: 750, yDistance: -650, speed: 3500 })
  const times = await page.evaluate(() => window.frameTimes)
  // The first frame has no predecessor, and the comparison with NaN is false, so it isn't late.
  // Times of 0, 17, 50 and 67 have one gap above 25 ms, which gives 1 of 4, or 25 %.
  return 100 * times.filter((time, i) => time - times[i - 1] > 25).length / times.length
}, { reducedMotion: 'no-preference' }), '%')

print('Memory with ten pages open', await fresh(async (page, tools) => {
  await startAt(page, sample)
  // These nine pages and the sample below them make ten.
  for (const route of manyPages) {
    await open(page, route)
    await page.waitForTimeout(500)
  }
  // Without this, the figure would include objects that nothing refers to any more.
  await tools.send('HeapProfiler.collectGarbage')
  const { metrics } = await tools.send('Performance.enable').then(() => tools.send('Performance.getMetrics'))
  return metrics.find(({ name }) => name === 'JSHeapUsedSize').value / 2 ** 20
}), 'MB')

await browser.close()
await server.close()
process.exit()

/** Measures how quick the app is, on a processor slowed down to that of a plain phone. Prints figures, fails nothing. */
import { readFileSync } from 'node:fs'
import process from 'node:process'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { provideBrowser } from './browser.mjs'

const home = 'pages/index/index'
const sample = 'parts/app/parts/PageStack'
const manyPages = [
  'pages/quotation/quotation',
  'pages/quotation/freight',
  'pages/setting/setting',
  'pages/live/index',
  'pages/mine/attention',
  'subPackages/mine-package/order/order',
  'subPackages/mine-package/search/search',
  'subPackages/mine-package/SearchCoal/index',
  'subPackages/mine-package/coalInformation/index',
]

const executablePath = provideBrowser()
await build({ mode: 'sample', logLevel: 'warn' })
const server = await preview({ mode: 'sample', logLevel: 'error', preview: { port: 0, host: '127.0.0.1', open: false } })
const [address] = server.resolvedUrls.local
const browser = await chromium.launch({ executablePath })

/** Runs in a browser that has never seen the app. */
async function fresh(run) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, reducedMotion: 'reduce' })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const result = await run(page, tools).catch(error => void console.error(`  ${error.message.split('\n')[0]}`))
  await context.close()
  return result
}

const median = values => values.toSorted((a, b) => a - b)[values.length >> 1]
async function medianOf(times, run) {
  const values = []
  for (let i = 0; i < times; i++)
    values.push(await fresh(run))
  return median(values.filter(value => value !== undefined))
}

const print = (name, value, unit) => console.log(`${name.padEnd(52)}${value === undefined ? '–' : Math.round(value)} ${unit}`)

// ---- From the launch to the first goods

/** Goods are there once the home tab shows a price. */
async function launch(page) {
  await page.goto(address)
  await page.waitForFunction(
    home => /[¥￥]\s*\d/.test(document.querySelector(`[data-route="${home}"]`)?.textContent ?? ''),
    home,
    { polling: 'raf', timeout: 15_000 },
  )
  return page.evaluate(() => performance.now())
}

const scriptBytes = page => page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname))
  .then(paths => paths.filter(path => path.endsWith('.js'))
    .reduce((sum, path) => sum + gzipSync(readFileSync(`.cache/sample-build${path}`)).length, 0))

print('From launch to the first goods', await medianOf(5, launch), 'ms')
print('Scripts that this takes, compressed', await fresh(async (page) => {
  await launch(page)
  return await scriptBytes(page) / 1024
}), 'KB (budget 200)')

// ---- Opening and going back

/** From a tap in the sample of the page stack until the page asked for has been painted. */
const open = (page, route) => page.evaluate(async ([sample, route]) => {
  const top = document.querySelector(`[data-route="${sample}"]`)
  const field = top.querySelector('textarea')
  field.value = `/${route}`
  field.dispatchEvent(new Event('input'))
  const start = performance.now()
  ;[...top.querySelectorAll('button')].find(button => button.textContent.trim() === '打开').click()
  while (!document.querySelector(`[data-route="${route}"]:not([inert])`))
    await new Promise(requestAnimationFrame)
  await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
  return performance.now() - start
}, [sample, route])

const goBack = page => page.evaluate(async (sample) => {
  const start = performance.now()
  history.back()
  while (!document.querySelector(`[data-route="${sample}"]:not([inert])`))
    await new Promise(requestAnimationFrame)
  await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
  return performance.now() - start
}, sample)

async function startAt(page, route) {
  await page.goto(`${address}#/${route}`)
  await page.locator(`[data-route="${route}"]`).waitFor()
  await page.waitForTimeout(1000)
}

const moves = []
for (const route of manyPages) {
  moves.push(await fresh(async (page) => {
    await startAt(page, sample)
    return { opened: await open(page, route), back: await goBack(page) }
  }))
}
print('Opening a page that was never open', median(moves.flatMap(move => move?.opened ?? [])), 'ms')
print('Going back', median(moves.flatMap(move => move?.back ?? [])), 'ms')

// ---- Much at once

print('The screen stands still while 1,000 rows appear for', await fresh(async (page) => {
  await startAt(page, 'parts/blocks/PagingList')
  await page.evaluate(() => new PerformanceObserver(list => window.longest = Math.max(window.longest ?? 0, ...list.getEntries().map(task => task.duration))).observe({ type: 'longtask' }))
  await page.getByRole('button', { name: '一千行' }).click()
  await page.waitForTimeout(5000)
  return page.evaluate(() => window.longest ?? 0)
}), 'ms')

print('Memory with ten pages open', await fresh(async (page, tools) => {
  await startAt(page, sample)
  for (const route of manyPages) {
    await open(page, route)
    await page.waitForTimeout(500)
  }
  await tools.send('HeapProfiler.collectGarbage')
  const { metrics } = await tools.send('Performance.enable').then(() => tools.send('Performance.getMetrics'))
  return metrics.find(({ name }) => name === 'JSHeapUsedSize').value / 2 ** 20
}), 'MB')

await browser.close()
await server.close()
process.exit()

import { existsSync, appendFileSync } from 'node:fs'
import process from 'node:process'
import { pageTable } from '../src/app/page-table'
import { sampleAddresses } from '../src/app/parts/sample-queries'
import { test } from './journey'
const mode = process.env.MODE
const keep = /^(id|ok|msg|count|code|total)$/
const nulled = (v: any): any => Array.isArray(v) ? v.map(nulled) : v && typeof v === 'object' ? Object.fromEntries(Object.entries(v).map(([k, x]: any) => [k, keep.test(k) ? x : x && typeof x === 'object' ? (Array.isArray(x) && x.every(y => typeof y !== 'object') ? null : nulled(x)) : null])) : v
const withRows = (v: any): any => Array.isArray(v) ? (v.some(x => x && typeof x === 'object') ? [null, ...v.map(withRows)] : v) : v && typeof v === 'object' ? Object.fromEntries(Object.entries(v).map(([k, x]) => [k, withRows(x)])) : v
const routes = Object.keys(pageTable).filter(r => existsSync(`src/${r}.vue`) && !/open-screen|hot-update|login/.test(r))
for (let i = 0; i < routes.length; i += 12) test(`nulls ${i}`, async ({ app, page }) => {
  test.setTimeout(200_000)
  app.allow(/.*/s)
  await app.signIn()
  await page.route('**/buyer_portal/**', async route => {
    try {
      const r = await route.fetch(); let j = await r.json()
      if (!/dictionar|sts_token/.test(route.request().url())) {
        if (mode === 'rows') j = withRows(j)
        else j = { ...j, ...(j.data !== undefined && { data: nulled(j.data) }), ...(j.results && { results: nulled(j.results) }) }
      }
      await route.fulfill({ response: r, json: j })
    } catch { await route.continue().catch(() => {}) }
  })
  for (const r of routes.slice(i, i + 12)) {
    const file = `src/${r}.queries.ts`
    const list = sampleAddresses(r, existsSync(file) ? await import(`../${file}`) : undefined)
    for (const a of list.slice(0, 2)) {
      const from = app.problems.length
      await app.open(a).catch(() => {})
      await page.waitForTimeout(1500)
      const text = await app.top.last().innerText().catch(() => '???')
      const blank = /没有显示出来|加载失败|没有加载/.test(text) || text.replace(/\s/g, '').length < 12
      const errors = [...new Set(app.problems.slice(from).map(p => p.split('\n').slice(0, 3).map(l => l.replace(/http:..localhost:5202.assets./, '').trim()).join(' | ').slice(0, 260)))]
      if (blank || errors.length) appendFileSync('/tmp/nulls.txt', `${a.slice(0, 90)} ${blank ? 'BLANK ' + text.replace(/\s+/g, ' ').slice(0, 60) : ''}\n${errors.slice(0, 4).map(e => '    ' + e + '\n').join('')}`)
    }
  }
})

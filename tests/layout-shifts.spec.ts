import { expect, test } from './journey'

declare global {
  interface Window { layoutShifts: { size: number; what: string }[] }
}

test.use({ phone: 'new' })

/** Pages that load in several parts: on a slow network, the parts already shown must not move when the others arrive. */
const pages = [
  'pages/look-for/look-for',
  'pages/quotation/quotation',
  'pages/quotation/lump-coal',
  'pages/quotation/seed-coal',
  'pages/quotation/port-coal-price',
  'pages/quotation/shenhua',
  'subPackages/mine-package/coalInformation/index',
  'subPackages/mine-package/freight/index',
  'subPackages/mine-package/lookfor-car/index',
  'subPackages/mine-package/search/search-result?product_type=块煤&page_name=好煤&coal_type=精煤&grade=优等',
  'subPackages/freight-network/wallet/withdraw',
  'subPackages/package-four/delivery-plan/delivery-plan-detail-buyer?id=5',
  'subPackages/package-two/analyst/analyst',
]

for (const address of pages) {
  test(`${address} doesn't shift while it loads`, async ({ app }) => {
    await app.signIn()
    await app.page.addInitScript(() => {
      window.layoutShifts = []
      new PerformanceObserver((list) => {
        for (const { value, sources } of list.getEntries() as (PerformanceEntry & { value: number; sources: { node?: Node }[] })[])
          window.layoutShifts.push({ size: value, what: sources.map(({ node }) => node?.textContent?.trim().slice(0, 20)).join(', ') })
      }).observe({ type: 'layout-shift', buffered: true })
    })
    const line = await app.page.context().newCDPSession(app.page)
    await line.send('Network.emulateNetworkConditions', { offline: false, latency: 200, downloadThroughput: 400_000, uploadThroughput: 100_000 })
    await app.open(address)
    await app.settle()
    const layoutShifts = await app.page.evaluate(() => window.layoutShifts)
    expect(layoutShifts.filter(({ size }) => size > 0.02)).toEqual([])
  })
}

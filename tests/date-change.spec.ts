import { expect, test } from './journey'

/** Until 8:00 in China it is still the day before in UTC: on New Year's Day even the month and the year before. */
const pages = {
  'subPackages/freight-network/wallet/freight': '2027-01-01至2027-01-31',
  'subPackages/package-two/fundsmanagement/accountList': '2027.01',
  'pages/live/index': '2026-12-26至2027-01-01',
  'pages/quotation/quotation': '2026-12-26至2027-01-01',
  'subPackages/mine-package/coalInformation/news-list': '今日推荐周五',
}

for (const [page, day] of Object.entries(pages)) {
  test(`${page} shows the right date early in the morning`, async ({ app }) => {
    await app.setTime('2027-01-01 07:00:00')
    await app.signIn()
    await app.open(page)
    await app.settle()
    expect(await app.read()).toContain(day)
  })
}

/** Addresses, some followed by a space and the tab that shows the day's figures. */
const boards = [
  'pages/index/index',
  'pages/rexiao/rexiao',
  'pages/live/index',
  'pages/live/detail-ai?data={"memo":"10.20.1.16"}',
  'pages/quotation/freight 运价走势',
  'subPackages/mine-package/freight/index 运价走势',
  'pages/quotation/quotation',
  'pages/quotation/port-coal-price',
  'pages/quotation/insurance-freight',
  'pages/quotation/shenhua',
  'pages/quotation/Apicture/index',
  'pages/quotation/lump-coal-detail?data={"id":10032}',
  'pages/quotation/seed-coal-detail?data={"id":10042,"block_type":"三六籽"}',
  'subPackages/mine-package/enterprise/index?id=11001',
  'subPackages/mine-package/enterprise-quotation/detail?id=11001',
  'subPackages/mine-package/search/search',
  'subPackages/mine-package/search/search-result?name=块煤',
  'subPackages/mine-package/search/search-result?product_type=块煤&page_name=好煤',
  'subPackages/mine-package/search/mall?product_type=焦煤',
  'subPackages/mine-package/ai-search/ai-search',
  'subPackages/mine-package/ai-search/search-result?state=goods&params={"productType":"块煤"}',
  'subPackages/package-three/find-good-coal/index',
  'subPackages/package-four/honest-merchant/honest-merchant',
  'subPackages/mine-package/coalInformation/index',
  'subPackages/mine-package/payment-success/payment-success',
]

for (const board of boards) {
  test(`${board} shows current data after it stayed open for days`, async ({ app }) => {
    const [page, tab] = board.split(' ')
    const open = async () => {
      await app.open(page!)
      if (tab)
        await app.top.getByRole('tab', { name: tab }).click()
    }
    const read = async () => {
      await app.settle()
      const pictures = await app.top.getByAltText('报价').evaluateAll(all => all.map(one => (one as HTMLImageElement).src))
      return [...(await app.read()).match(/¥\d+|\d{4}[-年]\d+[-月]\d+|\d+\/\d+|\d+点|\d+月\d+日/g) ?? [], ...pictures]
    }
    await app.setTime('2027-01-04 17:00:00')
    await app.signIn()
    await open()
    const before = await read()
    await app.setVisibility('hidden')
    await app.setTime('2027-01-13 10:00:00')
    await app.setVisibility('visible')
    const now = await read()
    expect(now).not.toEqual(before)
    await open()
    await expect.poll(read, { timeout: 40_000 }).toEqual(now) // on a slow phone, more goods may load later
  })
}

test('a date range can end today, even if the page was opened yesterday', async ({ app }) => {
  await app.setTime('2027-01-12 17:00:00')
  await app.signIn()
  await app.open('pages/quotation/quotation')
  await app.setVisibility('hidden')
  await app.setTime('2027-01-13 10:00:00')
  await app.setVisibility('visible')
  const range = app.top.getByRole('button', { name: '选择日期区间' })
  await range.click()
  await app.page.getByRole('button', { name: '确定' }).click()
  await expect(range).toHaveText('2027-01-07至2027-01-13')
})

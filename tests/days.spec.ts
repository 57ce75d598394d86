import { expect, test } from './journey'

/** Until eight in the morning it is still yesterday in Greenwich: on New Year's Day another month and year, too. */
const pages = {
  'subPackages/freight-network/wallet/freight': '2027-01-01至2027-01-31',
  'subPackages/package-two/fundsmanagement/accountList': '2027.01',
  'pages/live/index': '2026-12-26至2027-01-01',
  'pages/quotation/quotation': '2026-12-26至2027-01-01',
  'subPackages/mine-package/coalInformation/news-list': '今日推荐周五',
}

for (const [page, day] of Object.entries(pages)) {
  test(`${page} knows what day it is early in the morning`, async ({ app }) => {
    await app.setTime('2027-01-01 07:00:00')
    await app.signIn()
    await app.open(page)
    await app.settle()
    expect(await app.read()).toContain(day)
  })
}

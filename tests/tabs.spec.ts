import { expect, test } from './journey'

/** A tap on the tab that is already selected reloads its list or clears its search. */

const folder = 'subPackages/mine-package'

const readAgain = {
  'pages/look-for/lookfor-fans': ['关注', '/user_attention/get_user_attention_list'],
  'pages/look-for-user/look-for-user?userId=1003&user_company_id=2003': ['收藏', '/post/all_posts_collect'],
  [`${folder}/coalInformation/forecast-list`]: ['港口日报', '/consult_info/get_consult_info_home'],
  'pages/quotation/freight': ['长途运价', '/quote_route/get_route_page'],
  'subPackages/package-two/creditAccount/creditAccount': ['未结清', '/credit_account/get_credit_account_page'],
}

test('a tap on the selected tab reloads its list', async ({ app }) => {
  await app.signIn()
  for (const [address, [tab, path]] of Object.entries(readAgain)) {
    await app.open(address)
    await app.settle()
    const again = app.page.waitForRequest(request => request.url().includes(path!))
    await app.top.getByRole('tab', { name: tab, selected: true }).click()
    await again
  }
})

test('a tap on the selected tab clears its search', async ({ app }) => {
  await app.signIn()
  await app.open('pages/quotation/lump-coal')
  const mines = app.top.locator('.mines')
  const name = app.top.getByPlaceholder('输入煤矿或煤厂名搜索')
  await expect(mines).toBeVisible()
  await name.fill('槐')
  await expect(mines).toBeHidden()
  await app.top.getByRole('tab', { name: '报价' }).click()
  await expect(mines).toBeVisible()
  await expect(name).toHaveValue('')

  await app.open(`${folder}/SearchCoal/index`)
  const words = app.top.getByRole('searchbox')
  await words.fill('槐')
  await app.top.getByRole('tab', { name: '煤矿' }).click()
  await expect(words).toHaveValue('')
})

import { existsSync } from 'node:fs'
import { fileOf, pageTable } from '../src/app/page-table'
import { sampleAddresses } from '../src/app/parts/sample-queries'
import type { App } from './journey'
import { expect, test } from './journey'
import { login, signInByPhone } from './login'

const addresses = 'subPackages/mine-package/shipping-address/shipping-address'
const addressForm = 'subPackages/mine-package/shipping-address/add-shipping-address'

/** The texts on all open pages and in storage. */
const everything = (app: App) => app.page.evaluate(() => [
  document.querySelector('.pages')!.textContent,
  ...[...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(field => field.value),
  ...Object.entries(localStorage).flat(),
].join('\n'))

const stored = (app: App) => app.page.evaluate(() => Object.entries(localStorage).flat().join('\n'))

// Opens nearly every page, a few at a time. What they show or store has to disappear with the user, and analytics events must
// not contain personal data.
const isTab = (route: string) => pageTable[route]!.tab !== undefined
const routes = Object.keys(pageTable).filter(route =>
  !isTab(route) && /^(?:pages|subPackages)\//.test(route) && !/login|open-screen-ad/.test(route))
const atOnce = 6

for (let i = 0; i < routes.length; i += atOnce) {
  const opened = routes.slice(i, i + atOnce)
  test(`the next user sees no data of the previous one from ${opened[0]} and the pages after it`, async ({ app }) => {
    test.slow()
    await app.signIn()
    await app.store({ sousuo: ['周启明搜的煤'] })
    await app.open('pages/mine/mine')
    for (const route of opened) {
      const file = `src/${fileOf(route)}.queries.ts`
      const [address] = sampleAddresses(route, existsSync(file) ? await import(`../${file}`) : undefined)
      await app.openAbove(address!)
      await app.arrive(route)
    }
    await app.settle()
    const events = await app.page.evaluate(() => JSON.stringify(window.kalvoraPhone!.events))
    expect(events).toContain(opened.at(-1))
    expect(events).not.toMatch(/(?<![\da-f])1[3-9]\d{9}(?![\da-f])|[晋蒙陕][A-Z][A-Z\d]{5}|周启明/)
    await app.act('用户', 1003, '登录过期')
    await app.openAbove(opened.at(-1) === addresses ? 'pages/mine/store-staff-manage' : addresses)
    await app.arrive(login)
    await expect.poll(() => stored(app)).not.toMatch(/周启明|13800000003|禾嶂/)
    await signInByPhone(app, '13800000002')
    await app.arrive('pages/mine/mine')
    await expect(app.top).toContainText('罕台温暖煤炭店')
    expect(await everything(app)).not.toMatch(/周启明|13800000003|禾嶂/)
  })
}

test('after the session has expired, the user signs in again and continues where they were', async ({ app }) => {
  await app.signIn()
  await app.open('pages/mine/mine')
  await app.openAbove(addressForm)
  const name = app.top.getByPlaceholder('填写收货人姓名')
  await name.fill('贺师傅')
  await app.act('用户', 1003, '登录过期')
  await app.openAbove(addresses)
  await app.arrive(login)
  await app.pressBack()
  await app.arrive(addresses)
  await expect(app.top.getByText('登录状态已失效')).toBeVisible()
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await signInByPhone(app, '13800000003')
  await app.arrive(addresses)
  await expect(app.top.getByRole('listitem').first()).toBeVisible()
  await app.pressBack()
  await expect(name).toHaveValue('贺师傅')
})

for (const [form, phone, field] of [
  ['subPackages/package-four/quote/update-price/index?supplier_id=5001&mine_factory_id=1002', '13800000004', /^更新价格/],
  ['subPackages/package-four/delivery-plan/form/create?plan_id=3', '13800000004', '计划发货吨数'],
  ['subPackages/freight-network/payment-settlement/reject-details?id=72012', '13800000003', '装货吨数'],
] as const) {
  test(`what was typed into ${form.split('?')[0]} is still there after signing in again`, async ({ app }) => {
    await app.signIn(phone)
    await app.open('pages/mine/mine')
    await app.openAbove(form)
    const typed = app.top.getByLabel(field).first()
    await typed.fill('321')
    await app.act('用户', 1000 + Number(phone.slice(-1)), '登录过期')
    await app.openAbove(addresses)
    await signInByPhone(app, phone)
    await app.arrive(addresses)
    await app.pressBack()
    await app.settle()
    await expect(typed).toHaveValue('321')
  })
}

// Pages that could easily stay incomplete after the login, for instance because they load something only once, or because their
// request contains the user's id.
for (const [route, own] of [
  ['subPackages/package-two/fundsmanagement/index', '可用款'],
  ['pages/mine/store-staff-manage', '添加员工'],
  ['subPackages/mine-package/extension-code/mine-extension-code', /\d{6}/],
] as const) {
  test(`${route}, opened with an expired session, is complete after the login`, async ({ app }) => {
    await app.signIn()
    await app.act('用户', 1003, '登录过期')
    await app.open(route)
    await app.arrive(login)
    await app.pressBack()
    await app.arrive(route)
    await app.settle()
    await expect(app.top).not.toContainText(own)
    await expect(app.top).not.toContainText('暂未注册')
    await app.openAbove(login)
    await signInByPhone(app, '13800000003')
    await app.arrive(route)
    await expect(app.top).toContainText(own)
  })
}

test('a guest who signs in on a page sees their own data there', async ({ app }) => {
  const routesFor: unknown[] = []
  app.page.on('request', (request) => {
    if (request.url().endsWith('/get_route_page'))
      routesFor.push(request.postDataJSON().param.find(({ field }: { field: string }) => field === 'buyer_id')?.value)
  })
  for (const [route, way, own] of [
    ['subPackages/freight-network/source-goods/source-goods', undefined, '共'],
    ['subPackages/mine-package/freight/index', '去登录', '热门路线'],
  ] as const) {
    await app.store({ userInfo: null, token: null })
    await app.open(route)
    await app.page.evaluate(phone => window.kalvoraPhone!.setLoginNumber(phone), '13800000003')
    if (way)
      await app.top.getByRole('button', { name: way }).click()
    await app.page.getByRole('dialog').getByRole('checkbox').check()
    await app.page.getByRole('button', { name: '本机号码一键登录' }).click()
    await expect(app.top).toContainText(own)
  }
  await expect.poll(() => routesFor.at(-1)).toBe(1003)
})

test('a late response or a full storage doesn\'t bring back the previous user', async ({ app, page }) => {
  await app.signIn()
  await app.open('pages/mine/mine')
  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('full', 'QuotaExceededError')
    }
  })
  const answer = await app.hold({ path: '/delivery_address/get_buy_info_address_page' })
  await app.openAbove(addresses)
  await answer.asked()
  await app.openAbove(login)
  await signInByPhone(app, '13800000002')
  await expect(app.top).toContainText('郝春生')
  await app.openAbove(addresses)
  await expect(app.top.getByRole('listitem').first()).toBeVisible()
  const shown = await app.top.textContent()
  await answer.release()
  await app.settle()
  expect(await app.top.textContent()).toBe(shown)
  expect(await everything(app)).not.toMatch(/周启明|13800000003|禾嶂/)

  await app.open('pages/mine/mine')
  await expect(app.top).toContainText('您好，请登录')
})

test('a guest sees nothing of the previous user, who finds everything again after signing in', async ({ app }) => {
  test.slow()
  const findCar = 'subPackages/package-four/find-car/index'
  const assistant = 'subPackages/mine-package/ai-search/ai-search'
  const goodsSearch = 'subPackages/mine-package/search/search'
  const price = app.top.getByRole('textbox', { name: '元/吨' })
  await app.signIn()
  await app.store({ largeDraft: 'x'.repeat(1_000_000) }) // everything has to be kept even if one draft is large
  await app.open(goodsSearch)
  await app.top.getByRole('searchbox').fill('送到罕台的焦煤')
  await app.page.keyboard.press('Enter')
  await expect.poll(() => stored(app)).toContain('罕台')
  await app.open(assistant)
  await app.top.getByRole('textbox', { name: '问题' }).fill('给15400002222找块煤')
  await app.page.keyboard.press('Enter')
  await expect(app.top.getByRole('button', { name: '发送' })).toBeVisible({ timeout: 15_000 })
  await app.open('pages/fabu/fabu')
  await app.top.getByLabel('标题').fill('求购白家沟面煤')
  await app.pressBack()
  await app.page.getByRole('button', { name: '保留', exact: true }).click()
  await expect.poll(() => stored(app)).toContain('lookForFaBuContent')
  await app.open(findCar)
  await app.page.getByRole('button', { name: '确认选择' }).click()
  await price.fill('86.5')
  await app.setVisibility('hidden')
  await expect.poll(() => stored(app)).toContain('packageFourFindCarDraft')

  await app.open('pages/setting/setting')
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await app.page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await app.arrive('pages/mine/mine')
  await expect.poll(() => stored(app)).toContain('leftByUser')
  expect(await stored(app)).not.toMatch(/罕台|15400002222|白家沟|86\.5|周启明|13800000003|禾嶂/)
  await app.open(goodsSearch)
  await expect(app.top).not.toContainText('罕台')

  await app.openAbove(login)
  await signInByPhone(app, '13800000003')
  await app.open(goodsSearch)
  await expect(app.top).toContainText('送到罕台的焦煤')
  expect(await stored(app)).toContain('15400002222')
  await app.open(findCar)
  await expect(price).toHaveValue('86.5')
  await app.open('pages/fabu/fabu')
  await expect(app.top.getByLabel('标题')).toHaveValue('求购白家沟面煤')
})

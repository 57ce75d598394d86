import type { App } from './journey'
import { expect, test } from './journey'

const mine = 'pages/mine/mine'
/** My page (我的) with a button to sign out. */
const sample = 'parts/areas/accounts/mine/mine'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const figure = (app: App, name: string) => button(app, name).locator('b')
/** The badge with the number of orders in this state. Without orders there is no badge. */
const badge = (app: App, state: string) => button(app, state).locator('.van-badge')

async function signInAs(app: App, phone: string, way = '您好，请登录') {
  await app.page.evaluate(phone => window.kalvoraPhone!.setLoginNumber(phone), phone)
  await button(app, way).click()
  await app.page.getByRole('dialog').getByRole('checkbox').check()
  await app.page.getByRole('button', { name: '本机号码一键登录' }).click()
  await expect(app.page.getByRole('dialog')).toBeHidden()
}

/** Opens what the button leads to, and comes back. */
async function visit(app: App, name: string | RegExp, route: string, query: Record<string, string> = {}) {
  const from = (await app.top.getAttribute('data-route'))!
  await button(app, name).click()
  await app.arrive(route)
  for (const [name, value] of Object.entries(query))
    await expect(app.page).toHaveURL(({ hash }) => new URLSearchParams(hash.split('?')[1]).get(name) === value)
  await app.pressBack()
  await app.arrive(from)
}

test('a new user signs in, and can register a company and a shop', async ({ app }) => {
  await app.open(mine)
  await expect(figure(app, '优惠券')).toHaveText('-')
  for (const name of ['优惠券', '切换卖家版']) {
    await button(app, name).click()
    await expect(app.page.getByText('请先登录', { exact: true })).toBeVisible()
    await expect(app.page.getByText('请先登录', { exact: true })).toBeHidden()
  }

  await signInAs(app, '13800000001')
  await expect(app.top).toHaveAttribute('data-route', /coal-boss$/) // the guide for beginners
  await app.pressBack()
  await expect(button(app, '用户0001')).toBeVisible()
  await expect(figure(app, '优惠券')).toHaveText('0')
  await expect(figure(app, '购买量')).toHaveText('0')
  await expect(figure(app, '资金账户')).toHaveText('未开通')
  await visit(app, '注册企业（煤厂）后即可下单', 'subPackages/mine-package/register/register')
  await visit(app, '切换卖家版', 'subPackages/package-two/recruitment/recruitment')
  await expect(button(app, '切换卖家版')).toBeVisible()
})

test('a member sees the company, its benefits and orders, and which order was cancelled', async ({ app }) => {
  await app.signIn()
  await app.open(mine)
  await expect(button(app, '鄂尔多斯市禾嶂能源有限公司')).toBeVisible()
  await expect(button(app, 'Kalvora会员')).toContainText('有效期至')
  await expect(button(app, '已认证企业')).toBeVisible()
  await expect(figure(app, '资金账户')).toHaveText('25.05万')
  await visit(app, '购买量', 'subPackages/package-three/my-rights/my-rights', { tabCurrent: '2' })
  await visit(app, '待付款', 'subPackages/mine-package/order/order', { commerce_type: '块煤', tabCurrent: '1' })
  await visit(app, '地图订单', 'subPackages/mine-package/order/order', { commerce_type: '地图' })

  const waiting = Number(await badge(app, '备货中').textContent())
  const now = await app.page.evaluate(() => Date.now())
  const order = (await app.records('sale orders')).find(one => one.buyer_org_id === 2003 && one.commerce_type === '块煤' && !one.confirm_time && !one.cancel_time && now - one.create_time < 3_600_000)
  await app.act('卖货订单', order.id, '拒绝订单')
  await visit(app, '我的关注', 'pages/mine/attention')
  await expect(badge(app, '备货中')).toHaveText(String(waiting - 1))
  await expect(app.top.getByRole('alert')).toContainText('您有订单已被取消')
  await visit(app, '重新下单', 'subPackages/mine-package/order/order', { tabCurrent: '5' })
  await app.settle()
  await expect(app.top.getByRole('alert')).toBeHidden()
})

test('a guest who opens the company\'s page by a link signs in there and continues', async ({ app }) => {
  for (const [page, way] of [['store-info', '编辑'], ['store-info-edit', '保存']] as const) {
    await app.open(`pages/mine/${page}`)
    await signInAs(app, '13800000003', '去登录')
    await expect(button(app, way)).toBeVisible()
    await app.page.evaluate(() => localStorage.clear())
  }
})

test('an owner edits the company while its documents are submitted on another phone', async ({ app }) => {
  await app.signIn('13800000006')
  await app.open('pages/mine/store-info')
  await button(app, '编辑').click()
  await app.top.getByLabel('企业（煤厂）名称').fill('  准格尔旗沙圪澜煤炭储运贸易有限责任公司第一分公司 ')
  await app.top.getByLabel('联系人姓名').fill('')
  await button(app, '保存').click()
  await expect(app.page.getByText('请输入联系人姓名')).toBeVisible()
  await app.top.getByLabel('联系人姓名').fill('吕经理')
  // The address from the other phone was chosen on a map, so it begins with the region.
  const documents = { enterprise_unified_code: '91990000MA0000001X', detail_address: '内蒙古自治区鄂尔多斯市东胜区物流园8号' }
  const { token } = await app.control('sign-in', { phone: '13800000006' })
  await app.page.request.post('/sample/prod/buyer_portal/buyer_company/insert_buyer_company', { headers: { authorization: token }, data: { id: 2006, ...documents } })
  await button(app, '保存').click()
  await app.arrive('pages/mine/store-info')
  await expect(app.top).toContainText(documents.enterprise_unified_code)
  await expect(app.top.getByText('物流园8号')).toHaveText(documents.detail_address)
  await expect(app.top).toContainText('吕经理')
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText('准格尔旗沙圪澜煤炭储运贸易有限责任公司第一分公司')
})

test('a change whose response got lost can be undone', async ({ app }) => {
  const path = '/buyer_company/insert_buyer_company'
  await app.signIn()
  await app.open('pages/mine/store-info-edit')
  const contact = app.top.getByLabel('联系人姓名')
  await contact.fill('李四')
  await app.page.route(`**${path}`, async (route) => {
    await app.injectFault({ path: '/buyer_company/select_by_id', status: 503 }) // so the app can't check whether the change was saved
    await route.continue()
  }, { times: 1 })
  await app.injectFault({ path, lose: true })
  await button(app, '保存').click()
  await expect(app.page.getByText('没有收到结果，再次提交时会先核实')).toBeVisible()
  await contact.fill('周启明')
  await button(app, '保存').click()
  await app.arrive('pages/index/index')
  expect((await app.records('companies')).find(({ id }) => id === 2003)).toMatchObject({ custname: '周启明' })
})

test('only the owner can change the company and its staff', async ({ app }) => {
  await app.signIn('13800000006')
  await app.open('pages/mine/store-info')
  await button(app, '员工管理').click()
  const staff = app.top.getByRole('listitem')
  await expect(staff).toHaveCount(1)
  await button(app, '添加员工').click()
  const add = app.top.getByRole('button', { name: '添加', exact: true })
  await app.top.getByPlaceholder('请输入员工手机号').fill('1380000')
  await add.click()
  await expect(app.page.getByText('请输入有效手机号')).toBeVisible()
  await app.top.getByPlaceholder('请输入员工手机号').fill('13800000002')
  await add.click()
  await expect(staff).toHaveCount(2)

  // A staff member sees the others, but can't remove them.
  await app.signIn('13800000002')
  await app.open('subPackages/mine-package/switchStore/switchStore')
  await app.top.getByRole('listitem').filter({ hasText: '沙圪澜' }).getByRole('button').click()
  await app.arrive('pages/index/index')
  await app.open('pages/mine/store-info')
  await expect(button(app, '员工管理')).toBeVisible()
  await expect(button(app, /编辑|去完善/)).toHaveCount(0)
  await app.open('subPackages/mine-package/register/register-enterprise?company_id=2006')
  await expect(app.top.getByRole('alert')).toContainText('只有店主可以完善企业（煤厂）信息')
  await app.top.getByRole('alert').getByRole('button', { name: '返回' }).click()
  await app.arrive('pages/index/index')
  await app.open('pages/mine/store-staff-manage')
  await expect(staff).toHaveCount(2)
  await app.settle()
  await expect(button(app, /删除|添加/)).toHaveCount(0)

  await app.signIn('13800000006')
  await app.open('pages/mine/store-staff-manage')
  await staff.filter({ hasText: '郝春生' }).getByRole('button', { name: '删除' }).click()
  await app.page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect(staff).toHaveCount(1)
})

test('a seller sees the deliveries, but the next user of the phone doesn\'t', async ({ app }) => {
  await app.signIn('13800000004')
  // When the shop fails to load, its seller sees neither an empty list nor an invitation to open a shop.
  const unanswered = { path: '/bulk_contract/get_seller_info', status: 503 }
  await app.injectFault(unanswered)
  await app.open('subPackages/package-four/contract-management/contract-management')
  await expect(button(app, '重新加载')).toBeVisible()
  await app.injectFault(unanswered)
  await app.open(sample)
  await expect(badge(app, '备货中')).toBeVisible()
  await button(app, '切换卖家版').click()
  const plans = app.top.getByRole('article')
  await expect(plans).toHaveCount(3)
  await expect(plans.filter({ hasText: '禾嶂' }).getByRole('progressbar')).toHaveText(['0%', '55%'])
  await app.page.route('**/get_bulk_purchase_plan_page', route => route.fulfill({ json: { ok: true, msg: '' } }), { times: 1 }) // an empty list may be left out
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await expect(app.top.getByText('暂无进行中的发货计划')).toBeVisible()
  await app.open(sample)
  await expect(plans).toHaveCount(3)

  await button(app, '退出登录').click()
  await expect(button(app, '您好，请登录')).toBeVisible()
  await expect(badge(app, '备货中')).toHaveCount(0)
  await signInAs(app, '13800000002')
  // The other user's pages are closed.
  await app.page.getByRole('navigation').getByRole('button', { name: '我的', exact: true }).last().click()
  await expect(button(app, '罕台温暖煤炭店')).toBeVisible()
  await expect(figure(app, '资金账户')).toHaveText('未开通')
  await visit(app, '切换卖家版', 'subPackages/package-two/recruitment/recruitment')
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('朔澜')
})

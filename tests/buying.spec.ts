import type { App } from './journey'
import { expect, test } from './journey'

const goodsPage = 'subPackages/mine-package/goods-details/goods-details'
const orderPage = 'subPackages/mine-package/add-order/add-order'
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert')

/** The first goods on sale that match, except those of member merchants, which are ordered in another way. */
async function findGoods(app: App, fits: (goods: any) => boolean): Promise<any> {
  const goods = await app.records('goods')
  return goods.find(one => one.goods_state && one.produce_status === '正常生产' && !one.business_model && fits(one))
}
const coal = (settlement_mode: '一票' | '两票') => (one: any) => one.product_type === '块煤' && one.settlement_mode === settlement_mode

async function wantToBuy(app: App, fits: (goods: any) => boolean) {
  const goods = await findGoods(app, fits)
  await app.open(`${goodsPage}?id=${goods.id}`)
  await button(app, '立即下单').click()
  return goods
}

for (const { who, phone, mode, text, way, route } of [
  { who: 'somebody without a company', phone: '13800000001', mode: '一票', text: '没有煤厂不可以购买商品', way: '创建企业(煤厂)', route: 'register/register' },
  { who: 'a personal store that wants taxed coal', phone: '13800000002', mode: '两票', text: '创建”企业”类型的煤厂后可继续购买', way: '创建企业(煤厂)', route: 'register/register' },
  { who: 'an enterprise that wants untaxed coal', phone: '13800000003', mode: '一票', text: '检测到您有”个人”类型的煤厂', way: '切换企业(煤厂)', route: 'switchStore/switchStore' },
] as const) {
  test(`${who} is shown the way to a company that may buy`, async ({ app }) => {
    await app.signIn(phone)
    await wantToBuy(app, coal(mode))
    await expect(app.top.getByText(text)).toBeVisible()
    await button(app, way).click()
    await app.arrive(`subPackages/mine-package/${route}`)
  })
}

test('a guest who signs in while ordering continues with the company of their phone number', async ({ app }) => {
  await wantToBuy(app, coal('一票'))
  await app.page.getByRole('checkbox').check()
  await app.page.getByRole('button', { name: '本机号码一键登录' }).click()
  await expect(app.top.getByText('河北省唐山市曹妃甸区')).toBeVisible()
  await button(app, '立即下单').click()
  await expect(button(app, '切换企业(煤厂)')).toBeVisible()
})

test('blacklisted users can\'t order', async ({ app }) => {
  await app.signIn('13800000005')
  await wantToBuy(app, coal('一票'))
  await expect(message(app)).toHaveText('您是黑名单用户，无法下单，请联系平台客服')
  await expect(button(app, '确认')).toBeHidden()
})

test('goods of a member merchant are ordered with the platform\'s service package, or by phone', async ({ app }) => {
  await app.signIn()
  const goods = (await app.records('goods')).find(one => one.business_model === '担保交易' && coal('两票')(one) && one.produce_status === '正常生产')
  await app.open(`${goodsPage}?id=${goods.id}`)
  await button(app, '立即下单').click()
  await app.top.getByRole('button', { name: '联系商家' }).click()
  await expect(app.top.getByText('您已取消服务包')).toBeVisible()
  await app.top.getByRole('button', { name: '立即下单（推荐）' }).click()
  await button(app, '立即下单').last().click()
  await expect(button(app, '确认')).toBeVisible()
})

test('the order page shows the chosen specification, number of trucks and price', async ({ app }) => {
  await app.signIn('13800000002')
  const { id, skuList } = await findGoods(app, one => one.skuList.length === 3 && one.skuList.some((sku: any) => !sku.sku_state))
  const [first, second] = skuList
  const sheet = app.top.getByRole('dialog', { name: '选择规格和数量' })
  await app.open(`${goodsPage}?id=${id}`)
  await button(app, '立即下单').click()
  await expect(sheet).toContainText(`¥${first.goods_price}`)

  await sheet.getByRole('button', { name: skuList.find((sku: any) => !sku.sku_state).sku_name }).click()
  await expect(message(app)).toHaveText('该规格暂不可售')
  await expect(message(app)).toBeHidden()
  await sheet.getByRole('button', { name: second.sku_name }).click()
  await sheet.getByRole('button', { name: '增加' }).click({ clickCount: 2 })
  await sheet.getByRole('button', { name: '自提' }).click()
  await expect(sheet).toContainText(`¥${second.goods_price}`)
  await button(app, '确认').click()
  await app.arrive(orderPage)
  for (const text of [second.sku_name, `¥${second.goods_price}`, '自提'])
    await expect(app.top).toContainText(text)
  await expect(app.top.getByRole('textbox', { name: '数量' })).toHaveValue('3')
})

test('specification and address stay selected after going back', async ({ app }) => {
  await app.store({ developmentPhone: { position: 'denied' } })
  await app.signIn('13800000002')
  const { id, skuList: [, second] } = await findGoods(app, one => one.skuList.length === 3 && one.skuList[1].sku_state)
  const sheet = app.top.getByRole('dialog', { name: '选择规格和数量' })
  await app.open(`${goodsPage}?id=${id}`)
  await button(app, '立即下单').click()
  await sheet.getByRole('button', { name: second.sku_name }).click()
  await sheet.getByRole('button', { name: /^配送至/ }).click()
  const other = app.top.getByRole('dialog', { name: '配送至' }).getByRole('listitem').getByRole('button', { pressed: false })
  const region = (await other.locator('small').textContent())!
  await other.click()
  await button(app, '确认').click()
  await app.arrive(orderPage)
  await app.pressBack()
  await app.settle()
  await button(app, '立即下单').click()
  await expect(sheet).toContainText(`¥${second.goods_price}`)
  await expect(sheet).toContainText(region)

  await sheet.getByRole('button', { name: /^配送至/ }).click()
  await addAddress(app)
  await expect(sheet).toContainText('东风路1号')
})

test('addresses and stores that fail to load are requested again', async ({ app }) => {
  const sheet = app.top.getByRole('dialog', { name: '配送至' })
  await app.signIn('13800000002')
  const { id } = await findGoods(app, coal('一票'))
  await app.injectFault({ path: '/delivery_address/get_buy_info_address_page', refuse: '系统繁忙' })
  await app.open(`${goodsPage}?id=${id}`)
  await app.top.getByRole('button', { name: /^配送至/ }).click()
  await expect(sheet).toContainText('系统繁忙')
  await expect(sheet).not.toContainText('还没有收货地址')
  await button(app, '重新加载').click()
  await expect(sheet.getByRole('listitem').first()).toBeVisible()

  // An enterprise is offered to switch to its personal store, even if the stores load only at the second attempt.
  await app.signIn()
  await app.injectFault({ path: '/buyer_company/get_all_buyer_company_by_user_id', refuse: '系统繁忙' })
  await app.open(`${goodsPage}?id=${id}`)
  await button(app, '立即下单').click()
  await expect(button(app, '切换企业(煤厂)')).toBeVisible()
})

test('taxed coal comes screened, at the price of screened coal', async ({ app }) => {
  await app.signIn()
  const { skuList } = await wantToBuy(app, one => coal('两票')(one) && one.skuList.length === 2)
  const { goods_price } = skuList.find((sku: any) => sku.screening_type === '过筛')
  await expect(app.top.getByRole('dialog', { name: '选择规格和数量' })).toContainText(`¥${goods_price}`)
  await expect(button(app, '过筛')).toHaveAttribute('aria-pressed', 'true')
  await button(app, '确认').click()
  await app.arrive(orderPage)
  await expect(app.top).toContainText('是否过筛过筛')
  await expect(app.top).toContainText(`¥${goods_price}`)
})

/** Adds an address in its form, which then returns to the goods by itself. */
async function addAddress(app: App) {
  await button(app, '新增收货地址').click()
  await app.top.getByPlaceholder('填写收货人姓名').fill('韩小满')
  await app.top.getByPlaceholder('填写手机号码').fill('13800000001')
  await app.top.getByRole('button', { name: '所在地区' }).click()
  await button(app, '确定').click()
  await app.top.getByPlaceholder('街道等详细地址').fill('东风路1号')
  await button(app, '保存').click()
  await app.arrive(goodsPage)
}

test('an order continues where it was after an address is added', async ({ app }) => {
  await app.store({ developmentPhone: { position: 'denied' } })
  await app.signIn('13800000001')
  await wantToBuy(app, one => one.product_type === '地图' && one.physical_virtual)
  await app.top.getByRole('button', { name: '增加' }).click()
  await button(app, '确认').click()
  await expect(message(app)).toHaveText('请选择收货地址')
  await expect(message(app)).toBeHidden()
  // The user confirms before the list has been reloaded with the new address.
  let order!: () => void
  const ordered = new Promise<void>(resolve => order = resolve)
  await app.page.route('**/add_buy_info_address', async (route) => {
    await app.page.route('**/get_buy_info_address_page', route => ordered.then(() => route.continue()))
    await route.continue()
  })
  await addAddress(app)
  await expect(app.top.getByRole('textbox', { name: '数量' })).toHaveValue('2')
  await button(app, '确认').click()
  order()
  await app.arrive(orderPage)
  await expect(app.top).toContainText('东风路1号')
})

test('adding an address doesn\'t open an order that the store may not place', async ({ app }) => {
  await app.store({ developmentPhone: { position: 'denied' } })
  await app.signIn('13800000003')
  const { id } = await findGoods(app, coal('一票'))
  await app.open(`${goodsPage}?id=${id}`)
  await app.top.getByRole('button', { name: '配送至' }).click()
  await addAddress(app)
  await expect(button(app, '切换企业(煤厂)')).toBeVisible()
  await expect(button(app, '确认')).toBeHidden()
})

import type { App } from './journey'
import { expect, test } from './journey'
import { signInByPhone } from './login'

const folder = 'subPackages/package-four'
const buyer = '13800000003'
const seller = '13800000004'

async function openAs(app: App, phone: string, page: string) {
  await app.signIn(phone)
  await app.open(`${folder}/${page}`)
}

const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const dialog = (app: App) => app.page.getByRole('dialog')
const tab = (app: App, name: string) => app.top.getByRole('tab', { name })
const card = (app: App, text: string) => app.top.getByRole('article').filter({ hasText: text })
const arriveAt = (app: App, page: string) => app.arrive(`${folder}/${page}`)
const field = (app: App, label: string) => app.top.locator('.form-row').filter({ hasText: label })
const newest = async (app: App, name: string) => (await app.records(name)).at(-1)

/** The money of both companies, and how much of the buyer's is frozen. */
async function money(app: App) {
  await app.records('bulk loads') // creates the first loads, which already move money
  const movements = (await app.records('fund movements')).filter(one => one.account_id === 2003 || one.account_id === 2004)
  const sum = (account: number, signs: Record<string, number>) =>
    movements.filter(one => one.account_id === account).reduce((cents, one) => cents + (signs[one.buyer_flow_type] ?? 0) * Math.round(one.trade_amount * 100), 0) / 100
  const owned = { 入金: 1, 出金: -1 }
  return { buyer: sum(2003, owned), frozen: sum(2003, { 冻结: 1, 解冻: -1 }), seller: sum(2004, owned) }
}
const cent = (yuan: number) => Math.round(yuan * 100) / 100

test('a company requests a contract, the merchant signs it and plans the delivery', async ({ app }) => {
  // A guest opens the form by a link and signs in after filling it in.
  await app.open(`${folder}/contract-management/create-contract-buyer?supplier_id=5001`)
  await field(app, '商品类型').getByRole('button').click()
  await dialog(app).getByText('块煤').click()
  await dialog(app).getByText('原煤').click()
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await field(app, '采购数量').getByRole('textbox').fill('100')
  await button(app, '确认并提交').click()
  await signInByPhone(app, buyer)
  await arriveAt(app, 'contract-management/create-contract-buyer')
  await button(app, '确认并提交').click()
  await arriveAt(app, 'contract-management/contract-management-buyer')
  const { contract_num } = await newest(app, 'bulk contracts')
  await expect(card(app, contract_num)).toContainText('待签约')

  await openAs(app, seller, 'contract-management/contract-management')
  await expect(tab(app, '待签约')).toContainText('3')
  await card(app, contract_num).getByRole('button', { name: '签约' }).click()
  await expect(field(app, '商品类型')).toContainText('原煤、块煤')
  await button(app, '确认并提交').click()
  await arriveAt(app, 'contract-management/contract-management')
  await expect(tab(app, '待签约')).toContainText('2')

  await card(app, contract_num).getByRole('button', { name: '创建发货' }).click()
  await button(app, '提交发货计划').click()
  await expect(app.page.getByRole('alert').last()).toHaveText('请填写商品信息')
  await field(app, '店铺商品').getByRole('button').click()
  await dialog(app).getByPlaceholder('输入商品名称搜索').fill('六零')
  await dialog(app).getByRole('radio').filter({ hasText: '六零' }).click()
  await dialog(app).getByRole('button', { name: '确定' }).click()
  // A tap at the edge of the field puts the cursor behind the shop's price, so that it can be deleted.
  await field(app, '价格设置').getByRole('textbox').click({ position: { x: 4, y: 20 } })
  for (const key of ['Backspace', 'Backspace', 'Backspace', '6', '0', '0', '.', '5'])
    await app.page.keyboard.press(key)
  await field(app, '计划发货吨数').getByRole('textbox').fill('100')
  await expect(field(app, '总金额').getByRole('textbox')).toHaveValue('60,050.00')
  await button(app, '在地图上选择发货地').click()
  await button(app, '确认').click()
  await expect(field(app, '发货地').getByRole('textbox'), 'the address for the driver includes the town').toHaveValue(/(?:省|自治区).*市/)
  await field(app, '卸货地').getByRole('textbox').fill('煤炭物流园A区')
  await app.injectFault({ path: '/bulk_purchase_plan/add_bulk_purchase_plan', refuse: '您还未开通资金账户' })
  await button(app, '提交发货计划').click()
  await expect(dialog(app)).toContainText('您还未开通资金账户')
  await dialog(app).getByRole('button', { name: '取消' }).click()
  await button(app, '提交发货计划').click()
  await arriveAt(app, 'delivery-plan/list')
  const { plan_num } = await newest(app, 'delivery plans')
  await expect(card(app, plan_num)).toContainText('¥60500')
})

const planFive = async (app: App) => (await app.records('delivery plans')).find(plan => plan.id === 5)

test('confirming a plan freezes the buyer\'s money; a truck is loaded and unloaded', async ({ app }) => {
  const before = await money(app)
  const { plan_num, freeze_amount } = await planFive(app)
  await openAs(app, buyer, 'coal-trade-order/index')
  await tab(app, '发货').click()
  await card(app, plan_num).getByRole('button', { name: '确认' }).click()
  await expect(app.top).toContainText(`¥${freeze_amount}`)
  await button(app, '确认').click()
  await arriveAt(app, 'coal-trade-order/index')
  await expect(tab(app, '发货'), 'the page keeps its tab').toHaveAttribute('aria-selected', 'true')
  await expect(card(app, plan_num)).toContainText('剩余金额')
  expect(await money(app)).toEqual({ ...before, frozen: cent(before.frozen + freeze_amount) })

  await openAs(app, seller, 'delivery-plan/list')
  await card(app, plan_num).getByRole('button', { name: '装货' }).click()
  await field(app, '车牌号').getByRole('button').click()
  for (const key of '蒙K12345')
    await dialog(app).getByRole('button', { name: key, exact: true }).click()
  await dialog(app).getByRole('button', { name: '完成' }).click()
  await field(app, '净重').getByRole('textbox').fill('33.33')
  await button(app, '提交发货信息').click()
  await arriveAt(app, 'delivery-plan/list')
  await expect(card(app, plan_num)).toContainText('已发1车')

  const { order_num } = await newest(app, 'bulk loads')
  await openAs(app, buyer, 'coal-trade-order/index')
  await tab(app, '运单').click()
  await card(app, order_num).getByRole('button', { name: '查看详情' }).click()
  await button(app, '卸货').click()
  await field(app, '净重').getByRole('textbox').fill('33.2')
  await button(app, '确认卸货').click()
  await arriveAt(app, 'coal-trade-order/index')
  await expect(card(app, order_num)).toContainText('已收货')
})

test('a settlement of three loads is rejected, corrected and paid to the cent', async ({ app }) => {
  const before = await money(app)
  await app.act('大宗发货计划', 5, '买家确认')
  for (const tons of ['33.33', '31', '32.07']) {
    await app.act('大宗发货计划', 5, '卖家装货', tons)
    await app.act('大宗运单', (await newest(app, 'bulk loads')).id, '买家卸货')
  }
  const { goods_price, agreed_amount } = await planFive(app)

  await openAs(app, seller, 'settlement-management/settlement-management-seller')
  await tab(app, '待结算').click()
  await card(app, '禾嶂').getByRole('button', { name: '去结算' }).click()
  // Two loads of another plan wait too, until a colleague bills them.
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await button(app, '结算').click()
  await expect(dialog(app)).toContainText('结算车数5车')
  await app.setVisibility('hidden')
  await app.act('大宗发货计划', 3, '卖家提交结算')
  await app.setVisibility('visible')
  await expect(dialog(app), 'the dialog closes, since its sum has changed').toHaveCount(0)
  const amount = (tons: number) => cent(Math.round(goods_price * tons * 10_000) / 10_000)
  await expect(field(app, '结算重量')).toContainText('96.4吨')
  await field(app, '抹零金额').getByRole('textbox').fill('0.5')
  await button(app, '结算').click()
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await arriveAt(app, 'settlement-management/settlement-management-seller')
  const { id, order_num } = await newest(app, 'bulk settlements')

  await openAs(app, buyer, 'coal-trade-order/index')
  await tab(app, '结算').click()
  await card(app, order_num).getByRole('button', { name: '确认结算' }).click()
  await button(app, '驳回结算').click()
  await dialog(app).getByRole('button', { name: '确定' }).click()
  await arriveAt(app, 'coal-trade-order/index')
  await expect(card(app, order_num).getByRole('button')).toHaveCount(0)

  await openAs(app, seller, `settlement-management/seller-detail?id=${id}`)
  await button(app, '修改结算').click()
  await app.top.getByRole('article').filter({ hasText: '32.07吨' }).getByRole('checkbox').click()
  await button(app, '提交').click()
  await expect(dialog(app)).toContainText('结算车数2车，结算重量64.33吨')
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await arriveAt(app, 'settlement-management/seller-detail')
  await expect(app.top.getByRole('heading', { name: '待确认' })).toBeVisible()

  await openAs(app, buyer, `settlement-management/buyer-detail?id=${id}`)
  const price = cent(amount(64.33) - 0.5)
  await expect(app.top).toContainText(`¥${price}`)
  await button(app, '确认结算').click()
  await dialog(app).getByRole('button', { name: '确定' }).click()
  const paid = cent(price + Math.round(4.5 * 64.33 * 100) / 100)
  await expect(app.page.getByRole('alert').last()).toHaveText(`操作成功，已支付¥${paid.toLocaleString('en', { minimumFractionDigits: 2 })}`)
  expect(await money(app)).toEqual({ buyer: cent(before.buyer - paid), frozen: cent(before.frozen + agreed_amount - paid), seller: cent(before.seller + price) })
})

test('the buyer sees the seller\'s changes before confirming a plan', async ({ app }) => {
  await openAs(app, buyer, 'delivery-plan/delivery-plan-detail-buyer?id=5')
  const { goods_price } = (await app.records('delivery plans')).find(plan => plan.id === 5)
  await expect(app.top).toContainText(`¥${goods_price}`)
  const change = (yuan: number) => app.act('大宗发货计划', 5, '卖家修改', String(yuan))
  const expectChange = async (before: number, after: number, answer: string) => {
    await expect(dialog(app)).toContainText(`单价：¥${before}/吨 → ¥${after}/吨`)
    await dialog(app).getByRole('button', { name: answer }).click()
  }
  // The price changes while the buyer uses another app: the page reloads.
  await app.setVisibility('hidden')
  await change(601)
  await app.setVisibility('visible')
  await expect(app.top).toContainText('¥601')
  await button(app, '确认').click()
  await expectChange(goods_price, 601, '再看看')
  // The price changes after an attempt whose result is unknown.
  await app.injectFault({ path: '/bulk_purchase_plan/update_purchase_plan_confirm', status: 503 })
  await button(app, '确认').click()
  await expect(app.page.getByRole('alert').last()).toContainText('没有收到结果')
  await change(602)
  await button(app, '确认').click()
  // The price changes while the dialog is open.
  await expect(dialog(app)).toContainText('¥602/吨')
  await change(603)
  await expectChange(601, 602, '仍要继续')
  await expectChange(602, 603, '再看看')
  expect((await app.records('delivery plans')).find(plan => plan.id === 5).state).toBe('待确认')
  await button(app, '确认').click()
  await expect.poll(async () => (await app.records('delivery plans')).find(plan => plan.id === 5).state).toBe('进行中')

  await openAs(app, seller, 'delivery-plan/delivery-plan-detail-buyer?id=5')
  await expect(app.top).toContainText('¥603')
  await expect(button(app, '确认')).toHaveCount(0)
  // Somebody else's plan.
  await openAs(app, buyer, 'delivery-plan/delivery-plan-detail-buyer?id=7')
  await expect(app.top).toContainText('发货计划不存在')

  // The contract is signed on another phone meanwhile: it can't be cancelled any more, and the dialog closes.
  await openAs(app, seller, 'contract-management/contract-management')
  const { contract_num } = (await app.records('bulk contracts')).find(one => one.id === 107)
  await card(app, contract_num).getByRole('button', { name: '取消' }).click()
  await app.act('大宗合同', 107, '卖家签约')
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await expect(app.page.getByRole('alert').last()).toHaveText('合同进行中，不能取消')
  await expect(dialog(app)).toHaveCount(0)
  await expect(card(app, contract_num).getByRole('button', { name: '取消' })).toHaveCount(0)
})

test('a form asks before it saves over another user\'s change, and sends the confirmed figures', async ({ app }) => {
  await openAs(app, seller, 'delivery-plan/form/update?id=5')
  const { goods_price } = await planFive(app)
  await expect(field(app, '价格设置').getByRole('textbox')).toHaveValue(String(goods_price))
  await field(app, '计划发货吨数').getByRole('textbox').fill('95')
  await app.act('大宗发货计划', 5, '卖家修改', '601')
  const confirmChange = async (change: string) => {
    await expect(dialog(app)).toContainText(change)
    await dialog(app).getByRole('button', { name: '仍要继续' }).click()
  }
  await app.injectFault({ path: '/bulk_purchase_plan/update_in_progress_plan', refuse: '系统维护中' })
  await button(app, '修改发货计划').click()
  await confirmChange(`单价：¥${goods_price}/吨 → ¥601/吨`)
  await expect(field(app, '价格设置').getByRole('textbox'), 'the form shows the confirmed price').toHaveValue('601')
  await button(app, '修改发货计划').click()
  await expect.poll(() => planFive(app)).toMatchObject({ goods_price: 601, plan_amount: 95 })

  await openAs(app, seller, 'contract-management/contract-confirmation?id=107')
  await expect(field(app, '采购数量').getByRole('textbox')).toHaveValue('800')
  await app.page.route('**/get_bulk_contract?*', async (route) => {
    const answer = await (await route.fetch()).json()
    Object.assign(answer.data, { purchase_amount: 777, seller_service_fee: 6 })
    await route.fulfill({ json: answer })
  })
  const signing = app.page.waitForRequest(/update_bulk_contract_confirm$/)
  await button(app, '确认并提交').click()
  await confirmChange('采购数量：800吨 → 777吨')
  expect((await signing).postDataJSON()).toMatchObject({ purchase_amount: 777, seller_service_fee: 6 })
})

test('a plan is confirmed at its current price, and not once it is cancelled', async ({ app }) => {
  await openAs(app, buyer, 'delivery-plan/delivery-plan-detail-buyer?id=5')
  await expect(button(app, '确认')).toBeVisible()
  await app.act('大宗发货计划', 5, '买家确认')
  await app.act('大宗发货计划', 5, '卖家重新报价', '611') // no market price: those end in 0 or 5
  await button(app, '确认').click()
  await dialog(app).getByRole('button', { name: '仍要继续' }).click()
  await expect(app.page.getByRole('alert').last()).toContainText(/确认成功，冻结资金已更新为¥[\d,]+\.\d\d$/)
  expect(await planFive(app)).toMatchObject({ state: '进行中', goods_price: 611 })

  await app.act('大宗合同', 103, '卖家提交发货计划')
  const { id } = await newest(app, 'delivery plans')
  await openAs(app, buyer, `delivery-plan/delivery-plan-detail-buyer?id=${id}`)
  await expect(button(app, '确认')).toBeVisible()
  await app.act('大宗发货计划', id, '卖家取消')
  await button(app, '确认').click()
  await expect(app.page.getByRole('alert').last()).toHaveText('发货计划已取消，不能确认')
  await expect(button(app, '确认')).toHaveCount(0)
})

test('rejecting a settlement again doesn\'t reject what the seller has corrected since', async ({ app }) => {
  const state = async () => (await app.records('bulk settlements')).find(one => one.id === 331).state
  const reject = async () => {
    await button(app, '驳回结算').click()
    await dialog(app).getByRole('button', { name: '确定' }).click()
  }
  await openAs(app, buyer, 'settlement-management/buyer-detail?id=331')
  const reads = '**/get_settlement_detail?*'
  await app.page.route('**/update_settlement_reject?*', async (route) => {
    await route.fetch()
    await app.page.route(reads, read => read.abort())
    await route.abort()
  }, { times: 1 })
  await reject()
  await expect(app.page.getByRole('alert').last()).toContainText('没有收到结果')
  expect(await state()).toBe('待确认/已驳回')

  await app.act('大宗结算单', 331, '卖家重新提交', '1.5')
  await app.page.unroute(reads)
  await reject()
  const changed = app.page.getByRole('dialog', { name: '内容有变化，请核对' })
  await expect(changed).toContainText(/抹零金额：.* → ¥1.5/)
  await changed.getByRole('button', { name: '再看看' }).click()
  expect(await state()).toBe('待确认')
  await expect(app.top).toContainText('¥1.5')
})

for (const [page, step] of Object.entries({
  'delivery-plan/delivery-plan-detail-buyer?id=5': '确认',
  'waybill-management/waybill-management-detail-buyer?id=2159': '卸货',
  'settlement-management/buyer-detail?id=331': '确认结算',
})) {
  test(`${step} is offered to the buyer, but not to the seller`, async ({ app }) => {
    await openAs(app, buyer, page)
    await expect(button(app, step)).toBeVisible()
    await openAs(app, seller, page)
    await app.settle()
    await expect(app.top).toContainText(/\d吨/)
    await expect(button(app, step)).toHaveCount(0)
  })
}

test('a search looks through several fields', async ({ app }) => {
  for (const list of ['contract-management/contract-management', 'delivery-plan/list', 'waybill-management/waybill-management']) {
    await openAs(app, seller, list)
    await app.top.getByRole('searchbox').fill('鄂尔多斯')
    const asked = app.page.waitForRequest(request => request.postData()?.includes('鄂尔多斯') === true && request.url().endsWith('_page'))
    await button(app, '搜索').click()
    const groups = (await asked).postDataJSON().param.flatMap((entry: { or_group?: string }) => entry.or_group ?? [])
    expect([groups.length > 1, new Set(groups)]).toEqual([true, new Set(['searchValue'])])
  }
})

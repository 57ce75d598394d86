import type { App } from './journey'
import { expect, test } from './journey'
import { load, openFindCar, place } from './loads'

const form = 'subPackages/package-four/find-car/index'
const publishPath = '/transport_order/v2/add_transport_order'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
/** Sheets and dialogs lie over their page. */
const dialog = (app: App) => app.page.getByRole('dialog').filter({ visible: true }).last()
const answer = (app: App, name: string) => dialog(app).getByRole('button', { name, exact: true }).click()
/** With the keyboard, since another tap in the same place is ignored for a moment. */
const publish = (app: App) => button(app, '发布货源').press('Enter')
const message = (app: App) => app.page.getByRole('alert').last()
const requests = async (app: App) => (await app.records('truck requests')).filter(({ id }) => id > 1_000_000)

async function choosePlace(app: App, row: string, label: string, remark: string) {
  await button(app, row).click()
  await dialog(app).getByRole('button', { name: /^\*?地址/ }).click()
  await button(app, '确认').click()
  for (const [hint, text] of [['请输入地址备注', remark], [`请输入${label}人`, '郝建军'], ['请输入联系电话', '15400002222']])
    await dialog(app).getByPlaceholder(hint!).fill(text!)
  await answer(app, '确认')
}

test('a buyer fills in a request, is interrupted, finds the draft and publishes it', async ({ app }) => {
  test.slow()
  await app.signIn()
  await app.open(form)
  await answer(app, '确认选择')
  await choosePlace(app, '从哪儿装货？', '装货', '南门磅房')
  await choosePlace(app, '去哪儿卸货？', '卸货', '电厂煤场')

  await button(app, '请填写货物信息').click()
  await button(app, '请输入').first().click()
  await dialog(app).getByPlaceholder('添加的货物名称').fill('水洗块煤')
  await answer(app, '确定')
  await expect(app.page.getByRole('dialog')).toBeHidden()
  await button(app, '确定').click()
  await expect(message(app)).toHaveText('请选择运费结算时间')
  await button(app, '请选择').click()
  await answer(app, '确定')
  await expect(app.page.getByRole('dialog')).toBeHidden()
  await button(app, '不让').click()
  await app.top.getByRole('group', { name: '装卸排队情况' }).getByRole('button', { name: '其他' }).click()
  await app.top.getByRole('textbox', { name: '装卸排队情况' }).fill('夜里不排队')
  await button(app, '确定').click()
  await expect(button(app, '水洗块煤')).toBeVisible()
  await app.top.getByRole('textbox', { name: '元/吨' }).fill('86')
  await app.top.getByRole('textbox', { name: '数量' }).fill('10')
  await app.top.getByRole('textbox', { name: '数量' }).blur() // as the phone does when another app opens

  await app.setVisibility('hidden')
  await expect.poll(() => app.page.evaluate(() => localStorage.packageFourFindCarDraft)).toMatch(/^"[\w+/=]+"$/)
  await app.open(form) // the phone has closed the app meanwhile
  await expect(button(app, /南门磅房/)).toBeVisible()
  await app.pressBack()
  await expect(app.page.getByRole('dialog')).toBeVisible()
  await app.pressBack() // closes only the dialog
  await expect(app.page.getByRole('dialog')).toBeHidden()
  await app.arrive(form)
  await app.pressBack()
  await answer(app, '保留')
  await app.open(form)
  await expect(button(app, /南门磅房/)).toBeVisible()
  await publish(app)
  await expect(message(app)).toHaveText('发布成功')
  await expect(button(app, '从哪儿装货？')).toBeVisible()
  expect(await requests(app)).toEqual([expect.objectContaining({
    seller_org_id: 2003,
    goods_name: '水洗块煤',
    short_name_start_address: '南门磅房',
    start_address_details: expect.stringMatching(/(?:省|自治区).*市/),
    transport_price: '86',
    require_vehicle_num: 10,
    allowable_loss: 0,
    load_unload: '夜里不排队',
  })])
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await app.pressBack()
  await app.open(form)
  await expect(dialog(app)).toContainText('运费是否需要平台开票结算') // the draft is gone
})

test('a request is published once although the response got lost and the form has changed', async ({ app }) => {
  await app.signIn()
  await openFindCar(app)
  await expect(button(app, /榆阳煤台/)).toContainText('陕西省榆林市榆阳区煤炭物流园8号') // the street alone would be ambiguous
  await app.injectFault({ path: publishPath, lose: true })
  await publish(app)
  await expect(message(app)).toHaveText('发布结果暂未确认，请重试确认上次结果')
  expect(await requests(app)).toHaveLength(1)

  await app.open(form) // the app was closed, the draft is still there
  await app.top.getByRole('textbox', { name: '元/吨' }).fill('90')
  await publish(app)
  await answer(app, '取消')
  await expect(message(app)).toHaveText('当前内容已保留，请先确认上次发布结果')
  await publish(app)
  await answer(app, '确认结果')
  await expect(message(app)).toHaveText('上次货源已发布成功，当前填写内容已保留')
  expect(await requests(app)).toHaveLength(1)

  await publish(app)
  await expect(message(app)).toHaveText('发布成功')
  expect((await requests(app)).map(({ transport_price }) => transport_price)).toEqual(['86', '90'])
})

test('a user without a company creates one and continues with the form', async ({ app }) => {
  await app.signIn('13800000001')
  await openFindCar(app)
  await publish(app)
  await dialog(app).getByPlaceholder('请输入企业（煤厂）名称').fill('榆阳温暖煤炭店')
  await dialog(app).getByRole('button', { name: '请选择实际经营地址' }).click()
  await answer(app, '确定')
  await dialog(app).getByPlaceholder('请输入详细经营地址').fill('物流园8号')
  await answer(app, '确认创建')
  await expect(message(app)).toHaveText('请阅读并同意Kalvora商家隐私政策')
  await dialog(app).getByRole('checkbox').click()
  await app.injectFault({ path: '/buyer_company/add_buyer_company_register', lose: true })
  await app.page.route('**/switch_buyer_company', route => route.fulfill({ json: { ok: false } }), { times: 1 })
  await answer(app, '确认创建')
  await expect(message(app)).toHaveText('企业已创建，切换失败，请重试')
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', lose: true })
  await answer(app, '确认创建')
  await expect(message(app)).toHaveText('企业已切换，请继续发布货源')
  await publish(app)
  await expect(message(app)).toHaveText('发布成功')
  expect((await app.records('companies')).filter(({ company_name }) => company_name === '榆阳温暖煤炭店')).toHaveLength(1)
})

test('a guest signs in to publish, and the form stays filled in', async ({ app }) => {
  await openFindCar(app)
  await publish(app)
  await app.page.getByRole('checkbox').click()
  await app.page.getByRole('button', { name: '本机号码一键登录' }).click()
  await expect.poll(() => app.page.evaluate(() => localStorage.getItem('userInfo'))).toBeTruthy()
  await publish(app)
  await expect(message(app)).toHaveText('发布成功')
})

test('two taps on the customer service button open one dialog on a slow network', async ({ app }) => {
  await app.signIn()
  await app.open(form)
  await answer(app, '确认选择')
  const numbers = await app.hold({ path: '/logistics/contract/v2/details', times: 2 })
  await button(app, '联系客服').click()
  await button(app, '联系客服').click()
  await numbers.asked()
  await numbers.release()
  await app.settle()
  await expect(app.page.getByRole('dialog').filter({ visible: true })).toHaveCount(1)
})

test('a shipper publishes a load on the carriers\' platform; others learn how to become a shipper', async ({ app }) => {
  await app.signIn()
  await openFindCar(app, { cargoInfoData: load, unloadAddressInfo: place('隔壁', 38.205) }, 1)
  await publish(app)
  await expect(message(app)).toHaveText('发货地与收货地直线距离不能小于2公里')

  await openFindCar(app, { cargoInfoData: load }, 1)
  await app.injectFault({ path: '/transport_order/zur/add', lose: true })
  await publish(app)
  await expect(message(app)).toHaveText('发布结果待核实，请先在货源列表核实')
  await openFindCar(app, { cargoInfoData: load }, 1) // the phone has closed the app meanwhile
  await publish(app)
  await expect(message(app)).toHaveText('发布成功')
  expect(await requests(app)).toEqual([expect.objectContaining({ order_type: '网络货运', transport_status: '已发布', transport_price: 86 })])

  await app.signIn('13800000002')
  await app.open(form)
  await dialog(app).getByRole('button', { name: '是', exact: true }).click()
  await answer(app, '确认选择')
  await expect(dialog(app)).toContainText('当前还没有开通货主身份，请联系客服开通后使用该功能。')
  await answer(app, '取消')
  await dialog(app).getByRole('button', { name: '否', exact: true }).click()
  await answer(app, '确认选择')
  await expect(app.top.getByRole('heading', { name: '找车', exact: true })).toBeVisible()

  for (const [status, text] of [[200, '获取货主企业资料失败，请重试'], [429, '没有加载出来，请稍后再试']] as const) { // neither gives a reason
    await app.page.route('**/logistics/contract/v2/details*', route => route.fulfill({ status, json: { ok: false } }), { times: 1 })
    await app.open(form)
    await dialog(app).getByRole('button', { name: '是', exact: true }).click()
    await answer(app, '确认选择')
    await expect(message(app)).toHaveText(text)
  }

  // The user may leave instead of waiting.
  await app.open(form)
  await dialog(app).getByRole('button', { name: '是', exact: true }).click()
  await app.hold({ path: '/logistics/contract/v2/details' })
  await answer(app, '确认选择')
  await dialog(app).getByRole('button', { name: '关闭' }).click()
  await app.arrive('pages/index/index')
})

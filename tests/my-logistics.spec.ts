import type { App } from './journey'
import { expect, test } from './journey'
import { login } from './login'

const folder = 'subPackages/mine-package/lookfor-car'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const dialog = (app: App) => app.page.getByRole('dialog').filter({ visible: true }).last()
const answer = (app: App, name: string) => dialog(app).getByRole('button', { name, exact: true }).click()
const message = (app: App) => app.page.getByRole('alert').last()
const newRequests = async (app: App) => (await app.records('truck requests')).filter(({ id }) => id > 1_000_000)

async function fillIn(app: App) {
  await app.open(`${folder}/index`)
  await button(app, /请填写装货省市/).click()
  await app.top.getByRole('button', { name: /神木市/ }).click()
  await button(app, '常用联系人').click()
  await app.top.getByRole('radio').last().click()
  await button(app, '确定').click()
  await button(app, '确定').click()

  await button(app, /请填写卸货省市/).click()
  await app.top.getByRole('button', { name: /曹妃甸/ }).click()
  await app.top.getByRole('textbox', { name: '收货人' }).fill('贺军')
  await app.top.getByRole('textbox', { name: '手机号' }).fill('15400003333')
  await button(app, '确定').click()

  await button(app, '请填写货物信息').click()
  await app.top.getByRole('textbox', { name: '商品名称' }).fill('三八块')
  await app.top.getByRole('textbox', { name: '数量' }).fill('2')
  await button(app, '100').click()
  await button(app, '确定').click()
  await app.top.getByRole('textbox', { name: '一口价' }).fill('172.5')
}

test('a buyer requests two trucks, finds their drivers and repeats the request', async ({ app }) => {
  test.slow()
  await app.signIn()
  await fillIn(app)
  await app.injectFault({ path: '/transport_order/add_transport_order', lose: true })
  await button(app, '发布货源').click()
  await expect(dialog(app)).toContainText('发货成功')
  const [request] = await newRequests(app)
  expect(await newRequests(app)).toHaveLength(1)
  expect(request).toMatchObject({ start_address_details: '陕西省榆林市神木市锦界镇工业大道66号', transport_price: '172.5', transport_price_type: '一口价', allowable_loss: 100, require_vehicle_num: 2 })

  for (const step of ['认领', '发布', '司机接单', '司机接单', ...Array.from({ length: 4 }, () => '车辆前进')])
    await app.act('找车', request.id, step)
  await answer(app, '查看订单')
  await expect(app.top.getByText('三八块: 172.5元/吨')).toBeHidden() // both trucks have arrived, so the request is in the history
  await app.pressBack()
  await button(app, '找车历史').click()
  const card = app.top.getByRole('article').filter({ hasText: '三八块: 172.5元/吨，共抢2辆车' })
  await card.getByRole('button', { name: '调车详情' }).click()
  const trucks = app.top.getByRole('article')
  await expect(trucks).toHaveCount(2)
  const plate = (await app.records('trips')).findLast(({ cargo }) => cargo.id === request.id).plate
  await app.top.getByRole('searchbox').fill(plate.slice(2))
  await expect(trucks).toHaveCount(1)
  await expect(trucks.getByRole('button', { name: /154\d{8}/ })).toBeVisible()

  await app.pressBack()
  await card.getByRole('button', { name: '再来一车' }).click()
  await expect(button(app, '三八块/2车')).toBeVisible()
  await button(app, '发布货源').click()
  await expect(dialog(app)).toContainText('发货成功')
  const [, again] = await newRequests(app)
  const { id, create_time, transport_status, ...content } = request
  expect(again).toMatchObject(content)
})

test('a draft is kept for its own user until it is discarded', async ({ app }) => {
  test.slow()
  await app.signIn()
  await fillIn(app)
  await app.pressBack()
  await answer(app, '保留')
  await app.open(`${folder}/index`)
  await expect(button(app, '三八块/2车')).toBeVisible()
  await expect(app.top.getByRole('textbox', { name: '一口价' })).toHaveValue('172.5')

  await app.signIn('13800000002')
  await app.open(`${folder}/index`)
  await expect(button(app, '请填写货物信息')).toBeVisible()
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('贺军')
  await app.top.getByRole('textbox', { name: '可议价' }).fill('90')
  await button(app, '返回').click()
  await answer(app, '不保留')
  await app.open(`${folder}/index`)
  await expect(app.top.getByRole('textbox', { name: '可议价' })).toHaveValue('')
})

test('a form keeps all its parts when the session expires', async ({ app }) => {
  await app.signIn()
  await fillIn(app)
  await app.settle() // a pending request would open the login page below the next one
  await app.act('用户', 1003, '登录过期')
  await app.openAbove('subPackages/mine-package/shipping-address/shipping-address')
  await app.arrive(login)
  await app.pressBack()
  await app.arrive('subPackages/mine-package/shipping-address/shipping-address')
  await app.pressBack()
  await button(app, '三八块/2车').click()
  await expect(app.top.getByRole('textbox', { name: '商品名称' })).toHaveValue('三八块')
  await app.top.getByRole('textbox', { name: '商品名称' }).fill('二五籽')
  await app.pressBack() // not confirmed
  await button(app, '三八块/2车').click()
  await app.top.getByRole('textbox', { name: '商品名称' }).fill('二五籽')
  await button(app, '确定').click()
  await expect(button(app, '二五籽/2车')).toBeVisible()
  await button(app, /曹妃甸/).click()
  await expect(app.top.getByRole('textbox', { name: '收货人' })).toHaveValue('贺军')
})

test('saving a contact keeps what a colleague has changed meanwhile', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/addressBook?type=装货`)
  await button(app, /^修改/).first().click()
  await app.top.getByRole('textbox', { name: '联系人' }).fill('郝师傅')
  const [contact] = await app.records('truck contacts')
  const { token } = await app.control('sign-in', { phone: '13800000003' })
  const corrected = { ...contact, contacts_phone: '15400009999', default_contacts: false }
  await app.page.request.post('/sample/prod/buyer_portal/buy_info_contacts/update_buy_info_contacts', { headers: { authorization: token }, data: corrected })
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('修改成功')
  expect((await app.records('truck contacts'))[0]).toEqual({ ...corrected, contacts_name: '郝师傅' })
})

test('requests that fail to load can be reloaded', async ({ app }) => {
  await app.signIn()
  await app.injectFault({ path: '/transport_order/get_transport_order_and_traffic', refuse: '货源正在整理' })
  await app.open(`${folder}/index`)
  await expect(app.top.getByText('货源正在整理')).toBeVisible()
  await button(app, '重新加载').click()
  await expect(app.top.getByText(/水洗籽煤/)).toBeVisible()
})

test('a request that loads late doesn\'t move the form', async ({ app }) => {
  await app.signIn()
  const answer = await app.hold({ path: '/transport_order/get_transport_order_and_traffic' })
  await app.open(`${folder}/index`)
  const price = app.top.getByRole('textbox', { name: '一口价' })
  await price.fill('172.5')
  const place = await price.boundingBox()
  await answer.release()
  await expect(app.top.getByText(/水洗籽煤/)).toBeVisible()
  await expect(price).toHaveValue('172.5')
  expect(await price.boundingBox()).toEqual(place)
})

test('a request can\'t be cancelled after a driver has accepted it', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/package-four/logistics-order/index')
  const card = app.top.getByRole('article').filter({ hasText: '水洗籽煤' })
  await card.getByRole('button', { name: '取消订单' }).click()
  await app.act('找车', 7304, '发布')
  await app.act('找车', 7304, '司机接单')
  await answer(app, '没有司机接单')
  await expect(message(app)).toHaveText('已有司机接单，不能取消')
  await expect(dialog(app)).toBeHidden()
  await expect(card).toContainText('部分已调车')
  await expect(card.getByRole('button', { name: '取消订单' })).toBeHidden()

  await app.top.getByRole('tab', { name: '已完成' }).click()
  await app.top.getByRole('article').filter({ hasText: '锦界三八块' }).getByRole('button', { name: '再来一车' }).click()
  await expect(button(app, /锦界煤台/)).toBeVisible()
  await expect(button(app, '锦界三八块')).toBeVisible()
})

test('the number of trucks can be typed, and rises while its button is held', async ({ app }) => {
  await app.page.clock.install()
  await app.open('parts/blocks/forms/mj-stepper/mj-stepper')
  await app.settle() // the jump by a minute would abort pending requests
  const row = (text: string) => app.top.locator('.form-row').filter({ hasText: text })
  const [trucks, asked] = [row('车辆'), row('由页面决定')]
  const plus = trucks.getByRole('button', { name: '增加' })
  await plus.hover()
  await app.page.clock.pauseAt(Date.now() + 60_000)
  await app.page.mouse.down()
  await app.page.clock.runFor(1000) // from 0.8 s on, every 0.2 s
  await app.page.mouse.up()
  await app.page.clock.resume()
  await app.page.clock.runFor(1000)
  await expect(trucks.getByRole('textbox')).toHaveValue('3')
  await trucks.getByRole('textbox').fill('150')
  await trucks.getByRole('textbox').blur()
  await expect(trucks.getByRole('textbox')).toHaveValue('100')
  await expect(plus).toBeDisabled()

  for (const shown of ['6', '6']) {
    await asked.getByRole('button', { name: '增加' }).press('Enter')
    await expect(asked.getByRole('textbox')).toHaveValue(shown)
  }
})

import type { App } from './journey'
import { expect, test } from './journey'
import { chooseRegion, fillIn, fillInStore, photograph, uploadDocuments } from './documents'

const folder = 'subPackages/mine-package/register'
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert').last()
const companiesOf = async (app: App, owner: number) => (await app.records('companies')).filter(one => one.owner_id === owner)

async function submit(app: App, name = '注册') {
  await button(app, name).click()
  await button(app, '同意并继续').click()
}

/** Opens the registration from the goods, which can't be ordered without a company. */
async function wantToBuy(app: App, mode: '一票' | '两票') {
  const { id } = (await app.records('goods')).find(one => one.goods_state && one.produce_status === '正常生产' && !one.business_model && one.product_type === '块煤' && one.settlement_mode === mode)
  await app.open(`subPackages/mine-package/goods-details/goods-details?id=${id}`)
  await button(app, '立即下单').click()
  await button(app, '创建企业(煤厂)').click()
  await app.arrive(`${folder}/register`)
}

for (const { kind, card, mode, business } of [
  { kind: '个人', card: '个人店', mode: '一票', business: '主营个人业务' },
  { kind: '个体工商户', card: '个体工商户店', mode: '两票', business: '主营企业业务' },
  { kind: '企业', card: '企业店', mode: '两票', business: '主营企业业务' },
] as const) {
  test(`an order can continue at the goods after ${kind} is registered`, async ({ app }) => {
    await app.signIn('13800000001')
    await wantToBuy(app, mode)
    await app.top.getByRole('region', { name: card, exact: true }).getByRole('button', { name: '立即注册' }).click()
    if (kind === '个体工商户') {
      await app.top.getByRole('radio', { name: business }).click()
      await button(app, '确认').click()
    }
    await fillIn(app, kind)
    await submit(app)

    await app.arrive('subPackages/mine-package/goods-details/goods-details')
    const [company, ...others] = await companiesOf(app, 1001)
    expect(others).toEqual([])
    expect(company).toMatchObject({ self_support: kind, main_business: business, source: '' })
    await button(app, '立即下单').click()
    await expect(app.top.getByRole('dialog', { name: '选择规格和数量' })).toBeVisible()
  })
}

test('a document that can\'t be accepted is reported, and the previous photo stays', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register-individual`)
  await uploadDocuments(app, '身份证人像面', '身份证国徽面')
  await expect(app.top.getByText('证件号码')).toBeVisible()
  for (const [document, reading, text] of [
    ['身份证人像面', '无法识别', '无法识别出身份证正面信息，请确认图片是否正确清晰！'],
    ['身份证人像面', '黑名单', '该身份证信息为黑名单用户，无法注册店铺'],
    ['身份证国徽面', '已过期', '无法识别出身份证反面信息，请确认图片是否正确清晰！'],
  ] as const) {
    await app.act('证件识别', '身份证', reading)
    await photograph(app, document)
    await expect(message(app)).toHaveText(text)
    await expect(button(app, `重新拍摄${document}`)).toBeVisible()
  }
  await app.page.route('**/buyer_company/get_identity_card*', route => route.fulfill({ json: { ok: false } }), { times: 1 })
  await photograph(app, '身份证国徽面')
  await expect(message(app)).toHaveText('无法识别出身份证信息，请确认图片是否正确清晰！')
  await app.act('证件识别', '身份证', '长期有效')
  await photograph(app, '身份证国徽面')
  await expect(message(app)).toBeHidden()

  await button(app, '注册').click()
  await expect(message(app)).toHaveText('请输入企业（煤厂）名称！')
})

test('a photo that failed to upload is retried by a tap, and the form stays filled in', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register-individual`)
  await app.top.getByPlaceholder('请输入地区名+店名').fill('东胜暖冬煤炭店')
  await app.page.route('**/sample/media', route => route.abort(), { times: 1 })
  await photograph(app, '身份证人像面')
  await expect(message(app)).toHaveText('上传失败，请点照片重试')
  await button(app, '注册').click()
  await expect(message(app)).toHaveText('有文件没有上传成功，请点它重试，或删除后再提交')
  await app.injectFault({ path: '/buyer_company/get_identity_card', status: 503 })
  await button(app, '重新上传图片').click()
  await expect(app.page.getByRole('alert').filter({ hasText: '出了点小问题' })).toBeVisible()
  await button(app, '重新上传图片').click()
  await expect(button(app, '重新拍摄身份证人像面')).toBeVisible()
  await expect(app.top.getByPlaceholder('请输入地区名+店名')).toHaveValue('东胜暖冬煤炭店')
})

test('a company isn\'t registered twice when reloading its owner fails', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register`)
  await app.top.getByRole('region', { name: '个人店', exact: true }).getByRole('button', { name: '立即注册' }).click()
  await fillIn(app, '个人')
  await app.injectFault({ path: '/buyer_user/get_buyer_user_login', status: 503 })
  await submit(app)
  await expect(message(app)).toHaveText('企业（煤厂）已保存，但还没有切换过去，请再点一次')
  await button(app, '注册').click()
  await expect(app.top.getByText('请成为认证企业')).toBeVisible()
  expect(await companiesOf(app, 1001)).toHaveLength(1)

  await button(app, '暂不认证').click()
  await app.arrive('pages/mine/mine')
  await expect(app.top.getByText('东胜暖冬煤炭店')).toBeVisible()

  const [{ legal_person_id_card, id_card_photo_a }] = await companiesOf(app, 1001)
  const told = () => app.page.evaluate(() => JSON.stringify([window.kalvoraPhone!.events, { ...localStorage, userInfo: '' }]))
  await expect.poll(told).toContain('mine')
  expect(await told()).not.toContain(legal_person_id_card)
  expect(await told()).not.toContain(id_card_photo_a)
})

test('an unfinished company is completed and offered a certification', async ({ app }) => {
  await app.signIn('13800000006')
  await app.open(`${folder}/register-enterprise?company_id=2006`)
  await expect(app.top.getByText('准格尔旗沙圪澜煤炭有限公司')).toBeVisible()
  await app.act('证件识别', '营业执照', '法人不符')
  await uploadDocuments(app, '营业执照', '身份证人像面', '身份证国徽面')
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('请选择实际经营地址！')
  await chooseRegion(app)
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('身份证姓名与营业执照名称不一致！')
  await app.act('证件识别', '营业执照', '清晰')
  await uploadDocuments(app, '营业执照')
  await chooseRegion(app)
  await submit(app, '保存')
  await button(app, '去认证').click()
  await app.arrive('pages/certified-enterprise/certified-enterprise')
  expect(await companiesOf(app, 1006)).toMatchObject([{ id: 2006, source: '' }])
})

test('a store from the quick form is enough to continue an order', async ({ app }) => {
  await app.signIn('13800000001')
  await wantToBuy(app, '一票')
  await app.top.getByRole('region', { name: '个人店', exact: true }).getByRole('button', { name: '立即注册' }).click()
  await button(app, '简易注册').click()
  await app.top.getByPlaceholder('请输入地区名+店名').fill('东胜暖冬煤炭店')
  await app.top.getByPlaceholder('请输入', { exact: true }).fill('郝春生')
  await chooseRegion(app)
  await button(app, '确认创建').click()
  await expect(message(app)).toHaveText('请输入详细地址！')
  await app.top.getByPlaceholder('请输入详细经营地址').fill('煤炭物流园A区1号')
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', refuse: '系统维护中' })
  await submit(app, '确认创建')
  await expect(message(app)).toHaveText('系统维护中')
  await button(app, '确认创建').click()
  await app.arrive('subPackages/mine-package/goods-details/goods-details')
  expect(await companiesOf(app, 1001)).toMatchObject([{ source: '需完善企业', main_business: '主营个人业务' }])
  await button(app, '立即下单').click()
  await expect(app.top.getByRole('dialog', { name: '选择规格和数量' })).toBeVisible()
})

test('a personal store created before the app was closed isn\'t created again', async ({ app }) => {
  await app.signIn('13800000001')
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', refuse: '系统维护中' })
  for (const [text, person] of [['系统维护中', '郝春生'], ['切换成功！', '贺军']] as const) {
    await fillInStore(app, '个人')
    await app.top.getByPlaceholder('请输入', { exact: true }).fill(person)
    await app.top.getByRole('button', { name: '确认创建' }).click()
    await expect(app.page.getByRole('alert').last()).toHaveText(text)
  }
  await app.arrive('pages/mine/mine')
  expect((await app.records('companies')).filter(({ company_name }) => company_name === '东胜暖冬煤业')).toMatchObject([{ custname: '贺军' }])
})

test('the quick form doesn\'t change the user\'s current personal store', async ({ app }) => {
  await app.signIn('13800000001')
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', refuse: '系统维护中' })
  await fillInStore(app, '个人')
  await button(app, '确认创建').click()
  await expect(message(app)).toHaveText('系统维护中')
  await app.open('subPackages/mine-package/switchStore/switchStore')
  await app.top.getByRole('button', { name: '东胜暖冬煤业' }).click()
  await expect(message(app)).toHaveText('切换成功！')
  await fillInStore(app, '个人')
  await app.top.getByPlaceholder('请输入地区名+店名').fill('东胜新店')
  await button(app, '确认创建').click()
  await expect(message(app)).toHaveText('已有个人店')
  expect(await companiesOf(app, 1001)).toMatchObject([{ company_name: '东胜暖冬煤业' }])
})

test('an existing personal store isn\'t mistaken for a new one', async ({ app }) => {
  await app.signIn('13800000002')
  await app.open('subPackages/mine-package/simple-register/simple-register?self_support=个人')
  await app.top.getByPlaceholder('请输入地区名+店名').fill('罕台温暖煤炭店')
  await button(app, '确认创建').click()
  await expect(message(app)).toHaveText('已有个人店')
})

test('a company from the quick form becomes the current one even after the user has left the form', async ({ app }) => {
  await app.signIn('13800000001')
  await fillInStore(app, '企业')
  const answer = await app.hold({ path: '/buyer_company/add_buyer_company_register' })
  await button(app, '确认创建').click()
  await answer.asked()
  await app.openAbove('subPackages/package-two/fundsmanagement/index')
  await expect(app.top).toContainText('暂未注册')
  await answer.release()
  await expect(message(app)).toHaveText('切换成功！')
  await expect(app.top).toContainText('完善店铺')
  const [company] = await companiesOf(app, 1001)
  expect((await app.records('users')).find(({ id }) => id === 1001).company_id).toBe(company.id)
})

test('a failed photo on another page doesn\'t stop the quick form from switching to its company', async ({ app }) => {
  await app.signIn('13800000001')
  await fillInStore(app, '企业')
  const answer = await app.hold({ path: '/buyer_company/add_buyer_company_register' })
  await button(app, '确认创建').click()
  await answer.asked()
  await app.openAbove(`${folder}/register-individual`)
  await app.injectFault({ path: '/media', status: 503 })
  await photograph(app, '身份证人像面')
  await expect(message(app)).toHaveText('上传失败，请点照片重试')
  await answer.release()
  await expect(message(app)).toHaveText('切换成功！')
})

test('going back while the quick form checks the right to a store shows that nothing was sent', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open('pages/setting/setting')
  await app.openAbove('subPackages/mine-package/simple-register/simple-register?self_support=个人')
  const right = await app.hold({ path: '/buyer_company/get_buy_company_determine' })
  await button(app, '确认创建').click()
  await right.asked()
  await app.pressBack()
  await expect(message(app)).toHaveText('没有提交成功，请重试')
  await right.release()
})

test('a company chosen while the quick form creates another one stays the current one', async ({ app }) => {
  await app.signIn()
  await fillInStore(app, '企业')
  const answer = await app.hold({ path: '/buyer_company/add_buyer_company_register' })
  await button(app, '确认创建').click()
  await answer.asked()
  await app.openAbove('subPackages/mine-package/switchStore/switchStore')
  await app.top.getByRole('button', { name: '禾嶂煤炭经营部' }).click()
  await app.arrive('subPackages/mine-package/simple-register/simple-register')
  await answer.release()
  await app.arrive('pages/mine/mine')
  expect((await app.records('users')).find(({ id }) => id === 1003).company_id).toBe(2053)
})

const plan = JSON.stringify({ payment_amount: 1000, yearNumber: 2, discount_price: 200 })
const toBeCertified = `type=${encodeURIComponent('认证')}&viplist=${encodeURIComponent(plan)}`

test('leaving before the company is registered orders no certification', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register-individual?${toBeCertified}`)
  await fillIn(app, '个人')
  const answer = await app.hold({ path: '/buyer_company/add_buyer_company_register' })
  await submit(app)
  await answer.asked()
  await app.openAbove('pages/setting/setting')
  await answer.release()
  await expect(message(app)).toHaveText('创建成功')
  await app.settle()
  await app.arrive('pages/setting/setting')
  const [company] = await companiesOf(app, 1001)
  expect((await app.records('certifications')).filter(one => one.im_buy_company_id === company.id)).toEqual([])
})

test('a new company that is to be certified gets one order and leads to its payment', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register?${toBeCertified}`)
  await app.top.getByRole('region', { name: '个人店', exact: true }).getByRole('button', { name: '立即注册' }).click()
  await fillIn(app, '个人')
  await app.injectFault({ path: '/buyer_company_vip/create_vip_order', lose: true })
  await submit(app)
  await app.arrive('subPackages/mine-package/cashier-desk/cashier-desk')
  const [company] = await companiesOf(app, 1001)
  expect((await app.records('certifications')).filter(one => one.im_buy_company_id === company.id)).toMatchObject([{ year_number: '2', status: '待付款' }])
})

test('going back before the certification is ordered says that only the certification failed', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register?${toBeCertified}`)
  await app.top.getByRole('region', { name: '个人店', exact: true }).getByRole('button', { name: '立即注册' }).click()
  await fillIn(app, '个人')
  const user = await app.hold({ path: '/buyer_user/get_buyer_user' }) // the app checks whether this is still the current company
  await submit(app)
  await user.asked()
  await app.pressBack()
  await expect(message(app)).toHaveText('认证订单没有提交成功，请重试')
  await user.release()
})

test('a place on the map fills in the whole address; changing the region keeps the rest', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(`${folder}/register-individual`)
  const map = async () => {
    await button(app, '在地图上选择经营地址').click()
    await expect(button(app, '确认')).toBeEnabled()
    await expect(app.top.getByText('移动地图选择地址')).toBeHidden()
    await button(app, '确认').click()
    await app.arrive(`${folder}/register-individual`)
  }
  const detail = app.top.getByPlaceholder('请输入详细经营地址')
  await detail.fill('旧地址')
  await map()
  await expect(detail).not.toHaveValue('旧地址')
  const address = await detail.inputValue()
  const other = button(app, '北京市东城区')
  await app.top.getByRole('button', { name: /自治区|省/ }).click()
  await button(app, '确定').click()
  await expect(other).toBeVisible()
  await expect(detail).toHaveValue(address)
  await map()
  await expect(other).toBeHidden()
  await expect(detail).toHaveValue(address)
})

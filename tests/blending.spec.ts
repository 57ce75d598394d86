import type { App } from './journey'
import { expect, test } from './journey'
import { signInByPhone } from './login'
import { photo } from './documents'

const pages = 'subPackages/package-three/coal-blending-new'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const tick = (app: App, name: string | RegExp) => app.top.getByRole('checkbox', { name }).click()

const expectMessage = (app: App, text: string | RegExp) => expect(app.page.getByRole('alert').last()).toHaveText(text)

async function fillInDemand(app: App, { heat = '5000', sulfur = '0.6', most = '', price = '600' } = {}) {
  await app.top.getByLabel('热值(kCal)').fill(heat)
  await app.top.getByLabel('硫分(%)').fill(sulfur)
  await app.top.getByLabel('最大可接受').fill(most)
  await app.top.getByLabel('单价(元/吨)').fill(price)
  await button(app, '下一步').click()
}

/** Adds own coal sources by their names, and a number of goods from the mall. */
async function addSources(app: App, own: string[], goods = 0) {
  await button(app, '添加煤源').click()
  if (goods) {
    await button(app, /平台煤源/).click()
    for (let place = 0; place < goods; place++)
      await app.top.getByRole('checkbox').nth(place).click()
    await button(app, '加入煤源').click()
    await expect(app.top.getByRole('checkbox', { name: '平台煤源' })).toHaveCount(goods)
    for (let place = 0; place < goods; place++)
      await app.top.getByRole('checkbox').nth(place).click()
  }
  for (const name of own)
    await tick(app, name)
  await button(app, '确认煤源').click()
  await expect(button(app, '开始配煤')).toBeVisible()
}

test('a demand that no blend can meet is relaxed, and the blend is saved', async ({ app }) => {
  test.slow()
  await app.signIn()
  await app.open(`${pages}/ai-calculator`)
  await button(app, /输入需求指标/).click()
  await fillInDemand(app, { sulfur: '0.1' })
  await addSources(app, ['神木洗末煤', '府谷混煤', '朔州高硫煤'], 2)
  await button(app, '开始配煤').click()
  await expect(app.top.getByText(/硫分最低只能配到[\d.]+%，高于可接受的0.1%/)).toBeVisible()
  await expect(button(app, '收藏方案')).toBeHidden()

  await button(app, '调整重算').click()
  await fillInDemand(app, { sulfur: '0.1', most: '0.6' })
  await button(app, '开始配煤').click()
  await expect(app.top.getByText('配煤成功')).toBeVisible()
  await button(app, '收藏方案').click()
  await expectMessage(app, '收藏成功')
  const [record] = (await app.records('blending records')).slice(-1)
  const { resultData, coalType } = JSON.parse(record.result_snapshot)
  expect(coalType.reduce((sum: number, { percentage }: { percentage: string }) => sum + Math.round(Number.parseFloat(percentage) * 100), 0)).toBe(10_000)
  expect(resultData.st_ar).toBeLessThanOrEqual(0.6)
  expect(Math.abs(resultData.calorificValue - 5000)).toBeLessThanOrEqual(50)

  for (const title of ['待计算煤源', '根据合同需求配煤找煤', '配煤']) {
    await app.pressBack()
    await expect(app.top.getByRole('heading', { name: title, exact: true })).toBeVisible()
  }
  await expect(app.top.getByText('请先去选择配煤方式')).toBeVisible()
  const kept = button(app, /已收藏/).first()
  await expect(kept).toContainText(String(resultData.price))
  await kept.click()
  await expect(app.top.getByRole('definition').getByText(String(resultData.price), { exact: true })).toBeVisible()
  await expect(app.top.getByRole('row')).toHaveCount(coalType.length + 1)
  await expect(button(app, '调整重算')).toBeHidden()
  await app.pressBack()
  await expect(app.top.getByText('最近配煤记录')).toBeVisible()
})

test('shares must add up to 100%, and an unfinished blend is kept for its user only', async ({ app }) => {
  test.slow()
  await app.signIn()
  await app.open(`${pages}/ai-calculator`)
  await button(app, /输入煤源和比例/).click()
  await addSources(app, ['神木洗末煤'])
  await button(app, '开始配煤').click()
  await expectMessage(app, '请添加至少两个煤源')
  await addSources(app, ['府谷混煤'])
  const share = (name: string) => app.top.getByRole('region', { name }).getByLabel('比例(%)')
  await share('神木洗末煤').fill('30')
  await share('府谷混煤').fill('69')
  await button(app, '开始配煤').click()
  await expectMessage(app, '比例合计需为100%')

  await button(app, '返回').click()
  await button(app, /已添加 2个煤源，已填写比例/).click()
  await expect(share('府谷混煤')).toHaveValue('69')

  // The blend is still open when the session ends and somebody else takes the phone.
  await app.act('用户', 1003, '登录过期')
  await button(app, '添加煤源').click()
  await signInByPhone(app, '13800000004')
  await app.open(`${pages}/ai-calculator`)
  await expect(app.top.getByText('请先去选择配煤方式')).toBeVisible()
})

test('an unfinished blend is updated: one coal has a new price, another is no longer sold', async ({ app }) => {
  test.slow()
  await app.signIn()
  await app.setTime('2027-01-04 10:00:00')
  await app.open(`${pages}/demand`)
  await fillInDemand(app)
  const isById = ({ field }: { field: string }) => field === 'id'
  const rereading = app.page.waitForRequest(request => request.method() === 'POST' && Boolean(request.postDataJSON()?.param?.some(isById)))
  await addSources(app, ['神木洗末煤'], 2)
  const ids: number[] = (await rereading).postDataJSON().param.filter(isById).map(({ value }: { value: number }) => value)
  const goods = await app.records('goods')
  const [leaving, staying] = ids.map(id => goods.find(one => one.id === id))
  const card = (coal: typeof leaving) => app.top.getByRole('region', { name: /^(?!神木洗末煤$)/ }).nth(ids.indexOf(coal.id))
  await app.setTime('2027-02-10 10:00:00')
  await app.open(`${pages}/ai-calculator`)
  await app.act('商品', leaving.id, '下架')
  const prices = await app.hold({ path: '/seller_goods/get_page_seller_goods' })
  const blending = app.page.waitForRequest('**/get_linear_constraint')
  await button(app, /已填写需求，已添加 3个煤源/).click()
  await button(app, '开始配煤').click() // before today's prices are there
  await prices.release()
  await expectMessage(app, /“.+”已下架/)
  const { coal_sources } = (await blending).postDataJSON()
  await expect(button(app, '调整重算')).toBeVisible()
  await app.pressBack()
  await expect(card(leaving)).toContainText('已下架')
  await expect(card(staying)).not.toContainText('已下架')
  const { goods_price } = (await app.records('goods')).find(({ id }) => id === staying.id)
  expect(goods_price).not.toBe(staying.goods_price)
  await expect(card(staying)).toContainText(String(goods_price))
  expect(coal_sources.find(({ id }: { id: number }) => id === staying.id).price).toBe(goods_price)

  const stalled = await app.hold({ path: '/seller_goods/get_page_seller_goods' })
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await stalled.asked()
  await button(app, '开始配煤').click()
  await expect(button(app, '调整重算'), 'a stalled price request doesn\'t block the calculation').toBeVisible()
})

test('averages are exact, and saved although the response got lost', async ({ app }) => {
  await app.signIn()
  await app.open(`${pages}/ai-calculator-have`)
  await addSources(app, ['神木洗末煤', '府谷混煤'])
  await app.top.getByLabel('比例(%)').nth(0).fill('30')
  await app.top.getByLabel('比例(%)').nth(1).fill('70')
  await app.injectFault({ path: '/ai/coal-blending-record/create', lose: true })
  await button(app, '开始配煤').click()
  for (const mean of ['552.1', '5170', '0.54', '41.79%', '13.94%', '29.58%', '14.69%'])
    await expect(app.top.getByText(mean, { exact: true })).toBeVisible()
  await button(app, '收藏方案').click()
  await expectMessage(app, '收藏成功')
  expect((await app.records('blending records')).filter(({ is_favorite }) => is_favorite)).toHaveLength(2)
})

test('a blend that is saved late still appears in the list', async ({ app }) => {
  await app.signIn()
  await app.open(`${pages}/ai-calculator`)
  await button(app, /输入煤源和比例/).click()
  await addSources(app, ['神木洗末煤', '府谷混煤'])
  for (const place of [0, 1])
    await app.top.getByLabel('比例(%)').nth(place).fill('50')
  const kept = await app.hold({ path: '/ai/coal-blending-record/create' })
  await button(app, '开始配煤').click()
  await expect(app.top.getByText('煤源配比明细')).toBeVisible()
  await app.pressBack()
  await expect(button(app, '开始配煤')).toBeVisible()
  await app.pressBack()
  await expect(button(app, /煤源数量/)).toHaveCount(2)
  await kept.release()
  await expect(button(app, /煤源数量/)).toHaveCount(3)
})

test('the demand and the coal sources stay when the solver is slow or fails', async ({ app }) => {
  const path = '/platform_coal_factory/get_linear_constraint'
  await app.signIn()
  await app.open(`${pages}/demand`)
  await fillInDemand(app, { most: '0.5' })
  await expectMessage(app, '最大可接受硫分需要大于当前硫分')
  await expect(app.top.getByLabel('硫分(%)')).toHaveValue('0.6')
  await fillInDemand(app)
  await addSources(app, ['神木洗末煤', '府谷混煤'])
  await app.injectFault({ path, refuse: '配煤服务繁忙，请稍后再试' })
  await button(app, '开始配煤').click()
  await expectMessage(app, '配煤服务繁忙，请稍后再试')
  await app.injectFault({ path, status: 503 })
  await button(app, '开始配煤').click()
  await expectMessage(app, /出了点小问题/)
  for (const [status, text] of [[200, '没有算出来，请重试'], [429, '没有成功，请稍后重试']] as const) { // neither gives a reason
    await app.page.route(`**${path}`, route => route.fulfill({ status, json: { ok: false } }), { times: 1 })
    await button(app, '开始配煤').click()
    await expectMessage(app, text)
  }

  let release!: () => void
  const held = new Promise<void>(resolve => release = resolve)
  await app.page.route(`**${path}`, async (route) => {
    await held
    await route.continue()
  }, { times: 1 })
  await button(app, '开始配煤').click()
  await expect(app.page.getByText('加载中')).toBeVisible()
  await app.pressBack()
  await expect(app.page.getByText('加载中')).toBeHidden()
  const late = app.page.waitForResponse(`**${path}`)
  release()
  await (await late).finished()
  await app.settle()
  await expect(app.top.getByRole('heading', { name: '待计算煤源' })).toBeVisible()
  await expect(app.top.getByRole('region', { name: /煤$/ })).toHaveCount(2)
  await button(app, '开始配煤').click()
  await expect(app.top.getByText('配煤成功')).toBeVisible()
})

test('a photo of an assay report fills in a coal source', async ({ app }) => {
  const photograph = async () => {
    const chooser = app.page.waitForEvent('filechooser')
    await button(app, /拍照或上传化验单/).click()
    await app.page.getByText('从相册选择', { exact: true }).click()
    await (await chooser).setFiles(photo)
  }
  await app.signIn()
  await app.open(`${pages}/ai-calculator-have`)
  await button(app, '添加煤源').click()
  await button(app, /手动填写或拍化验单/).click()
  await app.top.getByLabel('煤源名称').fill('东胜沫煤')
  await app.top.getByLabel('灰分(%)').fill('12.5')
  await app.act('证件识别', '化验单', '无法识别')
  await photograph()
  await expectMessage(app, '无法识别化验单，请重新拍摄或手动填写')
  await button(app, '删除图片').click()
  await app.act('证件识别', '化验单', '部分模糊')
  await photograph()
  await expect(app.top.getByLabel('热值(kCal/kg)')).not.toHaveValue('')
  await expect(app.top.getByLabel('灰分(%)')).toHaveValue('12.5')
  await button(app, '保存煤源').click()
  await expectMessage(app, '请填写完整信息')
  await app.top.getByLabel('单价(元)').fill('480')
  await app.page.clock.install()
  await app.page.clock.pauseAt(Date.now() + 60_000)
  await button(app, '保存煤源').click()
  await expectMessage(app, '保存成功')
  await app.pressBack() // before the page closes by itself
  await app.page.clock.resume()

  await tick(app, '东胜沫煤')
  await button(app, '确认煤源').click()
  await button(app, '东胜沫煤').click()
  await expect(app.top.getByLabel('单价(元)')).toHaveValue('480')
  await app.top.getByLabel('单价(元)').fill('495')
  await button(app, '保存煤源').click()
  await expect(app.top.getByRole('region', { name: '东胜沫煤' })).toContainText('495')
})

test('saving an own coal source keeps what another phone has changed meanwhile', async ({ app }) => {
  await app.signIn()
  await app.open(`${pages}/indicator-entry-coal-source?id=7001`)
  await expect(app.top.getByLabel('单价(元)')).toHaveValue('655')
  await app.top.getByLabel('灰分(%)').fill('9.1')
  const [source] = await app.records('own coal sources')
  const { token } = await app.control('sign-in', { phone: '13800000003' })
  await app.page.request.post('/sample/prod/buyer_portal/ai/coal-source/update', { headers: { authorization: token }, data: { ...source, price: 640 } })
  await button(app, '保存煤源').click()
  await expectMessage(app, '保存成功')
  expect((await app.records('own coal sources'))[0]).toMatchObject({ ...source, price: 640, ash_content: 9.1, update_time: expect.anything() })
  await app.arrive('pages/index/index') // the form was opened by a link, so there is no page to return to
})

test('the older calculators find the cheapest blend too', async ({ app }) => {
  const older = 'subPackages/package-three/coal-blending'
  await app.signIn()
  await app.open(`${older}/calculator`)
  for (const [place, coal] of [['5600', '0.4', '900', '640', '500'], ['4000', '0.6', '900', '360', '500']].entries()) {
    for (const [row, name] of ['热值', '硫分', '库存(吨)', '价格', '配煤吨位(吨)'].entries())
      await app.top.getByLabel(`煤源${place + 1}${name}`, { exact: true }).fill(coal[row]!)
  }
  await expect(app.top.getByText('4800', { exact: true })).toBeVisible()
  await app.top.getByRole('tab', { name: '最低成本价' }).click()
  await expect(app.top.getByLabel('总调用量')).toHaveValue('1000')
  await app.top.getByLabel('热值', { exact: false }).last().fill('6000')
  await app.top.getByLabel('硫分', { exact: false }).last().fill('0.8')
  await button(app, '去计算').click()
  await expectMessage(app, /热值最高只能配到/)
  await app.top.getByLabel('热值', { exact: false }).last().fill('4850')
  await button(app, '去计算').click()
  await expect(app.top.getByText('占比：50%')).toHaveCount(2)
  await expect(app.top.getByText('500,000').first()).toBeVisible()

  await app.open(`${older}/ai-calculator`)
  await app.top.getByLabel('热值').fill('5000')
  await app.top.getByLabel('硫分').fill('0.8')
  await app.top.getByLabel('单价').fill('460')
  await app.top.getByLabel('需求总量').fill('999')
  await button(app, '下一步').click()
  await expectMessage(app, '需求总量至少需要1000')
  await app.top.getByLabel('需求总量').fill('1000')
  await button(app, '下一步').click()
  for (const coal of [['混煤', '4900', '508', '0.62'], ['高硫煤', '5300', '440', '1.4']]) {
    await button(app, '添加煤源').click()
    const sheet = app.page.getByRole('dialog')
    for (const [field, text] of coal.entries())
      await sheet.getByPlaceholder('请输入').nth(field).fill(text)
    await sheet.getByRole('button', { name: '保存' }).click()
    await expect(sheet).toBeHidden()
  }
  await button(app, '开始配煤').click()
  await expect(app.top.getByText('769.3吨')).toBeVisible()
  await button(app, '填写浮动指标').click()
  await expect(app.top.getByLabel('需求总量')).toHaveValue('1000')
})

import type { App } from './journey'
import { expect, test } from './journey'
import { fillInLoad } from './loads'
import { payPassword, setPassword, typePassword } from './pay-password'

const page = (name: string) => `subPackages/freight-network/${name}`
const button = (app: App, name: string) => app.page.getByRole('button', { name, exact: true })
const expectMessage = (app: App, text: string | RegExp) => expect(app.page.getByRole('alert').filter({ hasText: text }).last()).toBeVisible()

async function paidTrips(app: App) {
  return (await app.records('trips')).filter(({ payment }) => payment?.outcome === '通过').length
}

async function openPayable(app: App, cargo = '朔澜煤业1号磅房') {
  await app.open(page('payment-settlement/index'))
  await app.top.getByRole('tab', { name: '运费支付' }).click()
  await openDetails(app, cargo)
}

async function openDetails(app: App, cargo = '朔澜煤业1号磅房') {
  await app.top.getByRole('article').filter({ hasText: cargo }).getByRole('button', { name: '查看详情' }).click()
  await expect(app.top.getByRole('heading', { name: '结算详情' })).toBeVisible()
}

/** Repeats the tap: after an earlier payment, trips can't be chosen until the platform has reported that it failed. */
const chooseAll = (app: App) => expect(async () => {
  const chosen = app.top.getByText(/已选/)
  if (!await chosen.isVisible())
    await app.top.getByRole('checkbox', { name: '全选' }).click()
  await expect(chosen).toBeVisible({ timeout: 500 })
}).toPass()

async function confirmAll(app: App) {
  await chooseAll(app)
  await button(app, '确认支付').click()
  await app.page.getByRole('dialog').getByRole('button', { name: '确认支付' }).click()
}

test.beforeEach(({ app }) => app.signIn())

test('a shipper publishes cargo once although the response got lost', async ({ app }) => {
  await app.open(page('source-goods/source-goods'))
  await button(app, '新建货源').click()
  const field = (name: string) => app.top.locator('.form-row', { hasText: name })

  // On a low screen the form scrolls to the field that the message means.
  const { width, height } = app.page.viewportSize()!
  await app.page.setViewportSize({ width, height: 480 })
  await button(app, '发布货源').click()
  await expectMessage(app, '请输入货物名称')
  await expect(field('货物名称')).toBeInViewport({ ratio: 1 })
  await app.page.setViewportSize({ width, height })

  await fillInLoad(app)
  await app.injectFault({ path: '/transport_order/zur/add', lose: true })
  await button(app, '发布货源').click()
  await expectMessage(app, '发布结果待核实，请先在货源列表核实')
  await button(app, '发布货源').click()
  await expectMessage(app, '发布成功')

  await expect(app.top.getByRole('article').filter({ hasText: '长焰煤块' })).toHaveCount(1)
})

test('publishing a load on a page opened by a link leads to the home page', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/freight-network/source-goods/create')
  await fillInLoad(app)
  await app.top.getByRole('button', { name: '发布货源' }).click()
  await app.arrive('pages/index/index')
})

test('a shipper changes the price of cargo for later trucks only, and saves its poster', async ({ app }) => {
  const { id, transport_price, require_vehicle_num } = (await app.records('truck requests')).find(({ order_type, transport_status }) => order_type === '网络货运' && transport_status === '已发布')
  await app.act('找车', id, '司机接单')
  await app.open(page('source-goods/source-goods'))
  const card = app.top.getByRole('article').filter({ hasText: `¥${transport_price}` })
  await card.getByRole('button', { name: '修改运价' }).click()
  await app.page.getByPlaceholder('请输入调整后运价').fill('190')
  await button(app, '确认调整').click()
  await expectMessage(app, '运价调整成功')
  const changed = app.top.getByRole('article').filter({ hasText: '¥190' })
  await expect(changed).toContainText(`共${require_vehicle_num}辆`)
  expect((await app.records('trips')).at(-1).cargo.price).toBe(transport_price)

  // On a slow network the QR code doesn't open over the dialog that was opened since.
  const code = await app.hold({ path: '/transport_order/v2/get_transport_order_qr_code' })
  await changed.getByRole('button', { name: '分享二维码' }).click()
  await code.asked()
  await changed.getByRole('button', { name: '下架' }).click()
  await app.page.getByPlaceholder('请输入下架货源原因').fill('价格有变')
  await code.release()
  await app.settle()
  await expect(app.page.getByRole('dialog')).toHaveCount(1)
  await button(app, '取消').click()

  await changed.getByRole('button', { name: '分享二维码' }).click()
  await app.page.evaluate(() => window.kalvoraPhone!.setPermits(false))
  await button(app, '保存到相册').click()
  await app.page.getByRole('dialog').filter({ hasText: '请先开启保存到相册权限' }).getByRole('button', { name: '取消' }).click()
  await app.page.evaluate(() => window.kalvoraPhone!.setPermits(true))
  const saved = app.page.waitForEvent('download')
  await button(app, '保存到相册').click()
  expect((await saved).suggestedFilename()).toBe('货源海报.png')
})

test('an unloaded trip is signed once', async ({ app }) => {
  await app.act('货运平台', '签收', '没有结果')
  await app.open(page('waybill-sign/index'))
  const number = (await app.top.getByRole('article').first().locator('.divided-row').textContent())!.match(/ZUR\d+/)![0]
  const trip = app.top.getByRole('article').filter({ hasText: number })

  // Leaving the page while the trip is still being checked signs nothing.
  const result = await app.hold({ path: '/zur-owner/waybill/sign-result' })
  await trip.getByRole('button', { name: '签收' }).click()
  await button(app, '确认签收').click()
  await trip.getByRole('button', { name: '运单详情' }).click()
  await app.arrive(page('waybill-management/detail'))
  await result.release()
  await app.settle()
  await app.pressBack()

  // The platform corrects the weight while the dialog is open.
  await trip.getByRole('button', { name: '签收' }).click()
  await app.act('运单', Number(number.slice(-7)), '改磅单重量', '2.5')
  await button(app, '确认签收').click()
  await expect(app.page.getByRole('dialog', { name: '内容有变化，请核对' })).toContainText(/卸货吨数：[\d.]+吨 → 2.5吨/)
  await button(app, '再看看').click()
  await expect(trip).toContainText('2.5 吨')
  await trip.getByRole('button', { name: '签收' }).click()
  await button(app, '确认签收').click()
  await expectMessage(app, '签收已提交，处理中')
  await expect(trip).toContainText('签收结果待核实，请勿重复提交')
  await expect(trip.getByRole('button', { name: '签收' })).toHaveCount(0)
  await app.settle() // the list is loaded again
  await app.act('运单', Number(number.slice(-7)), '给出结果')
  await trip.getByRole('button', { name: '刷新结果' }).click()
  await expectMessage(app, '签收明细已同步')
  await expect(app.top.getByText(number)).toHaveCount(0)
})

test('going back before a signature is sent shows that nothing was signed', async ({ app }) => {
  await app.open(page('payment-settlement/index'))
  await app.openAbove(page('waybill-sign/index'))
  await button(app, '签收').first().click()
  const state = await app.hold({ path: '/zur-owner/waybill/sign-result' }) // the app reloads the state before signing
  await button(app, '确认签收').click()
  await state.asked()
  await app.pressBack()
  await expectMessage(app, '没有提交成功，请重试')
  await state.release()
})

test('all freight of a cargo is paid at once and invoiced', async ({ app }) => {
  await openPayable(app)
  const number = (await app.top.locator('.waybill-row').first().textContent())!.match(/ZUR\d+/)![0]
  await confirmAll(app)
  await expectMessage(app, '支付已提交，请在列表查看结果')
  await app.control('clock', { forward: 1 })

  await app.open(page('invoice/index'))
  await app.top.getByRole('searchbox').fill('ZUR0')
  await app.top.getByRole('searchbox').press('Enter')
  await expect(app.top.getByText('暂无匹配运单')).toBeVisible()
  await app.top.getByRole('button', { name: '清空', exact: true }).click()
  await expect(app.top.getByRole('checkbox').first()).toBeVisible()
  await app.top.getByRole('searchbox').fill(number)
  await app.top.getByRole('searchbox').press('Enter')
  await expect(app.top.getByRole('checkbox')).toHaveCount(1)
  // A search on one tab doesn't filter the others.
  const asked = app.page.waitForRequest(/statement\/page/)
  await app.top.getByRole('tab', { name: '申请记录' }).click()
  expect((await asked).postDataJSON()).not.toHaveProperty('keyword')
  await app.top.getByRole('tab', { name: '申请开票' }).click()
  await app.top.getByRole('searchbox').fill(number)
  await app.top.getByRole('searchbox').press('Enter')
  await expect(app.top.getByRole('checkbox')).toHaveCount(1)
  await app.top.getByRole('checkbox').click()
  const bank = app.top.getByLabel('开户银行')
  await bank.fill('内蒙古准格尔旗农村商业银行薛家湾支行营业部')
  expect(await bank.evaluate(field => field.scrollWidth - field.clientWidth), 'a long name is shown completely').toBe(0)
  await app.top.getByLabel('对公账号').fill('６２００990100003100')
  await button(app, '确认申请开票').click()
  await button(app, '确定').click()
  await expect(app.top.getByText('申请处理中')).toBeVisible()
  const [statement] = (await app.records('invoice statements')).slice(-1)
  await app.act('开票申请', statement.id, '开出发票')
  await button(app, '刷新原申请结果').click()
  await expect(app.top.getByText('已开票', { exact: true })).toBeVisible()
  await expect(app.top.getByRole('button', { name: '查看发票' })).toBeVisible()
})

test('an invoice header can be corrected after a lost response, but doesn\'t replace an existing one', async ({ app }) => {
  const accounts = async () => (await app.records('invoice headers')).map(({ bank_account }) => bank_account)
  const save = async (account: string) => {
    await app.top.getByLabel('银行账户').fill(account)
    await button(app, '保存').click()
  }
  const [known] = await accounts()
  await app.open(page('invoice-header/add-invoice-header'))
  for (const [label, text] of [['发票抬头', '禾嶂能源'], ['税号', '91990000MA0000001X'], ['地址', '东胜区'], ['电话', '13800000003'], ['开户银行', '蒙原银行']] as const)
    await app.top.getByLabel(label).fill(text)
  await save('6200000000000001')
  await expectMessage(app, '发票抬头添加最大数量1个')
  expect(await accounts()).toEqual([known])

  const { token } = await app.control('sign-in', { phone: '13800000003' })
  await app.page.request.get('/sample/prod/buyer_portal/invoice_info/delete_invoice_info', { headers: { authorization: token } })
  await app.injectFault({ path: '/invoice_info/add_invoice_info', lose: true })
  await app.page.route('**/add_invoice_info', async (route) => {
    await app.injectFault({ path: '/invoice_info/get_invoice_info', status: 503 }) // so the app can't check whether it was saved
    await route.continue()
  }, { times: 1 })
  await save('6200000000000002')
  await expectMessage(app, '没有收到结果，再次提交时会先核实')
  await save('６２００000000000003') // full-width digits, as typed on a Chinese keyboard
  await expectMessage(app, '修改成功')
  expect(await accounts()).toEqual(['6200000000000003'])
})

test('a request for invoices without a response is repeated with the same id', async ({ app }) => {
  const create = '/zur-owner/statement/create'
  const sent: string[] = []
  app.page.on('request', request => request.url().endsWith(create) && sent.push(request.postDataJSON().clientRequestId))
  const apply = async (name: string) => {
    await app.top.getByRole('checkbox').first().click()
    await button(app, name).click()
    await button(app, '确定').click()
  }

  await app.open(page('invoice/index'))
  await app.top.getByLabel('开户银行').fill('蒙原银行东胜支行')
  await app.top.getByLabel('对公账号').fill('6200990100003100')
  await app.injectFault({ path: create, status: 503 })
  await apply('确认申请开票')
  await expect(app.top.getByText('原申请结果暂未查到，请继续刷新或联系平台核实，请勿重复申请')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText(/有一笔申请待核实/)).toBeVisible()
  // After a refusal there is no result to look for.
  await app.injectFault({ path: create, refuse: '对公账号有误' })
  await apply('沿原申请号核实提交')
  await expect(app.top.getByText('对公账号有误')).toBeVisible()
  await app.pressBack()
  await apply('沿原申请号核实提交')
  await expect(app.top.getByText('申请处理中')).toBeVisible()
  expect(sent).toEqual([sent[0], sent[0], sent[0]])
  await app.pressBack()
  await expect(button(app, '确认申请开票')).toBeVisible()
})

test('a payment whose response got lost can\'t be repeated until the platform reports its failure', async ({ app }) => {
  await app.act('货运平台', '支付', '没有结果')
  await openPayable(app)
  const before = await paidTrips(app)
  await app.injectFault({ path: '/zur-owner/waybill/v2/pay', lose: true })
  await confirmAll(app)
  await expectMessage(app, '网络异常，请在列表核实支付结果，勿重复支付')

  await app.control('clock', { forward: 24 * 60 })
  await app.open(page('payment-settlement/index'))
  await app.top.getByRole('tab', { name: '运费支付' }).click()
  await app.top.getByRole('tab', { name: /支付中/ }).click()
  const waiting = app.top.getByRole('article').filter({ hasText: 'ZUR7101' }).first()
  await expect(waiting).toContainText('支付结果待核实，请勿重复支付')
  await waiting.getByRole('button', { name: '查看支付结果' }).click()
  await expect(app.top.getByText('支付结果待核实，请勿重复支付').first()).toBeVisible()
  await expect(app.top.getByRole('checkbox')).toHaveCount(0)

  for (const { id, payment, cargo } of await app.records('trips')) {
    if (cargo.id === 7101 && payment)
      await app.act('运单', id, '拒绝')
  }
  await app.pressBack()
  await app.top.getByRole('tab', { name: /支付失败/ }).click()
  await app.top.getByRole('article').filter({ hasText: 'ZUR7101' }).first().getByRole('button', { name: '重新支付' }).click()
  await app.settle() // the page first checks whether the payments have failed
  await chooseAll(app)
  await app.top.getByRole('button', { name: '重新支付' }).click()
  await app.act('货运平台', '支付', '通过')
  await app.page.getByRole('dialog').getByRole('button', { name: '确认支付' }).click()
  await expectMessage(app, '支付已提交，请在列表查看结果')
  expect(await paidTrips(app)).toBe(before + 11)
})

test('freight that was being paid when the user went back disappears from the list', async ({ app }) => {
  await openPayable(app)
  const answer = await app.hold({ path: '/zur-owner/waybill/v2/pay' })
  await confirmAll(app)
  await expect(app.top.getByText('提交中')).toBeVisible()
  await app.pressBack()
  const due = app.top.getByRole('article').filter({ hasText: '朔澜煤业1号磅房' })
  await expect(due).toBeVisible()
  await answer.release()
  await expect(due).toHaveCount(0)
})

test('a payment that never reached the platform locks its trips until the platform says so', async ({ app }) => {
  await openPayable(app)
  await app.page.route('**/waybill/v2/pay', route => route.abort(), { times: 1 })
  await confirmAll(app)
  await expectMessage(app, '网络异常，请在列表核实支付结果，勿重复支付')
  await openPayable(app)
  await expect(app.top.getByText('原支付结果待核实，请先下拉刷新核实').first()).toBeVisible()
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await expect(app.top.getByText(/已选/)).toHaveCount(0)
  await app.control('clock', { forward: 3 })
  await app.pressBack()
  await openDetails(app)
  await confirmAll(app)
  await expectMessage(app, '支付已提交，请在列表查看结果')
})

test('freight of the older payment channel is corrected and submitted', async ({ app }) => {
  await app.open(page('payment-settlement/index'))
  await app.top.getByRole('article').filter({ hasText: '罕台物流园A区' }).getByRole('button', { name: '查看详情' }).click()
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await button(app, '运单签收').click()
  await expect(app.page.getByText('风险运单不可参与审核，请处理风险运单')).toBeVisible()
  await button(app, '知道了').click()
  await app.top.getByRole('checkbox', { name: '全选' }).click()

  const trip = app.top.locator('.waybill-row').filter({ hasNotText: '风险运单' }).first()
  await trip.getByRole('button', { name: '调整运费' }).click()
  await app.page.getByLabel('调整原因').fill('矸石多')
  await button(app, '确认').click()
  await expectMessage(app, '请输入调整金额')
  await app.page.getByLabel('调整金额').fill('１００。５')
  // The platform corrects the weight meanwhile: after the refusal the sum is calculated again, from 20 t at ¥96.
  const id = Number((await trip.textContent())!.match(/YD\d{8}(\d+)/)![1])
  await app.act('运单', id, '改磅单重量', '20')
  await button(app, '确认').click()
  await expectMessage(app, '运费已变化，请刷新后重新调整')
  await expect(app.page.getByRole('dialog')).toContainText('1819.50元')
  await app.injectFault({ path: '/transport_order/v2/update_traffic_transport_price', lose: true })
  await button(app, '确认').click()
  await expectMessage(app, '修改成功')
  await app.settle() // until the new sum has loaded
  await trip.getByRole('checkbox').click()
  await app.act('运单', id, '改磅单重量', '21')
  await button(app, '运单签收').click()
  await expect(app.page.getByRole('dialog', { name: '内容有变化，请核对' })).toContainText('¥1,819.50 → ¥1,915.50')
  // A user who leaves meanwhile still sees the result.
  const answer = await app.hold({ path: '/transport_order/v2/traffic_pay_apply' })
  await button(app, '仍要继续').click()
  await answer.asked()
  await app.pressBack()
  await answer.release()
  await expect(app.page.getByRole('alert').filter({ hasText: '申请成功，等待平台审核' })).toBeVisible()
})

async function addVoucher(app: App) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.top.getByRole('region', { name: '凭证信息' }).getByRole('button', { name: '添加图片' }).click()
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles('sample-portal/clips/yard.jpg')
}

test('a voucher whose upload failed isn\'t ignored when the form is sent', async ({ app }) => {
  await app.open(page('payment-settlement/reject-details?id=72012'))
  await app.injectFault({ path: '/media', status: 503 })
  await addVoucher(app)
  await expect(button(app, '重新上传图片')).toBeVisible()
  await button(app, '提交补充凭证').click()
  await expectMessage(app, '有文件没有上传成功，请点它重试，或删除后再提交')
  await button(app, '重新上传图片').click()
  await expect(button(app, '重新上传图片')).toBeHidden()
  await button(app, '提交补充凭证').click()
  await expectMessage(app, '提交成功')
})

test('two phones change different fields of one record, and both changes are kept', async ({ app }) => {
  const field = (label: string) => app.top.locator('.form-row').filter({ hasText: label }).getByRole('textbox')
  await app.open(page('payment-settlement/reject-details?id=72012'))
  await field('装货吨数').fill('32.5')
  await addVoucher(app)
  await expect(app.top.getByRole('region', { name: '凭证信息' }).getByRole('button', { name: '查看图片' })).toBeVisible()
  await app.act('运单', 72012, '改磅单重量', '28.88')
  await button(app, '提交补充凭证').click()
  const changed = app.page.getByRole('dialog', { name: '内容有变化，请核对' })
  await expect(changed).toContainText('→ 28.88吨')
  await changed.getByRole('button', { name: '再看看' }).click()
  await expect(field('卸货吨数')).toHaveValue('28.88')
  await button(app, '提交补充凭证').click()
  await expectMessage(app, '提交成功')
  const trip = (await app.records('trips')).find(({ id }) => id === 72012)
  expect([trip.loaded.tons, trip.unloaded.tons, trip.isVouched]).toEqual([32.5, 28.88, true])

  await app.open(page('invoice-header/add-invoice-header?id=31'))
  await app.top.getByLabel('银行账户').fill('6200990100009999')
  await app.page.route('**/get_invoice_info*', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.phone = '0477-8888888'
    await route.fulfill({ json: answer })
  })
  const saving = app.page.waitForRequest(/update_invoice_info$/)
  await button(app, '保存').click()
  expect((await saving).postDataJSON()).toMatchObject({ phone: '0477-8888888', bank_account: '6200990100009999' })
})

test('freight of the older payment channel is paid with a password, at the price that was shown', async ({ app }) => {
  await setPassword(app)
  await openPayable(app, '罕台物流园A区')
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  const pay = async () => {
    await button(app, '确认支付').click()
    await typePassword(app)
  }
  // The platform corrects the freight while the password is typed.
  await app.page.route('**/settlement/groups', async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    for (const trip of data.flatMap(({ transportTrafficList }: any) => transportTrafficList))
      trip.settlement_transport_price += 1
    await route.fulfill({ json: { ...answer, data } }).catch(() => {}) // the page may have repeated the request meanwhile
  }, { times: 2 })
  await pay()
  await expect(app.page.getByRole('dialog', { name: '内容有变化，请核对' })).toBeVisible()
  await app.page.getByRole('button', { name: '再看看' }).click()

  let isLost = false
  await app.page.route(/\/traffic_pay$|\/groups$/, (route) => {
    isLost ||= route.request().url().endsWith('traffic_pay')
    return isLost ? route.abort() : route.continue()
  })
  await pay()
  await expect(app.top.getByText('网络异常，请在列表核实支付结果，勿重复支付')).toBeVisible()
  await expect(app.top.getByText('获取运单明细失败，请刷新重试，点击刷新')).toBeVisible()
  await expect(button(app, '确认支付')).toHaveCount(0)
  await app.page.unroute(/\/traffic_pay$|\/groups$/)
  await app.top.getByText('点击刷新').click()
  await pay()
  await app.page.getByRole('button', { name: '仍要提交' }).click()
  await expectMessage(app, '支付成功')
  expect(await app.page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain(payPassword)
})

test('no payment is sent for too many trips, or for two payment channels', async ({ app }) => {
  const sent: string[] = []
  app.page.on('request', request => sent.push(new URL(request.url()).pathname))
  const groups = (trips: object[]) => app.page.route('**/settlement/groups', route => route.fulfill({ json: { ok: true, msg: '', data: [{ goods_receive_date: '2026-12-30', transportTrafficList: trips }] } }))
  const payable = (id: number) => ({ id: String(id), paymentChannel: 'ZUR', zurPayment: { id: String(id), canPay: true, expectedAmount: '1.00', taxAmount: '0.10', freightAmount: '0.90' } })

  await groups(Array.from({ length: 101 }, (_, id) => payable(id)))
  await openPayable(app)
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await expect(app.top.getByText('¥101.00')).toBeVisible()
  await button(app, '确认支付').click()
  await expectMessage(app, '每次最多确认100单，请调整选择')

  await groups([payable(1), { id: '2', paymentChannel: 'LEGACY', settlement_transport_price: 5 }])
  await openPayable(app)
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await expect(app.top.getByText('¥待核实').first()).toBeVisible()
  await button(app, '确认支付').click()
  await expectMessage(app, '请选择同一有效支付渠道的运单')
  expect(sent.filter(path => /pay-preview|traffic_pay/.test(path))).toEqual([])
})

test('a truck that is on the road can\'t take over another trip', async ({ app }) => {
  await app.open(page('waybill-management/waybill-management'))
  const [first, second] = [app.top.getByRole('article').first(), app.top.getByRole('article').nth(1)]
  const plate = (await second.locator('.plate').textContent())!
  await first.getByRole('button', { name: '更换车辆' }).click()
  await app.page.getByText('请输入车牌号', { exact: true }).click()
  for (const character of plate)
    await app.page.locator('.plate-keyboard').getByRole('button', { name: character, exact: true }).click()
  await button(app, '确定').click()
  await button(app, '校验车辆合规性').click()
  await expectMessage(app, `${plate}有未完成的运单，不能使用`)
  await button(app, '确认').click()
  await expectMessage(app, '请校验车辆合规性')
})

test('all trips of a cargo are listed, and one is cancelled once the platform agrees', async ({ app }) => {
  await app.open(page('waybill-management/waybill-management?id=7101'))
  const own = (await app.records('trips')).filter(({ cargo }) => cargo.id === 7101).length
  for (const shown of [10, 20, own]) {
    await expect(app.top.getByRole('article')).toHaveCount(shown)
    await app.scrollToEnd()
  }
  await expect(app.top.getByText('没有更多了')).toBeVisible()
  const trip = app.top.getByRole('article').first()
  await trip.getByRole('button', { name: '取消运单' }).click()
  // The truck is loaded while the dialog is open.
  const id = Number((await trip.textContent())!.match(/YD\d{8}(\d+)/)![1])
  await app.act('运单', id, '装货')
  await button(app, '确认').click()
  await expect(app.page.getByRole('dialog', { name: '内容有变化，请核对' })).toContainText('运单状态：待装货 → 待卸货')
  await button(app, '仍要继续').click()
  await expect(app.page.getByText('ZUR 已受理，最终取消结果尚未确认。')).toBeVisible()
  await app.control('clock', { forward: 1 })
  await button(app, '查询结果').click()
  await expect(app.page.getByText('运单已取消，司机车辆已释放或由其他运单接续。')).toBeVisible()
  await button(app, '知道了').click()
  await expect(trip).toContainText('已取消')
})

import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { expect, test } from './journey'

/** What a buyer does with an order, from entering the number plates to evaluating the coal. */

const page = (name: string, query: object) => addQuery(`subPackages/mine-package/order/${name}`, query)
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert').last()

const company = 2003
const fileOf = (name: string) => `sample-portal/clips/${name}`

/** The matching detail bills of the buyer's coal orders. Each truck has one. */
async function findBills(app: App, fits: (bill: any, order: any) => unknown): Promise<any[]> {
  const orders = new Map((await app.records('sale orders')).map(order => [order.id, order]))
  return (await app.records('detail bills')).filter((bill) => {
    const order = orders.get(bill.sale_order_id)
    return order.buyer_org_id === company && order.commerce_type === '块煤' && fits(bill, order)
  })
}
const isOnRoad = (bill: any) => bill.goods_deliver_time && !bill.goods_receive_time

async function addFile(app: App, tile: string, file: string, source?: string) {
  const chooser = app.page.waitForEvent('filechooser')
  await button(app, tile).click()
  if (source)
    await app.page.getByText(source, { exact: true }).click()
  await (await chooser).setFiles(fileOf(file))
}

test.beforeEach(({ app }) => app.signIn())

test('wrong number plates are marked, and the corrected ones are sent once', async ({ app }) => {
  await app.open(page('order', {}))
  await button(app, '录入车牌').first().click()
  const truck = (place: number) => app.top.locator('section').nth(place)
  const type = async (place: number, phone: string, plate: string) => {
    await truck(place).getByLabel('司机手机号').fill(phone)
    await truck(place).getByLabel('车牌号').fill(plate)
  }
  await expect(truck(0)).toContainText('车辆一')
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('请输入')

  await type(0, '1380000', '晋a·12345')
  await type(2, '13800000022', '晋B123')
  await expect(message(app)).toBeHidden()
  await button(app, '保存').click()
  await expect(message(app)).toHaveText('请输入正确的车牌号')
  await expect(truck(0)).toContainText('请输入正确的手机号')
  await expect(truck(1)).not.toContainText('请输入正确')
  await expect(truck(2)).toContainText('请输入正确的车牌号')

  await type(0, '13800000021', '晋a·12345')
  await type(2, '13800000022', '蒙kd54321')
  const saved = await app.hold({ path: '/sale_order_detailed/add_sale_order_detailed' })
  await button(app, '保存').dblclick()
  await saved.release()
  await expect(message(app)).toHaveText('录入成功，请支付定金')
  await app.arrive('subPackages/mine-package/order/order')
  const plates = (await app.records('detail bills')).map(bill => bill.vehicle_plate_num)
  expect(plates.slice(-2)).toEqual(['晋A12345', '蒙KD54321'])
  expect(plates.filter(plate => plate === '晋A12345')).toHaveLength(1)
})

test('deposits of several trucks are added up and paid in the mini program', async ({ app }) => {
  const due = await findBills(app, (bill, order) => !bill.deposit_time && order.coupon_id)
  const { sale_order_id: id, platform_deposit: deposit } = due[0]
  const truck = (place: number) => app.top.locator('article').filter({ hasText: due[place].vehicle_plate_num })
  await app.open(page('pay', { id }))
  await expect(app.top).toContainText('已选0车, 共计:¥0')
  await button(app, '支付定金').click()
  await expect(message(app)).toHaveText('请选择明细单')

  await truck(1).click()
  await truck(0).click()
  await expect(app.top.getByRole('checkbox', { name: '全选' })).toBeChecked()
  await expect(app.top).toContainText(`已选2车, 共计:¥${deposit * 2 - 200}.00`)
  await expect(truck(1)).toContainText('优惠券')
  await truck(1).click()
  await expect(app.top).toContainText(`已选1车, 共计:¥${deposit - 200}.00`)
  await expect(truck(0)).toContainText('-¥200')

  await button(app, '支付定金').click()
  await expect(app.page.getByText(`goto=${encodeURIComponent(`/subPackages/mine-package/order/pay?id=${id}`)}`)).toBeVisible()
  await app.page.getByLabel(due[1].vehicle_plate_num).uncheck()
  await app.page.getByRole('button', { name: '完成，但不通知应用' }).click()
  // The coupon was used for the truck that was paid.
  await expect(truck(0)).toBeHidden()
  await app.settle()
  await truck(1).click()
  await expect(app.top).toContainText(`已选1车, 共计:¥${deposit}.00`)
  await expect(truck(1)).not.toContainText('优惠券')
  await expect(button(app, '支付定金')).toBeEnabled()
})

test('a truck is followed on the map, and its driver can be called', async ({ app }) => {
  const [first, second] = await findBills(app, isOnRoad)
  await app.open(page('order-detail-list', { id: first.sale_order_id, buy_order_status: '待收货' }))
  await app.injectFault({ path: '/sale_order_detailed/get_traffic_locus', status: 503 })
  const answer = await app.hold({ path: '/sale_order_detailed/get_sale_order_detailed_by_id' })
  await button(app, '查看物流').last().click()
  await answer.asked()
  await button(app, '查看物流').first().click() // only the last tap counts
  await answer.release()
  // This message differs from that for a truck that hasn't reported its position yet.
  await button(app, '车辆位置没有加载出来，点击重试').click()
  const marker = app.top.locator('.map-marker')
  const now = app.top.getByRole('listitem').first()
  await expect(marker).toHaveText(first.vehicle_plate_num)
  await expect(now).toContainText('运输中')
  await expect(app.top.getByRole('listitem').last()).toContainText('商品已下单')

  await button(app, `车辆2: ${second.vehicle_plate_num}`).click()
  await expect(marker).toHaveText(second.vehicle_plate_num)
  await expect(button(app, '打电活')).toBeEnabled()

  // While a truck can't be located, the driver of the previous one can't be called instead.
  await app.injectFault({ path: '/sale_order_detailed/get_traffic_locus', refuse: '车辆设备已离线' })
  await button(app, /^车辆1/).click()
  await expect(message(app)).toHaveText('车辆设备已离线')
  await expect(button(app, '打电活')).toBeDisabled()
  await expect(now).toContainText('发货中')
  await expect(marker).toHaveText(second.vehicle_plate_num)

  await app.page.route('**/get_traffic_locus?*', route => route.fulfill({ json: { ok: true, msg: '', data: { traffic_locus_list: [] } } }))
  await button(app, /^车辆1/).click()
  await expect(marker).toBeHidden()
  await expect(now).toContainText('您的货物正在准备中')
})

test('leaving a page stops what it was about to open or send', async ({ app }) => {
  await app.open(page('order', { tabCurrent: 3 }))
  const answer = await app.hold({ path: '/sale_order_detailed/get_sale_order_detailed_by_id' })
  const card = app.top.getByRole('article').filter({ has: app.page.getByRole('button', { name: '查看位置' }) }).first()
  await card.getByRole('button', { name: '查看位置' }).click()
  await card.getByRole('heading').click()
  await app.arrive(/sale-detail$/)
  await answer.release()
  await app.settle()
  await app.arrive(/sale-detail$/)
  await app.pressBack()

  const before = await app.records('evaluations')
  await app.top.getByRole('tab', { name: '待评价' }).click()
  await button(app, '评价').first().click()
  let leave!: () => void
  const hasLeft = new Promise<void>(resolve => leave = resolve)
  await app.page.route('**/media', route => hasLeft.then(() => route.continue()))
  await addFile(app, '添加图', 'yard.jpg', '从相册选择')
  await button(app, '提交').click()
  await expect(app.page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible()
  await app.pressBack()
  await app.arrive(/order\/order$/)
  const arrived = app.page.waitForResponse('**/media')
  leave()
  await arrived
  await app.settle()
  expect(await app.records('evaluations')).toEqual(before)
})

test('links with damaged or hostile data don\'t break the page', async ({ app }) => {
  const truck = { vehicle_plate_num: { toString: 1 }, driver_name: ['<b>'], transport: 'x', saleOrderDetailed: 0, order_time: {} }
  await app.open(page('logistics-center', { list: '[{"a"' }))
  await expect(app.top).toContainText('没有车辆信息')
  await app.open(page('car', { id: 1, data: '{"length":3}' }))
  await expect(app.top).toContainText('没有需要录入车牌的车辆')
  await app.open(page('logistics-center', { list: JSON.stringify([truck, null]) }))
  await expect(app.top.getByRole('listitem')).toHaveText(['发货中 您的货物正在准备中，请您耐心等待', '商品已下单'])
  await app.open(page('car', { id: 1, data: JSON.stringify([truck, null]) }))
  await expect(app.top.getByLabel('车牌号')).toHaveValue('')
})

test('a load is received with its weight and a photo of the weighbridge ticket', async ({ app }) => {
  const [bill] = await findBills(app, (bill, order) => isOnRoad(bill) && order.goods_order_settlement_type !== '按实发')
  await app.open(page('order-detail-list', { id: bill.sale_order_id, buy_order_status: '待收货' }))
  await button(app, '确认收货').click()
  const dialog = app.top.getByRole('dialog', { name: '确认收货' })
  await dialog.getByLabel('收货重量').fill('.')
  await dialog.getByRole('button', { name: '确认' }).click()
  await expect(message(app)).toHaveText('请输入收货重量')
  await expect(message(app)).toBeHidden()
  await dialog.getByLabel('收货重量').fill('33.2')
  await addFile(app, '选择图片', 'yard.jpg', '拍摄')
  await expect(dialog.getByRole('button', { name: '查看图片' })).toBeVisible()
  await dialog.getByRole('button', { name: '确认' }).dblclick()
  await expect(message(app)).toHaveText('收货成功')
  await expect(button(app, '确认收货')).toBeHidden()
  const received = (await app.records('detail bills')).find(({ id }) => id === bill.id)
  expect(received).toMatchObject({ goods_receive_amount: 33.2, goods_receive_pound_image_uri: expect.stringMatching(/\.jpg$/) })
})

test('after confirming a receipt, the user is asked for an evaluation only on that page', async ({ app }) => {
  await app.page.clock.install()
  await app.open(page('order', {}))
  await app.top.getByRole('tab', { name: /待收货/ }).click()
  await button(app, '确认收货').first().click()
  const receipt = await app.hold({ path: '/sale_order_detailed/update_inspection_receive' })
  await app.page.getByRole('button', { name: '确认', exact: true }).click()
  await receipt.asked()
  await app.openAbove('pages/setting/setting')
  await app.arrive('pages/setting/setting')
  await receipt.release()
  await expect(message(app)).toHaveText('收货成功')
  await app.page.clock.runFor(8000) // after a countdown the dialog opens the evaluation by itself
  await app.settle()
  await app.arrive('pages/setting/setting')
  await app.pressBack()
  await expect(app.page.getByRole('button', { name: '去评价（3）' })).toBeVisible()
})

test('a load is evaluated with stars, a comment, photos and a video, and changed later', async ({ app }) => {
  const [bill] = await findBills(app, bill => bill.goods_receive_time && !bill.evaluate_time)
  const written = async () => (await app.records('evaluations')).filter(one => one.goods_detailed_order_id === bill.id)
  const comment = app.top.getByPlaceholder('展开说说对商家的想法吧')
  await app.open(page('order-evaluation', { goods_detailed_order_id: bill.id }))
  await comment.fill('块度匀，发热量和化验单一样')
  for (const [place, label] of ['商 品 质 量', '服 务 态 度', '信息传递准确度'].entries())
    await app.top.getByRole('radiogroup', { name: label }).getByRole('radio').nth(4 - place).click()
  await addFile(app, '添加视频', 'yard.mp4', '从相册选择')
  await expect(button(app, '查看视频')).toBeVisible()
  await addFile(app, '添加图', 'yard.jpg', '从相册选择')
  const failure = await app.hold({ path: '/media', status: 503 })
  await addFile(app, '可再添加8张', 'fire.jpg', '从相册选择')
  // Sending waits for the photo that is still being uploaded, and stops when that fails.
  await button(app, '提交').click({ clickCount: 3 })
  await failure.release()
  await expect(message(app)).toHaveText('有文件没有上传成功，请点它重试，或删除后再提交')
  expect(await written()).toEqual([])
  const upload = await app.hold({ path: '/media' })
  await button(app, '重新上传图片').click()
  await button(app, '提交').click()
  await upload.release()
  await expect(message(app)).toHaveText('评价成功')
  await app.arrive('pages/index/index')
  const [first, ...others] = await written()
  expect(others).toEqual([])
  expect(first).toMatchObject({ goods_quality_degree: 5, service_attitude_degree: 4, description_degree: 3, buyer_id: 1003, evaluation_video: expect.stringMatching(/./) })
  expect(first.evaluation_images.split(',')).toHaveLength(2)

  // An evaluation that fails to load isn't overwritten.
  await app.injectFault({ path: '/evaluate/get_evaluate_by_order', status: 502 })
  await app.open(page('order-evaluation', { goods_detailed_order_id: bill.id, pageType: 'edit' }))
  await expect(app.top).toContainText('没有读到您原来的评价')
  await expect(comment).not.toBeEditable()
  await button(app, '提交').click()
  await expect(comment).toHaveValue(first.evaluate_comment)
  await comment.fill('第二车也一样好')
  await button(app, '删除图片').first().click()
  await button(app, '提交').click()
  await expect(message(app)).toHaveText('评价成功')
  expect(await written()).toEqual([{ ...first, evaluate_comment: '第二车也一样好', evaluation_images: first.evaluation_images.split(',')[1] }])
})

test('an evaluation that never arrived isn\'t reported as sent, and can be corrected after its response got lost', async ({ app }) => {
  const [bill] = await findBills(app, bill => bill.goods_receive_time && !bill.evaluate_time)
  const written = async () => (await app.records('evaluations')).filter(one => one.goods_detailed_order_id === bill.id).map(one => one.evaluate_comment)
  const path = '/evaluate/add_evaluate_buyer'
  await app.open(page('order-evaluation', { goods_detailed_order_id: bill.id }))
  await app.injectFault({ path, status: 503 })
  await button(app, '提交').click()
  await expect(message(app)).toHaveText('没有收到结果，再次提交时会先核实')

  const evaluate = async (words: string) => {
    await app.top.getByPlaceholder('展开说说对商家的想法吧').fill(words)
    await button(app, '提交').click()
  }
  await app.injectFault({ path, lose: true })
  const isUnclear = app.page.waitForResponse(response => response.status() === 503)
  await app.page.route(`**${path}`, async (route) => {
    await app.injectFault({ path: '/evaluate/get_evaluate_by_order', status: 503 }) // so the app can't check whether it was saved
    await route.continue()
  }, { times: 1 })
  await evaluate('煤泥太多')
  await isUnclear
  await expect(message(app)).toHaveText('没有收到结果，再次提交时会先核实')
  expect(await written()).toEqual(['煤泥太多'])
  await evaluate('块度匀，没有煤泥')
  await expect(message(app)).toHaveText('评价成功')
  expect(await written()).toEqual(['块度匀，没有煤泥'])
})

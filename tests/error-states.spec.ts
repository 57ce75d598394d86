import bills from '../src/areas/orders/order/order-detail-list.queries'
import orders from '../src/areas/orders/add-order/add-order.queries'
import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { expect, test } from './journey'

/** A missing response, a refusal and an empty result are different things, and the user can continue after each. */

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const reloadButton = (app: App) => button(app, '重新加载')

test('a camera shows the figures of the selected period, also after a failure', async ({ app }) => {
  await app.setTime('2027-03-10 10:00:00') // soon after midnight no truck has passed yet
  await app.signIn()
  await app.open('pages/live/index')
  const camera = button(app, /弓家塔煤矿路口/)
  await app.injectFault({ path: '/buyer_traffic_vip_order/get_user_traffic_vip_state', refuse: '系统繁忙' })
  await camera.click()
  await expect(app.page.getByRole('alert').last()).toHaveText('系统繁忙')
  await camera.click()
  const total = app.top.locator('.totals .card').first()
  await expect(total).toContainText(/[1-9]\d*辆\s*当天总车辆/)
  await app.injectFault({ path: '/device_config/get_device_push_week_data', refuse: '统计维护中' })
  await button(app, '近一周').click()
  await expect(app.page.getByRole('alert').last()).toHaveText('统计维护中')
  await expect(total).toContainText('当天总车辆')
  await button(app, '近一周').click()
  await expect(total).toContainText('近一周总车辆')
})

test('prices, filters and counts that fail to load can be reloaded where they are missing', async ({ app }) => {
  await app.signIn()
  await app.injectFault({ path: '/quoted_price_trend/get_quote_port_last_data_cc', refuse: '系统繁忙' })
  await app.open('subPackages/mine-package/coalInformation/index')
  await reloadButton(app).click()
  await expect(app.top.locator('.cci')).toContainText('元')

  await app.injectFault({ path: '/tradeDictionary/get_one_tradeDictionary', status: 503, times: 4 })
  await app.open('subPackages/mine-package/SearchCoal/index')
  await app.settle()
  await button(app, '开采方式').click()
  await reloadButton(app).click()
  await expect(app.page.getByRole('dialog').getByRole('button', { name: '露天' })).toBeVisible()

  await app.injectFault({ path: '/delivery_address/get_buy_info_address_page', status: 503 })
  await app.open('pages/quotation/choose-address')
  await reloadButton(app).click()
  await expect(button(app, /工业区钢厂东路12号料场/)).toBeVisible()

  await app.injectFault({ path: '/comments/comment_details', status: 503 })
  await app.open('pages/previewVideo/infoVideo/comment?id=8001')
  await expect(app.top).not.toContainText('0条评论')
  await reloadButton(app).click()
  await expect(app.top).toContainText(/\d条评论/)
})

test('freight is calculated to the buyer\'s address or not at all', async ({ app }) => {
  await app.store({ developmentPhone: { position: { latitude: 39.02, longitude: 117.7 } } })
  await app.signIn()
  const loseAddress = () => app.injectFault({ path: '/delivery_address/get_buy_info_address_condition', status: 503 })
  await loseAddress()
  await app.open('pages/quotation/seed-coal')
  await app.settle()
  await expect(button(app, '请选择地址')).toBeVisible()
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await expect(button(app, '工业区钢厂东路12号料场')).toBeVisible()

  await loseAddress()
  await app.open(addQuery('pages/quotation/seed-coal-detail', { data: { block_type: '三六籽', mining_area: '达拉特', two_vote_price: 655 }, type: 'two' }))
  await button(app, '重新计算').click()
  await expect(app.top).toContainText('配送至：河北省唐山市曹妃甸区')
})

test('the loaded parts of a page stay while the others are reloaded', async ({ app }) => {
  await app.signIn()
  await app.injectFault({ path: '/enterprise_quotation/get_enterprise_goods', refuse: '系统繁忙' })
  await app.open('subPackages/mine-package/enterprise-quotation/detail?id=11001')
  await expect(app.top.getByRole('img', { name: '企业报价' })).toBeVisible()
  await reloadButton(app).click()
  await expect(button(app, '展开')).toBeVisible()

  await app.injectFault({ path: '/fund_account/get_fund_account_balance_qry_r', status: 503 })
  await app.open('subPackages/package-two/fundsmanagement/recharge')
  await expect(reloadButton(app)).toBeVisible()
  await expect(app.top.locator('.bound').first()).toBeVisible()
  await reloadButton(app).click()
  await expect(app.top.getByText('户名')).toBeVisible()
})

test('a failure without a reason shows the page\'s own message', async ({ app }) => {
  await app.signIn()
  for (const [address, path, status, text] of [
    ['package-three/coal-blending-new/ai-calculator', '/ai/coal-blending-record/page', 200, '获取配煤记录失败'],
    ['mine-package/message/message', '/message/page', 200, '加载失败，请重试'],
    ['freight-network/invoice/detail?id=73001', '/result', 503, '查询失败，请刷新核实原申请，请勿重复申请'],
  ] as const) {
    await app.page.route(`**${path}`, route => route.fulfill({ status, json: { ok: false, msg: '', data: null } }))
    await app.open(`subPackages/${address}`)
    await expect(app.top.getByText(text)).toBeVisible()
  }
})

test('a page keeps its content when reloading fails', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/package-three/my-rights/my-rights?tabCurrent=1')
  const points = app.top.locator('.points')
  await expect(points).toContainText(/[1-9]\d*分/)
  await app.injectFault({ path: '/buyer/key-account/points/summary', refuse: '系统繁忙' })
  const lookAgain = async () => {
    await app.setVisibility('hidden')
    await app.setVisibility('visible')
  }
  await lookAgain()
  await expect(app.page.getByRole('alert').last()).toHaveText('系统繁忙')
  await expect(points).toContainText(/[1-9]\d*分/)

  const { block_type, mine_factory_name } = (await app.records('goods')).find(one => one.goods_state && one.block_type)
  for (const [address, path, shown] of [
    ['pages/quotation/price-adjustment-coal-mine', '/quote_picture/factory_execute_time', app.top.getByRole('img', { name: '近期调价煤矿' })],
    ['pages/live/index', '/device_config/get_car_flow_index', app.top.getByText('弓家塔区域', { exact: true })],
    [`pages/quotation/seed-coal-detail?data=${JSON.stringify({ block_type, mine_factory_name })}`, '/goods_elasticsearch/get_type_product_list', app.top.getByText('相关商品')],
  ] as const) {
    await app.open(address)
    await expect(shown).toBeVisible()
    await app.injectFault({ path, refuse: '系统繁忙' })
    const refused = app.page.waitForResponse(`**${path}`)
    await lookAgain()
    await refused
    await app.settle()
    await expect(shown).toBeVisible()
  }
})

test('a successful change isn\'t reported as a failure when reloading fails', async ({ app }) => {
  const failure = app.page.getByText('没有成功，请稍后重试')
  await app.signIn()
  await app.open(`subPackages/package-two/analyst/detail?id=${(await app.records('analyst articles'))[0].id}`)
  const follow = button(app, /^(已)?关注$/)
  const before = (await follow.textContent())!.trim()
  for (const path of ['/analyst/get_analyst_by_id', '/analyst_article/get_analyst_article_by_id'])
    await app.injectFault({ path, status: 429, times: 9 })
  await follow.click()
  await expect(follow).not.toHaveText(before)
  await app.settle()
  expect(await failure.count()).toBe(0)

  await app.open('pages/look-for/look-for')
  const rejected = app.top.getByRole('article').filter({ hasText: '审核失败' })
  await expect(rejected).toHaveCount(1)
  await app.injectFault({ path: '/post/get_un_passed_post_list', status: 429, times: 9 })
  await rejected.getByRole('button', { name: '删除' }).click()
  await expect(rejected).toHaveCount(0)
  await expect(app.page.getByRole('alert').last()).toHaveText('删除成功')
  await app.settle()
  expect(await failure.count()).toBe(0)
})

/**
 * Taps that send a request before they continue. `refused` is the page's message when the request is refused without a reason;
 * `opens` is a text of the dialog that opens instead, when a refusal isn't a failure.
 */
for (const { taps, type, page, path, refused, opens, at } of [
  { taps: ['立即下单'], page: 'subPackages/mine-package/goods-details/goods-details?id=100111', path: '/buyer_company/select_buyer_user_ext', opens: '数量' },
  { taps: ['优惠券'], page: addQuery('subPackages/mine-package/add-order/add-order', orders[0]!), path: '/buyer/coupons', refused: '优惠券获取失败' },
  { taps: ['查看物流'], page: addQuery('subPackages/mine-package/order/order-detail-list', bills[0]!), path: '/sale_order_detailed/get_sale_order_detailed_by_id', refused: '车辆位置查询失败，请重试' },
  { taps: ['结算', '待付款', '去付款', '银行转帐'], page: 'subPackages/mine-package/order/order', path: '/fund_account/get_fund_account', opens: '您暂未开通资金账户' },
  { taps: ['确定'], type: '100', page: 'subPackages/package-two/fundsmanagement/withdrawDeposit?residue_amount=250500', path: '/fund_account/get_cash_out_fee', refused: '服务费查询失败，请重试' },
  { taps: ['查询回执单'], at: '2027-03-20 10:00:00', page: 'subPackages/package-two/fundsmanagement/accountList', path: '/fund_flow_order/get_admin_receipt_receipt', refused: '没有查到回执单，请稍后重试' },
  { taps: ['弓家塔煤矿路口'], page: 'pages/live/index', path: '/buyer_traffic_vip_order/get_user_traffic_vip_state', refused: '暂时打不开摄像头，请稍后重试' },
  { taps: ['发布'], page: 'pages/look-for/look-for', path: '/post/select_post_rights', refused: '暂时不能发布，请稍后重试' },
  { taps: ['拨打电话'], page: 'pages/look-for/lookfor-fans?user_company_id=2003', path: '/buyer_company/get_buyer_company_phone', refused: '获取联系电话失败' },
  { taps: ['请选择出发地'], page: 'subPackages/mine-package/freight/index', path: '/quote_route/select_freight_rate_three_level_structure', refused: '获取地点失败，请重试' },
]) {
  test(`${page.split('?')[0]}: ${taps.at(-1)} shows a message when its request fails`, async ({ app }) => {
    if (at)
      await app.setTime(at) // a month begins without receipts
    await app.signIn()
    for (const [answer, text] of [[{ status: 429 }, '没有成功，请稍后重试'], [{ json: { ok: false } }, opens ?? refused!]] as const) {
      await app.open(page)
      if (type)
        await app.top.getByRole('textbox').fill(type)
      for (const tap of taps.slice(0, -1))
        await app.top.locator('button', { hasText: tap }).first().click()
      await app.settle()
      await app.page.route(`**${path}*`, route => route.fulfill(answer), { times: 1 })
      await app.top.locator('button', { hasText: taps.at(-1) }).or(app.top.getByLabel(taps.at(-1)!)).first().click()
      await expect(app.page.getByRole(text === opens ? 'dialog' : 'alert').last()).toContainText(text)
    }
  })
}

test('a gift card, a call and a login show a message when their requests fail', async ({ app }) => {
  const message = app.page.getByRole('alert').last()
  const busy = (path: string) => app.injectFault({ path, status: 429 })
  await app.signIn()
  await app.open('pages/index/index')
  const scan = async () => {
    await button(app, '扫一扫').click()
    await app.page.getByLabel('二维码的内容').fill('KV2026-0001')
    await app.page.getByRole('button', { name: '扫到了' }).click()
  }
  await busy('/gift_card/select_gift_card_details')
  await scan()
  await expect(message).toHaveText('没有成功，请稍后重试')
  await app.page.route('**/select_gift_card_details*', route => route.fulfill({ json: { ok: false } }), { times: 1 })
  await scan()
  await expect(app.top.getByRole('heading', { name: '没有查到礼品卡' })).toBeVisible()

  await app.open('pages/quotation/seed-coal')
  await busy('/seller_region/get_region_manager')
  await button(app, '联系客服').first().click()
  await expect(message).toHaveText('没有成功，请稍后重试')

  await app.page.evaluate(() => localStorage.clear())
  await app.open('pages/mine/mine')
  await button(app, /请登录/).click()
  await app.page.getByRole('checkbox').click()
  await busy('/buyer_user/get_buyer_user_login')
  await app.page.getByRole('button', { name: '本机号码一键登录' }).click()
  await expect(message).toHaveText('登录失败，请重试')
})

for (const [what, address, site] of [
  ['map', 'subPackages/mine-package/web-view-map/index', /coal-map/],
  ['article', 'subPackages/mine-package/coalInformation/details?id=20000', /sample\/share/],
  ['video', 'pages/previewVideo/infoVideo/infoVideo?id=8001', /sample\/share/],
] as const) {
  test(`a ${what} whose web site is down can be reloaded or left`, async ({ app }) => {
    await app.signIn()
    await app.page.route(site, route => route.fulfill({ status: 502, body: 'Bad Gateway' }))
    await app.open(address)
    await expect(button(app, '网页没有打开，点击重试')).toBeVisible()
    await expect(app.top.getByRole('heading')).not.toBeEmpty()
    await button(app, '返回').click()
    await app.arrive('pages/index/index')
  })
}

test('a single video that was deleted says so', async ({ app }) => {
  await app.open('pages/previewVideo/infoVideo/infoVideoOnce?id=99999999')
  await expect(app.top.getByText(/视频不存在/)).toBeVisible()
  await button(app, '返回').first().click()
  await app.arrive('pages/index/index')
})

import plans from '../src/areas/membership/add-member-order/add-member-order.queries'
import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { requestContract } from './changes/bulk-trade'
import { fillInColleague } from './changes/staff'
import { fillInFreight } from './changes/trucking'
import { expect, test } from './journey'
import { fillInLoad, load, openFindCar } from './loads'
import { fillIn } from './documents'

/** What a page remembers belongs to one record, one user, one search. */

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })

test('the second goods in the collection show their own prices', async ({ app }) => {
  const chart = app.page.getByRole('dialog', { name: '煤价走势' }).getByRole('figure')
  await app.setTime('2027-03-12 10:00:00') // on some days a chart has no price
  await app.signIn()
  await app.open('pages/mine/collection')
  for (const place of [0, 1]) {
    const card = app.top.getByRole('article').nth(place)
    const price = (await card.locator('.price').first().textContent())!.slice(1)
    await card.getByRole('button', { name: '看走势' }).click()
    await app.settle()
    await chart.hover({ position: { x: 340, y: 100 } }) // today
    await expect(chart).toContainText(`价格${price}`)
    await app.pressBack()
    await expect(chart).toBeHidden()
  }
})

test('text that was typed but not searched for doesn\'t change which video opens', async ({ app }) => {
  await app.signIn()
  await app.open('pages/previewVideo/infoVideo/video-list')
  const video = app.top.locator('.video-card').nth(2)
  const title = (await video.locator('b').textContent())!
  await app.top.getByRole('searchbox').fill('焦煤')
  await video.click()
  await expect(app.top.frameLocator('iframe').getByRole('heading', { name: title, exact: true })).toBeVisible()
})

test('looking at a rejected post doesn\'t change the draft of a new one', async ({ app }) => {
  const title = app.top.getByLabel('标题')
  await app.signIn()
  await app.open('pages/look-for/look-for')
  await button(app, '发布').click()
  await title.fill('求购五千大卡')
  await app.pressBack()
  await app.page.getByRole('button', { name: '保留', exact: true }).click()
  await app.top.getByRole('article').filter({ hasText: '审核失败' }).first().getByRole('heading').click()
  await expect(title).not.toHaveValue('')
  await app.pressBack()
  await button(app, '发布').click()
  await expect(title).toHaveValue('求购五千大卡')
})

test('a form accepts only as many pictures as still fit', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/mine-package/feedback/feedback')
  await app.top.getByLabel('反馈内容').fill('榜单价格')
  for (const [count, shown] of [[7, 7], [5, 9]] as const) {
    const chooser = app.page.waitForEvent('filechooser')
    await button(app, '添加图片').click()
    await app.page.getByText('从相册选择').click()
    await (await chooser).setFiles(Array.from({ length: count }, () => 'sample-portal/clips/yard.jpg'))
    await expect(app.top.locator('.bv-uni-upload img')).toHaveCount(shown)
  }
})

const recruitment = 'subPackages/package-two/recruitment'

async function applyForStore(app: App) {
  await app.open(`${recruitment}/recruitment`)
  await app.top.getByRole('region', { name: '企业店', exact: true }).getByRole('button', { name: '立即入驻' }).click()
  await app.top.getByPlaceholder('请输入店铺名称').fill('神木晨光煤店')
  await fillIn(app, '企业')
  await button(app, '下一步').click()
  await button(app, '同意并继续').click()
  await button(app, '提交').click()
}

test('a merchant sees that the store is open although it was paid for elsewhere', async ({ app }) => {
  await app.signIn('13800000001')
  await applyForStore(app)
  const status = app.top.getByRole('status')
  await expect(status).toContainText('等待审核')
  const { id } = (await app.records('onboarding orders')).at(-1)
  await app.act('商家入驻', id, '审核通过')
  await app.act('商家入驻', id, '确认收款')
  await app.open(`${recruitment}/detail`)
  await expect(status).toContainText('恭喜您，入驻成功！')
})

test('my page shows a company that was registered after the user had left its form', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open('pages/mine/mine')
  await expect(button(app, /去注册/)).toBeVisible()
  await app.openAbove('subPackages/mine-package/register/register-individual')
  await fillIn(app, '个人')
  const answer = await app.hold({ path: '/buyer_company/add_buyer_company_register' })
  await button(app, '注册').click()
  await button(app, '同意并继续').click()
  await answer.asked()
  await app.pressBack()
  await app.arrive('pages/mine/mine')
  await answer.release()
  await expect(button(app, /切换$/)).toBeVisible()
})

test('the list shows a contact that was saved after the user had left its form', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/mine-package/lookfor-car/addressBook?type=装货')
  await button(app, '新建联系人').first().click()
  await app.top.getByRole('textbox', { name: '联系人' }).fill('郝建军')
  await app.top.getByRole('textbox', { name: '手机号' }).fill('15400002222')
  const answer = await app.hold({ path: '/buy_info_contacts/add_deliver_buy_info_contacts' })
  await button(app, '保存').click()
  await answer.asked()
  await app.pressBack()
  await app.arrive('subPackages/mine-package/lookfor-car/addressBook')
  await answer.release()
  await expect(app.top.getByRole('listitem').filter({ hasText: '郝建军' })).toBeVisible()
})

/** Changes that open another page when they succeed: the taps that send them, and the path of their request. */
const leadingOn: [what: string, phone: string, path: string, tap: (app: App) => Promise<unknown>][] = [
  ['a certification', '13800000002', '/buyer_company_vip/create_vip_order', async (app) => {
    await app.open('pages/mine/mine')
    await app.openAbove('pages/certified-enterprise/certified-enterprise')
    await button(app, '下一步').click()
  }],
  ['a membership', '13800000003', '/buyer_vip_order/add_buyer_vip_order_buy', async (app) => {
    await app.open('subPackages/mine-package/vip/index')
    await button(app, '续费').click()
    await button(app, '提交订单').click()
  }],
  ['a store', '13800000001', '/buyer_business_settled/insert_buyer_business_settled', applyForStore],
  ['an account', '13800000001', '/buyer_user/buyer_user_loginout', async (app) => {
    await app.open('pages/mine/mine')
    await app.openAbove('pages/setting/account-close')
    await button(app, '同意并注销').click()
    await app.page.getByRole('button', { name: '确认注销' }).click()
  }],
]

for (const [what, phone, path, tap] of leadingOn) {
  test(`a late response about ${what} doesn't lead away from the page to which the user has gone back`, async ({ app }) => {
    let release = () => {}
    const released = new Promise<void>(resolve => release = resolve)
    await app.page.route(`**${path}*`, async (route) => {
      await released
      await route.continue()
    })
    await app.page.clock.install()
    await app.signIn(phone)
    const sent = app.page.waitForRequest(`**${path}*`)
    await tap(app)
    await sent
    const form = (await app.top.getAttribute('data-route'))!
    await app.pressBack()
    await expect(app.top).not.toHaveAttribute('data-route', form)
    const here = (await app.top.getAttribute('data-route'))!
    const answered = app.page.waitForResponse(`**${path}*`)
    release()
    expect(await (await answered).json()).toMatchObject({ ok: true })
    await app.settle()
    await app.page.clock.runFor(2000) // some messages are shown for a while before the next page opens
    await app.settle()
    await app.arrive(here)
  })
}

/** Changes before which the app reloads something: the last of these taps starts that request. */
const readBefore: [what: string, path: string, address: string, ...taps: string[]][] = [
  ['a membership', '/buyer_vip_order/v2/plans', addQuery('subPackages/package-three/add-member-order/add-member-order', plans[0]!), '提交订单'],
  ['another request for invoices', '/statement/prepare-reapply', 'subPackages/freight-network/invoice/index?retryId=73002', '提交新的结算单申请', '确定'],
  ['a payment', '/get_buy_sale_settlement_page', 'subPackages/mine-package/order/order', '结算', '待付款', '去付款', '微信支付'],
  ['a claim', '/get_sale_order_detailed_by_id', 'subPackages/mine-package/order/sale-detail?id=70131&after_sale=edit', '保存'],
]

for (const [what, path, address, ...taps] of readBefore) {
  test(`going back before ${what} is sent shows once that nothing was sent`, async ({ app }) => {
    const told = app.page.getByRole('alert')
    await app.signIn()
    await app.open('pages/setting/setting')
    await app.openAbove(address)
    for (const name of taps.slice(0, -1))
      await app.page.locator('button', { hasText: new RegExp(`^\\s*${name}\\s*$`) }).last().click()
    await app.settle()
    const asked = new Promise<() => Promise<void>>(resolve => app.page.route(`**${path}*`, route =>
      resolve(() => route.fulfill({ json: { ok: true, data: [], results: [] } })), { times: 1 }))
    await app.page.locator('button', { hasText: taps.at(-1) }).last().click()
    const answer = await asked
    await app.pressBack()
    await expect(told).toHaveText('没有提交成功，请重试')
    await answer()
    await app.settle()
    expect(await told.filter({ hasNotText: '没有提交成功，请重试' }).count()).toBe(0)
  })
}

test('a quotation page that stays open overnight shows the new day', async ({ app }) => {
  await app.setTime('2027-03-10 07:30:00')
  await app.signIn()
  await app.open('pages/quotation/quotation')
  const day = button(app, '选择日期')
  const range = button(app, '选择日期区间')
  await expect(day).toHaveText('03/09')
  await expect(range).toContainText('2027-03-10')
  await app.setVisibility('hidden')
  await app.control('clock', { now: '2027-03-11 08:00:00' })
  await app.page.clock.setSystemTime('2027-03-11T08:00:00+08:00')
  await app.setVisibility('visible')
  await expect(day).toHaveText('03/10')
  await expect(range).toContainText('2027-03-11')
})

test('a user whose session has expired is asked to sign in, not to buy a membership', async ({ app }) => {
  await app.store({ lastUser: '1003' })
  await app.open('pages/quotation/port-coal-price')
  await app.top.getByRole('tab', { name: '港口报价' }).click()
  await expect(app.page.getByText('本机号码一键登录')).toBeVisible()
})

test('after a membership is paid, going back from the quotations leads to the plans, not to the checkout', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/mine-package/vip/index')
  await button(app, '续费').click()
  await button(app, '提交订单').click()
  await button(app, '确认付款').click()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await app.page.getByRole('button', { name: '看报价', exact: true }).click()
  await app.arrive('pages/quotation/quotation')
  await app.page.evaluate(() => Object.assign(window, { seen: new MutationObserver(() => {
    if (document.querySelector('[data-route$="add-member-order"]'))
      document.title = 'checkout'
  }).observe(document.body, { childList: true, subtree: true, attributes: true }) }))
  await app.pressBack()
  await app.arrive('subPackages/mine-package/vip/index')
  await expect(app.page).not.toHaveTitle('checkout')
})

/** Forms that are filled in for a company, and the buttons that send them. */
const begun: [what: string, begin: (app: App) => Promise<unknown>, ...send: string[]][] = [
  ['an order', async (app) => {
    const goods = (await app.records('goods')).find(one => one.product_type === '块煤' && one.settlement_mode === '两票' && one.goods_state && one.produce_status === '正常生产' && !one.business_model && !one.skuList.length)
    await app.open(`subPackages/mine-package/goods-details/goods-details?id=${goods.id}`)
    await button(app, '立即下单').click()
    await button(app, '确认').click()
    await app.arrive('subPackages/mine-package/add-order/add-order')
  }, '提交订单'],
  ['freight', fillInFreight, '发布货运信息'],
  ['a request for trucks', openFindCar, '发布货源'],
  ['a load', app => openFindCar(app, { cargoInfoData: load }, 1), '发布货源'],
  ['a load on its own page', async (app) => {
    await app.open('subPackages/freight-network/source-goods/create')
    await fillInLoad(app)
  }, '发布货源'],
  ['a new colleague', fillInColleague, '添加'],
  ['a certification', async (app) => {
    await app.act('企业认证', 2003, '取消认证')
    await app.open('pages/certified-enterprise/certified-enterprise')
  }, '下一步'],
  ['a request for a contract', requestContract, '确认并提交'],
  ['a request for invoices', async (app) => {
    await app.open('subPackages/freight-network/invoice/index')
    await app.top.getByRole('checkbox').first().click()
    await app.top.getByLabel('开户银行').fill('蒙原银行东胜支行')
    await app.top.getByLabel('对公账号').fill('6200990100003100')
  }, '确认申请开票', '确定'],
]

/** For each kind of record, the field with the company that it was made for. */
const companyFields = { 'sale orders': 'buyer_org_id', 'truck requests': 'seller_org_id', 'company members': 'company_id', 'certifications': 'im_buy_company_id', 'bulk contracts': 'buyer_org_id', 'invoice statements': 'company_id' }

/** Returns a function that changes the user's company on a second phone. */
async function takeSecondPhone(app: App) {
  const { token } = await app.control('sign-in', { phone: '13800000003' })
  return (company_id: number) =>
    app.page.request.post('/sample/prod/buyer_portal/buyer_company/switch_buyer_company', { headers: { authorization: token }, data: { company_id } })
}

const switched = (app: App) => app.page.getByRole('alert').filter({ hasText: '当前企业已切换，请重新打开页面' })

for (const [what, begin, ...send] of begun) {
  test(`${what} isn't sent for another company after the user has changed to it on a second phone`, async ({ app }) => {
    const refusal = switched(app)
    const made = async () => {
      const companies = await Promise.all(Object.entries(companyFields).map(async ([name, maker]) =>
        (await app.records(name)).filter(({ id }) => id > 1_000_000).map(one => one[maker])))
      return companies.flat()
    }
    await app.signIn()
    const changeTo = await takeSecondPhone(app)
    const tap = async () => {
      for (const name of send)
        await app.page.getByRole('button', { name, exact: true }).last().click()
    }
    await begin(app)
    await app.settle() // the app has loaded the user by then
    await changeTo(2053)
    const current = () => app.page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!).buyerCompany.id)
    for (let tries = 2; tries > 0; tries--) {
      await tap()
      await expect(refusal).toBeVisible()
      await expect.poll(current, 'the phone knows the new company').toBe(2053)
      await expect(refusal).toBeHidden()
    }
    expect(await made()).toEqual([])
    await changeTo(2003)
    await tap()
    await expect.poll(made).toEqual([2003])
  })
}

test('a withdrawal from one company\'s account isn\'t taken from another\'s', async ({ app }) => {
  await app.signIn()
  const changeTo = await takeSecondPhone(app)
  await changeTo(2053)
  await app.open('pages/mine/mine')
  await expect(app.top.getByText('禾嶂煤炭经营部')).toBeVisible()
  await app.open('subPackages/package-two/fundsmanagement/withdrawDeposit?residue_amount=250500')
  await changeTo(2003)
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await app.top.getByLabel('金额', { exact: true }).fill('100.5')
  await button(app, '确定').click()
  await expect(switched(app)).toBeVisible()

  await app.open('subPackages/freight-network/wallet/withdraw')
  for (const name of ['收款银行卡', '塞北银行'])
    await app.top.getByRole('button', { name }).click()
  await app.top.getByLabel('金额', { exact: true }).fill('100.5')
  await button(app, '提交提现').click()
  const last = app.page.getByRole('button', { name: '确认提现' })
  await expect(last).toBeVisible()
  await changeTo(2053)
  await last.click()
  await expect(switched(app)).toBeVisible()
})

test('a colleague is added to the company that the page shows', async ({ app }) => {
  await app.signIn()
  const changeTo = await takeSecondPhone(app)
  await app.open('pages/mine/store-staff-manage')
  await expect(button(app, '添加员工')).toBeVisible()
  await changeTo(2053)
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await expect(app.top).toContainText('禾嶂煤炭经营部')
  await button(app, '添加员工').click()
  await app.top.getByPlaceholder('请输入员工手机号').fill('13800000002')
  await button(app, '添加').click()
  await expect(app.page.getByRole('alert').last()).toHaveText('添加成功')
  expect((await app.records('company members')).at(-1)).toMatchObject({ company_id: 2053, user_id: 1002 })
})

test('open pages show the company to which the user has changed on a second phone', async ({ app }) => {
  await app.signIn()
  const changeTo = await takeSecondPhone(app)
  for (const isRestarted of [false, true]) {
    await changeTo(2003)
    await app.open('pages/mine/mine')
    await app.openAbove('pages/mine/store-info')
    await expect(app.top).not.toContainText('禾嶂煤炭经营部')
    await changeTo(2053)
    if (isRestarted) {
      await app.open('pages/mine/store-info')
    }
    else {
      await app.setVisibility('hidden')
      await app.setVisibility('visible')
    }
    await expect(app.top).toContainText('禾嶂煤炭经营部')
  }
})

test('freight is calculated to the current company\'s address despite a late response for another', async ({ app }) => {
  await app.store({ developmentPhone: { position: { latitude: 39.02, longitude: 117.7 } } })
  await app.signIn()
  const changeTo = await takeSecondPhone(app)
  await changeTo(2053) // this company has no address, so the phone's position is used
  let release!: () => void
  const held = new Promise<void>(resolve => release = resolve)
  const begun = new Promise<void>((resolve) => {
    void app.page.route('**/get_buy_info_address_condition', async (route) => {
      if (route.request().postDataJSON().buyer_org_id === 2053) {
        resolve()
        await held
      }
      await route.continue()
    })
  })
  await app.open('pages/quotation/seed-coal')
  await begun
  await changeTo(2003)
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  const address = app.top.getByText('工业区钢厂东路12号料场')
  await expect(address).toBeVisible()
  release()
  await app.page.waitForResponse(/gao_de_map/)
  await app.settle()
  await expect(address).toBeVisible()
})

import type { App } from './journey'
import { expect, test } from './journey'

/** What belongs to a user, such as follows, collections, messages and the account itself. */

const mine = 'subPackages/mine-package'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const tab = (app: App, name: string) => app.top.getByRole('tab', { name, exact: true })

test('a follow that is ended and renewed keeps its kind', async ({ app }) => {
  await app.signIn()
  await app.open('pages/mine/attention?quotationType=籽煤')
  await expect(tab(app, '籽煤')).toHaveAttribute('aria-selected', 'true')
  const kinds = async () => (await app.records('quote-follows')).filter(one => one.buyer_id === 1003).map(one => one.type).sort()
  const before = await kinds()
  await button(app, '取消关注').first().click()
  await expect.poll(kinds).not.toEqual(before)
  await button(app, '+关注').first().click()
  await expect.poll(kinds).toEqual(before)

  await tab(app, '金牌分析师').click()
  const follows = async () => (await app.records('analyst marks')).filter(one => one.user_id === 1003 && one.kind === 'follow').length
  const analysts = await follows()
  await button(app, '取消关注').first().click()
  await expect.poll(follows).toBe(analysts - 1)
  await button(app, '关注').first().click()
  await expect.poll(follows).toBe(analysts)
})

test('collected goods show their price trend; goods that were taken down can only be removed', async ({ app }) => {
  await app.signIn()
  await app.open('pages/mine/collection')
  await button(app, '看走势').first().click()
  await expect(app.page.getByRole('figure')).toBeVisible()
  await app.pressBack()
  const gone = app.top.getByRole('article').filter({ hasText: '已失效' })
  await gone.getByRole('button').first().click()
  await expect(app.page.getByText('该商品已下架')).toBeVisible()
  await gone.getByRole('button', { name: '取消收藏' }).click()
  await expect(gone.getByRole('button', { name: '收藏', exact: true })).toBeVisible()
})

test('goods removed from the collection on their own page disappear from the list', async ({ app }) => {
  await app.signIn()
  await app.open('pages/mine/collection')
  const goods = app.top.getByRole('article').filter({ hasNotText: '已失效' })
  await expect(goods).not.toHaveCount(0)
  const count = await goods.count()
  await goods.first().getByRole('button').first().click()
  await app.arrive(`${mine}/goods-details/goods-details`)
  const answer = await app.hold({ path: '/buyer_follow_seller_goods/del_buyer_follow_seller_goods' })
  await button(app, '已收藏').click()
  await answer.asked()
  await app.pressBack()
  await app.settle()
  await answer.release()
  await expect(goods).toHaveCount(count - 1)

  // Goods removed in the list stay there, so that the user can add them again.
  await goods.first().getByRole('button', { name: '取消收藏' }).click()
  await expect(goods.first().getByRole('button', { name: '收藏', exact: true })).toBeVisible()
  await app.settle()
  await expect(goods).toHaveCount(count - 1)
})

test('a message opens its subject, and the bell counts the unread ones', async ({ app }) => {
  await app.signIn()
  await app.open('pages/mine/mine')
  const bell = app.top.getByRole('button', { name: '消息' })
  await expect(bell).toContainText('2')
  await bell.click()
  await button(app, /设备已经更换/).click()
  await expect(app.top.getByText('Kalvora客服')).toBeVisible()
  await app.pressBack()
  await button(app, '全部标为已读').click()
  await expect(app.page.getByText('已全部标为已读')).toBeVisible()
  await expect(app.top.getByText(/\d 条未读/)).toHaveCount(0)
  await app.pressBack()
  await expect(bell).not.toContainText(/\d/)
})

test('all messages can be read, however many there are', async ({ app }) => {
  const message = (id: number) => ({ id, msgType: 'REFUND', title: `退款${id}成功`, amount: 1, occurredAt: '2026-01-01 10:00:00', unread: false, groupType: 'FUND' })
  const messages = Array.from({ length: 26 }, (_, i) => message(i + 1))
  await app.signIn()
  await app.page.route('**/message/page', route => route.fulfill({
    json: { ok: true, msg: '', data: { unreadTotal: 0, groups: [{ groupType: 'FUND', groupName: '资金消息', total: 26, unread: 0, list: messages.slice(0, route.request().postDataJSON().size) }] } },
  }))
  await app.open(`${mine}/message/message`)
  await button(app, '查看更多').click()
  await expect(button(app, /退款26成功/)).toBeVisible()
  await expect(app.top.getByText('没有更多了')).toBeVisible()
})

test('feedback is sent only with all its pictures, and shows the reply', async ({ app }) => {
  await app.signIn()
  await app.open(`${mine}/feedback/feedback`)
  await button(app, '提交').click()
  await expect(app.page.getByText('请输入内容之后再提交')).toBeVisible()
  await app.top.getByLabel('反馈内容').fill('磅单照片看不清')
  await app.injectFault({ path: '/media', status: 503 })
  const chooser = app.page.waitForEvent('filechooser')
  await button(app, '添加图片').click()
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles(['sample-portal/clips/yard.jpg', 'sample-portal/clips/fire.jpg'])
  await expect(button(app, /重新上传/)).toBeVisible()
  await button(app, '提交').click()
  await expect(app.page.getByText('有文件没有上传成功')).toBeVisible()
  await button(app, /重新上传/).click()
  await expect(button(app, /重新上传/)).toBeHidden()
  await button(app, '提交').click()
  await expect(app.top.getByText('磅单照片看不清')).toBeVisible()
  const sent = (await app.records('feedback')).find(one => one.content === '磅单照片看不清')
  expect(sent.feedback_picture.split(',')).toHaveLength(2)

  await app.act('意见反馈', sent.id, '回复', '请重新拍一张')
  await button(app, /磅单照片看不清/).click()
  await expect(app.top.getByText('请重新拍一张')).toBeVisible()
})

test('a new name is shown on my page and with my posts', async ({ app }) => {
  await app.signIn()
  await app.open('pages/setting/setting')
  await button(app, '个人信息修改').click()
  await app.top.getByLabel('用户名').fill('周 启明')
  await button(app, '保存').click()
  await expect(app.page.getByText('不能含有特殊字符')).toBeVisible()
  await app.top.getByLabel('用户名').fill('启明煤业')
  await button(app, '保存').click()
  await expect(button(app, '账号与安全')).toBeVisible()
  await app.open('pages/mine/mine')
  await expect(app.top.getByText('启明煤业')).toBeVisible()
  await app.open('pages/look-for/look-for')
  await button(app, '我的主页').click()
  await app.arrive('pages/look-for-user/look-for-user')
  await expect(app.top.getByText('启明煤业')).toBeVisible()
})

test('an account can be closed only without debts, pending withdrawals and disputes', async ({ app }) => {
  const close = async (phone: string) => {
    await app.signIn(phone)
    await app.open('pages/setting/setting')
    await button(app, '账号与安全').click()
    await button(app, /账号注销/).click()
    await button(app, '同意并注销').click()
    await app.page.getByRole('button', { name: '确认注销' }).click()
  }
  for (const [phone, reason] of [
    ['13800000002', '您还有未结清的煤款，暂时不能注销'],
    ['13800000003', '您有提现正在处理，到账后才能注销'],
    ['13800000005', '您的账户有未解决的纠纷，暂时不能注销'],
  ] as const) {
    await close(phone)
    await expect(app.page.getByRole('alert').last()).toHaveText(reason)
  }
  await close('13800000001')
  await app.arrive('pages/index/index')
  expect(await app.page.evaluate(() => [localStorage.userInfo, localStorage.token])).toEqual([undefined, undefined])
})

test('deliveries are evaluated from their own list, and the comments of other buyers are shown', async ({ app }) => {
  await app.signIn()
  await app.open(`${mine}/evaluation-center/index`)
  await expect(tab(app, '已评价')).toBeVisible()
  await button(app, '去评价').first().click()
  await app.top.getByPlaceholder('展开说说对商家的想法吧').fill('块形匀，火力好')
  await button(app, /提交|发布/).click()
  await app.arrive(`${mine}/evaluation-center/index`)
  await tab(app, '已评价').click()
  await expect(app.top.getByText('块形匀，火力好')).toBeVisible()

  const other = (await app.records('evaluations')).find(one => !one.folded && one.evaluate_comment)
  await app.open(`${mine}/order/order-evaluation-all?mine_factory_id=${other.mine_factory_id}&product_type=${other.product_type}&goods_id=${other.goods_id}`)
  await expect(app.top.getByText(other.evaluate_comment).first()).toBeVisible()
})

for (const { form, phone = '13800000003', done, others, change, records, both } of [
  {
    form: `${mine}/shipping-address/add-shipping-address?id=20030`,
    done: '修改成功',
    others: [
      ['/delivery_address/update_buy_info_address', 'delivery addresses', 20030, { buyer_phone: '13900000000' }],
      ['/delivery_address/update_buy_info_address', 'delivery addresses', 20031, { default_address: true }],
    ],
    change: (app: App) => app.top.getByLabel('收货人姓名').fill('周师傅'),
    records: 'delivery addresses',
    both: { id: 20030, buyer_phone: '13900000000', default_address: false, buyer_org: '周师傅' },
  },
  {
    form: 'pages/setting/user-info-edit',
    done: '修改成功',
    others: [['/buyer_user/update_buyer_user', 'users', 1003, { head_pic: 'face/新.png' }]],
    change: (app: App) => app.top.getByLabel('用户名').fill('周老板'),
    records: 'users',
    both: { id: 1003, head_pic: 'face/新.png', name: '周老板' },
  },
  {
    form: `${mine}/register/register-individual?company_id=2002`,
    phone: '13800000002',
    done: '保存成功',
    others: [['/buyer_company/insert_buyer_company', 'companies', 2002, { detail_address: '迎宾路9号', custname: '郝经理' }]],
    async change(app: App) {
      await app.top.getByPlaceholder('请输入地区名+店名').fill('罕台暖冬煤炭店')
      await app.top.getByRole('checkbox').click()
    },
    records: 'companies',
    both: { id: 2002, detail_address: '迎宾路9号', custname: '郝经理', company_name: '罕台暖冬煤炭店' },
  },
] as const) {
  test(`two phones change one of the ${records}: both changes are kept`, async ({ app }) => {
    await app.signIn(phone)
    await app.open(form)
    await app.settle()
    const { token } = await app.control('sign-in', { phone })
    for (const [path, kind, id, changes] of others) {
      const record = (await app.records(kind)).find(one => one.id === id)
      await app.page.request.post(`/sample/prod/buyer_portal${path}`, { headers: { authorization: token }, data: { ...record, ...changes } })
    }
    await change(app)
    await button(app, '保存').click()
    await expect(app.page.getByRole('alert').last()).toHaveText(done)
    expect((await app.records(records)).find(({ id }) => id === both.id)).toMatchObject(both)
  })
}

test('a user keeps their company when the response to a new name gets lost', async ({ app }) => {
  await app.signIn()
  await app.open('pages/setting/user-info-edit')
  await app.top.getByLabel('用户名').fill('周老板')
  await app.injectFault({ path: '/buyer_user/update_buyer_user', lose: true })
  await button(app, '保存').click()
  await expect(app.page.getByRole('alert').last()).toHaveText('修改成功')
  const user = await app.page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!))
  expect(user).toMatchObject({ name: '周老板', phone: '13800000003', buyerCompany: { id: expect.anything() } })
})

test('an address of another company is changed although the response got lost', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/mine-package/switchStore/switchStore')
  await app.top.getByRole('listitem').filter({ hasText: '禾嶂煤炭经营部' }).getByRole('button').click()
  await app.arrive('pages/index/index')
  await app.open('subPackages/mine-package/shipping-address/add-shipping-address?id=20031')
  await app.top.getByPlaceholder('街道等详细地址').fill('东风路1号')
  await app.injectFault({ path: '/delivery_address/update_buy_info_address', lose: true })
  await app.top.getByRole('button', { name: '保存' }).click()
  await expect(app.page.getByRole('alert').last()).toHaveText('修改成功')
})

test('going back before a change is sent shows that nothing was saved', async ({ app }) => {
  await app.signIn()
  const address = async () => (await app.records('delivery addresses')).find(({ id }) => id === 20030)
  const before = await address()
  await app.open('subPackages/mine-package/shipping-address/shipping-address')
  await app.openAbove('subPackages/mine-package/shipping-address/add-shipping-address?id=20030')
  await app.top.getByPlaceholder('街道等详细地址').fill('东风路1号')
  const record = await app.hold({ path: '/delivery_address/get_buy_info_address' }) // the app reloads the address before changing it
  await app.top.getByRole('button', { name: '保存' }).click()
  await record.asked()
  await app.pressBack()
  await expect(app.page.getByRole('alert').last()).toHaveText('没有提交成功，请重试')
  await record.release()
  await app.settle()
  expect(await address()).toEqual(before)
})

test('a new address is in the list although the user went back before the response', async ({ app }) => {
  await app.store({ developmentPhone: { position: 'denied' } })
  await app.signIn()
  await app.open('subPackages/mine-package/shipping-address/shipping-address')
  await app.top.getByRole('button', { name: '新建收货地址' }).click()
  await app.top.getByRole('button', { name: '所在地区' }).click()
  await app.page.getByRole('button', { name: '确定', exact: true }).click()
  await app.top.getByPlaceholder('街道等详细地址').fill('东风路1号')
  const answer = await app.hold({ path: '/delivery_address/add_buy_info_address' })
  await app.top.getByRole('button', { name: '保存' }).click()
  await answer.asked()
  await app.pressBack()
  await answer.release()
  await expect(app.top.getByRole('listitem').filter({ hasText: '东风路1号' })).toBeVisible()
})

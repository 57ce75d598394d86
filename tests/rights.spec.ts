import type { App } from './journey'
import { expect, test } from './journey'

const rights = 'subPackages/package-three/my-rights/my-rights'
const officer = 'subPackages/mine-package/vip-apply/vip-apply'
const quotation = 'pages/quotation/quotation'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const tab = (app: App, name: string) => app.top.getByRole('tab', { name })

test('coupons, points and tons agree with what the company bought', async ({ app }) => {
  await app.signIn()
  await app.open(rights)
  await expect(app.top.getByText('新春采购券')).toBeVisible()
  await tab(app, '已使用').click()
  await expect(app.top.getByText('老友回馈券')).toBeVisible()
  await expect(app.top.getByText('新春采购券')).toBeHidden()
  await tab(app, '已过期').click()
  await expect(app.top.getByText('首单立减券')).toBeVisible()

  const own = (await app.records('purchases')).filter(one => one.company_id === 2003)
  const year = (await app.records('purchases')).map(one => one.month.slice(0, 4)).sort().at(-1)
  const tonsOf = (year: string) => own.filter(one => one.month.startsWith(year)).reduce((sum, one) => sum + one.tonnage, 0)
  await tab(app, '积分').click()
  await expect(app.top.getByText(`${Math.floor(tonsOf(String(year - 1)) / 10)}分`)).toBeVisible()
  await tab(app, '购买量').click()
  await expect(app.top.getByText(`${year}年总购买量：${tonsOf(year)}吨`)).toBeVisible()
  await tab(app, '资金账户').click()
  await expect(app.top.getByText('总资产')).toBeVisible()
})

test('a gift card can be claimed only once', async ({ app }) => {
  await app.signIn('13800000004')
  await app.open('pages/index/index')
  const scan = async () => {
    await button(app, '扫一扫').click()
    await app.page.getByLabel('二维码的内容').fill('KV2026-0002')
    await app.page.getByRole('button', { name: '扫到了' }).click()
  }
  await scan()
  await expect(app.top.getByText('365天报价会员')).toBeVisible()
  await app.injectFault({ path: '/gift_card/receive_gift_card', refuse: '系统维护中' })
  await button(app, '立即领取').click()
  await app.settle()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await app.injectFault({ path: '/gift_card/receive_gift_card', lose: true })
  await button(app, '立即领取').dblclick()
  await expect(app.page.getByText('领取成功')).toBeVisible()
  await app.page.getByRole('button', { name: '返回', exact: true }).last().click()
  await app.arrive('pages/index/index')
  await scan()
  await expect(app.top.getByText('礼品卡已被领取')).toBeVisible()
  await button(app, '返回').last().click()
  await app.arrive('pages/index/index')
})

test('an application as experience officer is refused, made again after thirty days, and accepted', async ({ app }) => {
  const review = async (action: string, reason?: string) => {
    const last = (await app.records('experience officers')).at(-1)
    await app.act('体验官申请', last.id, action, reason)
  }
  await app.setTime('2027-03-01 10:00:00')
  await app.signIn('13800000004')
  await app.open(officer)
  await button(app, '立即申请').click()
  await expect(app.page.getByText('申请已提交')).toBeVisible()
  await app.page.getByRole('button', { name: '关闭' }).click()
  await expect(button(app, '待审核')).toBeDisabled()

  await review('不通过', '登录天数不足'.repeat(10))
  await app.open(officer)
  await expect(button(app, '审核未通过')).toBeDisabled()
  await expect(app.top.getByText('您可在2027年03月31日后再次申请')).toBeVisible()
  await button(app, '查看原因').click()
  await expect(app.page.getByText(`${'登录天数不足'.repeat(10).slice(0, 50)}...`)).toBeVisible()

  await app.setTime('2027-04-02 10:00:00')
  await app.open(officer)
  await button(app, '立即申请').click()
  await expect(app.page.getByText('申请已提交')).toBeVisible()
  await review('通过')
  await app.page.getByRole('button', { name: '看报价' }).click()
  await app.arrive(quotation)
  await expect(app.page.getByText('成功获得最佳体验官权益！')).toBeVisible()
})

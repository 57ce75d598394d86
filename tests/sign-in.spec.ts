import type { App } from './journey'
import { expect, test } from './journey'
import { askForCode, codeFor, codePage, login, signInByPhone, slide } from './login'

const origin = 'parts/app/parts/BackEnd'
const guide = 'subPackages/mine-package/coal-boss/coal-boss'

const whoAmI = (app: App) => app.top.getByRole('button', { name: '同时问三次我是谁' }).click()
const answers = (app: App) => app.top.getByLabel('回答').getByRole('listitem')

test('a new user signs in after a wrong slide and a wrong code, reads the guide and continues', async ({ app }) => {
  const phone = '13912345678'
  await app.open(origin)
  await whoAmI(app)
  await askForCode(app, phone)
  await expect(app.top.getByLabel('手机号')).toHaveValue('139 1234 5678')
  await slide(app, phone, -60)
  await expect(app.top.getByRole('alert')).toHaveText('验证未通过，请重试')
  await expect(app.top.getByRole('alert')).toHaveText('')
  await slide(app, phone)

  await app.arrive(codePage)
  await expect(app.top).toContainText(`已发送至+86 ${phone}`)
  const code = await codeFor(app, phone)
  const wrong = code === '0000' ? '1111' : '0000'
  await app.page.keyboard.type(wrong)
  await expect(app.page.getByText('验证码错误')).toBeVisible()
  await expect(app.top.getByLabel('验证码')).toHaveValue(wrong)
  await app.page.keyboard.type(code)

  await app.arrive(guide)
  await app.pressBack()
  await app.arrive(origin)
  const events = await app.page.evaluate(() => JSON.stringify((globalThis as any).kalvoraPhone.events))
  expect(events).toContain('mobile_login_fail')
  expect(events).toContain('139****5678')
  expect(events).not.toContain(phone)
  await app.open(origin)
  await whoAmI(app)
  await expect(answers(app).last()).toHaveText('用户5678')
})

test('the next user of a phone sees nothing of the previous one, and no guide twice', async ({ app }) => {
  const [first, next] = ['13800000002', '13800000001']
  await app.page.clock.install()
  await app.signIn(first)
  await app.store({ coalBossGuideShown_1001: Date.now() })
  await app.open(origin)
  await app.act('用户', 1002, '登录过期')
  await whoAmI(app)
  await signInByPhone(app, next)
  await app.arrive('pages/index/index')
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain(first)
  await app.page.clock.runFor(1000) // the guide would open after 800 ms
  await app.settle()
  await app.arrive('pages/index/index')
})

test('steps of the login that fail say so and can be retried', async ({ app }) => {
  const phone = '13800000001'
  const alert = app.top.getByRole('alert')
  await app.page.clock.install()
  await app.open(origin)
  await whoAmI(app)
  await app.injectFault({ path: '/buyer_user/login_captcha/generate', status: 503 })
  await askForCode(app, phone)
  await expect(alert).toHaveText('安全验证加载失败')
  await app.injectFault({ path: '/buyer_user/send_login_sms_code', lose: true })
  await app.top.getByRole('button', { name: '点击重新加载' }).click()
  await slide(app, phone)
  await expect(alert).toHaveText('没有收到验证结果，请关闭后重新验证')
  await app.pressBack()
  await app.top.getByRole('button', { name: '获取验证码' }).click()
  await slide(app, phone)

  await app.arrive(codePage)
  await app.injectFault({ path: '/buyer_user/get_buyer_user_login', status: 503 })
  await app.page.keyboard.type(await codeFor(app, phone))
  await expect(app.top.getByRole('button', { name: '没有收到回应，点击重试' })).toBeVisible()
  await app.page.clock.setSystemTime(Date.now() - 3_600_000)
  await app.page.clock.fastForward(30_000)
  await expect(app.top.getByRole('button', { name: /重新发送\([123]\d\)/ })).toBeDisabled()
  await app.page.clock.fastForward(30_000)
  await app.top.getByRole('button', { name: '重新发送' }).click()
  await expect(app.page.getByText('请返回重新完成安全验证')).toBeVisible()
  await app.arrive(login)
  await expect(app.top.getByLabel('手机号')).toHaveValue('138 0000 0001')
})

test('the agreements can be read before the login, and going back stays within them first', async ({ app }) => {
  await app.open(login)
  await app.top.getByRole('button', { name: '《用户协议》' }).click()
  await expect(app.top.locator('header', { hasText: '用户协议' })).toBeVisible()
  const agreement = app.top.frameLocator('iframe')
  await agreement.getByRole('link', { name: 'Kalvora隐私政策' }).click()
  await expect(agreement.getByRole('heading', { level: 1 })).toHaveText('Kalvora隐私政策')
  await app.pressBack()
  await expect(agreement.getByRole('heading', { level: 1 })).toHaveText('Kalvora用户服务协议')
  await app.pressBack()
  await app.arrive(login)
  await expect(app.top.getByRole('checkbox')).not.toBeChecked()

  await app.open(`subPackages/mine-package/webView/webView?src=${encodeURIComponent('javascript:parent.document.title=1')}`)
  await expect(app.top).toContainText('这个网址不能在应用中打开')
})

test('a guest who opens the messages by a link sees them after the login', async ({ app }) => {
  await app.open('subPackages/mine-package/message/message')
  await app.arrive(login)
  await app.settle()
  await expect(app.page.getByRole('alert')).toHaveCount(0)
  await app.pressBack()
  await app.top.getByRole('button', { name: '去登录' }).click()
  await app.page.getByRole('checkbox').click()
  await app.page.getByRole('button', { name: '本机号码一键登录' }).click()
  await expect(app.top.getByText('没有更多了')).toBeVisible()
})

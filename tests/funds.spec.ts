import { formatMoney } from '../src/utils/format-money'
import type { App } from './journey'
import { expect, test } from './journey'
import { codeFor, signInByPhone } from './login'
import { photograph } from './documents'
import { payPassword as password, setPassword, typePassword as type } from './pay-password'

const folder = 'subPackages/package-two/fundsmanagement'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const arriveAt = (app: App, page: string) => app.arrive(`${folder}/${page}`)

async function erase(app: App, digits: number) {
  await app.page.locator('.password-input .boxes').last().click()
  for (let i = 0; i < digits; i++)
    await app.page.keyboard.press('Backspace')
}

async function beginWithdrawal(app: App, amount: string) {
  await app.top.getByLabel('金额', { exact: true }).fill(amount)
  await button(app, '确定').click()
}

const withdrawals = async (app: App) => (await app.records('fund movements')).filter(({ purpose }) => String(purpose).startsWith('withdrawal'))

for (const [kind, phone, company] of [['person', '13800000002', 2002], ['firm', '13800000007', 2101]] as const) {
  test(`opens the account of a ${kind} with a photographed bank card, and recharges it`, async ({ app }) => {
    await app.signIn(phone)
    await app.open(`${folder}/withdrawDeposit`)
    await expect(app.top.getByText('未开通资金账户')).toBeVisible()
    await expect(button(app, '确定')).toBeHidden()
    await app.open(`${folder}/index`)
    await button(app, /^提现/).click()
    await expect(app.page.getByText('请先开通再提现')).toBeVisible()
    await button(app, '去开通').click()
    await arriveAt(app, 'OpenWallet')
    await photograph(app, '拍照识别银行卡')
    await expect(app.top.getByLabel('开户行', { exact: true })).toHaveValue('塞北银行')
    await button(app, '证件生效日期').click()
    await app.page.getByRole('button', { name: '确认' }).or(app.page.getByRole('button', { name: '确定' })).last().click()
    await button(app, '长期').click()
    await app.top.getByLabel('银行预留手机号').fill(phone)
    await button(app, '开通').click()
    const account = await app.hold({ path: '/fund_account/get_fund_account' })
    await app.page.getByRole('button', { name: '同意并继续' }).click()
    await arriveAt(app, 'index')
    await button(app, '充值').click() // while the page still offers "去开通"
    await account.release()
    await expect(app.top.getByText('Kalvora平台资金专户')).toBeVisible()
    await app.act('资金账户', company, '转账到账', '1000.50')
    await app.pressBack()
    await expect(button(app, /^提现/)).toContainText('可提现金额******')
    await button(app, '查看账户金额').click()
    await expect(button(app, /^提现/)).toContainText('可提现金额1000.50')
  })
}

test('a guest who signs in to recharge is asked to complete the company\'s registration', async ({ app }) => {
  await app.open(`${folder}/recharge`)
  await signInByPhone(app, '13800000006')
  await arriveAt(app, 'recharge')
  await expect(button(app, '去完善')).toBeVisible()
})

test('accepts pasted card and phone numbers with spaces and country code', async ({ app }) => {
  await app.signIn()
  for (const [page, label, copied, taken] of [
    ['addBank', '银行卡号', '6228 0108 9785 5054 245', '6228010897855054245'],
    ['OpenWallet', '银行预留手机号', '+86 138 0000 0003', '13800000003'],
  ] as const) {
    await app.open(`${folder}/${page}`)
    await app.top.getByLabel(label).fill(copied)
    await expect(app.top.getByLabel(label)).toHaveValue(taken)
  }
})

test('sends another code when the first one can\'t be checked', async ({ app }) => {
  await app.setTime('2027-01-04 10:00:00')
  await app.signIn()
  await app.open(`${folder}/verificationCode`)
  await app.top.getByText('已发送至+86').waitFor()
  const code = await codeFor(app, '13800000003')
  const lost = { path: '/fund_account/get_verification_code', status: 503 }
  await app.injectFault(lost)
  await app.page.keyboard.type(code)
  await app.injectFault(lost)
  await button(app, '没有收到回应，点击重试').click()
  await expect(button(app, '没有收到回应，点击重试')).toBeVisible()
  await app.settle() // a pending request would time out
  await app.control('clock', { now: '2027-01-04 10:02:00' })
  await app.page.clock.fastForward(60_000)
  await button(app, '重新发送').click()
  await app.top.getByText('已发送至+86').waitFor()
  await app.top.getByLabel('验证码').pressSequentially(await codeFor(app, '13800000003'))
  await arriveAt(app, 'setPassword')
})

test('sets a password, withdraws money and finds the bank\'s receipt', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/index`)
  await button(app, /^提现/).click()
  // Nobody has set a password yet.
  await beginWithdrawal(app, '200.5')
  await type(app, password)
  await expect(app.page.getByText('还没有设置支付密码')).toBeVisible()
  await app.page.getByRole('button', { name: '忘记密码？' }).click()
  await arriveAt(app, 'verificationCode')
  await app.pressBack()
  await app.injectFault({ path: '/fund_account/set_verification_code', refuse: '只有店主可以设置支付密码' })
  await app.page.getByRole('button', { name: '忘记密码？' }).click()
  await expect(app.top.getByText('未能发送至+86')).toBeVisible()
  await app.pressBack()
  await app.page.getByRole('button', { name: '忘记密码？' }).click()
  await expect.poll(() => codeFor(app, '13800000003').catch(() => '')).toMatch(/^\d{4}$/)
  const code = await codeFor(app, '13800000003')
  // The user corrects the last digit before the response arrives.
  const answer = await app.hold({ path: '/fund_account/get_verification_code' })
  await app.page.keyboard.type(`${code.slice(0, 3)}${(Number(code[3]) + 1) % 10}`)
  await app.page.keyboard.press('Backspace')
  await app.page.keyboard.type(code[3]!)
  await answer.release()
  await arriveAt(app, 'setPassword')
  await type(app, '123456')
  await expect(app.top.getByText('支付密码不能是重复、连续的数字')).toBeVisible()
  await app.pressBack()
  await arriveAt(app, 'setPassword')
  await erase(app, 6)
  await type(app, password)
  await arriveAt(app, 'successfullySet')
  await button(app, '返回').last().click()
  await arriveAt(app, 'withdrawDeposit')
  await type(app, '246801')
  await expect(app.page.getByText('密码错误', { exact: true })).toBeVisible()
  await erase(app, 1)
  await expect(app.page.getByText('密码错误', { exact: true })).toBeHidden()
  await erase(app, 5)
  await type(app, password)
  await arriveAt(app, 'schedule')
  await app.pressBack()
  await arriveAt(app, 'index')

  const [withdrawal] = await withdrawals(app)
  await app.act('提现', withdrawal.id, '银行已付款')
  await button(app, '查看流水明细').click()
  await expect(app.top.getByRole('listitem').first()).toHaveText(/提现至岱岭银行.*-200\.50/)
  const receipt = app.page.context().waitForEvent('response', response => response.url().includes('/media/receipt/'))
  await button(app, '查询回执单').first().click()
  expect((await receipt).headers()['content-type']).toContain('pdf')
  const kept = await app.page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, history.state, window.kalvoraPhone!.events]))
  expect(kept).toContain('page_')
  expect(kept).not.toMatch(new RegExp(`135790|246801|6228\\d{15}|"${code}\\\\*"`))
})

test('never sends a withdrawal again by itself', async ({ app }) => {
  const path = '/fund_account/add_member_withdrawal_order'
  await app.signIn()
  await setPassword(app)
  await app.open(`${folder}/withdrawDeposit?residue_amount=250500`)
  await app.injectFault({ path, status: 503 })
  await beginWithdrawal(app, '100.5')
  await type(app, password)
  await expect(app.page.getByText('提现请求异常，请查看流水明细核实，请勿重复提交')).toBeVisible()
  await app.page.getByRole('button', { name: '查看流水明细' }).click()
  await arriveAt(app, 'accountList')
  expect(await withdrawals(app)).toEqual([])
  await app.pressBack()

  // The user confirms another withdrawal, which succeeds although its response gets lost.
  await app.injectFault({ path, lose: true })
  await beginWithdrawal(app, '100.5')
  await type(app, password)
  await app.page.getByRole('button', { name: '仍要提交' }).click()
  await arriveAt(app, 'schedule')
  expect(await withdrawals(app)).toMatchObject([{ trade_amount: 100.5, buyer_flow_type: '提现中' }])
})

test('a pending withdrawal doesn\'t affect the page to which the user has returned', async ({ app }) => {
  const path = '/fund_account/add_member_withdrawal_order'
  await app.signIn()
  await setPassword(app)
  await app.open(`${folder}/index`)
  await button(app, /^提现/).click()
  await beginWithdrawal(app, '100')
  const answer = await app.hold({ path })
  await type(app, password)
  await answer.asked()
  await app.pressBack()
  await expect(app.page.getByText('请输入支付密码')).toBeHidden()
  await app.pressBack()
  await arriveAt(app, 'index')
  await answer.release()
  await expect(app.page.getByText('提现申请已提交')).toBeVisible()
  await arriveAt(app, 'index')

  // When the session has expired, the app shows the login and no dialog about the withdrawal.
  await button(app, /^提现/).click()
  await beginWithdrawal(app, '100')
  await app.injectFault({ path, status: 401 })
  await type(app, password)
  await app.arrive(/mobileLogin/)
  await app.settle()
  await expect(app.page.getByText('提现请求异常')).toBeHidden()
})

test('a withdrawal that ended behind another page can\'t be sent again by accident', async ({ app }) => {
  const path = '/fund_account/add_member_withdrawal_order'
  await app.signIn()
  await setPassword(app)
  await app.open(`${folder}/withdrawDeposit?residue_amount=250500`)
  for (const status of [undefined, 503]) {
    await beginWithdrawal(app, '100')
    const answer = await app.hold({ path, status })
    await type(app, password)
    await answer.asked()
    await app.openAbove('pages/setting/setting')
    await app.arrive('pages/setting/setting')
    await answer.release()
    await app.settle()
    await expect(app.page.getByText('提现请求异常')).toBeHidden()
    await app.pressBack()
    await arriveAt(app, 'withdrawDeposit')
    await expect(app.top.getByText('请输入支付密码')).toBeHidden()
    await expect(app.top.getByLabel('金额', { exact: true })).toHaveValue(status ? '100' : '')
  }
  expect(await withdrawals(app)).toHaveLength(1)
})

test('refuses a withdrawal when the balance has become too low', async ({ app }) => {
  await app.signIn()
  // A link may lack the balance.
  const account = await app.hold({ path: '/fund_account/get_fund_account' })
  await app.open(`${folder}/withdrawDeposit?residue_amount=--`)
  await app.top.getByLabel('金额', { exact: true }).fill('300000')
  await account.release()
  await expect(button(app, '确定')).toBeDisabled()
  await expect(app.top.getByText('输入金额超过可提现余额')).toBeVisible()

  await app.injectFault({ path: '/fund_account/get_fund_account', status: 503 })
  await app.open(`${folder}/withdrawDeposit?residue_amount=900000`)
  await beginWithdrawal(app, '300000')
  await expect(app.page.getByText('可提现余额不足')).toBeVisible()
  await expect(app.top.getByText('输入金额超过可提现余额')).toBeVisible()
  await expect(button(app, '确定')).toBeDisabled()
})

test('shows a credit line month by month, and says so when a month fails to load', async ({ app }) => {
  await app.setTime('2027-03-20 10:00:00')
  await app.signIn()
  await app.open('subPackages/package-two/creditAccount/creditAccount')
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveCount(2)
  await app.top.getByRole('tab', { name: '已结清' }).click()
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveCount(1)
  await app.top.getByRole('tab', { name: '未结清' }).click()
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveCount(2)
  await button(app, '流水明细').first().click()
  const flow = (title: string) => app.top.getByRole('listitem').filter({ hasText: title }).locator('b')
  await expect(flow('冻结授信额度')).toHaveCount(1)
  const sums = [await flow('冻结授信额度').textContent(), await flow('授信额度解冻').textContent()]
  await expect(app.top.getByRole('definition')).toHaveText(sums.map(text => `¥ ${formatMoney(text!.slice(1))}`))
  await app.injectFault({ path: '/credit_flow_order/get_credit_flow_order_list', refuse: '账单维护中', times: 2 })
  await button(app, '2027.03').click()
  await app.page.getByRole('option', { name: '02月' }).or(app.page.getByText('02月')).first().click()
  await app.page.getByRole('button', { name: '确认' }).or(app.page.getByRole('button', { name: '确定' })).last().click()
  await expect(app.top.getByText('¥ --')).toHaveCount(2)
})

test('a month without transactions says so', async ({ app }) => {
  await app.signIn()
  await app.page.route('**/get_fund_flow_order_list?*', route => route.fulfill({ json: { ok: true, msg: '', data: { deposit_amount: 0, withdrawal_amount: 0 } } }))
  await app.open(`${folder}/accountList`)
  await expect(app.top.getByText('暂无数据')).toBeVisible()
})

import type { App } from './journey'
import { expect, test } from './journey'

const folder = 'subPackages/freight-network/wallet'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })

/** Fills in a withdrawal, from the wallet to the last confirmation. */
async function fillInWithdrawal(app: App, amount: string) {
  await app.signIn()
  await app.open(`${folder}/index`)
  await button(app, '提现').last().click()
  await button(app, '收款银行卡').click()
  await button(app, '塞北银行').click()
  await app.top.getByLabel('金额', { exact: true }).fill(amount)
  await button(app, '提交提现').click()
  await expect(app.page.getByText('请核对收款银行卡及提现金额')).toBeVisible()
}

const confirm = (app: App) => app.page.getByRole('button', { name: '确认提现' }).click()
const own = async (app: App) => (await app.records('withdrawals of shippers')).filter(({ company_id }) => company_id === 2003)
const balance = async (app: App) => Number((await app.top.locator('.balance').textContent())!.replaceAll(',', ''))

test('withdraws from the shipper\'s wallet, and finds it in the records', async ({ app }) => {
  await fillInWithdrawal(app, '1000.5')
  await app.pressBack()
  await expect(app.page.getByText('请核对收款银行卡及提现金额')).toBeHidden()
  await button(app, '提交提现').click()
  await confirm(app)
  await expect(app.top.getByRole('heading', { name: '提现已受理' })).toBeVisible()
  await button(app, '查看提现明细').click()
  await expect(app.top.getByRole('article').first()).toContainText(/1,000\.50元 *提现处理中/)
  await app.pressBack()
  await button(app, '返回钱包').click()
  await expect(app.top.getByText('提现中金额')).toContainText('6,000.50')
  const before = await balance(app)

  await app.act('货主提现', (await own(app)).at(-1).id, '银行已付款')
  await button(app, '充值记录').click()
  await expect(app.top.getByRole('article')).toHaveCount(3)
  await app.pressBack()
  await expect(app.top.getByText('提现中金额')).toContainText('5,000.00')
  expect(Math.round((before - await balance(app)) * 100)).toBe(100050)
})

test('going back before a withdrawal is sent shows that there is none', async ({ app }) => {
  await fillInWithdrawal(app, '10')
  await app.settle()
  const count = (await own(app)).length
  const user = await app.hold({ path: '/buyer_user/get_buyer_user' }) // the app checks whether this is still the current company
  await confirm(app)
  await user.asked()
  await app.pressBack()
  await expect(app.page.getByRole('alert').last()).toHaveText('没有提交成功，请重试')
  await user.release()
  await app.settle()
  expect(await own(app)).toHaveLength(count)
})

test('sends a withdrawal once although the response got lost', async ({ app }) => {
  await fillInWithdrawal(app, '99999999')
  const count = (await own(app)).length
  await app.injectFault({ path: '/zur-owner/wallet/v1/withdrawals', lose: true })
  const records = '**/withdrawal-records/page'
  let reads = 0
  await app.page.route(records, route => reads++ ? route.abort() : route.continue())
  await confirm(app)
  await expect(app.top.getByRole('heading', { name: '结果待核实' })).toBeVisible()
  await expect(app.top.getByText('提现请求异常，请查看提现明细核实，请勿重复提交')).toBeVisible()
  expect(await own(app)).toHaveLength(count + 1)

  // The app was closed meanwhile. It remembers the withdrawal, finds it in the records and asks before sending another one.
  await app.page.unroute(records)
  await app.act('货主钱包', 2003, '转账到账', '5000')
  await fillInWithdrawal(app, '10')
  await confirm(app)
  await expect(app.page.getByText('还要再提现一次吗？')).toBeVisible()
  await app.page.getByRole('button', { name: '不用了' }).click()
  await expect(app.page.getByText('请核对收款银行卡及提现金额')).toBeHidden()
  expect(await own(app)).toHaveLength(count + 1)
})

test('shows no old balance after a failure', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/index`)
  await expect(app.top.locator('.balance')).not.toHaveText('--')
  await button(app, '已绑定银行卡').click()
  await expect(app.top.getByText('塞北银行')).toBeVisible()
  await app.injectFault({ path: '/zur-owner/wallet/v1/summary', status: 503 })
  await app.pressBack()
  await expect(app.top.locator('.balance')).toHaveText('--')
  await expect(button(app, '提现').last()).toBeDisabled()
  await button(app, '加载失败，请重试').click()
  await expect(app.top.locator('.balance')).not.toHaveText('--')
})

test('a late response doesn\'t replace a newer balance', async ({ app }) => {
  await app.signIn()
  await app.open(`${folder}/index`)
  await expect(app.top.locator('.balance')).not.toHaveText('--')
  const before = await balance(app)
  let release = () => {}
  const isReleased = new Promise<void>(resolve => release = resolve)
  const path = '**/zur-owner/wallet/v1/summary'
  await button(app, '已绑定银行卡').click()
  await app.arrive(`${folder}/bank-cards`)
  const isHeld = new Promise<void>(resolve => void app.page.route(path, async (route) => {
    const response = await route.fetch()
    resolve()
    await isReleased
    await route.fulfill({ response })
  }, { times: 1 }))
  await app.pressBack()
  await isHeld
  await button(app, '充值记录').click()
  await app.arrive(`${folder}/recharge`)
  await app.act('货主钱包', 2003, '转账到账', '5000')
  await app.pressBack()
  await expect.poll(() => balance(app)).toBe(before + 5000)
  const isLate = app.page.waitForResponse(path)
  release()
  await isLate
  await expect(app.top.getByText('获取中')).toBeHidden()
  expect(await balance(app)).toBe(before + 5000)
})

test('the account for recharges is reloaded each time, with its card number hidden again', async ({ app }) => {
  const path = '/zur-owner/wallet/v1/recharge-info'
  await app.signIn()
  await app.injectFault({ path, refuse: '钱包维护中' })
  await app.open(`${folder}/recharge-info`)
  await expect(app.top.getByText('钱包维护中')).toBeVisible()
  await button(app, '重新获取').click()
  await button(app, '查看完整卡号').first().click()
  await expect(button(app, '隐藏完整卡号')).toBeVisible()
  await button(app, '充值记录').click()
  await app.arrive(`${folder}/recharge`)
  await expect(app.page.locator('[data-route$="recharge-info"]')).not.toContainText('收款账号')
  await app.injectFault({ path, status: 503 })
  await app.pressBack()
  await expect(app.top.getByText('加载失败，请重试')).toBeVisible()
  await button(app, '重新获取').click()
  await expect(button(app, '查看完整卡号').first()).toBeVisible()
  await expect(button(app, '隐藏完整卡号')).toBeHidden()
})

import type { Change } from '../changes.spec'
import type { App } from '../journey'
import { expect } from '../journey'

const folder = 'subPackages/package-two/fundsmanagement'

async function fillOpening(app: App) {
  await app.open(`${folder}/OpenWallet`)
  await app.top.getByRole('button', { name: '证件生效日期' }).click()
  await app.page.getByRole('button', { name: '确定' }).last().click()
  await app.top.getByRole('button', { name: '长期' }).click()
  await app.top.getByLabel('银行账户').fill('1500000000000000017')
  await app.top.getByLabel('银行预留手机号').fill('13800000007')
  await expect(app.top.getByLabel('开户行', { exact: true })).toHaveValue('塞北银行')
  await app.top.getByText('已阅读并同意').click()
}

export default [{
  name: 'a funds account is opened',
  phone: '13800000007',
  open: fillOpening,
  taps: ['开通'],
  path: '/fund_account/add_enterprise_fund_account',
  count: async app => (await app.records('fund accounts')).length,
  done: '开通成功',
}, {
  name: 'a bank card is bound',
  async open(app) {
    await app.open(`${folder}/recharge`)
    await app.top.getByRole('button', { name: '添加银行卡' }).click()
    await app.top.getByLabel('银行卡号').fill('6217000000000000017')
  },
  taps: ['确定'],
  path: '/fund_account/add_member_bind_card',
  count: async app => (await app.records('bank cards')).length,
  done: '绑定成功',
}, {
  name: 'money is withdrawn',
  async open(app) {
    await app.open(`${folder}/withdrawDeposit?residue_amount=250500`)
    await app.top.getByLabel('金额', { exact: true }).fill('100.5')
  },
  taps: ['确定'],
  password: true,
  path: '/fund_account/add_member_withdrawal_order',
  count: async app => (await app.records('fund movements')).filter(({ purpose }) => String(purpose).startsWith('withdrawal')).length,
  done: app => app.page.locator(`[data-route="${folder}/schedule"]`),
  unclear: '提现请求异常，请查看流水明细核实，请勿重复提交',
  async retry(app) {
    await expect(app.page.getByRole('dialog')).toHaveCount(1)
    await app.pressBack()
    await expect(app.page.getByRole('dialog')).toHaveCount(0)
  },
  outcome: app => app.page.getByText(/系统维护中|没有提交成功|提现请求异常/).last(),
}] satisfies Change[]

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
}] satisfies Change[]

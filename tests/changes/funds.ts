import type { Change } from '../changes.spec'

const folder = 'subPackages/package-two/fundsmanagement'

export default [{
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
